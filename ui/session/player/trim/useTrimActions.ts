/*
 * Turns presses on the trim controls into new marks, playback, playlist clips or event updates.
 * The marks live in the `state` that useTrim returns; the pure functions of trimRange work out the
 * next pair, and changeTrim stores it and, while a clip is edited, schedules its saving. The
 * actions close over the marks of the current render, so a caller must use the object of the
 * latest render. What needs a complete range goes by `window`, which is null until both marks are
 * set.
 */
import type { MatchEvent } from '../../../core/data/records';
import { showNotice } from '../../../core/texts/notice';
import { formatClock } from '../../../model/format';
import { useMatchOperations } from '../../MatchContext';
import { usePlaylist } from '../../playlists/PlaylistProvider';
import { useVideoSource } from '../../videos/VideoSourceProvider';
import type { Playback } from '../playback';
import { NO_TRIM, type Trim, trimWindow, withInPoint, withNudge, withOutPoint } from './trimRange';
import { clipPatch, type useTrim } from './useTrim';

interface TrimActionsInput {
  state: ReturnType<typeof useTrim>;
  event: MatchEvent | undefined;
  editsClip: boolean;
  /** No mark lies behind this second. */
  limit: number;
  playback: Playback;
}

/** The mark itself can be seen: the notice only names its time, and must not pile up over other controls. */
const tellMark = (name: 'IN' | 'OUT', time: number) =>
  showNotice({
    kind: 'success',
    en: `${name} @ ${formatClock(time)}`,
    ar: `${name}: ${formatClock(time)}`,
    id: 'trim-mark',
    durationMs: 1500,
  });

/** What the user does with the marks IN and OUT. */
export function useTrimActions({ state, event, editsClip, limit, playback }: TrimActionsInput) {
  const { updateEvent } = useMatchOperations();
  const { playlists, activePlaylistId, addClip } = usePlaylist();
  const { activeVideoId } = useVideoSource();
  const { trim, changeTrim, loop, setLoop, slowMotion, setSlowMotion } = state;
  const window = trimWindow(trim);

  return {
    trim,
    window,
    event,
    loop,
    slowMotion,
    toggleLoop: () => setLoop(!loop),
    toggleSlowMotion: () => setSlowMotion(!slowMotion),

    setInPoint() {
      const time = playback.position();
      // `limit` is needed because an OUT at or before the new IN moves along: with OUT at 10, a
      // press at 12 and a limit of 14, OUT becomes min(14, 17) = 14. Setting OUT needs no limit,
      // since it can push IN only down to 0.
      changeTrim(withInPoint(trim, time, limit));
      tellMark('IN', time);
    },
    setOutPoint() {
      const time = playback.position();
      changeTrim(withOutPoint(trim, time));
      tellMark('OUT', time);
    },
    nudge: (point: keyof Trim, seconds: number) => changeTrim(withNudge(trim, point, seconds, limit)),
    // With a mark missing this yields null and playback is left alone.
    preview: () => window && playback.playFrom(window.start, window.end),

    addToPlaylist() {
      // Without an active playlist the first one takes the clip; undefined is left only when there
      // is none at all.
      const playlistId = activePlaylistId ?? playlists[0]?.id;
      if (!window) return;
      if (!playlistId) {
        showNotice({ kind: 'error', en: 'Create a playlist first', ar: 'أنشئ قائمة تشغيل أولاً' });
        return;
      }
      const label = `Clip ${formatClock(window.start)}–${formatClock(window.end)}`;
      addClip(playlistId, { label, start: window.start, end: window.end, videoId: activeVideoId });
    },

    saveToEvent() {
      if (!event || !window) return;
      // Writes at once, without the delay and the smallest-edit check that changeTrim's own saving
      // goes through.
      updateEvent(event.id, clipPatch(window));
      showNotice({ kind: 'success', en: 'Clip range saved to event', ar: 'تم حفظ نطاق المقطع في الحدث' });
    },

    clear() {
      // While an event's clip is being edited the marks are that clip, so clearing does nothing
      // there.
      if (!editsClip || !event) changeTrim(NO_TRIM);
    },
  };
}

export type TrimActions = ReturnType<typeof useTrimActions>;
