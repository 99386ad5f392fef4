import { useEffect, useLayoutEffect, useRef } from 'react';
import type { MatchOperations } from '../session/MatchContext';
import type { NewEvent } from './press/pressStep';

const NOTE_EVERY_MS = 1000;

/**
 * Notes what is being recorded, as it would be stored if it ended now: should the application be cut off, the match's
 * next opening stores it so.
 */
export function useRunningNotes(noteRunning: MatchOperations['noteRunning'], running: () => NewEvent[]) {
  const latest = useRef(running);
  useLayoutEffect(() => {
    latest.current = running;
  });
  useEffect(() => {
    let isNoted = false;
    const note = (events: NewEvent[]) => {
      if (events.length === 0 && !isNoted) return;
      isNoted = events.length > 0;
      noteRunning(events.map(({ type, notes, subTags, extras }) => [type, notes, subTags, extras]));
    };
    const timer = setInterval(() => note(latest.current()), NOTE_EVERY_MS);
    return () => {
      clearInterval(timer);
      // Closing has stored them.
      note([]);
    };
  }, [noteRunning]);
}
