import type { Player, TeamSide } from '../../core/data/records';
import type { Notice } from '../../core/texts/notice';
import {
  HB_SHOT_RESULTS,
  type HbHalf,
  type HbLiveResult,
  type HbPhase,
  shirtPlayerId,
} from '../../model/handballLive/liveEvents';
import {
  buildHandballLiveEvent,
  type HbSystems,
  type NewLiveEvent,
} from '../../model/handballLive/newLiveEvent';
import { hbCourtZoneAt } from '../../model/pitch/courtZones';

/* One action of the match, from press to press: where, who, how it ended, and into which corner. */

export type HbTaggerStep = 'spot' | 'player' | 'result' | 'corner';

/** The action that is being noted. */
export interface HbOpenTag {
  /** In percent of the court. */
  x: number;
  y: number;
  zone: string;
  playerId?: string;
  teamId?: TeamSide;
  /** A typed number: whose it is shows with the result. */
  shirt?: string;
  /** While its corner is asked. */
  result?: HbLiveResult;
}

export const ATTACK_SYSTEMS = ['3-3', '2-4'] as const;
export const DEFENSE_SYSTEMS = ['6-0', '5-1', '3-2-1', '4-2'] as const;

export interface HbLiveTag {
  /** We attack the right goal, or they attack ours on the left. */
  phase: HbPhase;
  step: HbTaggerStep;
  open: HbOpenTag | null;
  /** Chosen before its player. */
  pending: HbLiveResult | null;
  /** Of the next shot. */
  fastBreak: boolean;
  emptyGoal: boolean;
  /** Who attacks plays its attack, who defends its defence: each phase has its own pair. */
  systems: Record<HbPhase, HbSystems>;
}

const USUAL_SYSTEMS: HbSystems = { attackSystem: '3-3', defenseSystem: '6-0' };

export const NEW_LIVE_TAG: HbLiveTag = {
  phase: 'attack',
  step: 'spot',
  open: null,
  pending: null,
  fastBreak: false,
  emptyGoal: false,
  systems: { attack: USUAL_SYSTEMS, defense: USUAL_SYSTEMS },
};

/** What the match looks like at the press. */
interface LiveMoment {
  half: HbHalf;
  /** Seconds of the match. */
  clockSec: number;
  squads: Readonly<Record<TeamSide, readonly Player[]>>;
  suspendedIds: ReadonlySet<string>;
}

export type LivePress =
  | { do: 'touch'; x: number; y: number }
  | { do: 'player'; playerId: string; teamId: TeamSide }
  /** Without a side, the number tells whose it is. */
  | { do: 'shirt'; shirt: string; teamId?: TeamSide }
  | { do: 'result'; result: HbLiveResult }
  | { do: 'corner'; corner: number | null }
  | { do: 'extra'; result: HbLiveResult }
  | { do: 'phase'; phase: HbPhase }
  | { do: 'flag'; flag: 'fastBreak' | 'emptyGoal' }
  | { do: 'systems'; systems: Partial<HbSystems> };

interface LiveStep {
  tag: HbLiveTag;
  /** To be stored: only then does the new tag hold. */
  event?: NewLiveEvent;
  notice?: Notice;
}

const NOTICES = {
  noSpot: { kind: 'error', en: 'Touch the court first', ar: 'المس الملعب أولاً' },
  noPlayer: { kind: 'error', en: 'Pick a player', ar: 'اختر لاعباً' },
  suspended: { kind: 'error', en: 'Player is on 2 minutes', ar: 'اللاعب موقوف دقيقتين' },
  pick: { kind: 'info', en: 'Pick the player', ar: 'اختر اللاعب' },
  pickOpponent: { kind: 'info', en: 'Pick opponent / shirt #', ar: 'اختر المنافس أو رقم قميصه' },
  throwsSeven: { kind: 'info', en: '7m throw: pick who throws', ar: 'رمية 7م: اختر من يرميها' },
} satisfies Record<string, Notice>;

