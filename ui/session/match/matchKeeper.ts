import { getDataAdapter } from '../../core/data/getDataAdapter';
import { leaveMovedProject, wasMovedAway } from '../../core/data/movedProjects';
import type { MatchEvent, MatchVideoRow } from '../../core/data/records';
import { isDesktop } from '../../core/page/desktop';
import { drawingToRow, readDrawingCopy } from '../drawings/drawingCopies';
import { type MatchVideo, rowFromMatchVideo } from '../videos/matchVideos';
import type { LoadedMatch } from './loadMatch';

const CHECK_AFTER_MS = 5000;

interface MatchKeeperOptions {
  matchId: string;
  getUserId: () => string | null;
  getVideos: () => MatchVideo[];
  getEvents: () => MatchEvent[];
  /** Stores all events of the open match. */
  storeEvents: () => void;
}

/**
 * The backend takes an event of a match that was deleted elsewhere, and nobody would find it. So whoever tags stores
 * the whole match again. Inside the shell the synchronisation does that.
 */
export function createMatchKeeper({
  matchId,
  getUserId,
  getVideos,
  getEvents,
  storeEvents,
}: MatchKeeperOptions) {
  let rows: LoadedMatch['rows'] = { matches: [], players: [] };
  let timer: ReturnType<typeof setTimeout> | undefined;
  /** The backend then hands on what is tagged here. */
  let movedProject: string | undefined;

  async function check() {
    clearTimeout(timer);
    timer = undefined;
    const userId = getUserId();
    const adapter = getDataAdapter();
    const { matches, players } = rows;
    if (!userId || matches.length === 0) return;
    const found = await adapter.select('matches', { id: matchId }, ['id']);
    if (found.length > 0) return;
    const projectId = matches[0]!.project_id;
    if (await wasMovedAway(projectId)) {
      movedProject = projectId;
      return;
    }
    const videos = getVideos().map((video) => ({
      ...rowFromMatchVideo(video),
      match_id: matchId,
      user_id: userId,
    }));
    await adapter.upsertMany('matches', matches);
    if (players.length > 0) await adapter.upsertMany('players', players);
    if (videos.length > 0) await adapter.upsertMany<MatchVideoRow>('match_videos', videos);
    storeEvents();
    // Those that were drawn or seen on this device.
    const drawings = getEvents().flatMap(({ id: eventId, videoId }) => {
      const copy = readDrawingCopy(eventId);
      return copy?.elements.length ? [drawingToRow(copy, { eventId, matchId, userId, videoId })] : [];
    });
    if (drawings.length > 0) await adapter.upsertMany('event_drawings', drawings);
  }
  const checkQuietly = () => void check().catch((error) => console.warn('match not stored again', error));

  return {
    loaded(stored: LoadedMatch['rows']) {
      if (stored.matches.length > 0) rows = stored;
    },
    /** Events were stored. A burst of them is looked after once. */
    eventsStored() {
      if (!isDesktop()) timer ??= setTimeout(checkQuietly, CHECK_AFTER_MS);
    },
    /** The match is left: what waits is done now. */
    close() {
      if (timer) checkQuietly();
      if (movedProject) void leaveMovedProject(movedProject);
    },
  };
}
