import type { SubTag, TeamSide } from '../../core/data/records';
import { DEFAULT_PRE_DURATION, needsGoalMouth } from '../../model/eventTypes';
import type { GoalPoint } from '../../model/goalPoint';
import type { FieldPoint } from '../../model/pitch/pitchPoints';
import type { TagButtonConfig } from '../../model/tagPanel';
import { isIncomplete } from '../press/individualTag';
import type { RecordFirstCommit } from '../press/pressState';

export type RecordFirstStep = 'actions' | 'spot' | 'goal' | 'players' | 'subs';

/** The clip of the first and the second press, in seconds of its video. */
export interface RecordFirstClip {
  /** The id of the event that it becomes. */
  eventId: string;
  btn: TagButtonConfig;
  videoId: string;
  startedAt: number;
  /** Null while it records. */
  stoppedAt: number | null;
}

interface Answers {
  start: FieldPoint | null;
  end: FieldPoint | null;
  /** Percent of the sketch. */
  goal: GoalPoint | null;
  primaryId: string;
  receiverId: string;
  /** In the order of their first choice; one that was taken back keeps its place with an empty value. */
  picks: readonly SubTag[];
}

export interface RecordFirstState extends Answers {
  step: RecordFirstStep;
  clip: RecordFirstClip | null;
  /** Whose squad the players step shows. */
  side: TeamSide;
  /** Where nobody is, or nobody else, nobody is asked for. */
  squadSizes: Readonly<Record<TeamSide, number>>;
  /** Probably the next to act. */
  suggestedId: string | null;
}

const NO_ANSWERS: Answers = { start: null, end: null, goal: null, primaryId: '', receiverId: '', picks: [] };

export const IDLE_RECORD_FIRST: RecordFirstState = {
  ...NO_ANSWERS,
  step: 'actions',
  clip: null,
  side: 'home',
  squadSizes: { home: 0, away: 0 },
  suggestedId: null,
};

const NOBODY = { primaryId: '', receiverId: '' };

export const isRecording = ({ clip }: RecordFirstState): boolean => clip?.stoppedAt === null;

export const needsEndPoint = (btn: TagButtonConfig): boolean => btn.locationMode === 'double';
/** A plain no on the button does not outweigh its event type here. */
const needsGoalPoint = (btn: TagButtonConfig): boolean =>
  btn.requiresGoalMouth || needsGoalMouth(btn.eventType);
const hasPlayers = ({ side, squadSizes }: RecordFirstState): boolean => squadSizes[side] > 0;
export const asksForReceiver = ({ clip, side, squadSizes }: RecordFirstState): boolean =>
  clip?.btn.requiresReceiver === true && squadSizes[side] > 1;

/** The first press of a button starts its clip, the second locks it; another button starts anew. */
export function pressAction(
  state: RecordFirstState,
  btn: TagButtonConfig,
  { time, videoId, eventId }: { time: number; videoId: string; eventId: string },
): RecordFirstState {
  const { clip } = state;
  if (clip?.stoppedAt === null && clip.btn.id === btn.id) {
    return { ...state, ...NO_ANSWERS, clip: { ...clip, stoppedAt: time }, step: 'spot' };
  }
  return { ...state, ...NO_ANSWERS, clip: { eventId, btn, videoId, startedAt: time, stoppedAt: null } };
}

export const isPlaceComplete = ({ clip, start, end }: RecordFirstState): boolean =>
  clip !== null && start !== null && (end !== null || !needsEndPoint(clip.btn));

const askForPlayers = (state: RecordFirstState): RecordFirstState => ({
  ...state,
  ...NOBODY,
  step: hasPlayers(state) ? 'players' : 'subs',
});

export const leaveSpot = (state: RecordFirstState): RecordFirstState =>
  state.clip && needsGoalPoint(state.clip.btn) ? { ...state, step: 'goal' } : askForPlayers(state);

/** An incomplete pass has no receiver, and its outcome is asked afterwards. */
export const leavePlayers = (state: RecordFirstState): RecordFirstState => ({ ...state, step: 'subs' });

/** A complete place stays as it is. */
export function tapPitch(state: RecordFirstState, point: FieldPoint): RecordFirstState {
  if (isPlaceComplete(state)) return state;
  const next = state.start ? { ...state, end: point } : { ...state, start: point };
  return isPlaceComplete(next) ? leaveSpot(next) : next;
}

