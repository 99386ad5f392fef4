import { Suspense } from 'react';
import { Sheet } from '../../core/controls/Sheet';
import { lazyWithChunkReload } from '../../core/page/chunkReload';
import { useClosedByBack } from '../../core/page/useClosedByBack';
import { usePick } from '../../core/texts/lang';
import type { HelpPageProps } from './HelpPage';

const HelpPage = lazyWithChunkReload(() => import('./HelpPage'));

interface HelpSheetProps extends Pick<HelpPageProps, 'openMatch'> {
  open: boolean;
  onClose: () => void;
}

export function HelpSheet({ open, onClose, openMatch }: HelpSheetProps) {
  const pick = usePick();
  useClosedByBack(open, onClose);
  return (
    <Sheet open={open} onClose={onClose} title={pick('Help', 'المساعدة')} className="max-w-4xl">
      <Suspense fallback={<p className="grid flex-1 place-items-center text-muted-foreground">…</p>}>
        <HelpPage openMatch={openMatch} onBack={onClose} />
      </Suspense>
    </Sheet>
  );
}
