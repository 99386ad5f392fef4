import { createContext, useContext } from 'react';
import type { DrawingElement } from './drawingElement';

/** The saved drawing of one event. */
export interface EventDrawing {
  elements: DrawingElement[];
  canvasWidth: number;
  canvasHeight: number;
}

export interface EventDrawingsContextValue {
  /** Null when the event has no drawing. Never fails. */
  loadDrawings: (eventId: string) => Promise<EventDrawing | null>;
  saveDrawings: (
    eventId: string,
    matchId: string,
    elements: DrawingElement[],
    canvasWidth: number,
    canvasHeight: number,
  ) => Promise<void>;
  deleteDrawings: (eventId: string) => Promise<void>;
  cloudEnabled: boolean;
}

export const EventDrawingsContext = createContext<EventDrawingsContextValue | null>(null);

export function useEventDrawings(): EventDrawingsContextValue {
  const value = useContext(EventDrawingsContext);
  if (!value) throw new Error('useEventDrawings must be used within EventDrawingsProvider');
  return value;
}
