import { type ReactNode, useMemo, useState } from 'react';
import type { Match, MatchEvent, Player, TeamSide } from '../core/data/records';
import { createStore } from '../core/store';
import { MatchClockContext, type MatchContextValue, MatchDataContext } from './MatchContext';
import type { MatchClock } from './match/playbackClock';

const STOPPED_CLOCK = createStore<MatchClock>({ currentTime: 0, isPlaying: false });
const nothing = () => {};
const nothingLater = async () => {};

/** A match to look at: the same hooks as the open match, but nothing changes it. */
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
  const value = useMemo<MatchContextValue>(
    () => ({
      match,
      events,
      filteredEvents: events,
      allPlayers: players,
      homePlayers: players.filter((player) => player.teamId === 'home'),
      awayPlayers: players.filter((player) => player.teamId === 'away'),
      selectedPlayerId,
      setSelectedPlayerId,
      selectedTeamId,
      setSelectedTeamId,
      eventFilter: 'all',
      setEventFilter: nothing,
      teamFilter: 'all',
      setTeamFilter: nothing,
      canUndo: false,
      canRedo: false,
      lastSavedAt: null,
      hasUnsavedEvents: false,
      loadingMatch: false,
      clipPlayback: null,
      playClip: nothing,
      clearClipPlayback: nothing,
      setCurrentTime: nothing,
      setIsPlaying: nothing,
      togglePlaying: nothing,
      getCurrentTime: () => 0,
      getEvents: () => events,
      getFilteredEvents: () => events,
      addEvent: () => false,
      updateEvent: nothing,
      removeEvent: nothing,
      undoLastEvent: () => undefined,
      undo: nothing,
      redo: nothing,
      reloadMatch: nothingLater,
      flushPersist: nothingLater,
    }),
    [match, events, players, selectedPlayerId, selectedTeamId],
  );
  return (
    <MatchDataContext value={value}>
      <MatchClockContext value={STOPPED_CLOCK}>{children}</MatchClockContext>
    </MatchDataContext>
  );
}
