/*
 * Plays the clip of one event in a dialog, from its start to its end, then loops or pauses. The
 * outer component looks up the stored event and keeps the loop setting. The inner one derives the
 * clip window and the video address, and from them chooses between the picture, a spinner and a
 * notice. The video element reports back through callbacks, while the footer button reaches it
 * through a shared ref. When there is no address and the event is not of another video, the clip
 * is handed to `playClip` instead.
 */
import { Pause, Play, Repeat, TriangleAlert } from 'lucide-react';
import { type ReactNode, useEffect, useMemo, useRef, useState } from 'react';
import { Button } from '../core/controls/Button';
import { Dialog } from '../core/controls/Dialog';
import { Spinner } from '../core/controls/Spinner';
import { cx } from '../core/cx';
import type { MatchEvent } from '../core/data/records';
import { isolated } from '../core/texts/direction';
import { useLang, usePick } from '../core/texts/lang';
import { type ClipWindow, eventClipWindow } from '../model/clipWindow';
import { eventDisplayName } from '../model/eventName';
import { formatClock, tenthText } from '../model/format';
import { squadPlayerId } from '../model/handballLive/squadPlayers';
import { playerLabelById } from '../model/playerLabel';
import { useMatchOperations, useMatchPart } from '../session/MatchContext';
import { useVideoSource } from '../session/videos/VideoSourceProvider';
import { cropsMuch, HQ_VIDEO_CLASS } from '../session/videos/videoDisplayQuality';
import { shownVideoLabel } from '../session/videos/videoLabels';
import { atClipEnd, useClipAddress } from './clipVideo';

interface EventClipModalProps {
  /** Null while it is closed. */
  event: MatchEvent | null;
  onClose: () => void;
  /** Where events are tagged: another video would get the next ones. */
  keepsVideo?: boolean;
}

/** The clip of one event above whatever is on the screen. */
export function EventClipModal({ event, ...options }: EventClipModalProps) {
  // Kept out here because the inner component unmounts on closing: the choice lasts from one clip
  // to the next, while the play state and the failure start afresh.
  const [loops, setLoops] = useState(true);
  const { getEvents } = useMatchOperations();
  // Must stay below the hooks, which React needs in the same order on each render.
  if (!event) return null;
  // Figures count copies, whose seconds are not those of a video.
  const stored = getEvents().find(({ id }) => id === event.id) ?? event;
  // Without a key, going straight from one event to another keeps the same instance, so the
  // effects below have to react to the new event themselves.
  return <OpenClip {...options} event={stored} loops={loops} setLoops={setLoops} />;
}

interface OpenClipProps extends EventClipModalProps {
  event: MatchEvent;
  loops: boolean;
  setLoops: (loops: boolean) => void;
}

