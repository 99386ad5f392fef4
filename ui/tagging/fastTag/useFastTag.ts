import { useCallback, useLayoutEffect, useRef } from 'react';
import type { TeamSide } from '../../core/data/records';
import { createStore, useStore } from '../../core/store';
import { isolated } from '../../core/texts/direction';
import { useOwnStore } from '../../core/useOwnStore';
import { newUuid } from '../../core/uuid';
import type { EventPatch } from '../../session/match/eventPatch';
import type { NewEvent } from '../press/pressStep';
import { dismissTagNotice, showTagNotice } from '../tagNotice';
import { FAST_TAG_KEY } from '../tagShortcuts';
import { FAST_TAG_NAME, type FastTag, fastTagClip, fastTagEvent, IDLE_FAST_TAG } from './fastTag';

interface FastTagOptions {
  matchId: string;
  activeVideoId: string | null;
  selectedTeamId: TeamSide;
  getCurrentTime: () => number;
  /** Where a video was left. */
  lastTimeIn: (videoId: string) => number | null;
  /** Plays or pauses, and calls off a pause that was planned. */
  setPlaying: (playing: boolean) => void;
  /** False when the event was refused. */
  addEvent: (event: NewEvent) => boolean;
  completeEvent: (eventId: string, patch: EventPatch) => void;
}

export function useFastTag(options: FastTagOptions) {
  const { matchId, activeVideoId, selectedTeamId, getCurrentTime, lastTimeIn } = options;
  const { setPlaying, addEvent, completeEvent } = options;
  const store = useOwnStore(matchId, () => createStore<FastTag>(IDLE_FAST_TAG));
  const fastTag = useStore(store, (now) => now);

  const commitFastTag = useCallback(
    (typedName = '') => {
      const now = store.get();
      if (now.step !== 'naming') return;
      const name = typedName.trim() || FAST_TAG_NAME;
      completeEvent(now.clip.eventId, { notes: name, eventLabel: name });
      store.update(() => IDLE_FAST_TAG);
      const seconds = Math.floor(now.clip.endClip - now.clip.startClip);
      showTagNotice({
        kind: 'success',
        en: `✓ ${name} · ${seconds}s`,
        ar: `✓ ${isolated(name)} · ${seconds}ث`,
        detail: { en: 'Ready for analysis & drawing', ar: 'جاهز للتحليل والرسم' },
      });
    },
    [store, completeEvent],
  );

  const toggleFastTag = useCallback(() => {
    const now = store.get();
    if (now.step === 'naming') return;
    if (now.step === 'running') {
      setPlaying(false);
      dismissTagNotice();
      const clip = fastTagClip(now, getCurrentTime());
      store.update(() => (addEvent(fastTagEvent(clip)) ? { step: 'naming', clip } : IDLE_FAST_TAG));
      return;
    }
    if (!activeVideoId) {
      showTagNotice({ kind: 'error', en: 'Select a video first', ar: 'اختر فيديو أولاً' });
      return;
    }
    const startTime = getCurrentTime();
    store.update(() => ({
      step: 'running',
      eventId: newUuid(),
      startTime,
      videoId: activeVideoId,
      teamId: selectedTeamId,
    }));
    setPlaying(true);
    showTagNotice({
      kind: 'info',
      en: `● Fast Tag recording… (${FAST_TAG_KEY} to stop)`,
      ar: `● Fast Tag يسجّل… (${FAST_TAG_KEY} للإيقاف)`,
      detail: { en: 'Also works in fullscreen', ar: 'يعمل أيضاً في وضع ملء الشاشة' },
    });
  }, [store, activeVideoId, selectedTeamId, getCurrentTime, setPlaying, addEvent]);

  // It ends where its video was left: positions of two videos have nothing to do with each other.
  useLayoutEffect(() => {
    const now = store.get();
    if (now.step !== 'running' || now.videoId === activeVideoId) return;
    addEvent(fastTagEvent(fastTagClip(now, lastTimeIn(now.videoId) ?? now.startTime)));
    store.update(() => IDLE_FAST_TAG);
    showTagNotice({
      kind: 'info',
      en: 'Fast Tag ended: its video was changed',
      ar: 'انتهى Fast Tag: تغيّر الفيديو',
    });
  }, [store, activeVideoId, lastTimeIn, addEvent]);

  /** The event of a clip that runs, as it would end now. */
  const running = useCallback((): NewEvent[] => {
    const now = store.get();
    return now.step === 'running' ? [fastTagEvent(fastTagClip(now, getCurrentTime()))] : [];
  }, [store, getCurrentTime]);

  // The screen closes: a clip is never thrown away, it gets the default name.
  const settle = useRef(() => {});
  settle.current = () => {
    for (const event of running()) addEvent(event);
    store.update(() => IDLE_FAST_TAG);
  };
  useLayoutEffect(() => () => settle.current(), []);

  return { step: fastTag.step, running, toggleFastTag, commitFastTag };
}
