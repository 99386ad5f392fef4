import type { Match, MatchEvent, Player, Sport } from '../../core/data/records';
import { fileLabel } from '../../core/files/fileLabel';
import { type SaveResult, saveFileToDevice } from '../../core/files/saveToDevice';
import { isRecord } from '../../core/isRecord';
import { codedError } from '../../core/texts/errors';
import { pickNow } from '../../core/texts/lang';
import type { TagPanel } from '../../model/tagPanel';
import type { Playlist } from '../playlists/playlists';
import type { MatchVideo } from '../videos/matchVideos';
import {
  type CheckedContents,
  checkMatchContents,
  type EventDrawingEntry,
  type FilePlayer,
  type PlayerTrack,
} from './matchContents';

export const MATCH_PACK_FORMAT = 'brellik-project';
export const MATCH_PACK_VERSION = 2;
/** Packs of earlier versions carry the second. */
const PACK_FORMATS: readonly unknown[] = [MATCH_PACK_FORMAT, 'zorvane-project'];

export type BoardsBySport = Record<Sport, TagPanel[] | null>;

/** The file of one match. Its videos stay where they are. */
export interface MatchPack {
  format: string;
  version: number;
  exportedAt: string;
  app: string;
  match: {
    id: string;
    competition: string;
    date: string;
    homeTeamName: string;
    awayTeamName: string;
    homeScore: number;
    awayScore: number;
    sport: Sport | null;
  };
  players: FilePlayer[];
  videos: MatchVideo[];
  events: MatchEvent[];
  eventDrawings: EventDrawingEntry[];
  playerTracks: PlayerTrack[];
  tagPanels: TagPanel[] | null;
  tagPanelsBySport: BoardsBySport | null;
  playlists: Playlist[] | null;
  notes: string;
}

interface PackSources {
  match: Match;
  homePlayers: readonly Player[];
  awayPlayers: readonly Player[];
  events: MatchEvent[];
  videos: readonly MatchVideo[];
  eventDrawings?: EventDrawingEntry[];
  playerTracks?: PlayerTrack[];
  tagPanels?: TagPanel[] | null;
  tagPanelsBySport?: BoardsBySport | null;
  playlists?: Playlist[] | null;
}

const playersOf = (players: readonly Player[], team: FilePlayer['team']) =>
  players.map(({ id, name, number, position }): FilePlayer => ({ id, name, number, position, team }));

export function buildMatchPack({
  match,
  homePlayers,
  awayPlayers,
  events,
  videos,
  eventDrawings = [],
  playerTracks = [],
  tagPanels,
  tagPanelsBySport = null,
  playlists = null,
}: PackSources): MatchPack {
  const boards = tagPanels ?? tagPanelsBySport?.football ?? tagPanelsBySport?.handball;
  return {
    format: MATCH_PACK_FORMAT,
    version: MATCH_PACK_VERSION,
    exportedAt: new Date().toISOString(),
    app: 'Brellik System',
    match: {
      id: match.id,
      competition: match.competition || '',
      date: match.date || '',
      homeTeamName: match.homeTeam.name || '',
      awayTeamName: match.awayTeam.name || '',
      homeScore: match.homeScore || 0,
      awayScore: match.awayScore || 0,
      sport: match.sport ?? null,
    },
    players: [...playersOf(homePlayers, 'home'), ...playersOf(awayPlayers, 'away')],
    videos: videos.map(({ id, label, fileName, fileSize, duration, signature }) => ({
      id,
      label,
      fileName,
      fileSize,
      duration,
      signature,
    })),
    events,
    eventDrawings,
    playerTracks,
    tagPanels: Array.isArray(boards) ? boards : null,
    tagPanelsBySport,
    playlists,
    notes:
      'Video files are NOT included. Re-link by selecting each original file with the same name and size.',
  };
}

const LONGEST_TEAM = 24;

export function matchPackName({ match }: Pick<MatchPack, 'match'>): string {
  const home = fileLabel(match.homeTeamName || 'home', { longest: LONGEST_TEAM });
  const away = fileLabel(match.awayTeamName || 'away', { longest: LONGEST_TEAM });
  return `Brellik_Project_${home}_vs_${away}_${match.date || 'export'}.brellik.json`;
}

export const saveJsonFile = (content: object, name: string): Promise<SaveResult> =>
  saveFileToDevice(new Blob([JSON.stringify(content, null, 2)], { type: 'application/json' }), name, {
    mimeType: 'application/json',
    extensions: ['.json'],
  });

export const downloadMatchPack = (pack: MatchPack) => saveJsonFile(pack, matchPackName(pack));

export const isMatchPack = (value: unknown): value is MatchPack =>
  isRecord(value) &&
  PACK_FORMATS.includes(value.format) &&
  Array.isArray(value.events) &&
  isRecord(value.match);

/** Editors on Windows put a mark before the text, which JSON does not know. */
export const parsedJsonFile = async (file: File): Promise<unknown> =>
  JSON.parse((await file.text()).replace(/^\uFEFF/, ''));

export interface ReadPack extends CheckedContents {
  pack: MatchPack;
}

/** The whole file is read and checked: an import replaces the match by what this gives. */
export async function parseMatchPackFile(file: File): Promise<ReadPack> {
  let parsed: unknown;
  try {
    parsed = await parsedJsonFile(file);
  } catch {
    throw codedError('no_json', pickNow('Invalid JSON project file', 'ملف المشروع ليس JSON صالحاً'));
  }
  if (isRecord(parsed) && Array.isArray(parsed.matches)) {
    throw codedError(
      'no_pack',
      pickNow(
        'Not a Brellik System project file of one match. Import whole projects under Projects → File.',
        'ليس ملف مباراة واحدة من Brellik System. استورد المشاريع الكاملة من المشاريع ← ملف.',
      ),
    );
  }
  // Without its lists a pack would empty the match.
  const isWhole = isMatchPack(parsed) && Array.isArray(parsed.players) && Array.isArray(parsed.videos);
  const checked = isWhole && checkMatchContents({ ...(parsed as MatchPack) });
  if (!checked) {
    throw codedError(
      'no_pack',
      pickNow('Not a Brellik System project file', 'ليس ملف مشروع من Brellik System'),
    );
  }
  return { pack: parsed as MatchPack, ...checked };
}
