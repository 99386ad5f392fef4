import { useState } from 'react';
import { useMatchOperations, useMatchPart } from '../../session/MatchContext';
import type { Tagging } from '../useTagging';
import { MatchBar } from './MatchBar';
import { stoppageEvent, substitutionEvent } from './periodEvents';
import { StoppageDialog } from './StoppageDialog';
import { SubstitutionDialog } from './SubstitutionDialog';

/** Halves, and on boards of players the substitutions and stoppages. */
export function MatchPeriods({ tagging, startOnly }: { tagging: Tagging; startOnly: boolean }) {
  const { getCurrentTime } = useMatchOperations();
  const players = useMatchPart('allPlayers');
  const homePlayers = useMatchPart('homePlayers');
  const awayPlayers = useMatchPart('awayPlayers');
  const selectedTeamId = useMatchPart('selectedTeamId');
  const { board, currentHalf: half, startHalf, press, addNewEvent } = tagging;
  const [open, setOpen] = useState<{ dialog: 'substitution' | 'stoppage'; at: number } | null>(null);
  if (!board) return null;

  const ask = (dialog: 'substitution' | 'stoppage') => {
    if (press.desk.claimVideo()) setOpen({ dialog, at: getCurrentTime() });
  };
  const dialogProps = { onClose: () => setOpen(null), currentMinute: open?.at ?? 0 };
  return (
    <>
      <MatchBar
        startOnly={startOnly}
        currentHalf={half}
        onSetHalf={startHalf}
        onOpenSubstitution={() => ask('substitution')}
        onOpenStoppage={() => ask('stoppage')}
      />
      <SubstitutionDialog
        {...dialogProps}
        open={open?.dialog === 'substitution'}
        homePlayers={homePlayers}
        awayPlayers={awayPlayers}
        selectedTeamId={selectedTeamId}
        onSubmit={(substitution) => addNewEvent(substitutionEvent(substitution, { board, half, players }))}
      />
      <StoppageDialog
        {...dialogProps}
        open={open?.dialog === 'stoppage'}
        onSubmit={(stoppage) => addNewEvent(stoppageEvent(stoppage, { board, half }))}
      />
    </>
  );
}
