import {
  type Context,
  createContext,
  type ReactNode,
  useContext,
  useDeferredValue,
  useEffect,
  useMemo,
} from 'react';
import type { MatchEvent, Player, TeamSide } from '../core/data/records';
import { registerPersistFlush } from '../core/page/persistFlush';
import type { SharedHistory } from '../core/page/sharedHistory';
import { type Store, useStore } from '../core/store';
import { useOwnStore } from '../core/useOwnStore';
import { KeptStatesOf } from './keptState';
import { filterEvents } from './match/eventFilter';
import type { EventPatch, EventPatches } from './match/eventPatch';
import { publishHistory } from './match/historyBridge';
import type { MatchState } from './match/matchState';
import { createMatchStore } from './match/matchStore';
import type { AddEvent } from './match/newEvent';
import type { MatchClock } from './match/playbackClock';
import { useVideoStore } from './videos/VideoSourceProvider';

/** What the open match shows. */
export interface MatchParts extends Omit<MatchState, 'history'> {
  /** What the views show: the active video's events after the filters, without half-start markers. */
  filteredEvents: MatchEvent[];
  allPlayers: Player[];
  canUndo: boolean;
  canRedo: boolean;
}

/** What can be done with it. These functions stay the same while the match is open. */
export interface MatchOperations {
  setSelectedPlayerId: (id: string) => void;
  setSelectedTeamId: (id: TeamSide) => void;
  setEventFilter: (type: string) => void;
  setTeamFilter: (team: 'all' | TeamSide) => void;
  /** False when the clip's video was deleted; the user has then been told. */
  playClip: (start: number, end: number, eventId?: string, videoId?: string | null) => boolean;
  clearClipPlayback: () => void;
  /** Moves the playhead to the event, in its own video. */
  goToEvent: (eventId: string) => void;
  setCurrentTime: (seconds: number) => void;
  setIsPlaying: (playing: boolean) => void;
  togglePlaying: () => void;
  /** The playhead at this moment, for code that must not redraw with it. */
  getCurrentTime: () => number;
  /** The same at this moment: `events` and `filteredEvents` follow a change a little later. */
  getEvents: () => MatchEvent[];
  getFilteredEvents: () => MatchEvent[];
  /** False when the event was refused (no video is active); the user has then been told why. */
  addEvent: AddEvent;
  updateEvent: (id: string, patch: EventPatch) => void;
  removeEvent: (id: string) => void;
  /** Adds answers to an event that was stored while its questions were open: undo takes back both as one. */
  completeEvent: (id: string, patch: EventPatch) => void;
  /** Takes such an event away again, as if it had never been tagged. */
  withdrawEvent: (id: string) => void;
  /** What `addEvent` will get when the running recordings end. Should they be cut off, the next opening stores it. */
  noteRunning: (events: Parameters<AddEvent>[]) => void;
  /** Many at once, with what changes by them: one step for undo. Gives how many were stored. */
  addEvents: (tags: readonly Parameters<AddEvent>[], patches?: EventPatches) => number;
  updateEvents: (patches: EventPatches) => void;
  removeEvents: (ids: Iterable<string>) => void;
  /** Takes back the event tagged last, and gives it. */
  undoLastEvent: () => MatchEvent | undefined;
  undo: () => void;
  redo: () => void;
  /** Undo and redo that stop at this moment: nothing from before it is taken back. */
  historyFromNow: () => SharedHistory;
  reloadMatch: () => Promise<void>;
  flushPersist: () => Promise<void>;
}

export interface MatchContextValue extends MatchParts, MatchOperations {}

const MatchDataContext = createContext<MatchContextValue | null>(null);
const MatchOperationsContext = createContext<MatchOperations | null>(null);
const MatchClockContext = createContext<Store<MatchClock> | null>(null);

const partContext = <Part,>() => createContext<Part | undefined>(undefined);

/** One context for each part: React then redraws the readers of the changed ones only. */
const PART_CONTEXTS: { [Name in keyof MatchParts]: Context<MatchParts[Name] | undefined> } = {
  match: partContext(),
  homePlayers: partContext(),
  awayPlayers: partContext(),
  allPlayers: partContext(),
  events: partContext(),
  filteredEvents: partContext(),
  canUndo: partContext(),
  canRedo: partContext(),
  lastSavedAt: partContext(),
  hasUnsavedEvents: partContext(),
  isCutOff: partContext(),
  selectedPlayerId: partContext(),
  selectedTeamId: partContext(),
  eventFilter: partContext(),
  teamFilter: partContext(),
  loadingMatch: partContext(),
  clipPlayback: partContext(),
};

/** Gives a match to the hooks below. */
export function ShownMatch({
  parts,
  operations,
  clock,
  children,
}: {
  parts: MatchParts;
  operations: MatchOperations;
  clock: Store<MatchClock>;
  children: ReactNode;
}) {
  const data = useMemo(() => ({ ...parts, ...operations }), [parts, operations]);
  let shown = children;
  for (const [name, context] of Object.entries(PART_CONTEXTS)) {
    const Part = context as Context<unknown>;
    shown = <Part value={parts[name as keyof MatchParts]}>{shown}</Part>;
  }
  return (
    <MatchDataContext value={data}>
      <MatchOperationsContext value={operations}>
        <MatchClockContext value={clock}>
          <KeptStatesOf matchId={parts.match.id}>{shown}</KeptStatesOf>
        </MatchClockContext>
      </MatchOperationsContext>
    </MatchDataContext>
  );
}