export const tapGoal = (state: RecordFirstState, goal: GoalPoint): RecordFirstState =>
  askForPlayers({ ...state, goal });

/** Who was chosen plays for the other side: the question is open again. */
export function chooseSide(state: RecordFirstState, side: TeamSide): RecordFirstState {
  if (side === state.side) return state;
  const next = { ...state, ...NOBODY, side };
  return ['players', 'subs'].includes(state.step) ? askForPlayers(next) : next;
}

/** The first player acts, the second receives where the button asks for one. */
export function choosePlayer(state: RecordFirstState, playerId: string): RecordFirstState {
  const { primaryId, receiverId } = state;
  const withReceiver = asksForReceiver(state);
  if (withReceiver && primaryId && !receiverId) {
    return playerId === primaryId ? state : { ...state, receiverId: playerId, step: 'subs' };
  }
  return { ...state, primaryId: playerId, receiverId: '', step: withReceiver ? 'players' : 'subs' };
}

export function pickValue(state: RecordFirstState, category: string, value: string): RecordFirstState {
  const { picks } = state;
  if (!picks.some((pick) => pick.category === category)) {
    return { ...state, picks: [...picks, { category, value }] };
  }
  const toggled = (pick: SubTag) => ({ category, value: pick.value === value ? '' : value });
  return { ...state, picks: picks.map((pick) => (pick.category === category ? toggled(pick) : pick)) };
}

export const cancelTag = ({ side, squadSizes }: RecordFirstState): RecordFirstState => ({
  ...IDLE_RECORD_FIRST,
  side,
  squadSizes,
});

/** The clip is gone, but not by the user's wish: whom he had in mind stays suggested. */
export const dropTag = (state: RecordFirstState): RecordFirstState => ({
  ...cancelTag(state),
  suggestedId: state.suggestedId,
});

export function stepBack(state: RecordFirstState): RecordFirstState {
  const { step, clip } = state;
  if (step === 'subs' && hasPlayers(state)) return { ...state, step: 'players' };
  if (step === 'goal') return { ...state, step: 'spot' };
  if (step === 'players' || step === 'subs')
    return { ...state, step: clip && needsGoalPoint(clip.btn) ? 'goal' : 'spot' };
  return cancelTag(state);
}

export const isTagComplete = (state: RecordFirstState): boolean => {
  const { clip, goal, primaryId, receiverId, picks } = state;
  return (
    clip !== null &&
    clip.stoppedAt !== null &&
    isPlaceComplete(state) &&
    (goal !== null || !needsGoalPoint(clip.btn)) &&
    (primaryId !== '' || !hasPlayers(state)) &&
    (receiverId !== '' || !asksForReceiver(state) || isIncomplete(picks))
  );
};

/** The tag as it stands. A recording that still runs ends at `now`. */
export function tagAsItStands(state: RecordFirstState, now: number): RecordFirstCommit | null {
  const { clip, side, start, end, goal, primaryId, receiverId, picks } = state;
  if (!clip) return null;
  const { eventId, btn, videoId, startedAt } = clip;
  const stoppedAt = clip.stoppedAt ?? now;
  const goalMouth = goal && { category: 'GoalMouth', value: `${goal.x.toFixed(1)},${goal.y.toFixed(1)}` };
  return {
    eventId,
    btn,
    videoId,
    teamId: side,
    primaryId,
    secondaryId: receiverId || undefined,
    start: start ?? undefined,
    end: end ?? undefined,
    subTags: [...picks.filter(({ value }) => value), ...(goalMouth ? [goalMouth] : [])],
    // The user may have rewound between the two presses.
    startClip: Math.max(0, Math.min(startedAt, stoppedAt) - (btn.preDuration ?? DEFAULT_PRE_DURATION)),
    endClip: Math.max(startedAt, stoppedAt),
    timestamp: stoppedAt,
  };
}

/** After a stored tag: the receiver, else the player himself, probably acts next. */
export const readyForNext = (state: RecordFirstState): RecordFirstState => ({
  ...cancelTag(state),
  suggestedId: state.receiverId || state.primaryId || null,
});
