import { memo, type ReactNode, useEffect, useState } from 'react';
import { cx } from '../../core/cx';
import { useLang, usePick } from '../../core/texts/lang';
import type { TagButtonConfig } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import { keyOfButton } from '../tagShortcuts';
import { ButtonFace } from './ButtonFace';
import { isRoundShape } from './buttonStyle';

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

function ModeGlyph({ mode, postDuration }: Pick<TagButtonConfig, 'mode' | 'postDuration'>) {
  const pick = usePick();
  if (mode === 'label') return '🏷';
  if (mode === 'auto') return '⚡';
  return postDuration > 0 ? `⏱${postDuration}${pick('s', 'ث')}` : '⏺';
}

function Corner({ at, children }: { at: string; children: ReactNode }) {
  return <span className={cx('absolute text-[9px] tabular-nums leading-none', at)}>{children}</span>;
}

interface TagButtonProps {
  config: TagButtonConfig;
  isRecording: boolean;
  isDescriptorActive: boolean;
  onPress?: (buttonId: string) => void;
  variant?: 'default' | 'individual';
}

/** The button of a grid board. */
export const TagButton = memo(function TagButton({
  config,
  isRecording,
  isDescriptorActive,
  onPress,
  variant = 'default',
}: TagButtonProps) {
  const { lang } = useLang();
  const { mode, shape, clickCount, pointsValue, postDuration, showLabel } = config;
  const label = translateLabel(config.label, lang);
  const shortcut = keyOfButton(config);
  const isDefault = variant === 'default';
  const isRound = isRoundShape(shape);
  return (
    <ButtonFace
      config={config}
      label={label}
      isRecording={isRecording}
      isActive={isRecording || isDescriptorActive}
      onPress={onPress}
      className={cx(
        'w-full',
        isDefault ? 'min-h-10 px-1.5' : 'min-h-9 px-1 py-1.5',
        (isRound || shape === 'square') && 'mx-auto',
        shape === 'triangle' && 'pt-[40%]',
      )}
    >
      {showLabel && (
        <bdi
          className={cx(
            'relative min-w-0 leading-tight',
            isDefault ? 'truncate font-semibold text-[10px]' : 'text-balance font-bold text-[11px]',
          )}
        >
          {label}
        </bdi>
      )}
      <span className={cx('pointer-events-none absolute', isRound ? 'inset-[14%]' : 'inset-1')}>
        {clickCount > 0 && <Corner at="start-0 top-0 font-bold">{clickCount}</Corner>}
        {shortcut && <Corner at="end-0 top-0 opacity-70">{shortcut}</Corner>}
        {isDefault && pointsValue > 0 && <Corner at="inset-x-0 top-0">+{pointsValue}pt</Corner>}
        {isRecording ? (
          <Corner at="end-0 bottom-0 font-bold">
            <RecordingSeconds />
          </Corner>
        ) : (
          isDefault && (
            <Corner at="end-0 bottom-0 opacity-60">
              <ModeGlyph mode={mode} postDuration={postDuration} />
            </Corner>
          )
        )}
      </span>
    </ButtonFace>
  );
});