function OpenClip({ event, onClose, keepsVideo = false, loops, setLoops }: OpenClipProps) {
  const { lang } = useLang();
  const pick = usePick();
  const players = useMatchPart('allPlayers');
  const { playClip } = useMatchOperations();
  const { videos, activeVideoId, isLiveSource, videoMismatch } = useVideoSource();
  const [isPlaying, setPlaying] = useState(true);
  // Holds the address that failed, not a flag: a new address differs from it and is tried without
  // any reset.
  const [failed, setFailed] = useState<string>();
  const video = useRef<HTMLVideoElement>(null);
  const { timestamp, startClip, endClip } = event;
  // Depends on the three times and not on the event object. A new object with equal times keeps
  // the same window, so the effects that depend on it do not start the clip again.
  const clip = useMemo(
    () => eventClipWindow({ timestamp, startClip, endClip }),
    [timestamp, startClip, endClip],
  );

  // An event that names no video is taken to belong to the first one in the list.
  const videoId = event.videoId ?? videos[0]?.id;
  // Three cases are told apart below: undefined shows the spinner, null means there is no address,
  // and a string is played.
  const address = useClipAddress({ id: event.id, videoId });
  // Both ids must be known. If either is missing, the event counts as one of the active video.
  const isOfOtherVideo = Boolean(activeVideoId && videoId && activeVideoId !== videoId);
  // The mismatch concerns the loaded video, so it is not held against an event of another one.
  const isMissing = videoMismatch && !isLiveSource && !isOfOtherVideo;
  // Also decides whether the footer has its buttons: without a picture there is nothing to pause
  // or loop.
  const canPlay = Boolean(address) && !isMissing && failed !== address;

  // Tests for null alone: while the address is still undefined, nothing is handed over.
  const handsOver = address === null && !isLiveSource && !isOfOtherVideo && !isMissing;
  useEffect(() => {
    if (handsOver) playClip(clip.start, clip.end, event.id);
  }, [handsOver, playClip, clip, event.id]);

  // Leaves the play state alone: the element's own play and pause events set it, so this button
  // and the built-in controls cannot disagree.
  const toggle = () => {
    if (video.current?.paused) video.current.play().catch(() => {});
    else video.current?.pause();
  };
  const player = playerLabelById(squadPlayerId(event, players), players);
  return (
    <Dialog
      open
      onClose={onClose}
      size="xl"
      className="p-0"
      // As wide as the height of the window lets the whole picture be.
      style={{ maxWidth: 'min(65rem, (100dvh - 10.5rem) * 16 / 9)' }}
      title={<bdi>{eventDisplayName(event, lang)}</bdi>}
      description={
        <>
          {player && (
            <>
              <bdi>{player}</bdi>
              {' · '}
            </>
          )}
          <bdi dir="ltr" className="tabular-nums">
            {formatClock(clip.start)} → {formatClock(clip.end)}
          </bdi>
          {' · '}
          <bdi className="tabular-nums">
            {tenthText(clip.end - clip.start)}
            {pick('s', 'ث')}
          </bdi>
        </>
      }
      footer={
        canPlay && (
          <div className="flex w-full items-center gap-2">
            <Button
              data-first-focus
              size="sm"
              className="w-7 px-0"
              aria-label={isPlaying ? pick('Pause', 'إيقاف مؤقت') : pick('Play', 'تشغيل')}
              icon={isPlaying ? <Pause /> : <Play />}
              onClick={toggle}
            />
            <Button
              size="sm"
              variant="ghost"
              aria-pressed={loops}
              title={pick('Loop clip', 'تكرار المقطع')}
              icon={<Repeat />}
              className={cx(loops && 'bg-primary/20 text-primary-text')}
              onClick={() => setLoops(!loops)}
            >
              {pick('Loop', 'تكرار')}
            </Button>
            <span className="ms-auto text-muted-foreground text-xs">
              {pick('Press Esc to close', 'اضغط Esc للإغلاق')}
            </span>
          </div>
        )
      }
    >
      <div className="relative grid aspect-video min-h-50 w-full place-items-center bg-[#050807] text-[#eef2f0]">
        {isOfOtherVideo && address === null ? (
          <OtherVideo videoId={videoId} keepsVideo={keepsVideo || isLiveSource} />
        ) : isMissing ? (
          <WrongVideo />
        ) : address === undefined ? (
          <Spinner />
        ) : failed && failed === address ? (
          <ClipNotice title={pick('This video cannot be played', 'لا يمكن تشغيل هذا الفيديو')}>
            {pick(
              'Its file is gone, or of a kind that does not play here. Choose it again in the Analysis tab.',
              'ملفه غير موجود أو بصيغة لا تعمل هنا. اختره من جديد من تبويب «التحليل».',
            )}
          </ClipNotice>
        ) : address ? (
          <ClipVideo
            ref={video}
            address={address}
            eventId={event.id}
            clip={clip}
            loops={loops}
            onPlaying={setPlaying}
            onFailure={() => setFailed(address)}
          />
        ) : (
          <ClipNotice
            title={pick(
              'No video loaded. Open the Analysis tab and upload the match video, then come back to play clips here.',
              'لا يوجد فيديو محمّل. افتح تبويب "التحليل" وحمّل ملف الفيديو، ثم عُد لتشغيل المقاطع من هنا.',
            )}
          />
        )}
      </div>
    </Dialog>
  );
}

interface ClipVideoProps {
  /**
   * Made by the parent, whose footer button plays and pauses the same element.
   */
  ref: React.RefObject<HTMLVideoElement | null>;
  address: string;
  /**
   * Needed beside `clip`: two events with equal times share one window, and only the id tells that
   * the event changed.
   */
  eventId: string;
  clip: ClipWindow;
  loops: boolean;
  /**
   * Also called with false when the browser refuses to start.
   */
  onPlaying: (isPlaying: boolean) => void;
  onFailure: () => void;
}

