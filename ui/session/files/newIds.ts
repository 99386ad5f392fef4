import { asUuidOrNull, newUuid } from '../../core/uuid';
import type { DrawingElement } from '../../drawing/drawingElement';
import { setReceiverSubTag } from '../../model/matchEventRows';
import type { MatchContents } from './matchContents';

export interface IdRules {
  players: (id: string) => boolean;
  videos: (id: string) => boolean;
  events: (id: string) => boolean;
}

/** Sub-tags that name the players of a substitution. */
const PLAYER_CATEGORIES: readonly string[] = ['PlayerOff', 'PlayerOn'];

const never = () => false;
const ALL_NEW: IdRules = { players: never, videos: never, events: never };

/** Ids exist once in the whole store. Of two records with one id, references mean the first. */
function identified<Item extends { id: string }>(items: readonly Item[], mayKeep: (id: string) => boolean) {
  const ids = new Map<string, string>();
  const list = items.map((item) => {
    const isFirst = item.id !== '' && !ids.has(item.id);
    const id = isFirst && asUuidOrNull(item.id) && mayKeep(item.id) ? item.id : newUuid();
    if (isFirst) ids.set(item.id, id);
    return { ...item, id };
  });
  return { ids, list, idOf: (id: string) => ids.get(id) ?? id };
}

/**
 * The contents of a file with ids that nobody else has, unless a rule lets a record keep its own. All that names a
 * record follows it.
 */
export function withNewIds(contents: MatchContents, mayKeep: IdRules = ALL_NEW): MatchContents {
  const players = identified(contents.players, mayKeep.players);
  const videos = identified(contents.videos, mayKeep.videos);
  const events = identified(contents.events, mayKeep.events);
  // Old files name a player by team and shirt number.
  for (const { id, team, number } of players.list) {
    const byNumber = `num:${team}:${number}`;
    if (!players.ids.has(byNumber)) players.ids.set(byNumber, id);
  }
  const lost = new Set(
    contents.events.flatMap(({ videoId }) => (videoId && !videos.ids.has(videoId) ? videoId : [])),
  );
  for (const id of lost) videos.ids.set(id, mayKeep.videos(id) ? id : newUuid());
  // A match that comes without its film: the first one that is chosen takes its events. Those of two films stay apart, and
  // those that come back to their own match keep the slot that its playlists name.
  const isWithoutFilm = videos.list.length === 0 && lost.size === 1 && ![...lost].some(mayKeep.videos);
  const videoOf = (id: string | null | undefined) => (id && !isWithoutFilm ? videos.idOf(id) : null);
  const elementOf = (element: DrawingElement): DrawingElement =>
    element.tactical?.playerId
      ? {
          ...element,
          tactical: { ...element.tactical, playerId: players.idOf(element.tactical.playerId) },
        }
      : element;

  return {
    players: players.list,
    videos: videos.list,
    events: events.list.map((event) => {
      const receiverId = event.receiverId && players.idOf(event.receiverId);
      const subTags = event.subTags?.map((tag) =>
        PLAYER_CATEGORIES.includes(tag.category) ? { ...tag, value: players.idOf(tag.value) } : tag,
      );
      return {
        ...event,
        subTags,
        playerId: players.idOf(event.playerId),
        videoId: videoOf(event.videoId),
        ...(receiverId && { receiverId, subTags: setReceiverSubTag(subTags, receiverId) }),
      };
    }),
    eventDrawings: contents.eventDrawings.map((drawing) => ({
      ...drawing,
      eventId: events.idOf(drawing.eventId),
      videoId: videoOf(drawing.videoId),
      elements: drawing.elements.map(elementOf),
    })),
    playerTracks: contents.playerTracks.map((track) => ({ ...track, videoId: videoOf(track.videoId) })),
    playlists: contents.playlists.map((playlist) => ({
      ...playlist,
      clips: playlist.clips.map((clip) => ({
        ...clip,
        ...(clip.eventId && { eventId: events.idOf(clip.eventId) }),
        videoId: videoOf(clip.videoId),
      })),
    })),
  };
}
