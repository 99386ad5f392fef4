/*
 * Turns match events into playlist clips and brings collected clips up to date. A clip copies the
 * times, label and player of its event, so it can outlive that event; its eventId is the link
 * through which upToDateClips derives the copy anew. The last functions find a clip's video and
 * make a file name from its label.
 */
import type { MatchEvent, Player } from '../../core/data/records';
import { fileLabel } from '../../core/files/fileLabel';
import { eventClipWindow } from '../../model/clipWindow';
import { type EventSequences, eventSequenceLabel } from '../../model/eventSequence';

export interface PlaylistClip {
  id: string;
  /** Absent for a clip made from a plain time range. */
  eventId?: string;
  videoId?: string | null;
  label: string;
  /** Seconds of the video. */
  start: number;
  end: number;
  type?: string;
  playerName?: string;
}

/**
 * What callers hand in; the clip gets its id when it is added to a playlist.
 */
export type NewPlaylistClip = Omit<PlaylistClip, 'id'>;

export interface Playlist {
  id: string;
  name: string;
  /** In play order. */
  clips: PlaylistClip[];
}

export function eventToPlaylistClip(
  event: MatchEvent,
  players: readonly Player[],
  sequences: EventSequences,
): NewPlaylistClip {
  const sequenceLabel = eventSequenceLabel(event, sequences);
  // An event without a known player still gives a clip, labelled with the sequence alone.
  const player = players.find(({ id }) => id === event.playerId);
  return {
    ...eventClipWindow(event),
    eventId: event.id,
    videoId: event.videoId ?? null,
    label: player ? `${sequenceLabel} · ${player.name}` : sequenceLabel,
    type: event.type,
    playerName: player?.name,
  };
}

export function eventsToPlaylistClips(
  eventIds: readonly string[],
  events: readonly MatchEvent[],
  players: readonly Player[],
  sequences: EventSequences,
): NewPlaylistClip[] {
  // Looking up by id keeps the clips in the order of eventIds, not in that of the events.
  const byId = new Map(events.map((event) => [event.id, event]));
  return eventIds.flatMap((id) => {
    const event = byId.get(id);
    // An id without an event adds nothing, so the result can be shorter than eventIds.
    return event ? [eventToPlaylistClip(event, players, sequences)] : [];
  });
}

/** As their events are now, which may have been corrected since. A clip whose event was deleted stays as it was collected. */
export function upToDateClips(
  clips: readonly PlaylistClip[],
  events: readonly MatchEvent[],
  players: readonly Player[],
  sequences: EventSequences,
): PlaylistClip[] {
  const byId = new Map(events.map((event) => [event.id, event]));
  return clips.map((clip) => {
    const event = clip.eventId && byId.get(clip.eventId);
    // The event's values come last and win. The clip's own id survives because the derived clip
    // has none.
    return event ? { ...clip, ...eventToPlaylistClip(event, players, sequences) } : clip;
  });
}

/**
 * The clip's own video goes first, then that of its event. An empty id counts as missing, and the
 * result is undefined when neither has one.
 */
export const clipVideoId = (
  clip: Pick<PlaylistClip, 'videoId' | 'eventId'>,
  events: readonly MatchEvent[],
): string | undefined =>
  clip.videoId ||
  (clip.eventId ? events.find(({ id }) => id === clip.eventId)?.videoId : undefined) ||
  undefined;

const LONGEST_FILE_NAME = 72;

/**
 * An empty label becomes "clip". Dashes are merged before cutting, so that runs of them don't use
 * up the allowed length.
 */
export const safeClipFileName = (label: string): string =>
  fileLabel(label || 'clip', { keeps: 'signs', gap: '-' })
    .replace(/-+/g, '-')
    .slice(0, LONGEST_FILE_NAME);