/** Keeps to the clip. Its own controls can pause and play it too: what they did is told by `onPlaying`. */
function ClipVideo({ ref, address, eventId, clip, loops, onPlaying, onFailure }: ClipVideoProps) {
  const [fit, setFit] = useState<'object-cover' | 'object-contain'>('object-cover');

  // The source is set here and not as a prop, so that the cleanup can take it away before a new
  // address or the unmount.
  useEffect(() => {
    const video = ref.current;
    if (!video) return;
    video.src = address;
    return () => {
      // An element that is gone would hold its connection to the video.
      video.removeAttribute('src');
      // Removing the attribute alone does not make the element let go of its source; loading again
      // without one does.
      video.load();
    };
  }, [ref, address]);

  const playFrom = (seconds: number) => {
    const video = ref.current;
    if (!video) return;
    // Moves first and plays second, so playback does not begin at the old position.
    video.currentTime = seconds;
    // The browser may refuse: the button then shows "play".
    video.play().catch(() => onPlaying(false));
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: another event starts at its own beginning, even in the same clip
  useEffect(() => {
    // Before the metadata is there, this does nothing and `onLoadedMetadata` makes the first
    // start. Later it covers a change of event within the same video.
    if (ref.current && ref.current.readyState >= HTMLMediaElement.HAVE_METADATA) playFrom(clip.start);
  }, [eventId, clip]);

  // Runs on each time update and at the end of the file. Updates come only a few times a second,
  // so playback can pass the end of the clip slightly before this acts.
  const keepToClip = () => {
    const video = ref.current;
    // While paused, the viewer may move outside the clip without being pulled back. A video that
    // has run out is paused too, so it is let through: a clip that reaches the end of the file can
    // still loop.
    if (!video || (video.paused && !video.ended)) return;
    // The answer is 'stop', 'go on' or an object whose `from` is the second to play from.
    const next = atClipEnd(clip, { seconds: video.currentTime, hasEnded: video.ended, loops });
    if (next === 'stop') video.pause();
    else if (next !== 'go on') playFrom(next.from);
  };

  return (
    // biome-ignore lint/a11y/useMediaCaption: match videos have none
    <video
      ref={ref}
      controls
      playsInline
      preload="auto"
      className={cx('absolute inset-0 size-full', fit, HQ_VIDEO_CLASS)}
      onLoadedMetadata={({ currentTarget: { clientWidth, clientHeight, videoWidth, videoHeight } }) => {
        // The size of the picture is known only from this event on; until then it fills the box.
        // If filling would cut off too much, the whole picture is shown, with bars where the
        // shapes differ.
        const loses = cropsMuch(clientWidth, clientHeight, videoWidth, videoHeight);
        setFit(loses ? 'object-contain' : 'object-cover');
        playFrom(clip.start);
      }}
      onPlay={({ currentTarget }) => {
        // Comes from the footer button, the built-in controls and `playFrom` alike.
        onPlaying(true);
        // Played again after its end, it begins anew.
        if (currentTarget.currentTime >= clip.end) currentTarget.currentTime = clip.start;
      }}
      onPause={() => onPlaying(false)}
      onTimeUpdate={keepToClip}
      onEnded={keepToClip}
      onError={onFailure}
    />
  );
}

function OtherVideo({ videoId, keepsVideo }: { videoId: string | undefined; keepsVideo: boolean }) {
  const { lang } = useLang();
  const pick = usePick();
  const { videos, selectVideo } = useVideoSource();
  // Undefined when the video is no longer in the list: the notice then has no button to activate
  // it.
  const own = videos.find(({ id }) => id === videoId);
  // The label comes first, then the file name, then a dash.
  const name = isolated((own?.label && shownVideoLabel(own.label, lang)) || own?.fileName || '—');
  return (
    <ClipNotice
      title={pick('This event belongs to a different video', 'هذا الحدث مرتبط بفيديو آخر')}
      action={
        own &&
        !keepsVideo && (
          <Button variant="primary" onClick={() => selectVideo(own.id)}>
            {pick('Activate this video', 'تفعيل هذا الفيديو')}
          </Button>
        )
      }
    >
      {pick(`Event video: ${name}`, `الفيديو الخاص بالحدث: ${name}`)}
    </ClipNotice>
  );
}

/**
 * Offers no button, as the matching file has to be chosen in another tab.
 */
function WrongVideo() {
  const pick = usePick();
  const { expectedVideoName } = useVideoSource();
  const name = isolated(expectedVideoName || '—');
  return (
    <ClipNotice
      isProblem
      title={pick('Loaded video does not match this match', 'فيديو غير مطابق لهذه المباراة')}
    >
      {pick(
        `Events are linked to: ${name}. Upload the matching video from the Analysis tab to play clips.`,
        `الأحداث مرتبطة بـ: ${name}. الرجاء رفع نفس الفيديو من تبويب التحليل لتشغيل المقاطع.`,
      )}
    </ClipNotice>
  );
}

interface ClipNoticeProps {
  title: string;
  /**
   * Colours the icon as an error instead of a warning.
   */
  isProblem?: boolean;
  action?: ReactNode;
  children?: ReactNode;
}

/** In place of the picture: what is missing, and what to do about it. */
const ClipNotice = ({ title, isProblem = false, action, children }: ClipNoticeProps) => (
  <div className="dark grid max-w-md justify-items-center gap-1 p-4 text-center">
    <TriangleAlert
      className={cx('mb-1 size-6', isProblem ? 'text-danger-text' : 'text-warning')}
      aria-hidden
    />
    <strong className="text-balance font-semibold text-base">{title}</strong>
    {children && <span className="wrap-anywhere text-muted-foreground">{children}</span>}
    {action && <div className="mt-3">{action}</div>}
  </div>
);
