import { createContext, useContext, useMemo } from 'react';
import type { Match, MatchEvent, Player, SubTag, TeamSide } from '../core/records';
import { type Store, useStore } from '../core/store';

/** A request to the video player: play this window once. */
export interface ClipPlayback {
  start: number;
  end: number;
  eventId?: string;
  videoId?: string;
  /** Request time in ms, so that two equal requests differ. */
  token: number;
}

export interface AddEventExtras {
  /** Pass your own id (`newUuid`) when you need it afterwards. */
  id?: string;
  /** An empty text names no player; left out, the selected player may step in. */
  playerId?: string | null;
  teamId?: TeamSide;
  x?: number | null;
  y?: number | null;
  endX?: number | null;
  endY?: number | null;
  receiverId?: string;
  /** Seconds before and after the timestamp, for a clip without bounds of its own. */
  preDuration?: number;
  postDuration?: number;
  timestamp?: number;
  startClip?: number;
  endClip?: number;
  panelId?: string;
  panelName?: string;
  panelKind?: string;
  eventLabel?: string;
  /** The slot that was active at the press; left out, the one that is active now. */
  videoId?: string;
}

export type AddEvent = (type: string, notes?: string, subTags?: SubTag[], extras?: AddEventExtras) => boolean;

export type EventPatch = Partial<Omit<MatchEvent, 'id'>>;

export interface MatchContextValue {
  match: Match;
  /** All events, by timestamp. */
  events: MatchEvent[];
  /** What the views show: the active video's events after the filters, without half-start markers. */
  filteredEvents: MatchEvent[];
  allPlayers: Player[];
  homePlayers: Player[];
  awayPlayers: Player[];
  selectedPlayerId: string;
  setSelectedPlayerId: (id: string) => void;
  selectedTeamId: TeamSide;
  setSelectedTeamId: (id: TeamSide) => void;
  /** "all" or one event type. */
  eventFilter: string;
  setEventFilter: (type: string) => void;
  teamFilter: 'all' | TeamSide;
  setTeamFilter: (team: 'all' | TeamSide) => void;
  canUndo: boolean;
  canRedo: boolean;
  lastSavedAt: number | null;
  /** True while some change has not reached the match's stored events: "Saved" would be a lie. */
  hasUnsavedEvents: boolean;
  loadingMatch: boolean;
  clipPlayback: ClipPlayback | null;
  playClip: (start: number, end: number, eventId?: string, videoId?: string | null) => void;
  clearClipPlayback: () => void;
  setCurrentTime: (seconds: number) => void;
  setIsPlaying: (playing: boolean) => void;
  /** The playhead at this moment, for code that must not redraw with it. */
  getCurrentTime: () => number;
  /** False when the event was refused (no video is active); the user has then been told why. */
  addEvent: AddEvent;
  updateEvent: (id: string, patch: EventPatch) => void;
  removeEvent: (id: string) => void;
  undoLastEvent: () => void;
  undo: () => void;
  redo: () => void;
  reloadMatch: () => Promise<void>;
  flushPersist: () => Promise<void>;
}

export interface MatchClock {
  currentTime: number;
  isPlaying: boolean;
}

export const MatchDataContext = createContext<MatchContextValue | null>(null);
export const MatchClockContext = createContext<Store<MatchClock> | null>(null);

function required<Value>(value: Value | null, hook: string): Value {
  if (value === null) throw new Error(`${hook} must be used within MatchProvider`);
  return value;
}

/** The open match without its clock: does not redraw while the video plays. */
export function useMatchData(): MatchContextValue {
  return required(useContext(MatchDataContext), 'useMatchData');
}

/** Redraws with play and pause only. */
export function useMatchPlaying() {
  const { setIsPlaying, setCurrentTime } = required(useContext(MatchDataContext), 'useMatchPlaying');
  const clock = required(useContext(MatchClockContext), 'useMatchPlaying');
  const isPlaying = useStore(clock, (now) => now.isPlaying);
  return useMemo(
    () => ({ isPlaying, setIsPlaying, setCurrentTime }),
    [isPlaying, setIsPlaying, setCurrentTime],
  );
}

/** Redraws when the picked value changes, e.g. `(clock) => Math.floor(clock.currentTime)` once a second. */
export function useMatchClock<Part extends number | string | boolean>(pick: (clock: MatchClock) => Part) {
  return useStore(required(useContext(MatchClockContext), 'useMatchClock'), pick);
}

/** Everything, the clock included: redraws many times a second during playback. */
export function useMatch(): MatchContextValue & MatchClock {
  const data = required(useContext(MatchDataContext), 'useMatch');
  const clock = useStore(required(useContext(MatchClockContext), 'useMatch'), (now) => now);
  return useMemo(() => ({ ...data, ...clock }), [data, clock]);
}
