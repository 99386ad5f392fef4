import type { TableName } from '../../core/data/dataAdapter';
import { getDataAdapter } from '../../core/data/getDataAdapter';
import type { PlayerRow } from '../../core/data/records';
import { inThisOrder } from '../../core/data/sortRows';
import { isDesktop } from '../../core/page/desktop';
import { newUuid } from '../../core/uuid';
import { matchEventToRow } from '../../model/matchEventRows';
import { drawingToRow, keepSentCopy, writeDrawingCopy } from '../drawings/drawingCopies';
import { isRefusal } from '../match/sendEvents';
import { addImportedPlaylists, readKeptPlaylists } from '../playlists/playlistSaving';
import type { Playlist } from '../playlists/playlists';
import { rowFromMatchVideo } from '../videos/matchVideos';
import type { EventDrawingEntry, MatchContents, PlayerTrack } from './matchContents';
import { trackLabel } from './matchExtras';

const ROWS_PER_REQUEST = 500;
const DRAWINGS_AT_ONCE = 10;

export interface MatchPlace {
  matchId: string;
  userId: string;
}

/** How many records were stored. */
export interface WrittenCounts {
  players: number;
  videos: number;
  events: number;
  drawings: number;
  tracks: number;
}

export const writtenCount = ({ players, videos, events, drawings, tracks }: WrittenCounts) =>
  players + videos + events + drawings + tracks;

/** The shell's store is always there: when it fails, a row is at fault. */
const isRowAtFault = (error: unknown) => isDesktop() || isRefusal(error);

/** A row that the store refuses does not take the others along. Gives how many were written. */
async function writeRows(table: TableName, rows: object[]): Promise<number> {
  if (rows.length === 0) return 0;
  if (rows.length > ROWS_PER_REQUEST) {
    const first = await writeRows(table, rows.slice(0, ROWS_PER_REQUEST));
    return first + (await writeRows(table, rows.slice(ROWS_PER_REQUEST)));
  }
  try {
    await getDataAdapter().upsertMany(table, rows);
    return rows.length;
  } catch (error) {
    if (!isRowAtFault(error)) throw error;
    if (rows.length === 1) {
      console.warn(`import: ${table} refused a row`, error);
      return 0;
    }
    const middle = rows.length >> 1;
    return (await writeRows(table, rows.slice(0, middle))) + (await writeRows(table, rows.slice(middle)));
  }
}

/** One that can't be stored stays on this device, and is sent when the event is opened. */
async function writeDrawing(drawing: EventDrawingEntry, { matchId, userId }: MatchPlace): Promise<boolean> {
  const { eventId, videoId, ...copy } = drawing;
  const row = drawingToRow(copy, { eventId, matchId, userId, videoId });
  try {
    await getDataAdapter().upsert('event_drawings', row);
    keepSentCopy(eventId, copy);
    return true;
  } catch (error) {
    console.warn('import drawings failed', error);
    return writeDrawingCopy(eventId, { ...copy, unsent: { matchId, videoId } });
  }
}

async function writeDrawings(drawings: readonly EventDrawingEntry[], place: MatchPlace): Promise<number> {
  let written = 0;
  for (let start = 0; start < drawings.length; start += DRAWINGS_AT_ONCE) {
    const some = drawings.slice(start, start + DRAWINGS_AT_ONCE);
    const results = await Promise.all(some.map((drawing) => writeDrawing(drawing, place)));
    written += results.filter(Boolean).length;
  }
  return written;
}

const trackRow = (track: PlayerTrack, { matchId, userId }: MatchPlace) => {
  const { elementId, startT, endT, samples } = track;
  return {
    id: newUuid(),
    user_id: userId,
    match_id: matchId,
    video_id: track.videoId,
    label: trackLabel(track),
    color: track.color ?? '#22d3ee',
    frames: { elementId, startT, endT, samples },
  };
};

/** A file that comes back to its own match brings playlists that are still there. */
function addPlaylists({ playlists }: MatchContents, scope: MatchPlace) {
  const contentOf = ({ name, clips }: Playlist) =>
    JSON.stringify([
      name,
      clips.map((clip) => [clip.eventId, clip.videoId, clip.start, clip.end, clip.label]),
    ]);
  const known = new Set(readKeptPlaylists(scope).map(contentOf));
  const added = playlists.filter((playlist) => !known.has(contentOf(playlist)));
  if (added.length > 0) addImportedPlaylists(added, scope);
}

/** Stores what a file holds of a match; its ids have to be free. */
export async function writeMatchContents(contents: MatchContents, place: MatchPlace): Promise<WrittenCounts> {
  const { matchId, userId } = place;
  const owned = { match_id: matchId, user_id: userId };
  const players = contents.players.map(
    // Files say 0 of a player without a number.
    (player): Partial<PlayerRow> => ({ ...player, number: player.number || null, ...owned }),
  );
  const videos = contents.videos.map((video) => ({ ...rowFromMatchVideo(video), ...owned }));
  const written: WrittenCounts = {
    players: await writeRows('players', inThisOrder(players)),
    // The minutes of the match go on from one video to the next.
    videos: await writeRows('match_videos', inThisOrder(videos)),
    events: await writeRows(
      'match_events',
      // A half begins before the first event of the same second.
      inThisOrder(contents.events.map((event) => matchEventToRow(event, matchId, userId))),
    ),
    drawings: await writeDrawings(contents.eventDrawings, place),
    tracks: await writeRows(
      'player_tracks',
      contents.playerTracks.map((track) => trackRow(track, place)),
    ),
  };
  addPlaylists(contents, place);
  return written;
}
