import './tagger.css';
import { Suspense, useMemo, useState } from 'react';
import type { Player } from '../../core/data/records';
import { lazyWithChunkReload } from '../../core/page/chunkReload';
import { useStore } from '../../core/store';
import { useLang } from '../../core/texts/lang';
import { type HbLineup, hbPlayersOf } from '../../model/handballLive/lineups';
import { HANDBALL_LIVE_PANEL_NAME } from '../../model/handballLive/liveEvents';
import { translateLabel } from '../../model/uiLabels';
import { type OnCourt, PlayerQuestion, SpotQuestion } from './CourtQuestions';
import { ExtrasRow } from './ExtrasRow';
import { FootRow } from './FootRow';
import { LineupDialog } from './LineupDialog';
import type { HbOpenTag } from './liveTag';
import { PhaseRow, Steps } from './PhaseRow';
import { CornerQuestion, ResultQuestion } from './ResultQuestions';
import { ScoreBar } from './ScoreBar';
import { type LiveDeskOptions, useHbLiveTag, useLiveDesk } from './useLiveDesk';

const CoachOverlay = lazyWithChunkReload(() => import('../coach/CoachOverlay'));

interface HandballLiveTaggerProps {
  homePlayers: Player[];
  awayPlayers: Player[];
  /** Marks the half in the match bar as well. */
  startHalf: LiveDeskOptions['startHalf'];
}

/** "#7" of whoever was picked or typed. */
function shirtOf(open: HbOpenTag | null, players: readonly Player[]): string {
  const number = open?.shirt ?? players.find(({ id }) => id === open?.playerId)?.number;
  return number ? `#${number}` : '';
}

/** A handball match as it runs: each action in two to four presses. */
export default function HandballLiveTagger({ homePlayers, awayPlayers, startHalf }: HandballLiveTaggerProps) {
  const { lang } = useLang();
  const [overlay, setOverlay] = useState<'timeout' | 'coach' | 'lineup' | null>(null);
  const close = () => setOverlay(null);
  const desk = useLiveDesk({ homePlayers, awayPlayers, startHalf, onTimeout: () => setOverlay('timeout') });
  const { step, phase, open } = useHbLiveTag(desk);
  const lineup = useStore(desk.session, (now) => now.lineup);
  const onCourt = useMemo<OnCourt>(
    () => ({ home: hbPlayersOf(homePlayers, lineup?.home), away: hbPlayersOf(awayPlayers, lineup?.away) }),
    [homePlayers, awayPlayers, lineup],
  );
  const player = shirtOf(open, [...homePlayers, ...awayPlayers]);
  const idsOf = (players: readonly Player[]) => players.map(({ id }) => id);
  const shownLineup = { home: idsOf(onCourt.home), away: idsOf(onCourt.away) };
  const changeLineup = (changed?: HbLineup) => {
    if (changed) desk.setLineup(changed, shownLineup);
    close();
  };
  return (
    <section aria-label={translateLabel(HANDBALL_LIVE_PANEL_NAME, lang)} className="hb-live min-h-0 flex-1">
      <div className="hb-board" data-phase={phase}>
        <ScoreBar desk={desk} />
        <PhaseRow desk={desk} />
        <Steps desk={desk} player={player} />
        <div className="hb-stage">
          {step === 'spot' && <SpotQuestion desk={desk} />}
          {step === 'player' && <PlayerQuestion desk={desk} onCourt={onCourt} />}
          {step === 'result' && <ResultQuestion desk={desk} />}
          {step === 'corner' && <CornerQuestion desk={desk} player={player} />}
        </div>
        <ExtrasRow desk={desk} />
        <FootRow
          desk={desk}
          onOpenTimeout={() => setOverlay('timeout')}
          onOpenCoach={() => setOverlay('coach')}
          onOpenLineup={() => setOverlay('lineup')}
        />
      </div>
      {overlay === 'lineup' && <LineupDialog lineup={shownLineup} onClose={changeLineup} />}
      {(overlay === 'timeout' || overlay === 'coach') && (
        <Suspense>
          <CoachOverlay shows={overlay} onClose={close} />
        </Suspense>
      )}
    </section>
  );
}