/** For what is below, the match is a copy with other lists of its events, such as those that figures count. */
export function ShownEvents({
  match,
  events,
  filteredEvents,
  children,
}: Pick<MatchParts, 'match' | 'events' | 'filteredEvents'> & { children: ReactNode }) {
  const { match: Shown, events: All, filteredEvents: Filtered } = PART_CONTEXTS;
  return (
    <Shown value={match}>
      <All value={events}>
        <Filtered value={filteredEvents}>{children}</Filtered>
      </All>
    </Shown>
  );
}

/** What each new event changes, and what takes long to draw in a long match. */
const FOLLOWS_A_TAG: ReadonlySet<string> = new Set<keyof MatchState>([
  'events',
  'history',
  'lastSavedAt',
  'hasUnsavedEvents',
  'isCutOff',
]);

const haveSameView = (one: MatchState, other: MatchState) =>
  Object.entries(one).every(
    ([name, value]) => FOLLOWS_A_TAG.has(name) || value === other[name as keyof MatchState],
  );

/**
 * A new event shows a little later than the button that was pressed for it, which it would hold up otherwise.
 * Any other change shows at once.
 */
function useMatchState(store: Store<MatchState>): MatchState {
  const now = useStore(store, (state) => state);
  const late = useDeferredValue(now);
  return haveSameView(now, late) ? late : now;
}

/** The open match. It follows the videos of the `VideoSourceProvider` above it. */
export function MatchProvider({
  matchId,
  userId,
  children,
}: {
  matchId: string | null;
  userId: string | null;
  children: ReactNode;
}) {
  const sources = useVideoStore();
  const store = useOwnStore(matchId, (id) => createMatchStore(id, sources));
  const { operations } = store;
  store.setUserId(userId);

  useEffect(() => {
    const stops = [store.start(), registerPersistFlush(operations.flushPersist), publishHistory(store)];
    return () => {
      for (const stop of stops) stop();
    };
  }, [store, operations]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another user may see other events
  useEffect(() => void operations.reloadMatch(), [operations, userId]);

  const state = useMatchState(store.state);
  const videos = useStore(sources.state, (now) => now.videos);
  const activeVideoId = useStore(sources.state, (now) => now.activeVideoId);

  const { events, eventFilter, teamFilter, homePlayers, awayPlayers } = state;
  const filteredEvents = useMemo(
    () => filterEvents(events, { eventFilter, teamFilter, videos, activeVideoId }),
    [events, eventFilter, teamFilter, videos, activeVideoId],
  );
  const allPlayers = useMemo(() => [...homePlayers, ...awayPlayers], [homePlayers, awayPlayers]);
  const parts = useMemo<MatchParts>(() => {
    const { history, ...shown } = state;
    return {
      ...shown,
      filteredEvents,
      allPlayers,
      canUndo: history.undo.length > 0,
      canRedo: history.redo.length > 0,
    };
  }, [state, filteredEvents, allPlayers]);

  return (
    <ShownMatch parts={parts} operations={operations} clock={store.clock}>
      {children}
    </ShownMatch>
  );
}

function required<Value>(value: Value | null, hook: string): Value {
  if (value === null) throw new Error(`${hook} must be used within MatchProvider`);
  return value;
}

/** One part of the open match, e.g. `useMatchPart('homePlayers')`: redraws when that part changes only. */
export function useMatchPart<Name extends keyof MatchParts>(name: Name): MatchParts[Name] {
  const part = useContext<MatchParts[Name] | undefined>(PART_CONTEXTS[name]);
  // Null is a value of some parts.
  if (part === undefined) throw new Error('useMatchPart must be used within MatchProvider');
  return part;
}

/** What can be done with the open match: never redraws. */
export function useMatchOperations(): MatchOperations {
  return required(useContext(MatchOperationsContext), 'useMatchOperations');
}

/** The open match without its clock: redraws with each tag and each choice, but not while the video plays. */
export function useMatchData(): MatchContextValue {
  return required(useContext(MatchDataContext), 'useMatchData');
}

/** Redraws with play and pause only. */
export function useMatchPlaying() {
  const { setIsPlaying, togglePlaying, setCurrentTime } = required(
    useContext(MatchOperationsContext),
    'useMatchPlaying',
  );
  const clock = required(useContext(MatchClockContext), 'useMatchPlaying');
  const isPlaying = useStore(clock, (now) => now.isPlaying);
  return useMemo(
    () => ({ isPlaying, setIsPlaying, togglePlaying, setCurrentTime }),
    [isPlaying, setIsPlaying, togglePlaying, setCurrentTime],
  );
}

/** Redraws when the picked value changes, e.g. `(clock) => Math.floor(clock.currentTime)` once a second. */
export function useMatchClock<Part extends number | string | boolean>(pick: (clock: MatchClock) => Part) {
  return useStore(required(useContext(MatchClockContext), 'useMatchClock'), pick);
}

/** The clock itself, for code that follows it without drawing. */
export const useMatchClockStore = (): Store<MatchClock> =>
  required(useContext(MatchClockContext), 'useMatchClockStore');

/** Everything, the clock included: redraws many times a second during playback. */
export function useMatch(): MatchContextValue & MatchClock {
  const data = required(useContext(MatchDataContext), 'useMatch');
  const clock = useStore(required(useContext(MatchClockContext), 'useMatch'), (now) => now);
  return useMemo(() => ({ ...data, ...clock }), [data, clock]);
}
