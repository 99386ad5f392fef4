/*
 * Runs the tagging or the analysis screen on a made-up match, without a user or a stored match.
 * The address sets the sport, the size of the squads and the number of events, and these are read
 * once as the page loads. Inside the providers, one component supplies a video slot, and another
 * adds the events and lays the squads over the match data. The screens then read all this through
 * the same providers that carry their other data.
 */
import { type ReactNode, useEffect, useMemo } from 'react';
import AnalysisView from '../analysis/AnalysisView';
import { Toasts } from '../core/controls/Toasts';
import type { Player, TeamSide } from '../core/data/records';
import { UserSettingsProvider } from '../core/settings/userSettings';
import { normalizeSport } from '../model/matchSport';
import { DEFAULT_MATCH } from '../model/sport';
import { ClipExportProvider } from '../session/clips/ClipExportProvider';
import { DrawingSessionProvider } from '../session/drawings/DrawingSessionProvider';
import { EventDrawingsProvider } from '../session/drawings/EventDrawingsProvider';
import { PlayerTrackProvider } from '../session/drawings/PlayerTrackProvider';
import {
  MatchProvider,
  ShownMatch,
  useMatchClockStore,
  useMatchData,
  useMatchOperations,
} from '../session/MatchContext';
import type { AddEvent } from '../session/match/newEvent';
import { PlaylistProvider } from '../session/playlists/PlaylistProvider';
import { useVideoStore, VideoSourceProvider } from '../session/videos/VideoSourceProvider';
import TagView from '../tagging/TagView';
import { LookSwitches, showPage } from './showPage';

/** "?view=analysis" shows the analysis screen, "?sport=handball" the boards of the other sport, "?events=5000" a match with so many tags. "?squad=22" gives each team so many players. */
const options = new URLSearchParams(window.location.search);
/**
 * Normalized before use, because the sport is also the key into the lists of positions below.
 */
const sport = normalizeSport(options.get('sport') ?? 'football');
/**
 * A missing parameter gives 0, since Number(null) is 0, and the match then starts without tags.
 */
const eventCount = Number(options.get('events'));

const NAMES = 'Hassan Costa Weber Diallo Novak Silva Karim Jensen Moretti Okafor Ruiz'.split(' ');
const POSITIONS = {
  football: 'GK RB CB CB LB CDM CM CM RW ST LW'.split(' '),
  handball: 'GK LB CB RB LW RW P'.split(' '),
};
/**
 * Without the parameter each position is filled once: 11 players in football and 7 in handball.
 */
const squadSize = Number(options.get('squad') ?? POSITIONS[sport].length);

/**
 * Names and positions start again when the squad is larger than their lists, while ids and shirt
 * numbers go on. In a football squad of 22, the twelfth player is again called Hassan and keeps
 * goal, but has number 12 and the id "home-11".
 */
const squad = (teamId: TeamSide): Player[] =>
  Array.from({ length: squadSize }, (_, index) => ({
    id: `${teamId}-${index}`,
    name: NAMES[index % NAMES.length]!,
    number: index + 1,
    position: POSITIONS[sport][index % POSITIONS[sport].length]!,
    teamId,
  }));

const homePlayers = squad('home');
const awayPlayers = squad('away');
/**
 * Made once, outside the components, so the lists keep their identity from one render to the next.
 */
const players = { homePlayers, awayPlayers, allPlayers: [...homePlayers, ...awayPlayers] };

const PHASES = ['Build Up', 'Progression', 'High Press', 'Def Trans'];
const PASSES = ['Pass', 'Long Pass', 'Cross'];

