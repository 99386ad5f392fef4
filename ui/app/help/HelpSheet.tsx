import { Suspense } from 'react';
import { Sheet } from '../../core/controls/Sheet';
import { lazyWithChunkReload } from '../../core/page/chunkReload';
import { useClosedByBack } from '../../core/page/useClosedByBack';
import { usePick } from '../../core/texts/lang';
import { readHomeSport } from '../../model/homeSport';
import { matchSport } from '../../model/matchSport';

const HelpPage = lazyWithChunkReload(() => import('./HelpPage'));

interface HelpSheetProps {
  open: boolean;
  onClose: () => void;
  /** The match behind it, whose sport the help then speaks of. */
  openMatch: string | null;
}

export function HelpSheet({ open, onClose, openMatch }: HelpSheetProps) {
  const pick = usePick();
  useClosedByBack(open, onClose);
  return (
    <Sheet open={open} onClose={onClose} title={pick('Help', 'المساعدة')} className="max-w-4xl">
      <Suspense fallback={<p className="grid flex-1 place-items-center text-muted-foreground">…</p>}>
        <HelpPage sport={openMatch ? matchSport(openMatch) : readHomeSport()} onBack={onClose} />
      </Suspense>
    </Sheet>
  );
}
