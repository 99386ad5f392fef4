import type { MatchEvent, Player, SubTag, TeamSide } from '../../core/data/records';
import type { Notice } from '../../core/texts/notice';
import type { TagPanel } from '../../model/tagPanel';
import type { EventPatch } from '../../session/match/eventPatch';
import type { AddEventExtras } from '../../session/match/newEvent';
import type { PressState, Selection } from './pressState';

/** What the match looks like at the press. */
export interface Moment {
  /** The playhead in seconds. */
  time: number;
  /** The active video: without one nothing can be tagged. */
  videoId: string;
  /** Unix milliseconds. */
  now: number;
  /** The active board; all boards of the sport. */
  board: TagPanel | undefined;
  boards: readonly TagPanel[];
  /** The half that the active board is in. */
  half?: string;
  /** The shown events, by time. */
  events: readonly MatchEvent[];
  homePlayers: readonly Player[];
  awayPlayers: readonly Player[];
  teamId: TeamSide;
  playerId: string;
  newEventId: () => string;
  /** Whether the match still has the event: it can be undone or deleted while something about it is asked. */
  isStored: (eventId: string) => boolean;
}

export interface NewEvent {
  type: string;
  notes?: string;
  subTags?: SubTag[];
  extras: AddEventExtras;
}

/** What a press does outside of its own state, as data. */
export type Effect =
  /** `said` is shown once the event is stored. */
  | { do: 'add'; event: NewEvent; said?: Notice }
  /** Adds answers to an event that is stored already. */
  | { do: 'complete'; eventId: string; patch: EventPatch; said?: Notice }
  /** "Cancel": the event is taken away again. */
  | { do: 'withdraw'; eventId: string }
  | { do: 'setSubTags'; eventId: string; subTags: SubTag[] }
  | { do: 'startHalf'; half: string }
  | ({ do: 'select' } & Selection)
  | { do: 'play' }
  | { do: 'pause' }
  | { do: 'pauseAfter'; seconds: number }
  | { do: 'dismissNotices' }
  | { do: 'say'; notice: Notice };

export interface PressStep {
  state: PressState;
  effects: Effect[];
}

export const step = (state: PressState, ...effects: Effect[]): PressStep => ({ state, effects });

/** Each function sees the state that the one before left. */
export function inTurn(start: PressState, ...turns: ((state: PressState) => PressStep)[]): PressStep {
  let state = start;
  const effects: Effect[] = [];
  for (const turn of turns) {
    const next = turn(state);
    state = next.state;
    effects.push(...next.effects);
  }
  return { state, effects };
}

export const say = (notice: Notice): Effect => ({ do: 'say', notice });
