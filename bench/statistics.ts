/*
 * Times match statistics and player ratings on a made-up match of 5,000 events and returns a
 * printable line for each task. Both measurements draw their events from the same generator, which
 * goes round the buttons of the factory boards and, random ids apart, depends only on the index,
 * so repeated runs time the same shape of data. Statistics are held against the length of a frame
 * in milliseconds. Ratings are held against the time that JSON.stringify takes for the same
 * events, so their figure is a ratio.
 */
import type { MatchEvent, Player } from '../ui/core/data/records';
import { buildEventSequences, sortBySequence } from '../ui/model/eventSequence';
import { createFootballFactoryPanels } from '../ui/model/factory/footballPanels';
import { countButtonEvents, eventsInPanelScope } from '../ui/model/panelScope';
import { ratedBoard } from '../ui/model/ratings/playerRating';
import { DEFAULT_MATCH } from '../ui/model/sport';
import { keptMatchOf } from '../ui/model/stats/goalsAgainst';
import { halfPeriodStats } from '../ui/model/stats/halfPeriods';
import { outcomeStats } from '../ui/model/stats/outcomes';
import { passMatrix, passStats } from '../ui/model/stats/passes';
import { regainLossStats } from '../ui/model/stats/regains';
import { shotOutcomeCounts } from '../ui/model/stats/shots';
import { zoneGridCounts } from '../ui/model/stats/zones';
import { subTagCountRows, subTagCountTree } from '../ui/model/subTagStats';
import { runTagQualityCheck } from '../ui/tagging/quality/runTagQualityCheck';
import { atMost } from './parts/limit';
import { medianMs } from './parts/median';

const EVENTS = 5_000;
const FRAME_MS = 16;

const PLAYERS: Player[] = Array.from({ length: 32 }, (_, index) => ({
  id: crypto.randomUUID(),
  name: `Player ${index}`,
  number: index + 1,
  position: 'CM',
  teamId: index < 16 ? 'home' : 'away',
}));

/**
 * Wraps round after the 32 players, so an index of 33 gives the second one again.
 */
const playerId = (index: number) => PLAYERS[index % PLAYERS.length]!.id;

/** Events of every button of the factory boards, out of order as two analysts would leave them. */
function matchEvents(): MatchEvent[] {
  const boards = createFootballFactoryPanels();
  const buttons = boards.flatMap((board) => board.buttons.map((button) => ({ board, button })));
  // 7919 and 5700 share no factor, so the 5,000 timestamps all differ and yet jump about: 0, 2219,
  // 4438, 957. The receiver stands 4 × index + 1 places after the player, which is odd and so
  // never a multiple of 32: nobody passes to himself.
  return Array.from({ length: EVENTS }, (_, index) => {
    // Needs at least one button on the boards: with none the index is NaN and the destructuring
    // throws.
    const { board, button } = buttons[index % buttons.length]!;
    return {
      id: crypto.randomUUID(),
      type: button.eventType || 'pass',
      eventLabel: button.label,
      timestamp: (index * 7919) % 5700,
      playerId: playerId(index),
      receiverId: playerId(index * 5 + 1),
      teamId: index % 2 ? 'home' : 'away',
      panelId: board.id,
      panelName: board.name,
      panelKind: board.kind,
      x: index % 100,
      y: (index * 3) % 100,
      endX: (index * 7) % 100,
      endY: (index * 11) % 100,
      subTags: [
        { category: '__receiver', value: playerId(index * 5 + 1) },
        { category: 'Outcome', value: index % 3 ? 'Complete' : 'Out' },
        { category: 'Body part', value: 'Right foot' },
      ],
    };
  });
}

/** What dashboards and reports ask at every redraw, over the events of a long match. */
export async function measureStatistics(): Promise<string[]> {
  const events = matchEvents();
  // Built ahead of the tasks, so that sortBySequence is timed for its sorting alone.
  const sequences = buildEventSequences(events);
  // Copies that all sit on one individual panel, for the quality check; the other tasks keep the
  // events with their own boards.
  const ofPlayers = events.map((event) => ({
    ...event,
    panelName: 'Individual',
    panelId: 'panel-individual-2',
  }));
  const tasks: Record<string, () => unknown> = {
    halfPeriodStats: () => halfPeriodStats(events),
    outcomeStats: () => outcomeStats(events),
    passStats: () => passStats(events),
    passMatrix: () =>
      passMatrix(
        events,
        PLAYERS.map(({ id }) => id),
      ),
    regainLossStats: () => regainLossStats(events, true),
    zoneGridCounts: () => zoneGridCounts(events),
    shotOutcomeCounts: () => shotOutcomeCounts(events),
    eventsInPanelScope: () => eventsInPanelScope(events, 'Individual', 'panel-individual-2'),
    countButtonEvents: () => countButtonEvents(events, { label: 'Pass', eventType: 'pass' }),
    buildEventSequences: () => buildEventSequences(events),
    sortBySequence: () => sortBySequence(events, sequences),
    runTagQualityCheck: () => runTagQualityCheck(ofPlayers, DEFAULT_MATCH),
    subTagCountTree: () => subTagCountRows(subTagCountTree(events, PLAYERS)),
  };
  return Object.entries(tasks).map(([name, task]) => {
    const ms = medianMs(task);
    // The unrounded time is compared: 16.04 ms prints as 16.0 and still counts as longer than a
    // frame, exactly 16 does not.
    return `${name} of ${EVENTS} events: ${ms.toFixed(1)} ms${ms > FRAME_MS ? ', longer than a frame' : ''}`;
  });
}

/** Ratings of both squads, against writing all events as text: that takes as long on every machine, whatever ratings do. */
export async function measureRatings(): Promise<string[]> {
  const events = matchEvents();
  // A new list each time: the ratings of a list are kept.
  const rate = (isScouting: boolean) => () =>
    ratedBoard([...events], { ...keptMatchOf(events), isScouting, minutesOf: () => 90 }).ranked(PLAYERS);
  // The limits are multiples of the time for the text, not milliseconds.
  const squads: [name: string, limit: number, task: () => unknown][] = [
    ['fair ratings', 3, rate(false)],
    ['fair ratings with scouting pillars', 4, rate(true)],
  ];
  return squads.map(([name, limit, task]) => {
    // The text is timed anew for each row, right after its ratings. With 30 ms for the ratings and
    // 12 ms for the text the figure is 2.5.
    const times = medianMs(task) / medianMs(() => JSON.stringify(events));
    return `${name} of ${PLAYERS.length} players, ${EVENTS} events: ${times.toFixed(1)} × their text (${atMost(times, limit)})`;
  });
}
