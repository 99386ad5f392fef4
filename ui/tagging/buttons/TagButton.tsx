import { type CSSProperties, memo, type ReactNode, useEffect, useState } from 'react';
import { cx } from '../../core/cx';
import { pressHandlers } from '../../core/page/pressHandlers';
import { useLang, usePick } from '../../core/texts/lang';
import type { TagButtonConfig } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import { keyOfButton } from '../tagShortcuts';
import { boardLook, captionStyle } from './boardLook';
import { hasEqualSides } from './buttonStyle';

const TICK_MS = 200;

/** Counts from the press, whatever pre-roll the recording has. */
function RecordingSeconds() {
  const pick = usePick();
  const [seconds, setSeconds] = useState(0);
  useEffect(() => {
    const startedAt = Date.now();
    const timer = setInterval(() => setSeconds(Math.floor((Date.now() - startedAt) / 1000)), TICK_MS);
    return () => clearInterval(timer);
  }, []);
  return (
    <>
      ● {seconds}
      {pick('s', 'ث')}
    </>
  );
}

/** Sits on an edge like a tab: a caption may need all the room between. */
function EdgeTab({ at, children }: { at: string; children: ReactNode }) {
  return (
    <span
      className={cx(
        'pointer-events-none absolute rounded-[3px] bg-card px-[3px] font-medium text-[10px] tabular-nums leading-[11px]',
        at,
      )}
    >
      {children}
    </span>
  );
}

interface TagButtonProps {
  config: TagButtonConfig;
  isRecording: boolean;
  /** The look of a recording, also for labels that mark one. */
  isActive?: boolean;
  isLocked?: boolean;
  /** Without it the button is only shown: while a board is edited, the board takes the pointer. */
  onPress?: (buttonId: string) => void;
  title?: string;
  /** Small, at the lower edge, while nothing records. */
  sign?: ReactNode;
  /** In place of the seconds since the press, on a board that counts the clip itself. */
  recordingSign?: string;
  /** What the letters of the whole board have grown by. */
  boardGrowth?: number;
  className?: string;
  style?: CSSProperties;
}

/** The button of every board. */
export const TagButton = memo(function TagButton({
  config,
  isRecording,
  isActive = isRecording,
  isLocked = false,
  onPress,
  title,
  sign,
  recordingSign,
  boardGrowth,
  className,
  style,
}: TagButtonProps) {
  const { lang } = useLang();
  const pick = usePick();
  const { id, shape, imageUrl, showLabel, clickCount } = config;
  const label = translateLabel(config.label, lang);
  const shortcut = keyOfButton(config);
  const { surface, color } = boardLook(config, isActive);
  const letters = captionStyle(config, boardGrowth);
  const isSquare = hasEqualSides(shape);
  const isTriangle = shape === 'triangle';
  return (
    <button
      type="button"
      data-main-tag-id={id}
      aria-label={label}
      aria-pressed={isActive}
      disabled={isLocked}
      title={isLocked ? pick('Select a match period first', 'اختر الشوط أولاً') : title}
      {...(onPress && !isLocked && pressHandlers(() => onPress(id)))}
      className={cx(
        // Contained: a pointer that comes over a button would lay the whole page out anew.
        'relative isolate grid contain-layout size-full grid-cols-1 min-w-0 touch-manipulation select-none place-items-center px-[3px] text-center leading-[1.17] hover:brightness-112 active:translate-y-px active:brightness-90 [&:lang(ar)]:leading-tight',
        isSquare && '[container-type:size]',
        isRecording && 'z-10',
        isLocked && 'cursor-not-allowed opacity-40 grayscale',
        className,
      )}
      style={{ ...letters, color, ...style }}
    >
      <span
        className={cx(
          '-z-10 absolute inset-0 overflow-hidden',
          isSquare && 'm-auto size-[min(100cqw,100cqh)]',
        )}
        style={surface}
      >
        {imageUrl && (
          <img src={imageUrl} alt="" draggable={false} className="size-full object-cover opacity-30" />
        )}
        {isRecording && <span className="absolute inset-0 animate-pulse bg-red-500/30" />}
      </span>
      {showLabel !== false && (
        <bdi
          // Discs and triangles have little room, and a size of the user's own stays: others don't shrink for them.
          data-caption={isSquare || isTriangle || letters.fontSize ? undefined : ''}
          className={cx(
            'text-balance data-long:hyphens-auto data-long:wrap-anywhere rtl:data-tight:pb-[3px] rtl:data-tight:text-[max(0.9em,11px)] rtl:data-tight:leading-[1.1]',
            isSquare ? 'max-w-[min(96cqw,96cqh)]' : 'max-w-full',
            isTriangle && 'self-end pb-1.5',
          )}
        >
          {label}
        </bdi>
      )}
      {clickCount > 0 && <EdgeTab at="start-[5px] -top-1 text-foreground/80">{clickCount}</EdgeTab>}
      {shortcut && <EdgeTab at="end-[5px] -top-1 text-muted-foreground">{shortcut}</EdgeTab>}
      {isRecording ? (
        <EdgeTab at="end-[5px] -bottom-1 text-danger-text">
          {recordingSign ? <span className="animate-pulse">{recordingSign}</span> : <RecordingSeconds />}
        </EdgeTab>
      ) : (
        sign && (
          <span className="pointer-events-none absolute end-1.5 bottom-0.5 text-[10px] leading-3 opacity-50">
            {sign}
          </span>
        )
      )}
    </button>
  );
});