/** Phases of both teams, and between them passes of their players. */
function sampleEvent(index: number): Parameters<AddEvent> {
  // Every third event belongs to the away team, starting with the first: indexes 0, 3, 6 and so
  // on.
  const teamId = index % 3 ? 'home' : 'away';
  // Events lie 7 seconds apart from second 10 on, so index 3 falls on second 31.
  const timestamp = 10 + index * 7;
  // Odd indexes become phases and even ones passes.
  if (index % 2) {
    // Halving the index steps through the phases one by one: 1, 3, 5 and 7 give places 0, 1, 2 and
    // 3. The odd index itself, taken modulo 4, would reach only places 1 and 3.
    const eventLabel = PHASES[(index >> 1) % PHASES.length]!;
    // "Build Up" becomes "phase-build-up". The replacement changes the first space alone, so a
    // label with three words would need more.
    const type = `phase-${eventLabel.toLowerCase().replace(' ', '-')}`;
    const board = { panelId: 'panel-game-phases', panelName: 'Game Phases', panelKind: 'phases' };
    return [type, undefined, undefined, { timestamp, teamId, eventLabel, ...board }];
  }
  const squad = teamId === 'home' ? homePlayers : awayPlayers;
  // The receiver stands four places further on and wraps round: in a squad of 11, index 8 passes
  // from place 8 to place 1. A squad of 1, 2 or 4 would make the player his own receiver.
  const [player, receiver] = [squad[index % squad.length]!, squad[(index + 4) % squad.length]!];
  const subTags = [{ category: 'Outcome', value: index % 5 ? 'Successful' : 'Unsuccessful' }];
  const board = {
    ...(index % 4 === 1
      ? { panelId: 'panel-scouting', panelName: 'Scouting' }
      : { panelId: 'panel-individual-2', panelName: 'Individual' }),
    panelKind: 'individual',
  };
  return [
    'pass',
    `→ ${receiver.number} ${receiver.name}`,
    subTags,
    {
      timestamp,
      teamId,
      playerId: player.id,
      receiverId: receiver.id,
      eventLabel: PASSES[index % PASSES.length],
      ...board,
    },
  ];
}

/** A match with two squads that nothing stores. */
function SampleMatch({ children }: { children: ReactNode }) {
  const data = useMatchData();
  const operations = useMatchOperations();
  const { addEvents } = operations;
  // Adds the whole batch in one call after the first render. It would run again, and add the tags
  // again, if addEvents changed its identity.
  useEffect(() => {
    addEvents(Array.from({ length: eventCount }, (_, index) => sampleEvent(index)));
  }, [addEvents]);
  // The order of the spreads matters: the sample squads and the match with its sport replace those
  // of the store, while the other parts, such as the added events, come through.
  const parts = useMemo(() => ({ ...data, ...players, match: { ...DEFAULT_MATCH, sport } }), [data]);
  return (
    <ShownMatch parts={parts} operations={operations} clock={useMatchClockStore()}>
      {children}
    </ShownMatch>
  );
}

const VIDEO = { id: 'v1', label: 'Match', fileName: null, fileSize: null, duration: 5400, signature: null };

/** One slot without a file: its clock runs by itself. */
function SampleVideo({ children }: { children: ReactNode }) {
  const { state } = useVideoStore();
  // The slot is set while rendering, so that it is there before the children render. The test of
  // the active id keeps later renders from writing again.
  if (!state.get().activeVideoId)
    state.update((now) => ({ ...now, videos: [VIDEO], activeVideoId: VIDEO.id }));
  return children;
}

/**
 * Passed to the providers in place of a match and a user.
 */
const NOBODY = { matchId: null, userId: null };

// The nesting follows who needs whom. The video slot is filled inside the provider of its store
// and around the match, and the sample match sits inside the match provider whose data and
// operations it takes.
showPage(
  <>
    <UserSettingsProvider>
      <VideoSourceProvider {...NOBODY}>
        <SampleVideo>
          <MatchProvider {...NOBODY}>
            <SampleMatch>
              <ClipExportProvider matchId={null}>
                <PlaylistProvider {...NOBODY}>
                  <PlayerTrackProvider {...NOBODY}>
                    <EventDrawingsProvider userId={null}>
                      <DrawingSessionProvider>
                        <div className="flex h-dvh flex-col">
                          <div className="border-b bg-card px-3 py-1.5">
                            <LookSwitches />
                          </div>
                          <main className="min-h-0 flex-1">
                            {options.get('view') === 'analysis' ? <AnalysisView /> : <TagView />}
                          </main>
                        </div>
                      </DrawingSessionProvider>
                    </EventDrawingsProvider>
                  </PlayerTrackProvider>
                </PlaylistProvider>
              </ClipExportProvider>
            </SampleMatch>
          </MatchProvider>
        </SampleVideo>
      </VideoSourceProvider>
    </UserSettingsProvider>
    <Toasts />
  </>,
);
