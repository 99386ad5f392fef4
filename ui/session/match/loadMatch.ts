import { getDataAdapter } from '../../core/data/getDataAdapter';
import type {
  Match,
  MatchEvent,
  MatchEventRow,
  MatchRow,
  MatchTeam,
  Player,
  PlayerRow,
  RowTime,
  Sport,
} from '../../core/data/records';
import { sortByShirtNumber } from '../../core/data/sortRows';
import { localDate } from '../../core/texts/localDate';
import { type KitColors, loadKitColors } from '../../model/kitColors';
import { matchEventFromRow } from '../../model/matchEventRows';
import { matchSport, rememberMatchSport } from '../../model/matchSport';

export interface LoadedMatch {
  match: Match | null;
  /** As stored, for a match that has to be stored again. */
  rows: { matches: MatchRow[]; players: PlayerRow[] };
  players: Player[];
  events: MatchEvent[];
  /** When the event's row was last written, in ms; nothing for an event that is not stored. */
  storedAt: (eventId: string) => number | undefined;
}

export async function loadMatch(matchId: string): Promise<LoadedMatch> {
  const adapter = getDataAdapter();
  const [matches, players, events] = await Promise.all([
    adapter.select<MatchRow>('matches', { id: matchId }),
    adapter.select<PlayerRow>('players', { match_id: matchId }),
    adapter.select<MatchEventRow>('match_events', { match_id: matchId }),
  ]);
  return {
    rows: { matches, players },
    match: matches[0] ? openedMatch(matches[0]) : null,
    players: sortByShirtNumber(players).map(playerFromRow),
    events: events.map(matchEventFromRow),
    storedAt: rowTimes(events),
  };
}

/** `openedMatch` needs these; the logos weigh up to some megabytes. */
const MATCH_COLUMNS = [
  'competition',
  'match_date',
  'home_team_name',
  'away_team_name',
  'home_score',
  'away_score',
  'sport',
  'project_id',
] as const;

/** As `loadMatch`, but `events` are only those that were stored at another time than `lastStoredAt` tells. */
export async function loadChanges(
  matchId: string,
  lastStoredAt: LoadedMatch['storedAt'],
): Promise<Omit<LoadedMatch, 'rows'>> {
  const adapter = getDataAdapter();
  const [matches, players, times] = await Promise.all([
    adapter.select<MatchRow>('matches', { id: matchId }, MATCH_COLUMNS),
    adapter.select<PlayerRow>('players', { match_id: matchId }),
    adapter.select<MatchEventRow>('match_events', { match_id: matchId }, ['updated_at']),
  ]);
  const storedAt = rowTimes(times);
  const changed = times.map(({ id }) => String(id)).filter((id) => storedAt(id) !== lastStoredAt(id));
  return {
    match: matches[0] ? openedMatch(matches[0]) : null,
    players: sortByShirtNumber(players).map(playerFromRow),
    events: (await adapter.selectByIds<MatchEventRow>('match_events', changed)).map(matchEventFromRow),
    storedAt,
  };
}

export function rowTimes(events: MatchEventRow[]): LoadedMatch['storedAt'] {
  const writtenAt = new Map(events.map((row) => [String(row.id), timeOf(row.updated_at)]));
  return (eventId) => writtenAt.get(eventId);
}

const timeOf = (time: RowTime | null | undefined) =>
  typeof time === 'string' ? Date.parse(time) || 0 : (time ?? 0);

function openedMatch(row: MatchRow): Match {
  const id = String(row.id);
  const sport = matchSport(id, row.sport);
  rememberMatchSport(id, sport);
  return matchFromRow(row, sport, loadKitColors(id));
}

const matchFromRow = (row: MatchRow, sport: Sport, colors: KitColors): Match => ({
  id: String(row.id),
  competition: row.competition ?? '',
  date: row.match_date || localDate(),
  homeTeam: team('home', row.home_team_name, colors.home),
  awayTeam: team('away', row.away_team_name, colors.away),
  homeScore: row.home_score ?? 0,
  awayScore: row.away_score ?? 0,
  status: 'live',
  half: 1,
  currentTime: 0,
  sport,
  projectId: row.project_id ? String(row.project_id) : null,
});

function team(id: MatchTeam['id'], storedName: string | null, color: string): MatchTeam {
  const name = storedName ?? '';
  return { id, name, shortName: name.slice(0, 3).toUpperCase(), color };
}

const playerFromRow = (row: PlayerRow): Player => ({
  id: String(row.id),
  name: row.name,
  number: Number(row.number) || 0,
  position: row.position ?? '',
  teamId: row.team,
});
