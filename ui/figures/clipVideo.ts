import { useEffect, useState } from 'react';
import type { MatchEvent } from '../core/data/records';
import type { ClipWindow } from '../model/gamePhaseMarkers';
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
 * The address of the video in which the event can be watched; null while there is none, and undefined while it is looked
 * for. While the camera records, that is what it has recorded so far.
 */
export function useClipAddress(event: Pick<MatchEvent, 'id' | 'videoId'>): string | null | undefined {
  const { videoSrc, isLiveSource } = useVideoSource();
  const sources = useVideoStore();
  const [recorded, setRecorded] = useState<string | null>();
  const { id, videoId } = event;

  // biome-ignore lint/correctness/useExhaustiveDependencies: the recording has grown since the event before
  useEffect(() => {
    if (!isLiveSource) return;
    let isShown = true;
    let address: string | undefined;
    setRecorded(undefined);
    resolvePlayableVideo(sources, videoId)
      .then((video) => {
        if (!isShown) return;
        if (video?.file.size) address = URL.createObjectURL(video.file);
        setRecorded(address ?? video?.src ?? null);
      })
      .catch((error) => {
        console.error('the recording could not be read', error);
        if (isShown) setRecorded(null);
      });
    return () => {
      isShown = false;
      if (address) URL.revokeObjectURL(address);
    };
  }, [sources, isLiveSource, id, videoId]);

  return isLiveSource ? recorded : videoSrc;
}
