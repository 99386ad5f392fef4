import type { MatchEvent } from '../../core/data/records';
import type { DrawingElement } from '../../drawing/drawingElement';
import type { EventDrawingsContextValue } from '../../session/drawings/EventDrawingsProvider';
import { CANVAS_HEIGHT, CANVAS_WIDTH } from '../tools/canvasSize';
import type { Elements } from './canvasState';
import { drawingOwner } from './drawingOwner';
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
  getCurrentTime: () => number;
  onFailure: (error: unknown) => void;
}

interface Change {
  place: DrawingPlace;
  elements: Elements;
  playhead: number;
}

/** What an event has taken over of the drawings that were made without one. */
interface Taken {
  eventId: string;
  ids: ReadonlySet<string>;
}

const SAVE_DELAY_MS = 400;
const RETRY_MS = 3000;

/** Keeps the drawings on the canvas: nobody has to save them. */
export function createDrawingSaver(host: DrawingSaverHost) {
  let pending: Change | null = null;
  let newest: Change | null = null;
  let writing = Promise.resolve();
  let timer: ReturnType<typeof setTimeout> | undefined;
  let taken: Taken | null = null;
  /** Drawings find their event one after the other, since each of them reads first what is there. */
  let handingOver: Promise<unknown> = Promise.resolve();

  function save(eventId: string, matchId: string, elements: Elements) {
    const event = host.getEvents().find(({ id }) => id === eventId);
    // It was deleted, and its drawings with it.
    if (!event) return Promise.resolve();
    const list = [...elements];
    return host.drawings().saveDrawings(eventId, matchId, list, CANVAS_WIDTH, CANVAS_HEIGHT, event.videoId);
  }

  /** Gives an event the drawings that lie in its clip, beside those that it has. */
  async function handOver({ place, elements, playhead }: Change): Promise<{ sent: Promise<unknown> }> {
    const { matchId, videoId } = place;
    const owner = drawingOwner(elements, host.eventsOfVideo(videoId), playhead);
    const sent: Promise<unknown>[] = [];
    const stored = async (eventId: string) => {
      const { elements: known = [] } = (await host.drawings().loadDrawings(eventId)) ?? {};
      return known.filter(({ id }) => !(taken?.eventId === eventId && taken.ids.has(id)));
    };
    if (taken && taken.eventId !== owner?.id) {
      sent.push(save(taken.eventId, matchId, await stored(taken.eventId)));
      taken = null;
    }
    if (owner) {
      sent.push(save(owner.id, matchId, joined(await stored(owner.id), elements)));
      taken = { eventId: owner.id, ids: new Set(elements.map(({ id }) => id)) };
    }
    // An older copy of what has found its event would come back at the next opening.
    sent.push(saveScene(matchId, videoId, owner ? [] : elements));
    return { sent: Promise.all(sent) };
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
      newest = { place, elements, playhead: host.getCurrentTime() };
      pending = newest;
      clearTimeout(timer);
      timer = setTimeout(() => flush().catch(host.onFailure), SAVE_DELAY_MS);
    },

    /** What is stored there, with all that was drawn before this call. */
    async load({ matchId, videoId, eventId }: DrawingPlace): Promise<DrawingElement[]> {
      flush().catch((error) => console.warn('drawing save failed', error));
      await handingOver;
      taken = null;
      if (!eventId) return loadScene(matchId, videoId);
      return (await host.drawings().loadDrawings(eventId))?.elements ?? [];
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

/** Both lists, each drawing once, and those of the second as they are there. */
function joined(stored: readonly DrawingElement[], drawn: Elements): DrawingElement[] {
  const ids = new Set(drawn.map(({ id }) => id));
  return [...stored.filter(({ id }) => !ids.has(id)), ...drawn];
}
