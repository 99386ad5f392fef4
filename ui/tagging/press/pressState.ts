import type { SubTag, TeamSide } from '../../core/data/records';
import type { GoalPoint } from '../../model/goalPoint';
import type { LocationMode, SubTagGroup, TagButtonConfig } from '../../model/tagPanel';

/**
 * The moment a press stands for, in seconds of its video. Whatever is asked afterwards (sub-tags, player,
 * place) takes its time, and meanwhile the video runs on or changes, and the other side may be selected: the
 * event still gets these.
 */
export interface PressClip {
  startClip: number;
  endClip: number;
  timestamp: number;
  videoId: string;
  teamId: TeamSide;
}

/**
 * An event that has ended is stored at once. What is asked about it is added to it, and "Cancel" takes it away:
 * whoever never gets to answer has it all the same.
 */
export interface AskedEvent extends PressClip {
  eventId: string;
}

/** Who is marked on the screen: the next press is about him. */
export interface Selection {
  teamId: TeamSide;
  /** Empty when nobody of that side is selected. */
  playerId: string;
}

/** A running recording, with the selection at its press. */
export interface TagRecording extends Selection {
  /** The id of the event that it becomes. */
  eventId: string;
  buttonId: string;
  /** Where the clip starts: the press less the button's pre-roll, never below 0. */
  startTime: number;
  /** The position of the press itself. */
  pressedAt: number;
  exclusionGroup?: string;
  videoId: string;
}

/** A sub-tag that a running recording has collected. */
export interface RecordingChip {
  /** The label button that set it, or the id of a chip that is no button. */
  buttonId: string;
  category: string;
  value: string;
}

/** A clip cut since the screen opened; only counted while its event is there, never stored. */
export interface TagClip {
  id: string;
  eventId: string;
  buttonId: string;
  startTime: number;
  endTime: number;
  descriptors: string[];
  autoDescriptors: string[];
}

/** A point of the pitch in percent, 0 to 100. */
export interface PitchPoint {
  x: number;
  y: number;
}

/** The event of a press on a board that is nobody's own. */
export interface EventDraft extends AskedEvent {
  subTags: SubTag[];
  notes?: string;
}

/** The event of an "auto" button that waits for its sub-tags and Confirm. */
export interface PendingTagEvent extends EventDraft {
  buttonId: string;
  eventType: string;
}

/** The card that asks for sub-tags after a recording; `subTags` holds what is picked so far. */
export interface PendingSubTagPick extends EventDraft {
  btnId: string;
  label: string;
  color: string;
  textColor: string;
  eventType: string;
  staticSubTagGroups: SubTagGroup[];
}

/** What has been answered about a player's action so far. */
export interface IndividualAnswers {
  start: PitchPoint | null;
  end: PitchPoint | null;
  /** Percent of the goal frame. */
  goal: GoalPoint | null;
  receiverId: string;
  subTags: readonly SubTag[];
}

/** A player's action that the inline Individual panel asks about. */
export interface QuickIndividualPending extends AskedEvent {
  btnId: string;
  label: string;
  color: string;
  textColor: string;
  eventType: string;
  locationMode: LocationMode;
  needsReceiver: boolean;
  needsGoalMouth: boolean;
  answers: IndividualAnswers;
}

/** A player's action that the full-window flow asks about. */
export interface DetailedFlowRequest extends QuickIndividualPending {
  /** Who did it: chosen there, and selected with the answer only. */
  by: { teamId: TeamSide; id: string };
}

/** A question that stands over the window. */
interface PickTarget {
  btnId: string;
  eventId: string;
  /** Event type. */
  type: string;
  /** Nothing else is asked about the event: the answer is told as the end of the tag. */
  isLast: boolean;
}

export interface PitchPickTarget extends PickTarget {
  /** Named before the place, and told with it. */
  receiverId?: string;
}

interface PlayerPickTarget extends PickTarget {
  /** Whose players may have done it. */
  teamId: TeamSide;
}

/** What the two Individual flows answer. */
export interface IndividualTagResult {
  teamId: TeamSide;
  /** The acting player. */
  primaryId: string;
  /** The receiver. */
  secondaryId?: string;
  start?: PitchPoint;
  end?: PitchPoint;
  subTags: SubTag[];
}

/** What the record-first board hands over. Left early it is incomplete: no player is the empty text. */
export interface RecordFirstCommit extends IndividualTagResult, AskedEvent {
  btn: TagButtonConfig;
}

/** A sub-tag chip of a main button that is no button of its own. */
export interface FixedChip {
  category: string;
  value: string;
  parentButtonId: string;
}

/** Everything that presses leave behind until the tagging screen closes. */
export interface PressState {
  recordings: readonly TagRecording[];
  /** By the recording's button id. */
  recordingChips: ReadonlyMap<string, readonly RecordingChip[]>;
  /** The labels and chips that mark a running recording. */
  activeDescriptors: ReadonlySet<string>;
  clips: readonly TagClip[];
  pendingEvent: PendingTagEvent | null;
  subTagPick: PendingSubTagPick | null;
  quickPending: QuickIndividualPending | null;
  detailedFlow: DetailedFlowRequest | null;
  /** Who was selected when the question about an earlier press marked somebody else: he comes back after it. */
  selectedNext: Selection | null;
  /** The event that the record-first board asks about. */
  recordFirstEventId: string | null;
  /** Comes before the place. */
  playerPick: PlayerPickTarget | null;
  pitchPick: PitchPickTarget | null;
  /** The grid button whose sub-tag chips are open. */
  expandedButtonId: string | null;
  /** The last receiver: probably the next to act. */
  suggestedPlayerId: string | null;
}

export const IDLE_PRESS_STATE: PressState = {
  recordings: [],
  recordingChips: new Map(),
  activeDescriptors: new Set(),
  clips: [],
  pendingEvent: null,
  subTagPick: null,
  quickPending: null,
  detailedFlow: null,
  selectedNext: null,
  recordFirstEventId: null,
  playerPick: null,
  pitchPick: null,
  expandedButtonId: null,
  suggestedPlayerId: null,
};
