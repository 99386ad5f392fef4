import { useStore } from '../core/store';
import type { TagPanel } from '../model/tagPanel';
import { PendingSubTagCard } from './buttons/PendingSubTagCard';
import type { PressControls } from './press/usePress';

export interface BoardViewProps {
  /** With the counters of the match. */
  board: TagPanel;
  boards: TagPanel[];
  press: PressControls;
}

/** The question that the last recording left, wherever the board has its place for it. */
export function SubTagCard({ press }: Pick<BoardViewProps, 'press'>) {
  const subTagPick = useStore(press.desk.state, (now) => now.subTagPick);
  if (!subTagPick) return null;
  return (
    <PendingSubTagCard
      pending={subTagPick}
      onToggle={press.toggleSubTag}
      onConfirm={press.confirmSubTagPick}
      onCancel={press.cancelSubTagPick}
    />
  );
}
