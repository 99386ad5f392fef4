/*
 * Turns the untyped JSON of a match file into typed lists of players, videos, events, drawings,
 * tracks and playlists. checkMatchContents passes every entry to the reader of its list, which
 * returns a cleaned record, or null where something essential is missing. The readers share small
 * converters that give text, a finite number or a fallback, so a value of the wrong kind does not
 * throw. Unusable entries are counted, but a list that is no list at all voids the whole result.
 * Nothing is stored here.
 */
import type { MatchEvent, SubTag, TeamSide } from '../../core/data/records';
import { isRecord, type JsonRecord } from '../../core/isRecord';
import { newUuid } from '../../core/uuid';
import type { DrawingElement } from '../../drawing/drawingElement';
import { getReceiverId, parseSubTags } from '../../model/matchEventRows';
import type { Playlist, PlaylistClip } from '../playlists/playlists';
import type { MatchVideo } from '../videos/matchVideos';

export interface FilePlayer {
  id: string;
  name: string;
  /**
   * 0 means that the player has no number, or none that could be read.
   */
  number: number;
  position: string;
  team: TeamSide;
}

/** The saved drawing of one event. */
export interface EventDrawingEntry {
  eventId: string;
  videoId: string | null;
  canvasWidth: number;
  canvasHeight: number;
  elements: DrawingElement[];
}

/** One followed player. */
export interface PlayerTrack {
  videoId: string | null;
  trackId: string;
  elementId: string;
  label: string;
  color: string | null;
  /** Seconds of the video. */
  startT: number;
  endT: number;
  samples: unknown[];
}

/** What hangs on a match and travels in its file. */
export interface MatchContents {
  players: FilePlayer[];
  videos: MatchVideo[];
  events: MatchEvent[];
  eventDrawings: EventDrawingEntry[];
  playerTracks: PlayerTrack[];
  playlists: Playlist[];
}

/** All that is stored as rows. */
export const recordCount = ({ players, videos, events, eventDrawings, playerTracks }: MatchContents) =>
  players.length + videos.length + events.length + eventDrawings.length + playerTracks.length;

/**
 * Objects, lists, booleans and null become empty text, which callers treat as missing. The number
 * 0 becomes '0' and so still counts as present.
 */
export const textIn = (value: unknown): string =>
  typeof value === 'string' || typeof value === 'number' ? String(value) : '';

export const textOrNull = (value: unknown): string | null => textIn(value) || null;

/**
 * A blank string gives undefined, where Number alone would make it 0. '12' gives 12, and 'soon'
 * gives undefined because it turns into NaN.
 */
const finite = (value: unknown): number | undefined => {
  const number = typeof value === 'string' && value.trim() ? Number(value) : value;
  return typeof number === 'number' && Number.isFinite(number) ? number : undefined;
};

export const numberIn = (value: unknown): number => finite(value) ?? 0;

/** Columns of whole numbers refuse any other. */
const wholeOrNull = (value: unknown) => {
  const number = finite(value);
  return number === undefined ? null : Math.round(number);
};

const EVENT_NUMBERS = ['x', 'y', 'endX', 'endY', 'startClip', 'endClip'] as const;
const EVENT_TEXTS = ['notes', 'panelId', 'panelName', 'panelKind', 'eventLabel'] as const;

/** Screens show these as they are: an object among them would take the whole screen down. */
const subTagsIn = (value: unknown): SubTag[] | undefined =>
  parseSubTags(value)?.map((tag) => ({ ...tag, category: textIn(tag.category), value: textIn(tag.value) }));

/** Events of a file as the match holds them. */
export const normalizePackEvents = (events: readonly object[]): MatchEvent[] =>
  events.map((entry) => {
    const event = entry as JsonRecord;
    const subTags = subTagsIn(event.subTags);
    // Only fields the event has are set, so absent ones stay absent. Null becomes undefined, and
    // an object becomes empty text.
    const texts = Object.fromEntries(
      EVENT_TEXTS.flatMap((name) =>
        name in event ? [[name, event[name] == null ? undefined : textIn(event[name])]] : [],
      ),
    );
    const numbers = Object.fromEntries(
      EVENT_NUMBERS.flatMap((name) => (name in event ? [[name, finite(event[name])]] : [])),
    );
    // The order matters: the spread keeps fields unknown here, and the cleaned values after it
    // replace the raw ones. Any team other than 'away' counts as home.
    return {
      ...event,
      ...texts,
      ...numbers,
      id: textIn(event.id),
      type: textIn(event.type),
      timestamp: numberIn(event.timestamp),
      playerId: textIn(event.playerId),
      teamId: event.teamId === 'away' ? 'away' : 'home',
      subTags,
      receiverId: getReceiverId(subTags, textIn(event.receiverId)),
      videoId: textOrNull(event.videoId),
    };
  });

/**
 * Never gives null, so a player is left out only when his entry is no object. An id in sourceId
 * wins over id, which is used when sourceId is null or absent.
 */
function playerIn({ id, sourceId, name, number, position, team }: JsonRecord): FilePlayer {
  return {
    id: textIn(sourceId ?? id),
    name: textIn(name),
    number: wholeOrNull(number) ?? 0,
    position: textIn(position),
    team: team === 'away' ? 'away' : 'home',
  };
}

