import { useEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { Button } from '../../core/controls/Button';
import { TextInput } from '../../core/controls/TextInput';
import { cx } from '../../core/cx';
import { useOverlayContainer } from '../../core/page/useOverlayContainer';
import { useLang, usePick } from '../../core/texts/lang';
import { FAST_TAG_KEY } from '../tagShortcuts';
import type { FastTag } from './fastTag';

function FastTagNaming({ onCommit }: { onCommit: (name?: string) => void }) {
  const pick = usePick();
  const [name, setName] = useState('');
  const field = useRef<HTMLInputElement>(null);
  useEffect(() => field.current?.focus(), []);

  // Taken before anyone else, wherever the focus is: there is no other way out of the dialog.
  useEffect(() => {
    const onKeyDown = (event: KeyboardEvent) => {
      const { key, ctrlKey, metaKey, altKey, isComposing } = event;
      if (isComposing || ctrlKey || metaKey || altKey || !['Enter', 'Escape'].includes(key)) return;
      event.preventDefault();
      event.stopImmediatePropagation();
      onCommit(key === 'Enter' ? name : undefined);
    };
    document.addEventListener('keydown', onKeyDown, true);
    return () => document.removeEventListener('keydown', onKeyDown, true);
  }, [name, onCommit]);
  return (
    <div className="fixed inset-0 z-[90] grid place-items-center p-4">
      <button
        type="button"
        aria-label={pick('Skip', 'تخطي')}
        tabIndex={-1}
        className="absolute inset-0 bg-overlay"
        onClick={() => onCommit()}
      />
      <div
        role="dialog"
        aria-modal
        data-modal
        aria-labelledby="fast-tag-title"
        className="relative w-full max-w-sm animate-pop space-y-3 rounded-lg border bg-card p-4 text-card-foreground shadow-2xl"
      >
        <div>
          <h2 id="fast-tag-title" className="font-semibold text-base">
            {pick('Name Fast Tag event', 'تسمية حدث Fast Tag')}
          </h2>
          <p className="text-muted-foreground text-xs">
            {pick(
              'Enter a name then Enter / Confirm — leave empty for default',
              'أدخل اسماً ثم Enter أو تأكيد — أو اتركه فارغاً لاسم افتراضي',
            )}
          </p>
        </div>
        <TextInput
          ref={field}
          value={name}
          onChange={(event) => setName(event.target.value)}
          placeholder={pick('Event name…', 'اسم الحدث…')}
          aria-labelledby="fast-tag-title"
        />
        <div className="flex justify-end gap-2">
          <Button variant="ghost" onClick={() => onCommit()}>
            {pick('Skip', 'تخطي')}
          </Button>
          <Button variant="primary" onClick={() => onCommit(name)}>
            {pick('Confirm', 'تأكيد')}
          </Button>
        </div>
      </div>
    </div>
  );
}

interface FastTagOverlayProps {
  step: FastTag['step'];
  onStop: () => void;
  onCommit: (name?: string) => void;
}

export function FastTagOverlay({ step, onStop, onCommit }: FastTagOverlayProps) {
  const { dir } = useLang();
  const pick = usePick();
  const container = useOverlayContainer();
  if (step === 'idle') return null;
  return createPortal(
    <div dir={dir} className="contents">
      {step === 'naming' ? (
        <FastTagNaming onCommit={onCommit} />
      ) : (
        <button
          type="button"
          title={`${pick('Stop Fast Tag', 'إيقاف Fast Tag')} (${FAST_TAG_KEY})`}
          onClick={onStop}
          // Below the header, which full screen has not, and the line over the picture: the stop of the camera stands there.
          className={cx(
            container === document.body ? 'top-23' : 'top-12',
            'fixed inset-x-0 z-[90] mx-auto flex w-fit items-center gap-2 rounded-full bg-danger px-4 py-1.5 font-medium text-destructive-foreground text-sm shadow-xl',
          )}
        >
          <span className="size-2 animate-pulse rounded-full bg-current" aria-hidden />
          {pick(
            `Fast Tag recording… press ${FAST_TAG_KEY} to stop`,
            `Fast Tag يسجّل… اضغط ${FAST_TAG_KEY} للإيقاف`,
          )}
        </button>
      )}
    </div>,
    container,
  );
}