const usualSpot = (phase: HbPhase): HbOpenTag => ({ x: phase === 'attack' ? 75 : 25, y: 50, zone: '' });
const sevenMetreMark = (phase: HbPhase): HbOpenTag => ({
  x: phase === 'attack' ? 82.5 : 17.5,
  y: 50,
  zone: 'seven_m',
});

export const sideInPlay = (phase: HbPhase): TeamSide => (phase === 'attack' ? 'home' : 'away');

/** Of the side in play, whoever was picked. Cards and suspensions go to the picked player's side. */
const OF_SIDE_IN_PLAY: readonly HbLiveResult[] = [
  ...HB_SHOT_RESULTS,
  'offensive_foul',
  'turnover',
  'seven_m_won',
];

function sideOfResult(result: HbLiveResult, { phase, open }: HbLiveTag): TeamSide {
  if (result === 'steal' || result === 'timeout') return 'home';
  if (OF_SIDE_IN_PLAY.includes(result)) return sideInPlay(phase);
  return open?.teamId ?? sideInPlay(phase);
}

function phaseAfter(result: HbLiveResult, side: TeamSide, phase: HbPhase): HbPhase {
  if (result === 'steal') return 'attack';
  if (['goal', 'turnover', 'offensive_foul'].includes(result)) return side === 'home' ? 'defense' : 'attack';
  return phase === 'defense' && HB_SHOT_RESULTS.includes(result) ? 'attack' : phase;
}

const wearer = (shirt: string, squad: readonly Player[]) =>
  squad.find(({ number }) => number && String(number) === shirt);

/** An event never names a player of the other side. */
function playerOfSide(
  { playerId, teamId, shirt }: HbOpenTag,
  side: TeamSide,
  { squads }: LiveMoment,
): string {
  if (shirt) return wearer(shirt, squads[side])?.id ?? shirtPlayerId(side, shirt);
  return (teamId === side && playerId) || '';
}

const withoutOpenTag = (tag: HbLiveTag): HbLiveTag => ({ ...tag, step: 'spot', open: null, pending: null });

/** The corner is undefined until it was asked. */
function record(
  tag: HbLiveTag,
  result: HbLiveResult,
  corner: number | null | undefined,
  now: LiveMoment,
): LiveStep {
  const { open, phase } = tag;
  if (!open) return { tag, notice: NOTICES.noSpot };
  if (!open.playerId && !open.shirt) return { tag: { ...tag, step: 'player' }, notice: NOTICES.noPlayer };
  if (corner === undefined && (result === 'goal' || result === 'save'))
    return { tag: { ...tag, step: 'corner', open: { ...open, result } } };
  const teamId = sideOfResult(result, tag);
  const isShot = HB_SHOT_RESULTS.includes(result);
  const isSeven = result === 'seven_m_won';
  const event = buildHandballLiveEvent({
    ...tag.systems[phase],
    result,
    playerId: playerOfSide(open, teamId, now),
    teamId,
    x: open.x,
    y: open.y,
    zone: open.zone || (isSeven ? 'seven_m' : ''),
    fastBreak: isShot && tag.fastBreak,
    emptyGoal: isShot && tag.emptyGoal,
    goalCorner: corner ?? null,
    half: now.half,
    clockSec: now.clockSec,
    phase,
  });
  const next = {
    ...withoutOpenTag(tag),
    fastBreak: false,
    emptyGoal: false,
    phase: phaseAfter(result, teamId, phase),
  };
  if (!isSeven) return { tag: next, event };
  return {
    tag: { ...next, step: 'player', open: sevenMetreMark(phase) },
    event,
    notice: NOTICES.throwsSeven,
  };
}

/** A player is known: what was chosen before him is recorded, else its result is asked. */
function withPlayer(tag: HbLiveTag, player: Partial<HbOpenTag>, now: LiveMoment): LiveStep {
  const open = { ...(tag.open ?? usualSpot(tag.phase)), playerId: undefined, shirt: undefined, ...player };
  const chosen: HbLiveTag = { ...tag, open, step: 'result' };
  return tag.pending ? record(chosen, tag.pending, null, now) : { tag: chosen };
}

/** Cards and suspensions can be anyone's, whoever attacks. */
export const isForEitherSide = (pending: HbLiveResult | null): boolean =>
  pending !== null && !OF_SIDE_IN_PLAY.includes(pending);

