/*
 * Lists a squad as buttons and reports the chosen player, or a pair when a receiver is wanted. The
 * dialog has at most two steps, and the only state is the first player: while it is null the first
 * question stands, afterwards the second. Title, subtitle, footer and the blocked button all
 * follow from it. The parent has to close the dialog after onConfirm, as nothing here does.
 */
import { User } from 'lucide-react';
import { useState } from 'react';
import { Button } from '../../core/controls/Button';
import { cx } from '../../core/cx';
import type { Player } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import { shirtNumberOf } from '../../model/playerLabel';
import { QuestionDialog } from './QuestionDialog';

interface PlayerPickerModalProps {
  players: readonly Player[];
  title: string;
  subtitle?: string;
  /** Asks for the receiver as well. */
  requireSecond: boolean;
  secondTitle?: string;
  /**
   * The receiver is left out when none was asked for or when the user skipped that step.
   */
  onConfirm: (primaryId: string, receiverId?: string) => void;
  onCancel: () => void;
}

/** Asks who did it, and for a pass who received it. */
export function PlayerPickerModal({
  players,
  title,
  subtitle,
  requireSecond,
  secondTitle,
  onConfirm,
  onCancel,
}: PlayerPickerModalProps) {
  const pick = usePick();
  // Set only when a receiver is wanted: otherwise the first press confirms at once and this stays
  // null.
  const [first, setFirst] = useState<Player | null>(null);
  const choose = (player: Player) => {
    // The second step is checked first. With requireSecond, pressing A and then B stores A and
    // then confirms A with B. Without it, pressing A confirms A alone.
    if (first) onConfirm(first.id, player.id);
    else if (requireSecond) setFirst(player);
    else onConfirm(player.id);
  };
  // Names the second step in the list, and also serves as the title when secondTitle is missing.
  const receiver = pick('Receiving player', 'اللاعب المستلم');
  // The dialog gets no onConfirm, so Enter alone confirms nothing: pressing a player or the skip
  // button is the answer. The button of the first player is disabled, so a player cannot be his
  // own receiver.
  return (
    <QuestionDialog
      onCancel={onCancel}
      title={
        <span className="flex items-center gap-2">
          <User className="size-4 text-primary-text" aria-hidden />
          {first ? (secondTitle ?? receiver) : title}
        </span>
      }
      description={first ? undefined : subtitle}
      footer={
        first && (
          <Button onClick={() => onConfirm(first.id)}>
            {pick('Skip the receiver', 'تخطي اللاعب المستلم')}
          </Button>
        )
      }
    >
      {requireSecond && (
        <p className="mb-3 flex flex-wrap gap-x-4 gap-y-1 text-muted-foreground text-xs">
          {first ? (
            <>
              <span>
                ✓ <bdi>{first.name}</bdi>
              </span>
              <span className="font-semibold text-primary-text">2️⃣ {receiver}</span>
            </>
          ) : (
            <span className="font-semibold text-primary-text">
              1️⃣ {pick('Choose the first player', 'اختيار اللاعب الأول')}
            </span>
          )}
        </p>
      )}
      <div className="grid max-h-[60dvh] grid-cols-3 gap-2 overflow-y-auto p-1">
        {players.map((player) => (
          <button
            key={player.id}
            type="button"
            disabled={player === first}
            onClick={() => choose(player)}
            className={cx(
              'flex min-h-16 flex-col items-center justify-center rounded-md border bg-surface-2 p-1.5 text-center hover:border-primary',
              player === first && 'border-primary bg-primary/15',
            )}
          >
            <span className="font-bold text-base tabular-nums">{shirtNumberOf(player)}</span>
            <bdi className="wrap-anywhere line-clamp-2 text-xs">{player.name}</bdi>
            <span className="text-2xs text-muted-foreground">{player.position}</span>
          </button>
        ))}
      </div>
    </QuestionDialog>
  );
}
