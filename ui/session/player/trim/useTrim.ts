import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { MatchEvent } from '../../../core/data/records';
import { registerPersistFlush } from '../../../core/page/persistFlush';
import type { ClipWindow } from '../../../model/clipWindow';
import { useMatchOperations } from '../../MatchContext';
import type { EventPatch } from '../../match/eventPatch';
import { isTrimEdited, NO_TRIM, type Trim, trimOfEvent, trimWindow } from './trimRange';

const SAVE_DELAY_MS = 450;

interface TrimInput {
  /** Marks belong to one video. */
  videoId: string | null;
  event: MatchEvent | undefined;
  /** Playback keeps to the event's clip, and edits of the marks are edits of the clip. */
  editsClip: boolean;
}

export const clipPatch = ({ start, end }: ClipWindow): EventPatch => ({ startClip: start, endClip: end });

/** The marks IN and OUT, and what playback does between them. */
export function useTrim({ videoId, event, editsClip }: TrimInput) {
  const { getEvents, updateEvent } = useMatchOperations();
  const [trim, setTrim] = useState<Trim>(NO_TRIM);
  const [loop, setLoop] = useState(false);
  const [slowMotion, setSlowMotion] = useState(false);
  /** The edit that is about to be saved. */
  const waiting = useRef<{ id: string; save: () => void } | null>(null);

  const { id, timestamp, startClip, endClip } = event ?? {};
  // biome-ignore lint/correctness/useExhaustiveDependencies: another video begins without marks
  useLayoutEffect(() => {
    // The event shows the edit before this one only now.
    if (id && waiting.current?.id === id) return;
    if (timestamp === undefined) {
      setTrim(NO_TRIM);
      if (editsClip) setLoop(false);
      return;
    }
    const { start, end } = trimOfEvent({ timestamp, startClip, endClip });
    setTrim({ in: start, out: end });
  }, [videoId, id, timestamp, startClip, endClip, editsClip]);

  // Whoever moves on to another event or view keeps the edit.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the cleanup belongs to one event
  useEffect(() => () => waiting.current?.save(), [id, editsClip]);

  // So does whoever closes the window.
  useEffect(() => registerPersistFlush(() => waiting.current?.save()), []);

  function changeTrim(next: Trim) {
    setTrim(next);
    const window = trimWindow(next);
    if (!editsClip || !event || !window) return;
    const save = () => {
      clearTimeout(timer);
      waiting.current = null;
      const current = getEvents().find(({ id }) => id === event.id);
      if (current && isTrimEdited(window, trimOfEvent(current))) updateEvent(event.id, clipPatch(window));
    };
    const timer = setTimeout(() => waiting.current?.save === save && save(), SAVE_DELAY_MS);
    waiting.current = { id: event.id, save };
  }

  return { trim, changeTrim, loop, setLoop, slowMotion, setSlowMotion };
}
