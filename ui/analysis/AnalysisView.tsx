import { useCallback, useLayoutEffect, useMemo, useState } from 'react';
import type { MatchEvent } from '../core/data/records';
import { inBothLanguages } from '../core/texts/lang';
import { showNotice } from '../core/texts/notice';
import { eventClipWindow } from '../model/clipWindow';
import { usePlayerTrack } from '../session/drawings/PlayerTrackProvider';
import { liveTagEngine } from '../session/live/liveTagEngine';
import { useMatchOperations, useMatchPart } from '../session/MatchContext';
import { usePlaylist } from '../session/playlists/PlaylistProvider';
import { ScreenPanes } from '../session/ScreenPanes';
import VideoPlayer from '../session/VideoPlayer';
import { useVideoSource } from '../session/videos/VideoSourceProvider';
import { EventsPane } from './EventsPane';
import { AnalysisDrawingOverlay } from './overlay/AnalysisDrawingOverlay';
import { PresentationLayer } from './PresentationLayer';
import { AnalysisToolbar } from './toolbar/AnalysisToolbar';

/** What stands above and below the picture, which gets the rest of the height. */
const BARS_PX = { wide: 44 + 56 + 28 + 73 + 44 + 1, narrow: 44 + 40 + 28 + 73 + 44 + 1 };
const LEAST_PANE_PX = 280;
const WIDE_PANE_PX = 304;
const WIDE_WINDOW_PX = 1200;
const MOST_PANE_PART = 0.35;

/** The events get the width that the whole picture leaves. */
function paneWidth() {
  const { innerWidth, innerHeight } = window;
  const isWide = innerWidth >= WIDE_WINDOW_PX;
  const left = innerWidth - ((innerHeight - BARS_PX[isWide ? 'wide' : 'narrow']) * 16) / 9;
  const least = isWide ? WIDE_PANE_PX : LEAST_PANE_PX;
  return Math.round(Math.max(least, Math.min(innerWidth * MOST_PANE_PART, left)));
}

const LAYOUTS = {
  wide: {
    id: 'analysis-view-h-v4',
    orientation: 'horizontal',
    video: { minSize: '40%' },
    side: { id: 'events', minSize: `${LEAST_PANE_PX}px`, maxSize: '35%' },
    sidePx: paneWidth,
  },
  narrow: {
    id: 'analysis-view-mobile-v4',
    orientation: 'vertical',
    video: { defaultSize: '65%', minSize: '30%' },
    side: { id: 'events', defaultSize: '35%', minSize: '18%', maxSize: '70%' },
  },
} as const;

/** The analysis screen: the match video to draw on, and its events. */
export default function AnalysisView() {
  const { setCurrentTime, setIsPlaying, playClip, clearClipPlayback, historyFromNow } = useMatchOperations();
  // Whoever presses undo once too often while drawing must not lose a tag that is out of sight.
  const ownHistory = useMemo(historyFromNow, [historyFromNow]);
  const { playingPlaylistId, stopPlayback } = usePlaylist();
  const events = useMatchPart('events');
  const { activeVideoId, enterLiveReviewMode } = useVideoSource();
  const { segments } = usePlayerTrack();
  const [selectedId, setSelectedId] = useState<string | null>(null);
  const [isPresenting, setPresenting] = useState(false);
  const selected = events.find(({ id }) => id === selectedId);

  // An event of another video, or a deleted one, has nothing to do with the picture.
  const isElsewhere = Boolean(selected?.videoId && activeVideoId && selected.videoId !== activeVideoId);
  if (selectedId && (!selected || isElsewhere)) setSelectedId(null);

  // Playback keeps to the clip of the selected event: another one could not play beside it.
  const clip = useMatchPart('clipPlayback');
  const [seenClip, setSeenClip] = useState(clip);
  if (clip !== seenClip) {
    setSeenClip(clip);
    if (clip && clip.eventId !== selectedId) setSelectedId(null);
  }
  // The clips of a playlist come with their drawings: once a clip has begun, playback may keep to it.
  useLayoutEffect(() => {
    if (playingPlaylistId && clip?.eventId) setSelectedId(clip.eventId);
  }, [playingPlaylistId, clip]);

  const isPlayable = useCallback(
    async ({ videoId }: MatchEvent) => {
      if (!liveTagEngine.isActive() || videoId !== liveTagEngine.getVideoId()) return true;
      if (await enterLiveReviewMode({ force: true })) return true;
      showNotice({
        kind: 'info',
        en: 'Not enough recording to play this clip yet',
        ar: 'لا يوجد تسجيل كافٍ لتشغيل المقطع بعد',
      });
      return false;
    },
    [enterLiveReviewMode],
  );

  const select = useCallback(
    async (event: MatchEvent) => {
      setSelectedId(event.id);
      if (!(await isPlayable(event))) return;
      // A running video would go on from where it was.
      setIsPlaying(false);
      // A playlist would take this for the end of its clip.
      if (!playingPlaylistId) clearClipPlayback();
      setCurrentTime(eventClipWindow(event).start);
    },
    [isPlayable, setIsPlaying, setCurrentTime, playingPlaylistId, clearClipPlayback],
  );
  const play = useCallback(
    async (event: MatchEvent) => {
      if (!(await isPlayable(event))) return;
      const { start, end } = eventClipWindow(event);
      playClip(start, end, event.id);
    },
    [isPlayable, playClip],
  );

  function present() {
    if (selected) {
      const { start, end } = eventClipWindow(selected);
      playClip(start, end, selected.id);
    }
    setPresenting(true);
    showNotice({ kind: 'info', ...inBothLanguages('glintPresentHint'), durationMs: 2800 });
  }
  const endPresentation = useCallback(() => {
    setPresenting(false);
    setIsPlaying(false);
    stopPlayback();
    clearClipPlayback();
  }, [setIsPlaying, stopPlayback, clearClipPlayback]);

  if (isPresenting) return <PresentationLayer event={selected} onExit={endPresentation} />;
  return (
    <ScreenPanes
      layouts={LAYOUTS}
      video={
        <div className="flex size-full min-h-0 flex-col">
          <AnalysisToolbar />
          <div className="min-h-0 flex-1">
            <VideoPlayer
              trimEvent={selected}
              hideLiveUpload
              clipScopedTimeline={Boolean(selected)}
              trackSegments={segments}
              overlay={<AnalysisDrawingOverlay selectedEvent={selected} matchHistory={ownHistory} />}
            />
          </div>
        </div>
      }
      side={<EventsPane selectedId={selected?.id} onSelect={select} onPlay={play} onPresent={present} />}
    />
  );
}
