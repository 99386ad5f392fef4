/*
 * Feeds fixed data through the same contexts as the open match, so that components using the match
 * hooks work without a store or a user. The props become the parts directly, and the selected
 * player and team are the only state that can change. The other operations do nothing or return a
 * value that means nothing happened. The video and clip export providers are supplied as well,
 * which lets the children use those hooks too.
 */
import { type ReactNode, useMemo, useState } from 'react';
import type { Match, MatchEvent, Player, TeamSide } from '../core/data/records';
import { createStore } from '../core/store';
import { ClipExportProvider } from './clips/ClipExportProvider';
import { type MatchOperations, type MatchParts, ShownMatch } from './MatchContext';
import type { MatchClock } from './match/playbackClock';
import { NoVideoSource } from './videos/VideoSourceProvider';

/**
 * One store serves all instances. The clock operations below are no-ops, so they leave it at 0 and
 * paused.
 */
const STOPPED_CLOCK = createStore<MatchClock>({ currentTime: 0, isPlaying: false });
const nothing = () => {};
const nothingLater = async () => {};

/**
 * A match to look at: the same hooks as the open match, but nothing changes it. It stands alone, with no videos and
 * therefore no clips.
 */
export function StaticMatchProvider({
  match,
  events,
  players,
  children,
}: {
  match: Match;
  events: MatchEvent[];
  players: Player[];
  children: ReactNode;
}) {
  const [selectedPlayerId, setSelectedPlayerId] = useState('');
  const [selectedTeamId, setSelectedTeamId] = useState<TeamSide>('home');
  // Both filters stay at 'all', which agrees with `filteredEvents` being the same array as
  // `events`.
  const parts = useMemo<MatchParts>(
    () => ({
      match,
      events,
      filteredEvents: events,
      allPlayers: players,
      homePlayers: players.filter((player) => player.teamId === 'home'),
      awayPlayers: players.filter((player) => player.teamId === 'away'),
      selectedPlayerId,
      selectedTeamId,
      eventFilter: 'all',
      teamFilter: 'all',
      canUndo: false,
      canRedo: false,
      lastSavedAt: null,
      hasUnsavedEvents: false,
      isCutOff: false,
      loadingMatch: false,
      clipPlayback: null,
    }),
    [match, events, players, selectedPlayerId, selectedTeamId],
  );
  // The getters close over `events`, so a new list gives new operations. A selection changes the
  // parts only, and readers of the operations are not redrawn by it.
  const operations = useMemo<MatchOperations>(
    () => ({
      setSelectedPlayerId,
      setSelectedTeamId,
      setEventFilter: nothing,
      setTeamFilter: nothing,
      playClip: () => false,
      clearClipPlayback: nothing,
      goToEvent: nothing,
      setCurrentTime: nothing,
      setIsPlaying: nothing,
      togglePlaying: nothing,
      getCurrentTime: () => 0,
      getEvents: () => events,
      getFilteredEvents: () => events,
      addEvent: () => false,
      updateEvent: nothing,
      removeEvent: nothing,
      completeEvent: nothing,
      withdrawEvent: nothing,
      noteRunning: nothing,
      // Zero is the number of events stored, as callers of the bulk form expect a count.
      addEvents: () => 0,
      updateEvents: nothing,
      removeEvents: nothing,
      undoLastEvent: () => undefined,
      undo: nothing,
      redo: nothing,
      // Both flags are false, so a caller that checks them offers neither undo nor redo.
      historyFromNow: () => ({ undo: nothing, redo: nothing, canUndo: false, canRedo: false }),
      reloadMatch: nothingLater,
      flushPersist: nothingLater,
    }),
    [events],
  );
  return (
    <ShownMatch parts={parts} operations={operations} clock={STOPPED_CLOCK}>
      <NoVideoSource>
        <ClipExportProvider matchId={null}>{children}</ClipExportProvider>
      </NoVideoSource>
    </ShownMatch>
  );
}
