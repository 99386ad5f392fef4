import { createContext, type ReactNode, useContext, useEffect, useMemo, useState } from 'react';
import { onAnnounced } from '../../core/page/windowEvents';
import type { DrawingElement } from '../../drawing/drawingElement';
import { useVideoStore } from '../videos/VideoSourceProvider';
import type { EventDrawing } from './drawingCopies';
import { createEventDrawings } from './eventDrawings';

export type { EventDrawing };

export interface EventDrawingsContextValue {
  /** Null when the event has no drawing. Fails where that cannot be known: then nothing may be saved for it. */
  loadDrawings: (eventId: string) => Promise<EventDrawing | null>;
  saveDrawings: (
    eventId: string,
    matchId: string,
    elements: DrawingElement[],
    canvasWidth: number,
    canvasHeight: number,
    /** The video of the event; left out, the active one. */
    videoId?: string | null,
  ) => Promise<void>;
  /** False when it failed; the user has then been told. */
  deleteDrawings: (eventId: string) => Promise<boolean>;
  /** True while a user is signed in. */
  cloudEnabled: boolean;
}

const EventDrawingsContext = createContext<EventDrawingsContextValue | null>(null);

export function EventDrawingsProvider({ userId, children }: { userId: string | null; children: ReactNode }) {
  const sources = useVideoStore();
  const [drawings] = useState(() => createEventDrawings(() => sources.state.get().activeVideoId));
  drawings.setUserId(userId);
  useEffect(() => onAnnounced('match-events-replaced', drawings.forgetRead), [drawings]);
  const value = useMemo(() => {
    const { loadDrawings, saveDrawings, deleteDrawings } = drawings;
    return { loadDrawings, saveDrawings, deleteDrawings, cloudEnabled: Boolean(userId) };
  }, [drawings, userId]);
  return <EventDrawingsContext value={value}>{children}</EventDrawingsContext>;
}

export function useEventDrawings(): EventDrawingsContextValue {
  const value = useContext(EventDrawingsContext);
  if (!value) throw new Error('useEventDrawings must be used within EventDrawingsProvider');
  return value;
}
