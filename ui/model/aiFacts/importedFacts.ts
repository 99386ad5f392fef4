import type { Language, Match, MatchEvent, Player, SubTag, TeamSide } from '../../core/data/records';
import { cleanLabel } from '../cleanLabel';
import { EVENT_TYPE_LABELS } from '../eventTypes';
import { translateLabel } from '../uiLabels';
import type { AnalysisFacts, AnalysisImportRow, ImportedAnalysis } from './analysisResult';
import { buildAnalysisFacts } from './buildAnalysisFacts';

interface ImportContext {
  matchLabel?: string;
  teamLabel?: string;
  /** Of the open match: a report calls the teams by them. */
  teamNames?: Record<TeamSide, string>;
  lang: Language;
  players: readonly Player[];
}

const text = (value: unknown) => (value == null ? '' : String(value).trim());
const key = (value: unknown) => text(value).toLowerCase();

/** Statistics know actions and outcomes by their English names. */
const english = (value: unknown) => translateLabel(text(value), 'en');

/** Undefined for what is no number. A comma can stand before the decimals. */
function numberOf(value: unknown): number | undefined {
  const written = text(value).replace(',', '.');
  const number = written ? Number(written) : Number.NaN;
  return Number.isFinite(number) ? number : undefined;
}

/** Football's names come first where handball has the same. */
const TYPE_OF_NAME: ReadonlyMap<string, string> = new Map([
  ...[...EVENT_TYPE_LABELS].reverse().map(([type, label]) => [label.toLowerCase(), type] as const),
  ['goal', 'goal-for'],
  ['intercept', 'interception'],
]);

/** The event type that a report calls so, in either language. */
export const knownEventType = (name: unknown): string | undefined =>
  TYPE_OF_NAME.get(english(name).toLowerCase().replaceAll('-', ' '));

/** Hours of a film; a greater number before two colons are minutes: Excel adds ":00" to "45:10". */
const MOST_HOURS = 3;

