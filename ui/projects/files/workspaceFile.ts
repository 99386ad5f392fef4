/*
 * Turns the data of a project into the shape of its file, and a file back into rows and checked
 * contents. On the way out, workspaceMatch makes one entry per match. On the way in,
 * readProjectFile lets describedProject tell three kinds of file apart and bring their matches
 * into one shape, then readMatch checks each entry and builds its row. Nothing is stored here and
 * no new ids are given out: sourceId carries the old id along, so that whoever writes the rows can
 * still match references.
 */
import { backendUrl } from '../../core/data/backendClient';
import type {
  MatchEvent,
  MatchRow,
  MatchVideoRow,
  PlayerRow,
  Sport,
  TeamSide,
} from '../../core/data/records';
import { fileLabel } from '../../core/files/fileLabel';
import { isRecord, type JsonRecord } from '../../core/isRecord';
import { matchEventFromRow } from '../../model/matchEventRows';
import { normalizeSport } from '../../model/matchSport';
import type { TagPanel } from '../../model/tagPanel';
import {
  type CheckedContents,
  checkMatchContents,
  type EventDrawingEntry,
  numberIn,
  type PlayerTrack,
  textIn,
  textOrNull,
} from '../../session/files/matchContents';
import { type BoardsBySport, isMatchPack, type MatchPack } from '../../session/files/matchPack';
import type { Playlist } from '../../session/playlists/playlists';
import { type MatchVideo, matchVideoFromRow } from '../../session/videos/matchVideos';

/**
 * Files are recognised by this text. If it changes, the present value has to join
 * WORKSPACE_FORMATS, or files already saved can't be opened.
 */
export const WORKSPACE_FORMAT = 'brellik-workspace';
/**
 * isWorkspaceFile does not look at this number, so a file with a higher or lower one is read in
 * the same way.
 */
export const WORKSPACE_VERSION = 3;
/** Files of earlier versions carry the second. */
const WORKSPACE_FORMATS: readonly unknown[] = [WORKSPACE_FORMAT, 'zorvane-workspace'];

interface WorkspacePlayer {
  /**
   * The id the player had in the store of the export. Events and drawings in the same file name
   * players by it.
   */
  sourceId: string;
  name: string;
  number: number;
  position: string;
  team: TeamSide;
}

export interface WorkspaceMatch {
  match: {
    sourceId: string;
    competition: string;
    date: string;
    venue: string | null;
    homeTeamName: string;
    awayTeamName: string;
    homeTeamLogo: string | null;
    awayTeamLogo: string | null;
    homeScore: number;
    awayScore: number;
    status: string;
    /** Missing in older files. */
    sport?: Sport;
  };
  players: WorkspacePlayer[];
  videos: MatchVideo[];
  events: MatchEvent[];
  eventDrawings: EventDrawingEntry[];
  playerTracks: PlayerTrack[];
  /** Missing in older files. Those for all matches stay with their user. */
  playlists?: Playlist[];
}

/** The file of a project, with all its matches. */
export interface WorkspaceFile {
  format: string;
  version: number;
  exportedAt: string;
  app: string;
  project: { name: string; description: string | null };
  matches: WorkspaceMatch[];
  /**
   * Null where there are no boards to give. On reading, both board fields are passed on unchecked,
   * as unknown.
   */
  tagPanels: TagPanel[] | null;
  tagPanelsBySport: BoardsBySport | null;
  notes: string;
}

/**
 * What workspaceMatch starts from. Match, players and videos are still rows and get converted;
 * events, drawings, tracks and playlists already have the shape of the file and pass through.
 */
interface MatchRows {
  match: Partial<MatchRow>;
  players: Partial<PlayerRow>[];
  videos: MatchVideoRow[];
  events: MatchEvent[];
  eventDrawings: EventDrawingEntry[];
  playerTracks: PlayerTrack[];
  playlists: Playlist[];
}

/**
 * Serves rows from the store and also those inside the first project files, where a field may be
 * missing, so each gets a default. The sport is left to the callers. An empty status counts as
 * missing, hence || there and ?? elsewhere.
 */
