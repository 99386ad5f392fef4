/*
 * Shows the shared match viewer on sample data, with a backend client that lives in memory. The
 * sample match, its players and its events are first turned into table rows. The client that
 * answers from these rows is then put in place, and the page is rendered last, so that the
 * viewer's questions already meet it. Filters, order and limits change nothing in an answer: a
 * question gets the whole table.
 */
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { replaceBackendClient } from '../core/data/backendClient';
import type { MatchEvent } from '../core/data/records';
import { matchEventToRow } from '../model/matchEventRows';
import { buildAllReportsDemo } from '../model/samples/allReportsDemo';
import { buildLiveHandballMatch } from '../model/samples/liveHandballMatch';
import { SharedMatchViewer } from '../sharing/viewer/SharedMatchViewer';
import { showPage } from './showPage';

/** What a coach sees of a match that is shared with him, without a backend. "?live" is handball that was tagged live. */
const isLive = new URLSearchParams(window.location.search).has('live');
/**
 * Both samples give the same four parts, so the rest of the page needs no further choice of data.
 */
const { match, events, homePlayers, awayPlayers } = isLive ? buildLiveHandballMatch() : buildAllReportsDemo();

/**
 * The name of the half serves as id too, so the two starts stay apart. The panel is taken from the
 * first event, so the sample must hold at least one.
 */
const halfStart = (half: string, timestamp: number): MatchEvent => ({
  id: half,
  type: 'match-start',
  eventLabel: `Start · ${half}`,
  notes: `Half started: ${half}`,
  subTags: [{ category: 'Half', value: half }],
  panelId: events[0]!.panelId,
  timestamp,
  teamId: 'home',
  playerId: '',
});
/**
 * The halves start 1800 seconds apart, at 40 and 1840. Their starts stand before the other events.
 */
const tagged = isLive ? [halfStart('1st Half', 40), halfStart('2nd Half', 1840), ...events] : events;

/**
 * Keyed by the name that from() is given. A table that is not listed here answers with no rows.
 */
const TABLES: Record<string, object[]> = {
  matches: [
    {
      id: match.id,
      home_team_name: match.homeTeam.name,
      away_team_name: match.awayTeam.name,
      home_score: match.homeScore,
      away_score: match.awayScore,
      competition: match.competition,
      match_date: match.date,
      sport: match.sport,
    },
  ],
  players: [...homePlayers, ...awayPlayers].map(({ teamId, ...player }) => ({ ...player, team: teamId })),
  // Players of samples have no ids that a backend takes.
  match_events: tagged.map((event) => ({
    ...matchEventToRow(event, match.id, ''),
    player_id: event.playerId,
  })),
};

/** Answers every question about a table with all its rows, and with none where it asks for later ones. */
function rowsOf(table: string, rows = TABLES[table] ?? []) {
  const answer = (data: unknown) => Promise.resolve({ data, error: null });
  // A promise that carries the steps of a query as methods. It can be awaited after any step,
  // since each of the four steps below gives back this same promise.
  const question = Object.assign(answer(rows), {
    maybeSingle: () => answer(rows[0]),
    // A reader that fetches page after page with gt gets an empty page second, and so comes to an
    // end.
    gt: () => rowsOf(table, []),
  });
  for (const step of ['select', 'eq', 'order', 'limit']) {
    Object.assign(question, { [step]: () => question });
  }
  return question;
}

const channel = {
  on: () => channel,
  // Reports the subscription at once, before it returns, so a caller does not wait for a
  // connection.
  subscribe(onStatus?: (status: string) => void) {
    onStatus?.('SUBSCRIBED');
    return channel;
  },
};
replaceBackendClient({
  auth: { onAuthStateChange: () => ({ data: { subscription: { unsubscribe() {} } } }) },
  from: (table: string) => rowsOf(table),
  channel: () => channel,
  removeChannel: () => Promise.resolve(),
  rpc: (name: string) =>
    Promise.resolve({
      data: name === 'shared_match_context' ? { role: 'coach', owner_email: 'analyst@example.org' } : [],
      error: null,
    }),
});

showPage(
  <QueryClientProvider client={new QueryClient()}>
    <SharedMatchViewer matchId={match.id} onBack={() => {}} />
  </QueryClientProvider>,
);
