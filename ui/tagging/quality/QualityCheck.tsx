/*
 * Shows the quality check button and opens its dialog, whose code is loaded only when first
 * needed.
 */
import { Suspense, useState } from 'react';
import { lazyWithChunkReload } from '../../core/page/chunkReload';
import type { PressControls } from '../press/usePress';
import { TagQualityCheckButton } from './TagQualityCheckButton';

/**
 * The import starts when the dialog is first rendered, not with the screen.
 */
const TagQualityCheckDialog = lazyWithChunkReload(() => import('./TagQualityCheckDialog'));

/** The button of the quality check, and what it opens. */
export function QualityCheck({ press }: { press: PressControls }) {
  // Closing unmounts the dialog, so its local state starts afresh next time. While its code loads,
  // the empty `Suspense` shows nothing.
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <TagQualityCheckButton press={press} onClick={() => setOpen(true)} />
      {isOpen && (
        <Suspense>
          <TagQualityCheckDialog onClose={() => setOpen(false)} />
        </Suspense>
      )}
    </>
  );
}
