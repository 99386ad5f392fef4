import { type CSSProperties, memo } from 'react';
import { cx } from '../../core/cx';
import { useLang, usePick } from '../../core/texts/lang';
import type { TagButtonConfig } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import { ButtonFace } from '../buttons/ButtonFace';
import { buttonLook } from '../buttons/buttonStyle';
import { keyOfButton } from '../tagShortcuts';
import { buttonSize, DEFAULT_FONT_SIZE, type Size } from './boardGeometry';

/** Captions of a board that is squeezed into a narrow panel stay readable. */
const SMALLEST_FONT = 9;

/** Place, size and letters in shares of the canvas: the whole board shrinks with it, never grows. */
export function boxStyle(button: TagButtonConfig, canvas: Size): CSSProperties {
  const size = buttonSize(button);
  const look = buttonLook(button, false, size);
  const fontSize = button.fontSize || DEFAULT_FONT_SIZE;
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
  onPress?: (buttonId: string) => void;
}

/** A button at its place on the canvas. */
export const FreeButton = memo(function FreeButton({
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
  const { clickCount, showLabel, type, linkedMainCompanions } = button;
  const label = translateLabel(button.label, lang);
  const shortcut = keyOfButton(button);
  const place = boxStyle(button, { width: canvasWidth, height: canvasHeight });
  const corner = 'pointer-events-none absolute text-[9px] leading-none';

  if (button.disabled) {
    return (
      <div
        data-main-tag-id={button.id}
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
      title={isLocked ? pick('Select a match period first', 'اختر الشوط أولاً') : undefined}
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
        // On the edge: captions of a squeezed board fill their buttons.
        <span
          className={cx(
            corner,
            '-start-1 -top-1 rounded-full bg-black/80 px-1 py-0.5 font-bold text-white tabular-nums',
          )}
        >
          {clickCount}
        </span>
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
