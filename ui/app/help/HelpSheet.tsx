import { Suspense } from 'react';
import { Sheet } from '../../core/controls/Sheet';
import { lazyWithChunkReload } from '../../core/page/chunkReload';
import { usePick } from '../../core/texts/lang';

const HelpPage = lazyWithChunkReload(() => import('./HelpPage'));

export function HelpSheet({ open, onClose }: { open: boolean; onClose: () => void }) {
  const pick = usePick();
  return (
    <Sheet open={open} onClose={onClose} title={pick('Help', 'المساعدة')} className="max-w-4xl">
      <Suspense fallback={<p className="grid flex-1 place-items-center text-muted-foreground">…</p>}>
        <HelpPage onBack={onClose} />
      </Suspense>
    </Sheet>
  );
}
