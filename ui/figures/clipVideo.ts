import { useEffect, useState } from 'react';
import type { MatchEvent } from '../core/data/records';
import type { ClipWindow } from '../model/clipWindow';
import { resolvePlayableVideo } from '../session/clips/clipSource';
import { useVideoSource, useVideoStore } from '../session/videos/VideoSourceProvider';

/** What a player does with a clip when its time has come. */
export function atClipEnd(
  { start, end }: ClipWindow,
  now: { seconds: number; hasEnded: boolean; loops: boolean },
): 'go on' | 'stop' | { from: number } {
  // A video that ends inside the clip ends the clip.
  if (now.seconds < end && !now.hasEnded) return 'go on';
  return now.loops ? { from: start } : 'stop';
}

/**
 * The address of the video in which the event can be watched, whichever video is shown; null while there is none, and
 * undefined while it is looked for. While the camera records, that is what it has recorded so far.
 */
export function useClipAddress(event: Pick<MatchEvent, 'id' | 'videoId'>): string | null | undefined {
  const { videoSrc, activeVideoId, isLiveSource } = useVideoSource();
  const sources = useVideoStore();
  const [found, setFound] = useState<string | null>();
  const { id, videoId } = event;
  const isShown = !isLiveSource && (!videoId || !activeVideoId || videoId === activeVideoId);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the recording has grown since the event before
  useEffect(() => {
    if (isShown) return;
    let isOpen = true;
    let address: string | undefined;
    setFound(undefined);
    resolvePlayableVideo(sources, videoId)
      .then((video) => {
        if (!isOpen) return;
        if (video?.file.size) address = URL.createObjectURL(video.file);
        setFound(address ?? video?.src ?? null);
      })
      .catch((error) => {
        console.error('the video of a clip could not be read', error);
        if (isOpen) setFound(null);
      });
    return () => {
      isOpen = false;
      if (address) URL.revokeObjectURL(address);
    };
  }, [sources, isShown, id, videoId]);

  return isShown ? videoSrc : found;
}
