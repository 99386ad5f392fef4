import { type CSSProperties, memo } from 'react';
import { cx } from '../../core/cx';
import { useLang, usePick } from '../../core/lang';
import type { TagButtonConfig, TagPanel } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import type { FreeBoardCanvasProps } from '../boardWidgets';
import { ButtonFace } from '../buttons/ButtonFace';
import { buttonLook } from '../buttons/buttonStyle';

const DEFAULT_CANVAS = { width: 600, height: 800 };
const DEFAULT_BUTTON = { width: 110, height: 56, fontSize: 12 };

/** Captions of a board that is squeezed into a narrow panel stay readable. */
const SMALLEST_FONT = 9;

type CanvasSize = typeof DEFAULT_CANVAS;

const canvasSize = ({ canvasWidth, canvasHeight }: TagPanel): CanvasSize => ({
  width: canvasWidth || DEFAULT_CANVAS.width,
  height: canvasHeight || DEFAULT_CANVAS.height,
});

const buttonSize = ({ width, height }: TagButtonConfig) => ({
  width: width || DEFAULT_BUTTON.width,
  height: height || DEFAULT_BUTTON.height,
});

/** Place, size and letters in shares of the canvas: the whole board shrinks with it, never grows. */
function boxStyle(button: TagButtonConfig, canvas: CanvasSize): CSSProperties {
  const size = buttonSize(button);
  const look = buttonLook(button, false, size);
  const fontSize = button.fontSize || DEFAULT_BUTTON.fontSize;
  const across = (pixels: number) => `${(pixels / canvas.width) * 100}cqw`;
  const down = (pixels: number) => `${(pixels / canvas.height) * 100}%`;
  return {
    left: across(button.x),
    top: down(button.y),
    width: across(Number(look.width ?? size.width)),
    height: down(Number(look.height ?? size.height)),
    fontSize: `clamp(${Math.min(SMALLEST_FONT, fontSize)}px, ${across(fontSize)}, ${fontSize}px)`,
    fontFamily: button.fontFamily,
    fontWeight: button.fontWeight,
    fontStyle: button.fontStyle,
  };
}

interface FreeButtonProps {
  button: TagButtonConfig;
  canvasWidth: number;
  canvasHeight: number;
  isRecording: boolean;
  isActive: boolean;
  isLocked: boolean;
  onPress: (buttonId: string) => void;
}

const FreeButton = memo(function FreeButton({
  button,
  canvasWidth,
  canvasHeight,
  isRecording,
  isActive,
  isLocked,
  onPress,
}: FreeButtonProps) {
  const { lang } = useLang();
  const pick = usePick();
  const { shortcut, clickCount, showLabel, type, linkedMainCompanions } = button;
  const label = translateLabel(button.label, lang);
  const place = boxStyle(button, { width: canvasWidth, height: canvasHeight });
  const corner = 'pointer-events-none absolute text-[9px] leading-none';

  if (button.disabled) {
    return (
      <div
        className="absolute flex items-center justify-center overflow-hidden whitespace-nowrap uppercase tracking-[0.08em]"
        style={{ ...buttonLook(button, false), border: 0, ...place }}
      >
        {showLabel && label}
      </div>
    );
  }
  return (
    <ButtonFace
      config={button}
      label={label}
      isRecording={isRecording}
      isActive={isActive}
      onPress={onPress}
      disabled={isLocked}
      title={isLocked ? pick('Select a match period first', 'اختر فترة المباراة أولاً') : undefined}
      className={cx(
        'absolute px-0.5',
        // Its caption stands where it is wide.
        button.shape === 'triangle' && 'items-end pb-1',
        isActive && 'z-10 ring-2 ring-red-400',
        isLocked && 'cursor-not-allowed opacity-40 grayscale',
      )}
      style={place}
    >
      {showLabel && <bdi className="relative min-w-0 leading-[1.1]">{label}</bdi>}
      {shortcut && <span className={cx(corner, 'end-1 top-1 opacity-70')}>{shortcut}</span>}
      {clickCount > 0 && (
        <span className={cx(corner, 'start-1 top-1 font-bold tabular-nums')}>{clickCount}</span>
      )}
      {type === 'category' && linkedMainCompanions?.length > 0 && (
        <span
          className="absolute end-1 bottom-0.5 text-[9px] leading-none opacity-70"
          title={pick('Records together with other main buttons', 'توافق مع أزرار رئيسية')}
        >
          ⛓
        </span>
      )}
    </ButtonFace>
  );
});

/** A board whose buttons stand at places of their own. */
export function FreeBoardCanvas({
  panel,
  activeRecordings,
  activeDescriptors,
  lockedButtonIds,
  onPress,
}: FreeBoardCanvasProps) {
  const pick = usePick();
  const { width, height } = canvasSize(panel);
  const recording = new Set(activeRecordings.map(({ buttonId }) => buttonId));
  return (
    <div
      className="@container relative mx-auto w-full rounded-lg"
      style={{ maxWidth: width, aspectRatio: `${width} / ${height}`, backgroundColor: panel.bgColor }}
    >
      {panel.buttons.length === 0 && (
        <p className="absolute inset-0 flex items-center justify-center text-muted-foreground">
          {pick('Empty board', 'لوحة فارغة')}
        </p>
      )}
      {panel.buttons.map((button) => (
        <FreeButton
          key={button.id}
          button={button}
          canvasWidth={width}
          canvasHeight={height}
          isRecording={recording.has(button.id)}
          isActive={recording.has(button.id) || activeDescriptors.has(button.id)}
          isLocked={lockedButtonIds?.has(button.id) ?? false}
          onPress={onPress}
        />
      ))}
    </div>
  );
}
