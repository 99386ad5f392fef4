import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { registerPersistFlush } from '../../core/persistFlush';
import type { MatchEvent } from '../../core/records';
import type { ClipWindow } from '../../model/gamePhaseMarkers';
import type { EventPatch } from '../match/eventPatch';
import { isTrimEdited, NO_TRIM, type Trim, trimOfEvent, trimWindow } from './trimRange';

const SAVE_DELAY_MS = 450;

interface TrimInput {
  /** Marks belong to one video. */
  videoId: string | null;
  event: MatchEvent | undefined;
  /** Playback keeps to the event's clip, and edits of the marks are edits of the clip. */
  editsClip: boolean;
  updateEvent: (id: string, patch: EventPatch) => void;
}

export const clipPatch = ({ start, end }: ClipWindow): EventPatch => ({ startClip: start, endClip: end });

/** The marks IN and OUT, and what playback does between them. */
export function useTrim({ videoId, event, editsClip, updateEvent }: TrimInput) {
  const [trim, setTrim] = useState<Trim>(NO_TRIM);
  const [loop, setLoop] = useState(false);
  const [slowMotion, setSlowMotion] = useState(false);
  const waiting = useRef<(() => void) | null>(null);

  const { id, timestamp, startClip, endClip } = event ?? {};
  // biome-ignore lint/correctness/useExhaustiveDependencies: another video begins without marks
  useLayoutEffect(() => {
    if (timestamp === undefined) {
      setTrim(NO_TRIM);
      if (editsClip) setLoop(false);
      return;
    }
    const { start, end } = trimOfEvent({ timestamp, startClip, endClip });
    setTrim({ in: start, out: end });
  }, [videoId, timestamp, startClip, endClip, editsClip]);

  // Whoever moves on to another event or view keeps the edit.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the cleanup belongs to one event
  useEffect(() => () => waiting.current?.(), [id, editsClip]);

  // So does whoever closes the window.
  useEffect(() => registerPersistFlush(() => waiting.current?.()), []);

  function changeTrim(next: Trim) {
    setTrim(next);
    const window = trimWindow(next);
    if (!editsClip || !event || !window) return;
    const save = () => {
      clearTimeout(timer);
      waiting.current = null;
      if (isTrimEdited(window, trimOfEvent(event))) updateEvent(event.id, clipPatch(window));
    };
    const timer = setTimeout(() => waiting.current === save && save(), SAVE_DELAY_MS);
    waiting.current = save;
  }

  return { trim, changeTrim, loop, setLoop, slowMotion, setSlowMotion };
}
