import { lazyWithChunkReload } from '../core/page/chunkReload';
import { useHomeSport } from '../projects/home/useHomeSport';

const CoachBoard = lazyWithChunkReload(() => import('../tactics/CoachBoard'));

/** The tactics board in the sport of the home screen. */
export function HomeCoachBoard({ onOpenChange }: { onOpenChange: (open: boolean) => void }) {
  const { sport } = useHomeSport();
  return <CoachBoard sport={sport} onClose={() => onOpenChange(false)} onReopen={() => onOpenChange(true)} />;
}