/**
 * The id is the one thing a video must have, since events, clips and drawings refer to it by that.
 * Everything else has a fallback.
 */
const videoIn = ({ id, label, fileName, fileSize, duration, signature }: JsonRecord): MatchVideo | null =>
  textIn(id)
    ? {
        id: textIn(id),
        label: textIn(label) || 'Video',
        fileName: textOrNull(fileName),
        fileSize: wholeOrNull(fileSize),
        duration: finite(duration) ?? null,
        signature: textOrNull(signature),
      }
    : null;

/**
 * An event needs a type to be kept. A missing id does not drop it, but leaves the id as empty
 * text.
 */
const eventIn = (event: JsonRecord) => (textIn(event.type) ? normalizePackEvents([event])[0]! : null);

/**
 * Takes a list as it is or as JSON text. A missing value becomes empty text, on which JSON.parse
 * throws, so it ends as an empty list too.
 */
function parsedList(value: unknown): unknown[] {
  if (Array.isArray(value)) return value;
  try {
    const parsed: unknown = JSON.parse(textIn(value));
    return Array.isArray(parsed) ? parsed : [];
  } catch {
    return [];
  }
}

/**
 * The sizes use || and not ??, so a width of 0 falls back to 1920 just like an unreadable one. A
 * drawing without usable elements is still kept.
 */
const drawingIn = ({
  eventId,
  videoId,
  canvasWidth,
  canvasHeight,
  elements,
}: JsonRecord): EventDrawingEntry | null =>
  textIn(eventId)
    ? {
        eventId: textIn(eventId),
        videoId: textOrNull(videoId),
        canvasWidth: wholeOrNull(canvasWidth) || 1920,
        canvasHeight: wholeOrNull(canvasHeight) || 1080,
        elements: parsedList(elements).filter(isRecord) as unknown as DrawingElement[],
      }
    : null;

/**
 * A track needs an element and at least one sample. The element's id also serves as track id and
 * label where those are empty.
 */
function trackIn(track: JsonRecord): PlayerTrack | null {
  const elementId = textIn(track.elementId);
  if (!elementId || !Array.isArray(track.samples) || track.samples.length === 0) return null;
  return {
    videoId: textOrNull(track.videoId),
    trackId: textIn(track.trackId) || elementId,
    elementId,
    label: textIn(track.label) || elementId,
    color: textOrNull(track.color),
    startT: numberIn(track.startT),
    endT: numberIn(track.endT),
    samples: track.samples,
  };
}

function clipIn(clip: JsonRecord): PlaylistClip | null {
  // Compared with undefined below, because a clip may well start at 0.
  const [start, end] = [finite(clip.start), finite(clip.end)];
  if (start === undefined || end === undefined) return null;
  return {
    ...clip,
    id: textIn(clip.id) || newUuid(),
    label: textIn(clip.label),
    start,
    end,
    eventId: textIn(clip.eventId) || undefined,
    videoId: textOrNull(clip.videoId),
    type: textIn(clip.type) || undefined,
    playerName: textIn(clip.playerName) || undefined,
  };
}

/**
 * Unusable clips vanish from their playlist without being counted in leftOut. The playlist stays
 * even if no clip remains, and only one without a list of clips gives null.
 */
const playlistIn = ({ id, name, clips }: JsonRecord): Playlist | null =>
  Array.isArray(clips)
    ? {
        id: textIn(id),
        name: textIn(name),
        clips: clips.filter(isRecord).flatMap((clip) => clipIn(clip) ?? []),
      }
    : null;

export interface CheckedContents {
  contents: MatchContents;
  /** Records that say too little to be used. */
  leftOut: number;
}

/** Reads all lists of a match before anything of them is stored. Null when one of them is no list. */
export function checkMatchContents(file: JsonRecord): CheckedContents | null {
  // Both variables are shared by all the listOf calls below, so they are final only once contents
  // is built.
  let leftOut = 0;
  let isBroken = false;
  // A missing list counts as empty, while any other value that is no array marks the file as
  // broken. For videos, [{ id: 'v' }, 5, {}] gives one video and adds 2 to leftOut: 5 is no record
  // and {} has no id.
  function listOf<Item>(value: unknown, read: (entry: JsonRecord) => Item | null): Item[] {
    if (value === undefined || value === null) return [];
    if (!Array.isArray(value)) {
      isBroken = true;
      return [];
    }
    const items = value.map((entry) => (isRecord(entry) ? read(entry) : null));
    const good = items.filter((item) => item !== null);
    leftOut += items.length - good.length;
    return good;
  }
  const contents: MatchContents = {
    players: listOf(file.players, playerIn),
    videos: listOf(file.videos, videoIn),
    events: listOf(file.events, eventIn),
    eventDrawings: listOf(file.eventDrawings, drawingIn),
    playerTracks: listOf(file.playerTracks, trackIn),
    playlists: listOf(file.playlists, playlistIn),
  };
  return isBroken ? null : { contents, leftOut };
}
