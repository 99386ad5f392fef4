import type { Language, Match, MatchEvent, Player, SubTag, TeamSide } from '../../core/data/records';
import { cleanLabel } from '../cleanLabel';
import { translateLabel } from '../uiLabels';
import type { AnalysisFacts, AnalysisImportRow, ImportedAnalysis } from './analysisResult';
import { buildAnalysisFacts } from './buildAnalysisFacts';

interface ImportContext {
  matchLabel?: string;
  teamLabel?: string;
  lang: Language;
  players: readonly Player[];
}

const text = (value: unknown) => (value == null ? '' : String(value).trim());

/** Statistics know actions and outcomes by their English names. */
const english = (value: unknown) => translateLabel(text(value), 'en');

/** Undefined for what is no number. A comma can stand before the decimals. */
function numberOf(value: unknown): number | undefined {
  const written = text(value).replace(',', '.');
  const number = written ? Number(written) : Number.NaN;
  return Number.isFinite(number) ? number : undefined;
}

const sideOf = ({ team }: AnalysisImportRow): TeamSide => (/away|ضيف/i.test(text(team)) ? 'away' : 'home');
const nameKey = (name: string) => name.trim().toLowerCase();

const JUDGED = [
  ['Outcome', 'outcome'],
  ['Decision', 'decision'],
  ['Execution', 'execution'],
  ['Impact', 'impact'],
] as const;

function eventOf(row: AnalysisImportRow, index: number, playerId: string): MatchEvent {
  const type = english(row.eventType || row.event || 'pass')
    .toLowerCase()
    .replace(/\s+/g, '-');
  // Statistics know outcomes by their exact words: "Complete", not "complete".
  const subTags = JUDGED.flatMap(([category, field]): SubTag[] => {
    const value = cleanLabel(english(row[field]));
    return value ? [{ category, value }] : [];
  });
  return {
    id: `imp-${index}`,
    type,
    timestamp: (numberOf(row.minute) ?? 0) * 60 || index,
    teamId: sideOf(row),
    playerId,
    eventLabel: text(row.event) || text(row.eventType) || type,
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

/** The facts of a report from elsewhere: each of its rows is one event. */
export function factsFromImportedRows(imported: ImportedAnalysis, context: ImportContext): AnalysisFacts {
  const { lang, matchLabel, teamLabel } = context;
  const players = [...context.players];
  const idOfName = new Map(players.map(({ id, name }) => [nameKey(name), id]));
  const events = imported.rows.map((row, index) => {
    const name = text(row.player);
    const known = name ? idOfName.get(nameKey(name)) : undefined;
    const playerId = known ?? (name || `p-${index}`);
    if (!known) {
      players.push({
        id: playerId,
        name: name || `${lang === 'ar' ? 'لاعب' : 'Player'} ${index + 1}`,
        number: numberOf(row.number) ?? 0,
        position: text(row.position),
        teamId: sideOf(row),
      });
      if (name) idOfName.set(nameKey(name), playerId);
    }
    return eventOf(row, index, playerId);
  });
  const facts = buildAnalysisFacts({
    events,
    players,
    match: importedMatch(teamLabel),
    lang,
    source: 'Individual',
    scope: 'team',
  });
  return {
    ...facts,
    source: 'import',
    matchLabel: matchLabel || (lang === 'ar' ? 'تقرير مستورد' : 'Imported report'),
    teamLabel: teamLabel || facts.teamLabel,
    warnings: [...imported.warnings, ...facts.warnings],
    // Its events are in no video.
    videoClips: [],
    documentText: imported.documentText,
  };
}
