/*
 * Draws the player's row of controls: transport and speed first, then the time, then picture,
 * sound and full screen pushed to the far end. It keeps no state itself: what it shows comes from
 * its props, the match clock, the timeline's stores and the playlist, and presses are passed on to
 * the functions those supply. A live view disables the parts that move or sound. Classes ending in
 * "/player" shrink, hide or move parts by the width of a container of that name, which has to be
 * an ancestor of the row for them to take effect.
 */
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
import type { ComponentProps, ReactNode } from 'react';
import { Button } from '../../core/controls/Button';
import { IconButton } from '../../core/controls/IconButton';
import { type KeyCommand, useCommandLabel } from '../../core/controls/keyCommands';
import { Slider } from '../../core/controls/Slider';
import { cx } from '../../core/cx';
import { useStore } from '../../core/store';
import { leftToRight } from '../../core/texts/direction';
import { type InBothLanguages, usePick } from '../../core/texts/lang';
import type { ClipWindow } from '../../model/clipWindow';
import { formatClock } from '../../model/format';
import { useMatchClock, useMatchPlaying } from '../MatchContext';
import { usePlaylist } from '../playlists/PlaylistProvider';
import type { Playback } from './playback';
import { PLAYER_COMMANDS } from './playerCommands';
import { SpeedMenu } from './SpeedMenu';
import type { Timeline } from './timeline/timelineState';
import type { Picture } from './usePicture';
import type { Sound } from './useSound';

/**
 * Transport and TimeDisplay pick their props from here, so a field renamed or retyped reaches them
 * too.
 */
interface ControlBarProps {
  playback: Playback;
  timeline: Timeline;
  /** Seconds. */
  trackLength: number;
  picture: Picture;
  sound: Sound;
  /**
   * Without it the frame steps are disabled, the mark for a loaded source is absent and the trim
   * controls show on a live view only. Play, the skips and the speed don't depend on it.
   */
  hasSource: boolean;
  /** The camera's picture: there is nothing to move in, and it has no sound. */
  isLiveView: boolean;
  speed: number;
  setSpeed: (speed: number) => void;
  /**
   * Null when no range is marked. A range from 12.0 to 19.5 shows as 7.5 seconds.
   */
  trim: ClipWindow | null;
  /**
   * The time then shows the ends of the timeline's view in place of the full length, and the
   * loaded mark and the trim duration are left out.
   */
  isClipScoped: boolean;
  toggleFullscreen: () => void;
  /** The trim controls. */
  children?: ReactNode;
}

export function ControlBar({
  playback,
  timeline,
  trackLength,
  picture,
  sound,
  hasSource,
  isLiveView,
  speed,
  setSpeed,
  trim,
  isClipScoped,
  toggleFullscreen,
  children,
}: ControlBarProps) {
  const pick = usePick();
  const { playingPlaylistId } = usePlaylist();
  // A disabled fieldset disables the form controls inside it, so there are two: the picture
  // controls and full screen stand outside them and stay usable on a live view. The class
  // "contents" takes away the fieldset's own box, which lets its children line up as items of the
  // surrounding flex row.
  return (
    <div className="@max-[54rem]/player:gap-x-0 flex min-h-11 shrink-0 flex-wrap items-center gap-x-0.5 px-2 text-xs">
      <fieldset disabled={isLiveView} className="contents">
        <Transport playback={playback} hasSource={hasSource} />
        <SpeedMenu speed={speed} onChange={setSpeed} />
        {(hasSource || isLiveView) && children}
      </fieldset>
      <TimeDisplay
        timeline={timeline}
        trackLength={trackLength}
        isClipScoped={isClipScoped}
        isTrimmed={Boolean(trim)}
        isCrowded={Boolean(trim) && (picture.zoom > 1 || Boolean(playingPlaylistId))}
      />
      {/* Beside the ends of a clip there is no room for more. */}
      {hasSource && !isClipScoped && (
        <span
          title={pick('Video source loaded', 'تم تحميل مصدر الفيديو')}
          className={cx(trim && TIGHT_HIDDEN)}
        >
          <CircleCheck className="size-3.5 text-success" />
        </span>
      )}
      {trim && !isClipScoped && (
        <span
          title={pick('Trim duration', 'مدة النطاق المحدد')}
          className="px-1 text-muted-foreground tabular-nums"
        >
          <bdi>
            {(trim.end - trim.start).toFixed(1)}
            {pick('s', 'ث')}
          </bdi>
        </span>
      )}
      <div className="@max-[54rem]/player:gap-x-0 ml-auto flex items-center gap-x-0.5">
        <PictureControls picture={picture} />
        <fieldset disabled={isLiveView} className="contents">
          <SoundControl sound={sound} />
        </fieldset>
        <CommandButton command={PLAYER_COMMANDS.fullscreen} icon={<Maximize />} onClick={toggleFullscreen} />
      </div>
    </div>
  );
}

