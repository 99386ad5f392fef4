import type { MatchEvent } from '../../core/data/records';
import type { DrawingElement } from '../../drawing/drawingElement';
import type { EventDrawingsContextValue } from '../../session/drawings/EventDrawingsProvider';
import { CANVAS_HEIGHT, CANVAS_WIDTH } from '../tools/canvasSize';
import type { Elements } from './canvasState';
import { drawingOwner, type Shown } from './drawingOwner';
import { loadScene, saveScene } from './painting/drawingScenes';

/** Whose drawings are on the canvas: an event's, or those that were made on a video without one. */
export interface DrawingPlace {
  matchId: string;
  videoId: string | null;
  eventId: string | null;
}

interface DrawingSaverHost {
  drawings: () => Pick<EventDrawingsContextValue, 'loadDrawings' | 'saveDrawings'>;
  /** All events of the match, and those of one video. */
  getEvents: () => readonly MatchEvent[];
  eventsOfVideo: (videoId: string | null) => readonly MatchEvent[];
  getShown: () => Shown;
  onFailure: (error: unknown) => void;
}

interface Change {
  place: DrawingPlace;
  elements: Elements;
  shown: Shown;
}

const SAVE_DELAY_MS = 400;
const RETRY_MS = 3000;

/** Keeps the drawings on the canvas: nobody has to save them. */
export function createDrawingSaver(host: DrawingSaverHost) {
  let pending: Change | null = null;
  let newest: Change | null = null;
  let writing = Promise.resolve();
  let timer: ReturnType<typeof setTimeout> | undefined;
  /** By drawing: the event that has taken it over, of those that were made without one. */
  let owners = new Map<string, string>();
  /** Drawings find their event one after the other, since each of them reads first what is there. */
  let handingOver: Promise<unknown> = Promise.resolve();

  function save(eventId: string, matchId: string, elements: Elements) {
    const event = host.getEvents().find(({ id }) => id === eventId);
    // It was deleted, and its drawings with it.
    if (!event) return Promise.resolve();
    const list = [...elements];
    return host.drawings().saveDrawings(eventId, matchId, list, CANVAS_WIDTH, CANVAS_HEIGHT, event.videoId);
  }

  /** Gives each event the drawings that were made on its clip, beside those that it has. */
  async function handOver({ place, elements, shown }: Change): Promise<{ sent: Promise<unknown> }> {
    const { matchId, videoId } = place;
    const events = host.eventsOfVideo(videoId);
    for (const element of elements) {
      const owner = owners.get(element.id) ?? drawingOwner(element, events, shown)?.id;
      if (owner) owners.set(element.id, owner);
    }
    const eventIds = [...new Set(owners.values())];
    const stored = await Promise.all(eventIds.map((id) => host.drawings().loadDrawings(id)));
    const sent = eventIds.map((eventId, index) => {
      const others = (stored[index]?.elements ?? []).filter(({ id }) => owners.get(id) !== eventId);
      const own = elements.filter(({ id }) => owners.get(id) === eventId);
      return save(eventId, matchId, [...others, ...own]);
    });
    // An older copy of what has found its event would come back at the next opening.
    const free = elements.filter(({ id }) => !owners.has(id));
    return { sent: Promise.all([...sent, saveScene(matchId, videoId, free)]) };
  }

  function write(change: Change): Promise<unknown> {
    const { eventId, matchId } = change.place;
    if (eventId) return save(eventId, matchId, change.elements);
    const done = handingOver.then(() => handOver(change));
    handingOver = done.catch(() => {});
    return done.then(({ sent }) => sent);
  }

  async function keep(change: Change) {
    try {
      await write(change);
    } catch (error) {
      // A newer list holds all of this one.
      if (newest === change) pending = change;
      throw error;
    }
  }

  /** Ends when all is stored, also what was on its way there already. */
  function flush(): Promise<void> {
    clearTimeout(timer);
    if (pending) {
      writing = keep(pending);
      pending = null;
    }
    return writing;
  }

  return {
    flush,

    changed(place: DrawingPlace, elements: Elements) {
      newest = { place, elements, shown: host.getShown() };
      pending = newest;
      clearTimeout(timer);
      timer = setTimeout(() => flush().catch(host.onFailure), SAVE_DELAY_MS);
    },

    /** What is stored there, with all that was drawn before this call. */
    async load({ matchId, videoId, eventId }: DrawingPlace): Promise<DrawingElement[]> {
      flush().catch((error) => console.warn('drawing save failed', error));
      await handingOver;
      owners = new Map();
      if (!eventId) return loadScene(matchId, videoId);
      return (await host.drawings().loadDrawings(eventId))?.elements ?? [];
    },

    /** Which of the drawings that were made without an event it has taken over. */
    async takenBy(eventId: string): Promise<string[]> {
      flush().catch((error) => console.warn('drawing save failed', error));
      await handingOver;
      return [...owners.keys()].filter((id) => owners.get(id) === eventId);
    },

    start() {
      const retry = setInterval(
        () => flush().catch((error) => console.warn('drawing autosave retry failed', error)),
        RETRY_MS,
      );
      return () => {
        clearInterval(retry);
        flush().catch((error) => console.warn('drawing save failed', error));
      };
    },
  };
}
