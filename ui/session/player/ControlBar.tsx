import {
  CircleCheck,
  Expand,
  FastForward,
  LocateFixed,
  Maximize,
  Pause,
  Play,
  Rewind,
  SkipBack,
  SkipForward,
  StepBack,
  StepForward,
  Volume2,
  VolumeX,
  ZoomIn,
  ZoomOut,
} from 'lucide-react';
import type { ReactNode } from 'react';
import { Button } from '../../core/controls/Button';
import { IconButton } from '../../core/controls/IconButton';
import { Slider } from '../../core/controls/Slider';
import { cx } from '../../core/cx';
import { useStore } from '../../core/store';
import { leftToRight } from '../../core/texts/direction';
import { usePick } from '../../core/texts/lang';
import { formatClock } from '../../model/format';
import type { ClipWindow } from '../../model/gamePhaseMarkers';
import { useMatchClock, useMatchPlaying } from '../MatchContext';
import { usePlaylist } from '../playlists/PlaylistProvider';
import type { Playback } from './playback';
import { SpeedMenu } from './SpeedMenu';
import { useKeyHint } from './takenKeys';
import type { Timeline } from './timelineState';
import type { Picture } from './usePicture';
import type { Sound } from './useSound';

interface ControlBarProps {
  playback: Playback;
  timeline: Timeline;
  picture: Picture;
  sound: Sound;
  hasSource: boolean;
  speed: number;
  setSpeed: (speed: number) => void;
  trim: ClipWindow | null;
  isClipScoped: boolean;
  toggleFullscreen: () => void;
  /** The trim controls. */
  children?: ReactNode;
}

export function ControlBar({
  playback,
  timeline,
  picture,
  sound,
  hasSource,
  speed,
  setSpeed,
  trim,
  isClipScoped,
  toggleFullscreen,
  children,
}: ControlBarProps) {
  const pick = usePick();
  return (
    <div className="@container">
      <div className="flex flex-wrap items-center gap-x-3 gap-y-0.5 px-2 py-1 text-xs">
        <div className="flex items-center">
          <Transport playback={playback} hasSource={hasSource} />
          <SpeedMenu speed={speed} onChange={setSpeed} />
        </div>
        <div className="flex items-center gap-1.5">
          <TimeDisplay timeline={timeline} isClipScoped={isClipScoped} />
          {hasSource && (
            <span title={pick('Video source loaded', 'تم تحميل مصدر الفيديو')}>
              <CircleCheck className="size-3.5 text-success" />
            </span>
          )}
          {trim && (
            <span
              title={pick('Trim duration', 'مدة النطاق المحدد')}
              className="rounded-sm bg-warning/15 px-1 text-warning tabular-nums"
            >
              {(trim.end - trim.start).toFixed(1)}
              {pick('s', 'ث')}
            </span>
          )}
        </div>
        {/* Two rows at all times, or one: the picture must not change its size when controls come and go. */}
        <div className="@min-[58rem]:hidden basis-full" />
        {hasSource && <div className="flex items-center gap-0.5">{children}</div>}
        <div className="ml-auto flex items-center">
          <PictureControls picture={picture} />
          <IconButton
            size="sm"
            label={sound.muted ? pick('Unmute', 'تشغيل الصوت') : pick('Mute', 'كتم الصوت')}
            icon={sound.muted ? <VolumeX /> : <Volume2 />}
            onClick={sound.toggleMuted}
          />
          <Slider
            dir="ltr"
            label={pick('Volume', 'مستوى الصوت')}
            value={sound.muted ? 0 : sound.volume}
            onChange={sound.setVolume}
            // A slider that keeps the focus keeps the player's keys too.
            onPointerUp={() => (document.activeElement as HTMLElement | null)?.blur()}
            className="mx-1 h-7 w-16"
          />
          <IconButton
            size="sm"
            label={pick('Fullscreen (Shift+F)', 'ملء الشاشة (Shift+F)')}
            icon={<Maximize />}
            onClick={toggleFullscreen}
          />
        </div>
      </div>
    </div>
  );
}