/** Under a narrow picture. */
const TIGHT_HIDDEN = '@max-[54rem]/player:hidden';

/**
 * className is taken out of the props because the spread comes last: left in, it would replace the
 * narrow size instead of being joined to it. A size from the caller does win over "sm".
 */
const BarButton = ({ className, ...props }: ComponentProps<typeof IconButton>) => (
  <IconButton size="sm" className={cx('@max-[54rem]/player:size-6', className)} {...props} />
);

/**
 * The label is left out of the type because it comes from the command; the spread in CommandButton
 * would otherwise let a caller override it.
 */
interface CommandButtonProps extends Omit<ComponentProps<typeof BarButton>, 'label'> {
  command: KeyCommand & { label: InBothLanguages };
}

/**
 * The label comes from a hook, so this has to be rendered as a component, not called as a
 * function. That is also why Transport may show some of these buttons conditionally without
 * upsetting its own order of hooks.
 */
const CommandButton = ({ command, ...props }: CommandButtonProps) => (
  <BarButton label={useCommandLabel(command)} {...props} />
);

/** Where there is no room for the slider it opens from the speaker. */
function SoundControl({ sound }: { sound: Sound }) {
  // While muted the slider stands at 0, whatever sound.volume holds, so the level isn't lost from
  // view state by this display. toggleMuted and setVolume are handed over detached from the sound
  // object and must work without "this".
  const pick = usePick();
  return (
    <div className="group relative flex items-center">
      <BarButton
        label={sound.muted ? pick('Unmute', 'تشغيل الصوت') : pick('Mute', 'كتم الصوت')}
        icon={sound.muted ? <VolumeX /> : <Volume2 />}
        onClick={sound.toggleMuted}
      />
      <div className="@max-[54rem]/player:-translate-x-1/2 @max-[54rem]/player:absolute @max-[54rem]/player:bottom-full @max-[54rem]/player:left-1/2 @max-[54rem]/player:z-20 @max-[54rem]/player:hidden @max-[54rem]/player:rounded-md @max-[54rem]/player:border @max-[54rem]/player:bg-popover @max-[54rem]/player:px-1.5 @max-[54rem]/player:shadow-xl group-focus-within:block group-hover:block">
        <Slider
          dir="ltr"
          label={pick('Volume', 'مستوى الصوت')}
          value={sound.muted ? 0 : sound.volume}
          onChange={sound.setVolume}
          // A slider that keeps the focus keeps the player's keys too.
          onPointerUp={() => (document.activeElement as HTMLElement | null)?.blur()}
          className="mx-1 h-7 w-16"
        />
      </div>
    </div>
  );
}

/**
 * Steps go by one frame and skips by five seconds, negative for backwards. The clip buttons exist
 * only while a playlist is playing, and are disabled when there is no clip on that side.
 */