const matchInFile = (row: Partial<MatchRow>): WorkspaceMatch['match'] => ({
  sourceId: textIn(row.id),
  competition: row.competition ?? '',
  date: row.match_date ?? '',
  venue: row.venue ?? null,
  homeTeamName: row.home_team_name ?? '',
  awayTeamName: row.away_team_name ?? '',
  homeTeamLogo: row.home_team_logo ?? null,
  awayTeamLogo: row.away_team_logo ?? null,
  homeScore: numberIn(row.home_score),
  awayScore: numberIn(row.away_score),
  status: row.status || 'setup',
});

/**
 * Each team value other than 'away' becomes 'home', a missing one included, so the player is kept.
 */
const playerInFile = (row: Partial<PlayerRow>): WorkspacePlayer => ({
  sourceId: textIn(row.id),
  name: row.name ?? '',
  number: numberIn(row.number),
  position: row.position ?? '',
  team: row.team === 'away' ? 'away' : 'home',
});

export const workspaceMatch = (rows: MatchRows, sport: Sport): WorkspaceMatch => ({
  match: { ...matchInFile(rows.match), sport },
  players: rows.players.map(playerInFile),
  videos: rows.videos.map(matchVideoFromRow),
  events: rows.events,
  eventDrawings: rows.eventDrawings,
  playerTracks: rows.playerTracks,
  playlists: rows.playlists,
});

/**
 * Limits the label alone; the prefix, the date and the ending come on top.
 */
const LONGEST_NAME = 48;

/**
 * Only an empty project name becomes 'project'. The day is taken in UTC, so late in the evening it
 * can differ from the local one.
 */
export const workspaceFileName = (projectName: string, now = new Date()) =>
  `ZV_${fileLabel(projectName || 'project', { longest: LONGEST_NAME })}_${now.toISOString().slice(0, 10)}.zvworkspace.json`;

/**
 * Looks at the frame only. The type promises full matches, but their entries are still unchecked
 * here; readProjectFile sorts out what is no record and readMatch checks the rest.
 */
export const isWorkspaceFile = (value: unknown): value is WorkspaceFile =>
  isRecord(value) &&
  WORKSPACE_FORMATS.includes(value.format) &&
  Array.isArray(value.matches) &&
  isRecord(value.project);

/** The first project files held rows of the store. */
export interface LegacyWorkspaceFile {
  version: 1;
  project: JsonRecord;
  matches: unknown[];
}

/**
 * The missing format is what sets these files apart, since newer kinds name theirs. A file with
 * version 1 and a format is not taken for one.
 */
export const isLegacyWorkspaceFile = (value: unknown): value is LegacyWorkspaceFile =>
  isRecord(value) &&
  value.version === 1 &&
  value.format === undefined &&
  Array.isArray(value.matches) &&
  isRecord(value.project);

/**
 * What is no list, and what is no record within a list, goes on unchanged. The later check can
 * then refuse the list or count the entry, which an empty default would hide.
 */
const mapped = (list: unknown, map: (row: JsonRecord) => object) =>
  Array.isArray(list) ? list.map((row) => (isRecord(row) ? map(row) : row)) : list;

/**
 * Object() turns a missing match into an empty object, so the defaults apply and nothing throws.
 * The sport is handed on raw because readMatch normalises it.
 */
export const legacyWorkspaceMatches = ({ matches }: LegacyWorkspaceFile): JsonRecord[] =>
  matches.filter(isRecord).map(({ match, players, events }) => ({
    match: { ...matchInFile(Object(match)), sport: Object(match).sport },
    players: mapped(players, playerInFile),
    events: mapped(events, matchEventFromRow),
  }));

/**
 * Renames the id to sourceId, where workspace entries have it, and spreads the lists of the pack
 * beside the match. The status is set last and so replaces one that the pack might carry.
 */
export const packToWorkspaceMatch = ({ match, ...pack }: MatchPack): JsonRecord => ({
  ...pack,
  match: { ...match, sourceId: match.id, status: 'setup' },
});

/** An address in a file could call anybody when the match is shown; older logos lie in the backend. */
export function safePicture(value: unknown): string | null {
  const picture = textIn(value);
  if (picture.startsWith('data:image/')) return picture;
  // The order counts: new URL throws on text that is no address, so canParse goes first, and an
  // empty backendUrl ends the test before it is parsed. Comparing origins demands the same scheme,
  // host and port, where a comparison of beginnings would also accept a longer host name.
  const isOurs =
    backendUrl !== '' && URL.canParse(picture) && new URL(picture).origin === new URL(backendUrl).origin;
  return isOurs ? picture : null;
}

