import { type CSSProperties, memo } from 'react';
import { cx } from '../../core/cx';
import { useLang, usePick } from '../../core/texts/lang';
import type { TagButtonConfig } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import { boardLook, captionStyle } from '../buttons/boardLook';
import { TagButton } from '../buttons/TagButton';
import { type Box, buttonBox } from './boardGeometry';

/** Place and size in shares of what is shown of the canvas. */
export function boxStyle(button: TagButtonConfig, shown: Box): CSSProperties {
  const { x, y, width, height } = buttonBox(button);
  const across = (pixels: number) => `${(pixels / shown.width) * 100}%`;
  const down = (pixels: number) => `${(pixels / shown.height) * 100}%`;
  return { left: across(x - shown.x), top: down(y - shown.y), width: across(width), height: down(height) };
}

interface FreeButtonProps {
  button: TagButtonConfig;
  /** The part of the canvas that is shown. The same object as long as it is the same part. */
  shown: Box;
  /** What the letters of the whole board have grown by. */
  boardGrowth: number;
  isRecording: boolean;
  isActive: boolean;
  isLocked?: boolean;
  onPress?: (buttonId: string) => void;
}

/** A button at its place on the canvas. */
export const FreeButton = memo(function FreeButton({
  button,
  shown,
  boardGrowth,
  ...props
}: FreeButtonProps) {
  const { lang } = useLang();
  const pick = usePick();
  const { id, disabled, showLabel, type, linkedMainCompanions } = button;
  const place = boxStyle(button, shown);
  if (disabled) {
    return (
      <div
        data-main-tag-id={id}
        className="absolute flex items-center justify-center overflow-hidden whitespace-nowrap uppercase tracking-[0.08em]"
        style={{
          ...boardLook(button, false).surface,
          border: 0,
          ...captionStyle(button, boardGrowth),
          color: button.textColor,
          ...place,
        }}
      >
        {showLabel && translateLabel(button.label, lang)}
      </div>
    );
  }
  const isLinked = type === 'category' && linkedMainCompanions?.length > 0;
  return (
    <TagButton
      {...props}
      config={button}
      boardGrowth={boardGrowth}
      sign={
        isLinked && (
          <span title={pick('Records together with other main buttons', 'توافق مع أزرار رئيسية')}>⛓</span>
        )
      }
      className={cx('absolute', props.isActive && 'z-10')}
      style={place}
    />
  );
});
