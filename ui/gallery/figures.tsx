/*
 * Shows the rating, endurance and goalkeeper blocks for one crowded match, with its data fixed
 * when the module loads. The address selects the sport and the side; events are then narrowed to
 * that side or to single players and passed to the blocks beside one shared rating board. Some
 * blocks appear a second time with no events, which shows their empty state.
 */
import type { TeamSide } from '../core/data/records';
import { FourPillarRatingPanel } from '../figures/FourPillarRatingPanel';
import { GoalkeeperReport } from '../figures/goalkeeper/GoalkeeperReport';
import { PhysicalEndurancePanel } from '../figures/PhysicalEndurancePanel';
import { PlayerVsTeamActions } from '../figures/PlayerVsTeamActions';
import { PlayEventContext } from '../figures/playEvent';
import { minutesInMatch } from '../model/ratings/minutesPlayed';
import { ratedBoard } from '../model/ratings/playerRating';
import { buildCrowdedMatch } from '../model/samples/crowdedMatch';
import { StaticMatchProvider } from '../session/StaticMatchProvider';
import { LookSwitches, showPage } from './showPage';

/** "?sport=handball" shows the blocks of a handball match, "?team=away" those of its other side. */
const options = new URLSearchParams(window.location.search);
/**
 * The rest object keeps the two squads together until the side is known.
 */
const { match, events, ...squads } = buildCrowdedMatch(
  options.get('sport') === 'handball' ? 'handball' : 'football',
);
/**
 * Any value other than "away" means the home side.
 */
const side: TeamSide = options.get('team') === 'away' ? 'away' : 'home';
const players = side === 'home' ? squads.homePlayers : squads.awayPlayers;
const teamEvents = events.filter(({ teamId }) => teamId === side);
const ofPlayer = (id: string) => events.filter(({ playerId }) => playerId === id);
/**
 * Only the chosen side's players are rated, while the events of both sides are given. The minutes
 * are worked out from the same events and spread into the options.
 */
const board = ratedBoard(events, {
  match,
  allPlayers: players,
  allEvents: events,
  countedEvents: events,
  isScouting: true,
  ...minutesInMatch(events, { sport: match.sport }),
});
/**
 * Both are taken by their place in the squad list, so this relies on the order in which the sample
 * lists its players.
 */
const [keeper, , , , , , , star] = players;

// The provider supplies the match and both squads to the blocks below it. Playing an event or
// selecting a player only writes to the console here.
showPage(
  <StaticMatchProvider match={match} events={events} players={[...squads.homePlayers, ...squads.awayPlayers]}>
    <PlayEventContext value={(event) => console.info('play', event.id)}>
      <main className="mx-auto flex max-w-430 flex-col gap-3 p-4">
        <LookSwitches />
        <div className="grid gap-3 lg:grid-cols-2">
          <FourPillarRatingPanel
            board={board}
            events={teamEvents}
            comparedEvents={events}
            players={players}
          />
          <PhysicalEndurancePanel board={board} events={events} players={players} side={side} />
          <FourPillarRatingPanel board={board} events={ofPlayer(star!.id)} player={star} />
          <PhysicalEndurancePanel board={board} events={ofPlayer(star!.id)} player={star} />
          <FourPillarRatingPanel board={board} events={[]} />
          <PhysicalEndurancePanel board={board} events={[]} />
        </div>
        <PlayerVsTeamActions
          players={players}
          events={teamEvents}
          focusPlayerId={star!.id}
          attackRight={side === 'home'}
          onSelectPlayer={console.info}
        />
        <GoalkeeperReport player={keeper} playerEvents={ofPlayer(keeper!.id)} />
        <GoalkeeperReport
          mode="team"
          teamLabel={match.homeTeam.name}
          teamEvents={teamEvents}
          players={players}
        />
        <GoalkeeperReport player={keeper} playerEvents={[]} />
      </main>
    </PlayEventContext>
  </StaticMatchProvider>,
);