export interface ReadMatch extends CheckedContents {
  /** As a new row, without what ties it to its project. */
  row: Partial<MatchRow>;
}

export interface ReadProject {
  name: string;
  description: string | null;
  matches: ReadMatch[];
  /**
   * Still as the file had them. The sport is given only for a file of a single match.
   */
  boards: { tagPanels?: unknown; tagPanelsBySport?: unknown; sport?: unknown };
  leftOut: number;
}

/**
 * Gives null when checkMatchContents rejects the entry. Wrong fields in the match itself do not
 * reject it: they fall back to defaults, today's date in UTC for a missing one, and a score of 2.6
 * is rounded to 3.
 */
function readMatch(entry: JsonRecord): ReadMatch | null {
  const checked = checkMatchContents(entry);
  if (!checked) return null;
  const match = Object(entry.match) as JsonRecord;
  const row = {
    home_team_name: textIn(match.homeTeamName),
    away_team_name: textIn(match.awayTeamName),
    home_team_logo: safePicture(match.homeTeamLogo),
    away_team_logo: safePicture(match.awayTeamLogo),
    home_score: Math.round(numberIn(match.homeScore)),
    away_score: Math.round(numberIn(match.awayScore)),
    match_date: textIn(match.date) || new Date().toISOString().slice(0, 10),
    competition: textIn(match.competition),
    venue: textOrNull(match.venue),
    status: textIn(match.status) || 'setup',
    sport: normalizeSport(match.sport),
  };
  return { row, ...checked };
}

/**
 * Recognises the kind of file and returns its entries unread, with a name, a description and
 * boards. Null means that none of the three kinds fits.
 */
function describedProject(
  value: JsonRecord,
): (Omit<ReadProject, 'matches' | 'leftOut'> & { entries: unknown[] }) | null {
  if (isWorkspaceFile(value)) {
    const { project, matches, tagPanels, tagPanelsBySport } = value;
    return { ...nameOf(project), entries: matches, boards: { tagPanels, tagPanelsBySport } };
  }
  if (isMatchPack(value)) {
    const { match, tagPanels, tagPanelsBySport } = value;
    // Without a date the text would end in a space; trimEnd leaves 'Imported match pack ·'.
    return {
      name: `${textIn(match.homeTeamName)} vs ${textIn(match.awayTeamName)}`,
      description: `Imported match pack · ${textIn(match.date)}`.trimEnd(),
      entries: [packToWorkspaceMatch(value)],
      boards: { tagPanels, tagPanelsBySport, sport: match.sport },
    };
  }
  if (isLegacyWorkspaceFile(value))
    return { ...nameOf(value.project), entries: legacyWorkspaceMatches(value), boards: {} };
  return null;
}

/**
 * Defined below its use, which works because describedProject runs only once the module has
 * loaded.
 */
const nameOf = ({ name, description }: { name?: unknown; description?: unknown }) => ({
  name: textIn(name) || 'Imported project',
  description: textOrNull(description),
});

/** Any kind of project file, read to its end. Null when it is none, or when a list in it is no list. */
export function readProjectFile(value: unknown): ReadProject | null {
  const described = isRecord(value) ? describedProject(value) : null;
  if (!described) return null;
  const { entries, ...project } = described;
  // Entries that are no records are dropped but counted: [null, 5] gives no matches and leftOut 2,
  // which is a readable file without content, not an invalid one.
  const records = entries.filter(isRecord);
  const matches = records.map(readMatch);
  // One entry with a broken list rejects the whole file, so no project is imported with a match
  // silently missing.
  if (matches.includes(null)) return null;
  const whole = matches as ReadMatch[];
  // The sum starts with the dropped entries and adds what each match lost. Three entries, one of
  // them null and one match with 2 bad events, give 1 + 2 = 3.
  const leftOut = whole.reduce((sum, match) => sum + match.leftOut, entries.length - records.length);
  return { ...project, matches: whole, leftOut };
}