function Transport({ playback, hasSource }: Pick<ControlBarProps, 'playback' | 'hasSource'>) {
  const { isPlaying, togglePlaying } = useMatchPlaying();
  const { playingPlaylistId, hasNext, hasPrev, previousClip, advanceClip } = usePlaylist();
  return (
    <>
      {playingPlaylistId && (
        <CommandButton
          command={PLAYER_COMMANDS.previousClip}
          icon={<SkipBack />}
          disabled={!hasPrev}
          onClick={previousClip}
        />
      )}
      <CommandButton
        command={PLAYER_COMMANDS.previousFrame}
        icon={<StepBack />}
        disabled={!hasSource}
        onClick={() => playback.stepFrame(-1)}
      />
      <CommandButton command={PLAYER_COMMANDS.back} icon={<Rewind />} onClick={() => playback.skipBy(-5)} />
      <CommandButton
        variant="primary"
        command={PLAYER_COMMANDS.playPause}
        icon={isPlaying ? <Pause className="fill-current" /> : <Play className="fill-current" />}
        onClick={togglePlaying}
        className="@max-[54rem]/player:h-7 @max-[54rem]/player:w-9 mx-1 w-9"
      />
      <CommandButton
        command={PLAYER_COMMANDS.forward}
        icon={<FastForward />}
        onClick={() => playback.skipBy(5)}
      />
      <CommandButton
        command={PLAYER_COMMANDS.nextFrame}
        icon={<StepForward />}
        disabled={!hasSource}
        onClick={() => playback.stepFrame(1)}
      />
      {playingPlaylistId && (
        <CommandButton
          command={PLAYER_COMMANDS.nextClip}
          icon={<SkipForward />}
          disabled={!hasNext}
          onClick={advanceClip}
        />
      )}
    </>
  );
}

interface TimeDisplayProps extends Pick<ControlBarProps, 'timeline' | 'trackLength' | 'isClipScoped'> {
  /**
   * Lets the second half of the time disappear on a narrow player: below 57.5rem, or already below
   * 64rem when crowded. A trim with zoom 1.5 is crowded, because the recenter button takes room as
   * well; without a trim that half stays at any width.
   */
  isTrimmed: boolean;
  /** More buttons than usual stand in the line. */
  isCrowded: boolean;
}

function TimeDisplay({ timeline, trackLength, isClipScoped, isTrimmed, isCrowded }: TimeDisplayProps) {
  const pick = usePick();
  // Rounded down inside the selector, so 12.1 and 12.9 select the same 12 and the text has no
  // reason to change within a second.
  const now = formatClock(useMatchClock(({ currentTime }) => Math.floor(currentTime)));
  // The hook has to stay left of the "||": on the right it would be skipped whenever isClipScoped
  // is true, and React needs the same hooks in each render. For the same reason both ends below
  // are read even when they aren't shown.
  const showsView = useStore(timeline.state, ({ isZoomed }) => isZoomed) || isClipScoped;
  const start = formatClock(useStore(timeline.readout, ({ view }) => Math.floor(view.start)));
  const end = formatClock(useStore(timeline.readout, ({ view }) => Math.floor(view.end)));
  return (
    <span
      title={
        showsView ? leftToRight(`${start} → ${end}`) : pick('Current time / duration', 'الوقت الحالي / المدة')
      }
      className="@max-[54rem]/player:mx-1.5 mx-2.5 whitespace-nowrap text-muted-foreground tabular-nums"
    >
      <strong className="font-semibold text-[0.9375rem] text-foreground">{now}</strong>
      <span
        className={cx(
          isTrimmed && (isCrowded ? '@max-[64rem]/player:hidden' : '@max-[57.5rem]/player:hidden'),
        )}
      >
        {showsView ? ` · ${start}–${end}` : ` / ${formatClock(trackLength)}`}
      </span>
    </span>
  );
}

/**
 * Recenter appears only above a zoom of 1. The percentage is rounded because a zoom of 1.1 times
 * 100 gives slightly more than 110 in floating point. resetZoom, recenter and toggleFit are passed
 * detached, so they can't rely on "this".
 */
function PictureControls({ picture }: { picture: Picture }) {
  const pick = usePick();
  const { zoom, fit } = picture;
  return (
    <>
      <BarButton label={pick('Zoom out', 'تصغير')} icon={<ZoomOut />} onClick={() => picture.zoomBy(-0.1)} />
      <Button
        variant="ghost"
        size="sm"
        title={pick('Reset zoom (100%)', 'إلغاء التكبير (100%)')}
        onClick={picture.resetZoom}
        className="@max-[54rem]/player:w-9 w-10 px-0 tabular-nums"
      >
        {Math.round(zoom * 100)}%
      </Button>
      <BarButton label={pick('Zoom in', 'تكبير')} icon={<ZoomIn />} onClick={() => picture.zoomBy(0.1)} />
      {zoom > 1 && (
        <BarButton
          label={pick('Recenter', 'توسيط الصورة')}
          icon={<LocateFixed />}
          onClick={picture.recenter}
        />
      )}
      <BarButton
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
