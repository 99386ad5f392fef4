import { getDataAdapter } from '../../core/data/getDataAdapter';
import type { MatchEvent } from '../../core/data/records';
import { isRecord } from '../../core/isRecord';
import { type DrawingRow, drawingFromRow, readDrawingCopy } from '../drawings/drawingCopies';
import { type EventDrawingEntry, numberIn, type PlayerTrack, textIn, textOrNull } from './matchContents';

interface StoredDrawing extends DrawingRow {
  event_id: string;
  video_id: string | null;
}

/**
 * The newest drawing of each event: stored, or still on its way from this device. Fails when they can't be read: a file
 * without them would pass for the whole match.
 */
export async function collectEventDrawings(
  matchId: string,
  userId: string,
  events: readonly MatchEvent[],
): Promise<EventDrawingEntry[]> {
  const ofUser = { match_id: matchId, user_id: userId };
  const rows = await getDataAdapter().select<StoredDrawing>('event_drawings', ofUser);
  const stored = new Map(rows.map((row) => [String(row.event_id), row]));
  return events.flatMap(({ id, videoId }) => {
    const copy = readDrawingCopy(id);
    const row = stored.get(id);
    const rowDrawing = row && drawingFromRow(row);
    const isNewest = copy?.unsent || (!copy?.wasSent && !rowDrawing?.elements.length);
    const drawing = isNewest ? (copy ?? rowDrawing) : rowDrawing;
    if (!drawing) return [];
    return {
      eventId: id,
      videoId: row?.video_id || videoId || null,
      canvasWidth: drawing.canvasWidth || 1920,
      canvasHeight: drawing.canvasHeight || 1080,
      elements: drawing.elements,
    };
  });
}

interface TrackRow {
  track_id?: unknown;
  video_id: unknown;
  label: unknown;
  color: unknown;
  frames: unknown;
}

export const trackLabel = ({ elementId, label }: PlayerTrack) => `element:${elementId}|${label}`;

/** What stands behind the element's id; a label without one is the user's own. */
function ownLabel(stored: string): string {
  const bar = stored.indexOf('|');
  if (bar >= 0) return stored.slice(bar + 1);
  return /^element:./.test(stored) ? '' : stored;
}

function trackFromRow(row: TrackRow): PlayerTrack | null {
  const frames = isRecord(row.frames) ? row.frames : {};
  const elementId = textIn(frames.elementId) || textIn(row.track_id);
  const samples = Array.isArray(frames.samples) ? frames.samples : [];
  if (!elementId || samples.length === 0) return null;
  return {
    videoId: textOrNull(row.video_id),
    trackId: textIn(row.track_id) || elementId,
    elementId,
    label: ownLabel(textIn(row.label)) || elementId,
    color: textOrNull(row.color),
    startT: numberIn(frames.startT),
    endT: numberIn(frames.endT),
    samples,
  };
}

export async function collectPlayerTracks(matchId: string, userId: string): Promise<PlayerTrack[]> {
  const rows = await getDataAdapter().select<TrackRow>('player_tracks', {
    match_id: matchId,
    user_id: userId,
  });
  return rows.map(trackFromRow).filter((track) => track !== null);
}