function Transport({ playback, hasSource }: Pick<ControlBarProps, 'playback' | 'hasSource'>) {
  const pick = usePick();
  const playLabel = useKeyHint('K')
    ? pick('Play/Pause (Space, K)', 'تشغيل/إيقاف مؤقت (Space، K)')
    : pick('Play/Pause (Space)', 'تشغيل/إيقاف مؤقت (Space)');
  const { isPlaying, togglePlaying } = useMatchPlaying();
  const { playingPlaylistId, hasNext, hasPrev, previousClip, advanceClip } = usePlaylist();
  return (
    <>
      {playingPlaylistId && (
        <IconButton
          size="sm"
          label={pick('Previous clip ([)', `المقطع السابق (${leftToRight('[')})`)}
          icon={<SkipBack />}
          disabled={!hasPrev}
          onClick={previousClip}
        />
      )}
      <IconButton
        size="sm"
        label={pick('Previous frame (,)', 'الإطار السابق (,)')}
        icon={<StepBack />}
        disabled={!hasSource}
        onClick={() => playback.stepFrame(-1)}
      />
      <IconButton
        size="sm"
        label={pick('Back 5s (←)', 'رجوع 5ث (←)')}
        icon={<Rewind />}
        onClick={() => playback.skipBy(-5)}
      />
      <IconButton
        variant="primary"
        size="sm"
        label={playLabel}
        icon={isPlaying ? <Pause className="fill-current" /> : <Play className="fill-current" />}
        onClick={togglePlaying}
        className="mx-1 w-9"
      />
      <IconButton
        size="sm"
        label={pick('Forward 5s (→)', 'تقديم 5ث (→)')}
        icon={<FastForward />}
        onClick={() => playback.skipBy(5)}
      />
      <IconButton
        size="sm"
        label={pick('Next frame (.)', 'الإطار التالي (.)')}
        icon={<StepForward />}
        disabled={!hasSource}
        onClick={() => playback.stepFrame(1)}
      />
      {playingPlaylistId && (
        <IconButton
          size="sm"
          label={pick('Next clip (])', `المقطع التالي (${leftToRight(']')})`)}
          icon={<SkipForward />}
          disabled={!hasNext}
          onClick={advanceClip}
        />
      )}
    </>
  );
}

function TimeDisplay({ timeline, isClipScoped }: Pick<ControlBarProps, 'timeline' | 'isClipScoped'>) {
  const pick = usePick();
  const now = formatClock(useMatchClock(({ currentTime }) => Math.floor(currentTime)));
  const showsView = useStore(timeline.state, ({ isZoomed }) => isZoomed) || isClipScoped;
  const start = formatClock(useStore(timeline.state, ({ view }) => Math.floor(view.start)));
  const end = formatClock(useStore(timeline.state, ({ view }) => Math.floor(view.end)));
  return (
    <span
      title={
        showsView ? leftToRight(`${start} → ${end}`) : pick('Current time / duration', 'الوقت الحالي / المدة')
      }
      className="whitespace-nowrap text-muted-foreground tabular-nums"
    >
      <strong className="font-semibold text-foreground text-sm">{now}</strong>
      {showsView ? ` · ${start}–${end}` : ` / ${end}`}
    </span>
  );
}

function PictureControls({ picture }: { picture: Picture }) {
  const pick = usePick();
  const { zoom, fit } = picture;
  return (
    <>
      <IconButton
        size="sm"
        label={pick('Zoom out', 'تصغير')}
        icon={<ZoomOut />}
        onClick={() => picture.zoomBy(-0.1)}
      />
      <Button
        variant="ghost"
        size="sm"
        title={pick('Reset zoom (100%)', 'إلغاء التكبير (100%)')}
        onClick={picture.resetZoom}
        className="w-10 px-0 tabular-nums"
      >
        {Math.round(zoom * 100)}%
      </Button>
      <IconButton
        size="sm"
        label={pick('Zoom in', 'تكبير')}
        icon={<ZoomIn />}
        onClick={() => picture.zoomBy(0.1)}
      />
      {zoom > 1 && (
        <IconButton
          size="sm"
          label={pick('Recenter', 'توسيط الصورة')}
          icon={<LocateFixed />}
          onClick={picture.recenter}
        />
      )}
      <IconButton
        size="sm"
        label={
          fit === 'cover'
            ? pick('Full fill — click for fit (no crop)', 'ملء كامل — اضغط لعرض كامل بدون قص')
            : pick('Fit (no crop) — click for full fill', 'عرض كامل بدون قص — اضغط للملء')
        }
        icon={<Expand />}
        aria-pressed={fit === 'cover'}
        onClick={picture.toggleFit}
        className={cx(fit === 'cover' && 'text-primary-text')}
      />
    </>
  );
}
