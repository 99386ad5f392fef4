import { useState } from 'react';
import { useStore } from '../../core/store';
import { noticeInLine } from '../../core/texts/notice';
import { normalizeSport } from '../../model/matchSport';
import { matchFilm, matchTimeAt } from '../../model/stats/matchFilm';
import { useMatchOperations, useMatchPart } from '../../session/MatchContext';
import { useVideoStore } from '../../session/videos/VideoSourceProvider';
import { halfMissing, periodMissing } from '../press/pressNotices';
import type { Tagging } from '../useTagging';
import { MatchBar } from './MatchBar';
import { stoppageEvent, substitutionEvent } from './periodEvents';
import { StoppageDialog } from './StoppageDialog';
import { SubstitutionDialog } from './SubstitutionDialog';

/** Halves, and on boards of players the substitutions and stoppages. */
export function MatchPeriods({ tagging, startOnly }: { tagging: Tagging; startOnly: boolean }) {
  const { getCurrentTime, getEvents } = useMatchOperations();
  const sources = useVideoStore();
  const { sport } = useMatchPart('match');
  const players = useMatchPart('allPlayers');
  const homePlayers = useMatchPart('homePlayers');
  const awayPlayers = useMatchPart('awayPlayers');
  const selectedTeamId = useMatchPart('selectedTeamId');
  // As long as the notice says so.
  const isHalfMissed = useStore(
    noticeInLine,
    (notice) => notice?.en === halfMissing.en || notice?.en === periodMissing.en,
  );
  const { board, currentHalf: half, isHalfInDoubt, startHalf, press, addNewEvent } = tagging;
  const [open, setOpen] = useState<{ dialog: 'substitution' | 'stoppage'; minute: number } | null>(null);
  if (!board) return null;

  const ask = (dialog: 'substitution' | 'stoppage') => {
    if (!press.desk.claimVideo()) return;
    const { videos, activeVideoId } = sources.state.get();
    const film = matchFilm(getEvents(), videos, normalizeSport(sport));
    setOpen({
      dialog,
      minute: matchTimeAt(film, { videoId: activeVideoId, second: getCurrentTime() }).minute,
    });
  };
  const dialogProps = { onClose: () => setOpen(null), currentMinute: open?.minute ?? 0 };
  return (
    <>
      <MatchBar
        startOnly={startOnly}
        currentHalf={half}
        isHalfMissed={isHalfMissed}
        isHalfInDoubt={isHalfInDoubt}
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