/** Seconds of "12", "12:10", "1:02:10" and "45+2'". */
export function secondsOfMinute(value: unknown): number | undefined {
  const written = text(value).replace(/['′’]/g, '');
  if (written.includes(':')) {
    const [first = 0, second = 0, third] = written.split(':').map(Number);
    const seconds =
      third === undefined || first > MOST_HOURS ? first * 60 + second : first * 3600 + second * 60 + third;
    return Number.isFinite(seconds) ? seconds : undefined;
  }
  const minutes = written.split('+').map(numberOf);
  return minutes.some((one) => one === undefined)
    ? undefined
    : minutes.reduce<number>((sum, one) => sum + one! * 60, 0);
}

const JUDGED = [
  ['Outcome', 'outcome'],
  ['Decision', 'decision'],
  ['Execution', 'execution'],
  ['Impact', 'impact'],
] as const;

function eventOf(
  row: AnalysisImportRow,
  index: number,
  rest: Pick<MatchEvent, 'playerId' | 'teamId' | 'timestamp'>,
): MatchEvent {
  const name = row.eventType || row.event;
  const type =
    knownEventType(name) ?? knownEventType(row.event) ?? english(name).toLowerCase().replace(/\s+/g, '-');
  // Statistics know outcomes by their exact words: "Complete", not "complete".
  const subTags = JUDGED.flatMap(([category, field]): SubTag[] => {
    const value = cleanLabel(english(row[field]));
    return value ? [{ category, value }] : [];
  });
  return {
    ...rest,
    id: `imp-${index}`,
    type,
    eventLabel: text(row.event) || text(row.eventType),
    panelName: 'Individual',
    panelId: 'panel-individual',
    x: numberOf(row.x),
    y: numberOf(row.y),
    subTags,
  };
}

const importedMatch = (teamLabel?: string): Match => ({
  id: 'import',
  competition: '',
  date: '',
  homeTeam: { id: 'home', name: teamLabel || 'Home', shortName: 'HOM', color: '' },
  awayTeam: { id: 'away', name: 'Away', shortName: 'AWY', color: '' },
  homeScore: 0,
  awayScore: 0,
  status: 'finished',
  half: 2,
  currentTime: 0,
  sport: 'football',
});

/** A player of the open match or of the report. Equal names are told apart by team and number, where both are known. */
interface KnownPlayer {
  player: Player;
  team: string;
  number?: number;
}

/** "home", "away", or the name that only the report knows. */
function teamOf({ team }: AnalysisImportRow, names: ImportContext['teamNames']): string {
  const written = key(team);
  if (!written) return '';
  // The Arabic word for home holds that for away.
  if (/home|مضيف/.test(written) || written === key(names?.home)) return 'home';
  return /away|ضيف/.test(written) || written === key(names?.away) ? 'away' : written;
}

/** Who did what a row tells; undefined where it names nobody. */
function playerFinder({ players, teamNames }: ImportContext) {
  const known = new Map<string, KnownPlayer[]>();
  const add = (name: string, one: KnownPlayer) => {
    known.set(key(name), [...(known.get(key(name)) ?? []), one]);
    return one.player;
  };
  for (const player of players) {
    add(player.name, { player, team: player.teamId, number: player.number || undefined });
  }
  const isSame = <Value>(one: Value, other: Value) => !one || !other || one === other;
  return (row: AnalysisImportRow): Player | undefined => {
    const name = text(row.player);
    if (!name) return undefined;
    const team = teamOf(row, teamNames);
    const number = numberOf(row.number) || undefined;
    const namesakes = known.get(key(name)) ?? [];
    const found = namesakes.find((one) => isSame(one.team, team) && isSame(one.number, number));
    if (found) {
      found.team ||= team;
      found.number ??= number;
      return found.player;
    }
    const isNamesake = namesakes.length > 0;
    const player: Player = {
      id: isNamesake ? `${name} ${namesakes.length + 1}` : name,
      name: isNamesake && text(row.team) ? `${name} (${text(row.team)})` : name,
      number: number ?? 0,
      position: text(row.position),
      teamId: team === 'away' ? 'away' : 'home',
    };
    return add(name, { player, team, number });
  };
}

/** A report without times is one of a whole match. */
const WHOLE_MATCH = () => '90';

/** The facts of a report from elsewhere: each of its rows is one event. */
export function factsFromImportedRows(imported: ImportedAnalysis, context: ImportContext): AnalysisFacts {
  const { lang, matchLabel, teamLabel, teamNames } = context;
  const findPlayer = playerFinder(context);
  const players = new Set(context.players);
  // A row without a time comes after the one before it.
  let timestamp = 0;
  const events = imported.rows.map((row, index) => {
    const player = findPlayer(row);
    if (player) players.add(player);
    timestamp = secondsOfMinute(row.minute) ?? timestamp;
    return eventOf(row, index, {
      playerId: player?.id ?? '',
      teamId: (player?.teamId ?? teamOf(row, teamNames)) === 'away' ? 'away' : 'home',
      timestamp,
    });
  });
  const facts = buildAnalysisFacts({
    events,
    players: [...players],
    match: importedMatch(teamLabel),
    lang,
    source: 'Individual',
    scope: 'team',
    isImported: true,
    typedMinutes: timestamp > 0 ? undefined : WHOLE_MATCH,
  });
  const { documentText } = imported;
  return {
    ...facts,
    // There was nothing to count: its words are for the model.
    ...(documentText && { kpis: [], rulesSummary: { en: '', ar: '' } }),
    source: 'import',
    matchLabel: matchLabel || (lang === 'ar' ? 'تقرير مستورد' : 'Imported report'),
    teamLabel: teamLabel || facts.teamLabel,
    warnings: [...imported.warnings, ...(documentText ? [] : facts.warnings)],
    // Its events are in no video.
    videoClips: [],
    documentText,
  };
}
