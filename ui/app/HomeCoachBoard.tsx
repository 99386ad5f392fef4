/*
 * Loads the tactics board on demand and turns its close and reopen calls into one
 * onOpenChange(false or true), leaving the open state to the parent.
 */
import { lazyWithChunkReload } from '../core/page/chunkReload';
import { useHomeSport } from '../projects/home/useHomeSport';

const CoachBoard = lazyWithChunkReload(() => import('../tactics/CoachBoard'));

interface HomeCoachBoardProps {
  userId: string;
  onOpenChange: (open: boolean) => void;
}

/** The tactics board in the sport of the home screen. */
export function HomeCoachBoard({ userId, onOpenChange }: HomeCoachBoardProps) {
  const { sport } = useHomeSport();
  return (
    <CoachBoard
      sport={sport}
      userId={userId}
      onClose={() => onOpenChange(false)}
      onReopen={() => onOpenChange(true)}
    />
  );
}
