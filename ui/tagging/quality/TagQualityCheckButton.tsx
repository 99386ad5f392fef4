/*
 * Renders a small shield button with a badge for the finding count of one event. The event id is
 * read from the press desk's store and handed to useFindingCount; a count above zero tints the
 * button and shows the badge.
 */
import { ShieldCheck } from 'lucide-react';
import { IconButton } from '../../core/controls/IconButton';
import { cx } from '../../core/cx';
import { useStore } from '../../core/store';
import { usePick } from '../../core/texts/lang';
import type { PressControls } from '../press/usePress';
import { useFindingCount } from './useFindingCount';

/**
 * 99 is still shown as "99"; 100 becomes "99+".
 */
const MOST_SHOWN = 99;

interface TagQualityCheckButtonProps {
  press: PressControls;
  onClick: () => void;
}

export function TagQualityCheckButton({ press, onClick }: TagQualityCheckButtonProps) {
  const pick = usePick();
  // The entry is chosen before its eventId is read: a quickPending without an eventId falls
  // through to recordFirstEventId, not to detailedFlow.
  const askedId = useStore(
    press.desk.state,
    (now) => (now.quickPending ?? now.detailedFlow)?.eventId ?? now.recordFirstEventId ?? undefined,
  );
  const count = useFindingCount(askedId);
  return (
    <span className="relative shrink-0">
      <IconButton
        size="sm"
        icon={<ShieldCheck />}
        label={pick(
          'Check tagging quality (completeness + sequence)',
          'التحقق من جودة التاج (اكتمال + تسلسل)',
        )}
        className={cx(count > 0 && 'bg-warning/15 text-warning hover:text-warning')}
        onClick={onClick}
      />
      {count > 0 && (
        <span className="pointer-events-none absolute -end-1 -top-1 grid h-3.5 min-w-3.5 place-items-center rounded-full bg-warning px-0.75 font-semibold text-[9px] text-background tabular-nums leading-none">
          {count > MOST_SHOWN ? `${MOST_SHOWN}+` : count}
        </span>
      )}
    </span>
  );
}
