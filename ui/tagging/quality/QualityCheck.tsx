import { Suspense, useState } from 'react';
import { lazyWithChunkReload } from '../../core/page/chunkReload';
import { TagQualityCheckButton } from './TagQualityCheckButton';

const TagQualityCheckDialog = lazyWithChunkReload(() => import('./TagQualityCheckDialog'));

/** The button of the quality check, and what it opens. */
export function QualityCheck() {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <TagQualityCheckButton onClick={() => setOpen(true)} />
      {isOpen && (
        <Suspense>
          <TagQualityCheckDialog onClose={() => setOpen(false)} />
        </Suspense>
      )}
    </>
  );
}
