import { Pause, Play, RotateCcw } from 'lucide-react';
import { type PointerEvent, useEffect, useRef, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { IconButton } from '../../core/controls/IconButton';
import { cx } from '../../core/cx';
import { followPointer } from '../../core/followPointer';
import { isolated } from '../../core/texts/direction';
import { usePick } from '../../core/texts/lang';
import { useMatchOperations } from '../MatchContext';
import { createFrameSeeker, type FrameSeeker } from '../player/frameSeeker';
import { useVideoSource } from '../videos/VideoSourceProvider';
import { HQ_VIDEO_CLASS } from '../videos/videoDisplayQuality';
import { clipAround } from './eventEdits';

const SHORTEST_CLIP_SECONDS = 0.1;

interface ClipTrimmerProps {
  /** Seconds of video. */
  start: number;
  end: number;
  /** The moment of the event. */
  anchor?: number;
  onChange: (start: number, end: number) => void;
  /** Seconds shown on both sides of the clip. */
  pad?: number;
}

const limited = (value: number, low: number, high: number) => Math.max(low, Math.min(high, value));

/** A silent second player of the shown video. Gives where it stands, and what moves it. */
function usePreview(videoSrc: string | null, start: number, end: number) {
  const ref = useRef<HTMLVideoElement>(null);
  const seeker = useRef<FrameSeeker | null>(null);
  const [time, setTime] = useState(start);
  const [isPlaying, setPlaying] = useState(false);

  useEffect(() => {
    const video = ref.current;
    if (!video || !videoSrc) return;
    const own = createFrameSeeker(video);
    seeker.current = own;
    video.src = videoSrc;
    return () => {
      own.close();
      // An element that is gone would hold its connection to the video.
      video.removeAttribute('src');
      video.load();
    };
  }, [videoSrc]);

  useEffect(() => {
    if (!isPlaying) seeker.current?.moveTo(time);
  }, [time, isPlaying]);

  const latestEnd = useRef(end);
  latestEnd.current = end;
  useEffect(() => {
    if (!isPlaying) return;
    const follow = () => {
      const video = ref.current;
      if (!video) return;
      setTime(video.currentTime);
      if (video.currentTime >= latestEnd.current) video.pause();
      frame = requestAnimationFrame(follow);
    };
    let frame = requestAnimationFrame(follow);
    return () => cancelAnimationFrame(frame);
  }, [isPlaying]);

  function toggle() {
    const video = ref.current;
    if (!video) return;
    if (!video.paused) return video.pause();
    // A seek to the end stops at the picture before it.
    const isAtEnd = video.currentTime >= end - SHORTEST_CLIP_SECONDS;
    if (video.currentTime < start || isAtEnd) video.currentTime = start;
    video.play().catch(() => {});
  }
  const events = { onPlay: () => setPlaying(true), onPause: () => setPlaying(false) };
  return { ref, events, time, setTime, isPlaying, toggle };
}

const SIDES = { in: 'border-l-4 rounded-l-sm', out: 'border-r-4 rounded-r-sm' };

/** Shows a clip in its surroundings, and moves its ends. Time runs from left to right in every language. */
export function ClipTrimmer({ start, end, anchor, onChange, pad = 10 }: ClipTrimmerProps) {
  const pick = usePick();
  const { videoSrc, videoDuration, isLiveSource } = useVideoSource();
  const { setIsPlaying } = useMatchOperations();
  const preview = usePreview(videoSrc, start, end);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the clip has gone along with its event
  useEffect(() => preview.setTime(start), [anchor]);
  // The match would go on behind the clip, and the user lose his place in it.
  useEffect(() => {
    if (preview.isPlaying && !isLiveSource) setIsPlaying(false);
  }, [preview.isPlaying, isLiveSource, setIsPlaying]);
  const bar = useRef<HTMLDivElement>(null);
  const shown = (seconds: number) => isolated(`${seconds.toFixed(2)}${pick('s', 'ث')}`);

  const shownRange = () => {
    const highest = Math.max(end, anchor ?? end) + pad;
    const from = Math.max(0, Math.min(start, anchor ?? start) - pad);
    const to = videoDuration > 0 ? Math.min(videoDuration, highest) : highest;
    return { from, span: Math.max(SHORTEST_CLIP_SECONDS, to - from) };
  };
  // It holds still during a drag: else the edge would run away from the pointer.
  const [heldRange, holdRange] = useState<ReturnType<typeof shownRange> | null>(null);
  const range = heldRange ?? shownRange();
  const rangeEnd = range.from + range.span;

  if (!videoSrc) {
    return (
      <p className="grid min-h-24 place-items-center rounded-md border border-dashed p-4 text-center text-muted-foreground">
        {pick(
          'Load a video in the player to enable visual trimming.',
          'حمّل فيديو في المشغّل لضبط المقطع على الصورة.',
        )}
      </p>
    );
  }

  function drag(press: PointerEvent, what: 'in' | 'out' | 'scrub') {
    if (press.button !== 0 || !bar.current) return;
    press.preventDefault();
    press.stopPropagation();
    const { left, width } = bar.current.getBoundingClientRect();
    const moveTo = ({ clientX }: { clientX: number }) => {
      const time = range.from + range.span * limited((clientX - left) / width, 0, 1);
      const edge =
        what === 'in'
          ? limited(time, range.from, end - SHORTEST_CLIP_SECONDS)
          : what === 'out'
            ? limited(time, start + SHORTEST_CLIP_SECONDS, rangeEnd)
            : time;
      if (what === 'in') onChange(edge, end);
      if (what === 'out') onChange(start, edge);
      preview.setTime(edge);
    };
    preview.ref.current?.pause();
    holdRange(range);
    if (what === 'scrub') moveTo(press);
    followPointer(press.pointerId, { onMove: moveTo, onEnd: () => holdRange(null) });
  }

  const place = (time: number) => `${limited(((time - range.from) / range.span) * 100, 0, 100)}%`;
  const isAnchorShown = anchor !== undefined && anchor >= range.from && anchor <= rangeEnd;
  const handle = (what: 'in' | 'out', at: number) => (
    <div
      title={`${what.toUpperCase()} ${shown(at)}`}
      onPointerDown={(event) => drag(event, what)}
      style={{ left: place(at) }}
      className={cx(
        'absolute inset-y-0 w-3 cursor-ew-resize border-warning',
        what === 'in' ? '' : '-translate-x-full',
        SIDES[what],
      )}
    />
  );
  const setIn = () => onChange(Math.min(preview.time, end - SHORTEST_CLIP_SECONDS), end);
  const setOut = () => onChange(start, Math.max(preview.time, start + SHORTEST_CLIP_SECONDS));
  const reset = (moment: number) => {
    const around = clipAround(moment);
    onChange(Math.max(range.from, around.start), Math.min(rangeEnd, around.end));
  };
  return (
    <div dir="ltr" className="space-y-1.5">
      <video
        ref={preview.ref}
        {...preview.events}
        muted
        playsInline
        preload="auto"
        className={cx(HQ_VIDEO_CLASS, 'aspect-video max-h-[min(15rem,26vh)] w-full rounded-md bg-black')}
      />
      <div className="flex items-center gap-1.5">
        <IconButton
          size="sm"
          icon={preview.isPlaying ? <Pause /> : <Play />}
          label={preview.isPlaying ? pick('Pause', 'إيقاف مؤقت') : pick('Play', 'تشغيل')}
          onClick={preview.toggle}
        />
        <span className="flex-1 text-muted-foreground tabular-nums">{shown(preview.time)}</span>
        {anchor !== undefined && (
          <Button
            size="sm"
            variant="ghost"
            icon={<RotateCcw />}
            title={pick('Reset to ±5s around event', 'إعادة إلى ±5ث حول الحدث')}
            onClick={() => reset(anchor)}
          >
            {pick('reset', 'إعادة ضبط')}
          </Button>
        )}
        <Button
          size="sm"
          variant="outline"
          title={pick('Set IN at current preview time', 'البداية عند موضع المعاينة')}
          onClick={setIn}
        >
          IN
        </Button>
        <Button
          size="sm"
          variant="outline"
          title={pick('Set OUT at current preview time', 'النهاية عند موضع المعاينة')}
          onClick={setOut}
        >
          OUT
        </Button>
      </div>
      <div
        ref={bar}
        onPointerDown={(event) => drag(event, 'scrub')}
        className="relative h-7 cursor-pointer touch-none overflow-hidden rounded-sm border bg-surface-0"
      >
        <div
          style={{ left: place(start), width: `calc(${place(end)} - ${place(start)})` }}
          className="absolute inset-y-0 border-warning border-y-2 bg-warning/20"
        />
        {isAnchorShown && (
          <div
            title={`${pick('Event', 'الحدث')} @ ${shown(anchor)}`}
            style={{ left: place(anchor) }}
            className="absolute inset-y-0 border-foreground/70 border-l border-dashed"
          />
        )}
        {handle('in', start)}
        {handle('out', end)}
        <div
          style={{ left: place(preview.time) }}
          className="pointer-events-none absolute inset-y-0 w-0.5 -translate-x-1/2 bg-foreground"
        />
      </div>
      <div className="flex justify-between text-muted-foreground text-xs tabular-nums">
        <span>IN {shown(start)}</span>
        <b className="text-foreground">{shown(end - start)}</b>
        <span>OUT {shown(end)}</span>
      </div>
    </div>
  );
}
