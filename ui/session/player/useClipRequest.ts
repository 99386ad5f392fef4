/*
 * Takes the clip request from the match state and brings it to the player once its video is there.
 * The module-wide `started` set knows requests by object identity, so a remount or a second player
 * does not begin one anew, while a new object for the same clip plays again. A request that cannot
 * be met is cleared, with a notice if the video is missing.
 */
import { useEffect, useRef } from 'react';
import { isolated } from '../../core/texts/direction';
import { type Notice, showNotice } from '../../core/texts/notice';
import { useMatchOperations, useMatchPart } from '../MatchContext';
import type { ClipPlayback } from '../match/matchState';
import type { MissingVideo } from '../videos/slotSource';
import { useVideoSource } from '../videos/VideoSourceProvider';
import type { Playback } from './playback';

/** Each request is played once, also when another view with a player of its own takes over. */
const started = new WeakSet<ClipPlayback>();

/** Plays the clips that any view asks for. True while one waits for its video. */
export function useClipRequest(playback: Playback, hasFailed: boolean): boolean {
  const clipPlayback = useMatchPart('clipPlayback');
  const { clearClipPlayback } = useMatchOperations();
  const { sourceVideoId, videoSrc, missing, expectedVideoName, isLiveSource } = useVideoSource();
  const current = useRef<ClipPlayback | null>(null);
  // A request that names no video never waits, nor does any while the source is live.
  const isSwitching =
    Boolean(clipPlayback?.videoId) && !isLiveSource && sourceVideoId !== clipPlayback?.videoId;

  // The order of the branches matters: a switch is waited out before failure or absence is judged,
  // since those may still concern the previous video. With no source yet nothing happens, and the
  // request stays unstarted for a later run.
  useEffect(() => {
    if (!clipPlayback) playback.forgetClipEnd();
    else if (started.has(clipPlayback)) {
      // Started, but not seen by this player before: it goes on with the clip instead of starting
      // it again.
      if (clipPlayback !== current.current) playback.goOnTo(clipPlayback);
    } else if (isSwitching) playback.pause();
    else if (hasFailed) clearClipPlayback();
    else if (missing) {
      showNotice(refusal(missing, expectedVideoName));
      clearClipPlayback();
    } else if (videoSrc) {
      // Marked before playing, so a later run caused by another dependency does not restart the
      // clip.
      started.add(clipPlayback);
      playback.forgetHalts();
      playback.playFrom(clipPlayback.start, clipPlayback.end);
    }
    // Set last, because the comparison above needs the request of the previous run.
    current.current = clipPlayback;
  }, [
    playback,
    clipPlayback,
    isSwitching,
    hasFailed,
    videoSrc,
    missing,
    expectedVideoName,
    clearClipPlayback,
  ]);

  return isSwitching;
}

function refusal(missing: MissingVideo, name: string | null): Notice {
  const texts =
    missing === 'replaced'
      ? { en: 'Video does not match', ar: 'فيديو غير مطابق' }
      : { en: 'The video of this clip is not here', ar: 'فيديو هذا المقطع غير موجود هنا' };
  const detail = name
    ? {
        en: `Events and drawings belong to: ${name}. Choose that file to play clips.`,
        ar: `هذه الأحداث/الرسومات مرتبطة بالفيديو: ${isolated(name)}. الرجاء رفعه لتشغيل المقاطع.`,
      }
    : {
        en: 'This is not the video of this match.',
        ar: 'الفيديو الحالي لا يطابق فيديو المباراة المسجل.',
      };
  return { kind: 'error', ...texts, detail };
}