/** What can be anyone's: the squads tell whose number it is, the opponents' first. */
export function sideOfShirt(
  shirt: string,
  { pending, phase }: HbLiveTag,
  { squads }: Pick<LiveMoment, 'squads'>,
): TeamSide {
  if (!isForEitherSide(pending)) return sideInPlay(phase);
  return !wearer(shirt, squads.away) && wearer(shirt, squads.home) ? 'home' : 'away';
}

function pressShirt(
  tag: HbLiveTag,
  { shirt: text, teamId: chosen }: Extract<LivePress, { do: 'shirt' }>,
  now: LiveMoment,
): LiveStep {
  const shirt = text.trim();
  if (!shirt) return { tag };
  const teamId = chosen ?? sideOfShirt(shirt, tag, now);
  const known = wearer(shirt, now.squads[teamId]);
  if (known && now.suspendedIds.has(known.id)) return { tag, notice: NOTICES.suspended };
  return withPlayer(tag, { shirt, teamId }, now);
}

function pressExtra(tag: HbLiveTag, result: HbLiveResult, now: LiveMoment): LiveStep {
  const { phase } = tag;
  if (result === 'timeout') {
    const event = buildHandballLiveEvent({
      result,
      playerId: '',
      teamId: 'home',
      x: 50,
      y: 50,
      zone: '',
      ...tag.systems[phase],
      fastBreak: false,
      emptyGoal: false,
      goalCorner: null,
      half: now.half,
      clockSec: now.clockSec,
      phase,
    });
    return { tag, event };
  }
  const open = tag.open ?? { ...usualSpot(phase), zone: result === 'seven_m_won' ? 'seven_m' : '' };
  const asksOpponent = phase === 'defense' && (result === 'seven_m_won' || result === 'turnover');
  return {
    tag: { ...tag, pending: result, open, step: 'player' },
    notice: asksOpponent ? NOTICES.pickOpponent : NOTICES.pick,
  };
}

/** What a press makes of the tag. The event that it ends with is stored by the caller. */
export function pressLive(tag: HbLiveTag, press: LivePress, now: LiveMoment): LiveStep {
  switch (press.do) {
    case 'touch': {
      if (tag.step !== 'spot' && tag.step !== 'player') return { tag };
      const { x, y } = press;
      return { tag: { ...tag, step: 'player', open: { x, y, zone: hbCourtZoneAt(x, y) } } };
    }
    case 'player':
      if (now.suspendedIds.has(press.playerId)) return { tag, notice: NOTICES.suspended };
      return withPlayer(tag, { playerId: press.playerId, teamId: press.teamId }, now);
    case 'shirt':
      return pressShirt(tag, press, now);
    case 'result':
      return record(tag, press.result, undefined, now);
    case 'corner':
      return tag.open?.result ? record(tag, tag.open.result, press.corner, now) : { tag };
    case 'extra':
      return pressExtra(tag, press.result, now);
    case 'phase':
      return { tag: { ...withoutOpenTag(tag), phase: press.phase } };
    case 'flag':
      return { tag: { ...tag, [press.flag]: !tag[press.flag] } };
    case 'systems': {
      const { phase, systems } = tag;
      return { tag: { ...tag, systems: { ...systems, [phase]: { ...systems[phase], ...press.systems } } } };
    }
  }
}

interface VideoMoment {
  videoId: string;
  at: number;
}

/** An action that waited for its answers any longer was left alone meanwhile. */
const LONGEST_ANSWERS_SEC = 20;

/** How much earlier a clip begins, so that it shows the shot also when its answers took a while. */
export const secondsOfAnswers = (first: VideoMoment | null, last: VideoMoment): number =>
  first?.videoId === last.videoId ? Math.min(LONGEST_ANSWERS_SEC, Math.max(0, last.at - first.at)) : 0;

/** The answers so far can be given anew: back to the question of a step. */
export const backToStep = (tag: HbLiveTag, step: HbTaggerStep): HbLiveTag =>
  step === 'spot' ? withoutOpenTag(tag) : { ...tag, step };
