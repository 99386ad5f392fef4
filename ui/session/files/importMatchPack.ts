import type { TableName } from '../../core/data/dataAdapter';
import { getDataAdapter } from '../../core/data/getDataAdapter';
import type { MatchVideoRow } from '../../core/data/records';
import { codedError } from '../../core/texts/errors';
import { pickNow } from '../../core/texts/lang';
import { hasRecording } from '../live/recordingParts';
import { replaceEventCache } from '../match/eventCache';
import { isLiveVideoEntry, type MatchVideo, matchVideoFromRow } from '../videos/matchVideos';
import type { VideoSourceContextValue } from '../videos/VideoSourceProvider';
import { looksLikeFileOf } from '../videos/videoSignature';
import { deleteMatchVideoFile } from '../videos/videoStorage';
import { type MatchContents, numberIn, recordCount, textIn } from './matchContents';
import type { ReadPack } from './matchPack';
import { type IdRules, withNewIds } from './newIds';
import { type MatchPlace, type WrittenCounts, writeMatchContents, writtenCount } from './writeContents';

export interface MatchPackImportResult extends WrittenCounts {
  /** What the file held and the match did not take. */
  leftOut: number;
  /** Videos with a file that the user has to choose again. */
  pendingVideos: MatchVideo[];
}

interface StoredId {
  id: string;
  match_id: string;
}

/** The ids that other matches of the user have by now. */
async function idsElsewhere(
  table: TableName,
  items: readonly { id: string }[],
  { matchId, userId }: MatchPlace,
) {
  const isOfMatch = new Set((await idsOfMatch(table, matchId)).map(String));
  if (items.every(({ id }) => isOfMatch.has(id))) return new Set<string>();
  const rows = await getDataAdapter().select<StoredId>(table, { user_id: userId }, ['match_id']);
  return new Set(rows.filter((row) => row.match_id !== matchId).map(({ id }) => id));
}

const idsOfMatch = async (table: TableName, matchId: string) =>
  (await getDataAdapter().select<StoredId>(table, { match_id: matchId }, ['match_id'])).map(({ id }) => id);

/** Only a pack that comes back to its own match keeps its ids, which playlists, drawings and videos here know. */
async function idRules({ pack, contents }: ReadPack, place: MatchPlace): Promise<IdRules | undefined> {
  if (textIn(pack.match.id) !== place.matchId) return undefined;
  const [players, videos, events] = await Promise.all([
    idsElsewhere('players', contents.players, place),
    idsElsewhere('match_videos', contents.videos, place),
    idsElsewhere('match_events', contents.events, place),
  ]);
  return {
    players: (id) => !players.has(id),
    videos: (id) => !videos.has(id),
    events: (id) => !events.has(id),
  };
}

/** One damaged record may be missing. Where a whole list is, the match must not lose its own for it. */
const isRefused = ({ players, videos, events }: MatchContents, written: WrittenCounts) =>
  (players.length > 0 && written.players === 0) ||
  (videos.length > 0 && written.videos === 0) ||
  (events.length > 0 && written.events === 0);

async function removeOthers(table: TableName, before: readonly string[], kept: readonly { id: string }[]) {
  const staying = new Set(kept.map(({ id }) => id));
  const gone = before.filter((id) => !staying.has(id));
  if (gone.length > 0) await getDataAdapter().removeByIds(table, gone);
  return gone;
}

/** A recording of the camera may exist nowhere else: its slot stays. */
async function replaceableVideos(matchId: string): Promise<string[]> {
  const rows = await getDataAdapter().select<MatchVideoRow>('match_videos', { match_id: matchId });
  const recorded = await Promise.all(
    rows.map(
      (row) => isLiveVideoEntry(matchVideoFromRow(row)) && hasRecording({ matchId, videoId: String(row.id) }),
    ),
  );
  return rows.filter((_, index) => !recorded[index]).map(({ id }) => String(id));
}

interface ImportOptions extends MatchPlace {
  /** What the match holds and the file does not goes. */
  replace?: boolean;
}

/**
 * Puts the file's contents into a match. What the match had before goes last, so that a failure leaves too much and
 * never too little.
 */
export async function importMatchPack(
  file: ReadPack,
  { matchId, userId, replace = true }: ImportOptions,
): Promise<MatchPackImportResult> {
  const place = { matchId, userId };
  const adapter = getDataAdapter();
  const [rules, players, videos, events, tracks] = await Promise.all([
    idRules(file, place),
    idsOfMatch('players', matchId),
    replaceableVideos(matchId),
    idsOfMatch('match_events', matchId),
    idsOfMatch('player_tracks', matchId),
  ]);
  const contents = withNewIds(file.contents, rules);

  const written = await writeMatchContents(contents, place);
  if (isRefused(contents, written)) {
    throw codedError(
      'import_refused',
      pickNow('Nothing of the file could be stored', 'تعذّر حفظ محتوى الملف'),
    );
  }
  const { match } = file.pack;
  await adapter.update(
    'matches',
    { id: matchId },
    {
      competition: textIn(match.competition),
      match_date: textIn(match.date) || null,
      home_team_name: textIn(match.homeTeamName),
      away_team_name: textIn(match.awayTeamName),
      home_score: Math.round(numberIn(match.homeScore)),
      away_score: Math.round(numberIn(match.awayScore)),
    },
  );
  if (replace) {
    await removeOthers('players', players, contents.players);
    const goneVideos = await removeOthers('match_videos', videos, contents.videos);
    // Copies of gigabytes that nothing shows any more.
    for (const id of goneVideos) await deleteMatchVideoFile(matchId, id);
    await removeOthers('match_events', events, contents.events);
    await removeOthers('player_tracks', tracks, []);
    // The open match stores from here what could not be stored now.
    replaceEventCache(matchId, contents.events);
  }
  await adapter.flush().catch(() => {});

  return {
    ...written,
    leftOut: file.leftOut + recordCount(contents) - writtenCount(written),
    pendingVideos: contents.videos.filter(({ fileName, fileSize }) => fileName && fileSize),
  };
}

/** Plays the chosen file in its slot, which keeps it. False when it is another file. */
export function relinkPackVideo(
  { selectVideo, setVideoFile }: Pick<VideoSourceContextValue, 'selectVideo' | 'setVideoFile'>,
  video: MatchVideo,
  file: File,
): boolean {
  if (!looksLikeFileOf(video, file)) return false;
  selectVideo(video.id);
  setVideoFile(file);
  return true;
}
