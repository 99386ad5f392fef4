/*
 * Puts the video, its overlay, the timeline and the control bar of one match on the screen, and
 * holds the values they share. The hooks form a chain: source and track length decide whether
 * there is a picture, the trim marks decide the range, and playback and timeline are built from
 * that range. Event navigation, trim actions, clip requests and keys then steer through the same
 * playback object. A hook that needs the result of another must therefore stay below it. The
 * presentation view runs the same hooks and leaves out the timeline and the controls.
 */
import { Upload } from 'lucide-react';
import { type ReactNode, useRef, useState } from 'react';
import { Button } from '../core/controls/Button';
import { cx } from '../core/cx';
import type { MatchEvent } from '../core/data/records';
import { useUserSettings } from '../core/settings/userSettings';
import { usePick } from '../core/texts/lang';
import { ExportCardPlace } from './clips/ClipExportProvider';
import type { PlayerTrackSegment } from './drawings/PlayerTrackProvider';
import { useMatchPart, useMatchPlaying } from './MatchContext';
import { ControlBar } from './player/ControlBar';
import { EmptyVideo } from './player/EmptyVideo';
import { LiveTagControls } from './player/LiveTagControls';
import { ClipBadge, MismatchBanner, RecentEvent } from './player/PlayerNotices';
import { DrawingTimingBars } from './player/timeline/DrawingTimingBars';
import type { Marker } from './player/timeline/markers';
import { PlayerTimeline } from './player/timeline/PlayerTimeline';
import { BeyondVideo, TrackSegments, TrimBand } from './player/timeline/TimelineBands';
import { TimelineNav } from './player/timeline/TimelineNav';
import { timelineBaseRange } from './player/timeline/timelineView';
import { useEventMarkers } from './player/timeline/useEventMarkers';
import { useTimeline } from './player/timeline/useTimeline';
import { useTrackLength } from './player/timeline/useTrackLength';
import { toggleFullscreen } from './player/toggleFullscreen';
import { ClipTrimControls, TrimControls } from './player/trim/TrimControls';
import { trimWindow } from './player/trim/trimRange';
import { useClipScope } from './player/trim/useClipScope';
import { useTrim } from './player/trim/useTrim';
import { useTrimActions } from './player/trim/useTrimActions';
import { useClipRequest } from './player/useClipRequest';
import { useEventNavigation } from './player/useEventNavigation';
import { useLiveTag } from './player/useLiveTag';
import { usePicture } from './player/usePicture';
import { usePlayback } from './player/usePlayback';
import { usePlayerKeys } from './player/usePlayerKeys';
import { useSound } from './player/useSound';
import { useVideoFile } from './player/useVideoFile';
import { VideoSurface } from './player/VideoSurface';
import { useVideoSource } from './videos/VideoSourceProvider';

interface VideoPlayerProps {
  /** The event whose clip the marks IN and OUT stand for. */
  trimEvent?: MatchEvent;
  /** Drawings, laid exactly over the picture. */
  overlay?: ReactNode;
  /** Only the picture and the overlay. */
  presentationView?: boolean;
  /**
   * Goes to live tagging and nowhere else in this component.
   */
  userId?: string;
  /** The player of the analysis screen: drawings and followed players on the timeline, no live camera. */
  hideLiveUpload?: boolean;
  defaultObjectFit?: 'cover' | 'contain';
  /** Timeline and playback keep to the clip of `trimEvent`. */
  clipScopedTimeline?: boolean;
  trackSegments?: readonly PlayerTrackSegment[];
  /** With either, the timeline shows the events of this board only. */
  timelinePanelId?: string;
  timelinePanelName?: string;
}

/**
 * Made once outside the component, so that a missing prop gives the same array on each render. A
 * literal as the default would be a new array each time, and would look like a change to memos and
 * effects that depend on it.
 */
const NO_SEGMENTS: readonly PlayerTrackSegment[] = [];
/**
 * Given to the navigation bar while the player is idle, with one lasting identity for the same
 * reason.
 */
const NO_MARKERS: readonly Marker[] = [];

