import type { ComponentProps } from 'react';
import { cx } from '../../core/cx';
import type { TagButtonConfig } from '../../model/tagPanel';
import { buttonLook } from './buttonStyle';
import { pressHandlers } from './pressHandlers';

interface ButtonFaceProps extends ComponentProps<'button'> {
  config: TagButtonConfig;
  /** The accessible name: the caption may be hidden or cut. */
  label: string;
  isRecording: boolean;
  /** The look of a recording, also for labels that mark one. */
  isActive: boolean;
  /** The room there is, for shapes with a size of their own. */
  size?: { width: number; height: number };
  /** Without it the button is only shown: while a board is edited, the board takes the pointer. */
  onPress?: (buttonId: string) => void;
}

/** What all buttons of all boards share: shape, surface, picture, and how a press is taken. */
export function ButtonFace({
  config,
  label,
  isRecording,
  isActive,
  size,
  onPress,
  className,
  style,
  children,
  ...props
}: ButtonFaceProps) {
  return (
    <button
      type="button"
      data-main-tag-id={config.id}
      aria-label={label}
      aria-pressed={isActive}
      {...(onPress && !props.disabled && pressHandlers(() => onPress(config.id)))}
      {...props}
      className={cx(
        'relative flex touch-manipulation select-none items-center justify-center text-center hover:brightness-110 active:brightness-90',
        className,
      )}
      style={{ ...buttonLook(config, isActive, size), ...style }}
    >
      {config.imageUrl && (
        <img
          src={config.imageUrl}
          alt=""
          draggable={false}
          className="pointer-events-none absolute inset-0 size-full rounded-[inherit] object-cover opacity-30"
        />
      )}
      {isRecording && (
        <span className="pointer-events-none absolute inset-0 animate-pulse rounded-[inherit] bg-red-500/30" />
      )}
      {children}
    </button>
  );
}