/** The one player of match videos. It follows the clock of the open match, and drives it while a video plays. */
export default function VideoPlayer({
  trimEvent,
  overlay,
  presentationView = false,
  userId,
  hideLiveUpload: isAnalysis = false,
  defaultObjectFit = 'cover',
  clipScopedTimeline = false,
  trackSegments = NO_SEGMENTS,
  timelinePanelId,
  timelinePanelName,
}: VideoPlayerProps) {
  const pick = usePick();
  // Fullscreen takes this outermost element, so the timeline and the controls go along with the
  // picture.
  const root = useRef<HTMLDivElement>(null);
  // One element shared by live tagging, playback and sound. It is null as long as no
  // `VideoSurface` is rendered, for instance while a video is still opening.
  const video = useRef<HTMLVideoElement>(null);
  // When this is set, its `eventId` wins over `trimEvent` as the active event of the timeline.
  const clipPlayback = useMatchPart('clipPlayback');
  const { isPlaying } = useMatchPlaying();
  const { isOpening, activeVideoId, videoSrc, isLiveSource, timelineDrawings, updateTimelineDrawingTiming } =
    useVideoSource();
  // The two lengths are not interchangeable: `trackLength` goes to playback, event navigation and
  // trimming, while `timelineLength` only sets the range that the timeline shows.
  const { isLive, isLiveView, trackLength, timelineLength } = useTrackLength();
  const { playbackSpeed } = useUserSettings();
  // Undefined until a speed is picked in this player, so until then a change of the user's setting
  // still takes effect. With a setting of 1 and a pick of 1.5, the speed is 1.5 for as long as
  // this player stays mounted.
  const [ownSpeed, setSpeed] = useState<number>();
  const speed = ownSpeed ?? playbackSpeed;
  const file = useVideoFile(!presentationView && !isLive);
  // The live view renders the surface with a null `src`, so it does not count as a source. Neither
  // does a file that failed, which lets the empty state take the place of the picture.
  const hasSource = Boolean(videoSrc) && !file.hasFailed && !isLiveView;
  // The match is live, but the view is not on the live picture; a frame around the picture marks
  // this.
  const isLookingBack = isLive && !isLiveView;
  // Hooks may not be called conditionally, so this one runs in the analysis and presentation views
  // too, and learns from `isTagging` that they do not tag.
  const liveTag = useLiveTag({
    video,
    userId,
    isTagging: !isAnalysis && !presentationView,
    isLiveView,
    hasFailed: file.hasFailed,
  });
  // Tagging goes on without a video, drawing does not.
  const isIdle = isAnalysis && !hasSource && !isLiveView && !isOpening;

  // Not the same as having a `scope`: this needs only an event, while `scope` also needs the
  // analysis screen and marks that span some time.
  const editsClip = clipScopedTimeline && Boolean(trimEvent);
  const trimState = useTrim({ videoId: activeVideoId, event: trimEvent, editsClip });
  const { trim, loop, setLoop, slowMotion } = trimState;
  const marks = trimWindow(trim);
  // Null means that the whole track is in use. On the analysis screen with a clip timeline, marks
  // at 12 and 20 give a scope of 12 to 20; marks that both stand at 12 give null, because a range
  // without length could be neither shown nor played.
  const scope = clipScopedTimeline && isAnalysis && marks && marks.end > marks.start ? marks : null;
  // Playback and timeline both take their range from here, each with its own length, so that they
  // agree on whether the clip or the whole track is the base.
  const rangeWithin = (length: number) => timelineBaseRange(Boolean(scope), trim.in, trim.out, length);

  // Drawings are passed as halts in the presentation view only; elsewhere the list is empty.
  const playback = usePlayback({
    video,
    hasSource,
    isLiveView,
    speed,
    slowMotion,
    loop,
    trim: marks,
    scope,
    range: rangeWithin(trackLength),
    halts: presentationView ? timelineDrawings : [],
  });
  // The text is made of all that can put other content on the timeline. It changes with the video,
  // the event or the clip mode, and stays equal over plain renders because strings compare by
  // value.
  const timeline = useTimeline(
    rangeWithin(timelineLength),
    `${activeVideoId} ${trimEvent?.id} ${clipScopedTimeline}`,
    playback,
  );
  const { markers, sequences } = useEventMarkers(timelinePanelId, timelinePanelName);
  // The event counts as open only while its clip is being edited. Otherwise navigation and clip
  // scope get undefined, even if `trimEvent` is set.
  const openEvent = editsClip ? trimEvent : undefined;
  const navigation = useEventNavigation(markers, timeline, playback, trackLength, openEvent);
  const trimActions = useTrimActions({
    state: trimState,
    event: trimEvent,
    editsClip,
    limit: trackLength,
    playback,
  });
  const isSwitching = useClipRequest(playback, file.hasFailed);
  useClipScope({ event: openEvent, playback, setLoop });

  const picture = usePicture(defaultObjectFit);
  // Without a playable source, as in the live view, the hook gets null instead of an address that
  // is not on the screen.
  const sound = useSound(video, hasSource ? videoSrc : null);
  // One function for both the key and the button, so they act on the same element. It reads the
  // ref when called, since the ref is still null during the first render.
  const fillScreen = () => void toggleFullscreen(root.current);
  usePlayerKeys({
    playback,
    trim: trimActions,
    hasSource,
    presentationView,
    goToAdjacent: navigation.goToAdjacent,
    toggleFullscreen: fillScreen,
  });

  // The picture area has three states: the surface, the empty state, or plain black while a video
  // opens or the source is live but not in view. The layer above it lets the pointer through, so a
  // control in it must switch pointer events on again, as the upload button does. An idle timeline
  // and control bar are made `inert` as well as pale, which also keeps the keyboard out. The trim
  // band is left out under a scope, because the timeline then spans just that clip.
  return (
    <div
      ref={root}
      dir="ltr"
      className="@container/player flex size-full min-h-0 flex-col bg-card text-card-foreground"
    >
      {/* The picture takes the height of its shape, and gives way only to the least height of the timeline. */}
      <div
        ref={picture.area}
        data-picture-area
        {...file.dropHandlers}
        style={{ aspectRatio: presentationView ? undefined : picture.shape }}
        className={cx('relative min-h-0 overflow-hidden bg-black', presentationView && 'flex-1')}
      >
        {hasSource || isLiveView ? (
          <VideoSurface
            ref={video}
            src={hasSource ? videoSrc : null}
            picture={picture}
            isPlaying={isPlaying}
            scope={scope}
            overlay={overlay}
            onLoadedMetadata={file.onLoadedMetadata}
            onError={file.onError}
          />
        ) : (
          !isOpening &&
          !isLiveSource && (
            <EmptyVideo
              isAnalysis={isAnalysis}
              isDraggedOver={file.isDraggedOver}
              onPick={presentationView ? undefined : file.openPicker}
            />
          )
        )}
        {!presentationView && isLookingBack && (
          // Nobody shall take it for the present.
          <div className="pointer-events-none absolute inset-0 border-3 border-looking-back" />
        )}
        {!presentationView && (
          <div className="pointer-events-none absolute inset-x-2 top-2 grid grid-cols-[minmax(max-content,1fr)_minmax(0,auto)_minmax(max-content,1fr)] gap-2">
            <div className={cx('order-last flex justify-end', isLive && 'order-first col-span-3')}>
              <LiveTagControls
                liveTag={liveTag}
                isAnalysis={isAnalysis}
                isLookingBack={isLookingBack}
                openPicker={file.openPicker}
              />
            </div>
            <div className="flex flex-col items-start gap-1.5">
              {isAnalysis && !isLive && (
                <Button
                  size="sm"
                  icon={<Upload />}
                  title={pick('Upload video to draw', 'رفع فيديو للرسم')}
                  onClick={file.openPicker}
                  className="pointer-events-auto"
                >
                  {videoSrc ? pick('Change video', 'تغيير الفيديو') : pick('Upload video', 'رفع فيديو')}
                </Button>
              )}
              {!trimEvent && <RecentEvent markers={markers} sequences={sequences} />}
            </div>
            <div className="flex flex-col items-center gap-1.5">
              {!isLive && <MismatchBanner />}
              <ClipBadge playback={playback} isSwitching={isSwitching} />
            </div>
          </div>
        )}
        {!presentationView && <ExportCardPlace />}
        {file.pickerInput}
        {liveTag.question}
      </div>
      {!presentationView && (
        <>
          <TimelineNav
            markers={isIdle ? NO_MARKERS : markers}
            timeline={timeline}
            playback={playback}
            navigation={navigation}
          />
          <div inert={isIdle} className={cx('contents', isIdle && '*:opacity-45')}>
            <PlayerTimeline
              markers={markers}
              sequences={sequences}
              timeline={timeline}
              playback={playback}
              activeEventId={clipPlayback?.eventId ?? trimEvent?.id}
              playEvent={navigation.playEventClip}
              isLiveView={isLiveView}
              thirdLane={
                isAnalysis ? (
                  <DrawingTimingBars
                    drawings={timelineDrawings}
                    timeline={timeline}
                    playback={playback}
                    retime={updateTimelineDrawingTiming}
                  />
                ) : undefined
              }
            >
              {hasSource && <BeyondVideo end={trackLength} timeline={timeline} />}
              {marks && !scope && marks.end > marks.start && <TrimBand trim={marks} timeline={timeline} />}
              {isAnalysis && <TrackSegments segments={trackSegments} timeline={timeline} />}
            </PlayerTimeline>
            <ControlBar
              playback={playback}
              timeline={timeline}
              trackLength={trackLength}
              picture={picture}
              sound={sound}
              hasSource={hasSource}
              speed={speed}
              setSpeed={setSpeed}
              trim={marks}
              isClipScoped={Boolean(scope)}
              toggleFullscreen={fillScreen}
              isLiveView={isLiveView}
            >
              {scope ? <ClipTrimControls actions={trimActions} /> : <TrimControls actions={trimActions} />}
            </ControlBar>
          </div>
        </>
      )}
    </div>
  );
}
