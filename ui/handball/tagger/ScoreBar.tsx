import { Pause, Play } from 'lucide-react';
import { useMemo } from 'react';
import type { MatchEvent, Player } from '../../core/data/records';
import { pressHandlers } from '../../core/page/pressHandlers';
import { useLang, usePick } from '../../core/texts/lang';
import { hbLiveScore } from '../../model/handballLive/liveEvents';
import { formatHbClock, hbMatchClock } from '../../model/handballLive/matchClock';
import { activeHbSuspensions, hbPlayersOnCourt, hbSuspensionsOf } from '../../model/handballLive/suspensions';
import { translatePositionWord } from '../../model/uiLabels';
import { useMatchPart } from '../../session/MatchContext';
import { useClockKeeper, useLiveClock } from './useLiveClock';
import { isSecondHalfDue, type LiveDesk } from './useLiveDesk';

const SEVEN = 7;

/** The clock, the score, and who is on court. */
export function ScoreBar({ desk }: { desk: LiveDesk }) {
  const { lang } = useLang();
  const pick = usePick();
  const { homeTeam, awayTeam } = useMatchPart('match');
  const events = useMatchPart('events');
  const players = useMatchPart('allPlayers');
  const clock = useLiveClock(desk);
  useClockKeeper(desk, clock);
  const score = useMemo(() => hbLiveScore(events) ?? { home: 0, away: 0 }, [events]);
  const isDue = isSecondHalfDue(clock) || (clock.half === 2 && clock.seconds === 0);
  return (
    <div className="hb-score">
      <button
        type="button"
        className="hb-run"
        data-stopped={clock.isTicking ? undefined : ''}
        {...pressHandlers(clock.isTicking ? desk.stopClock : desk.startClock)}
      >
        {clock.isTicking ? <Pause aria-hidden /> : <Play aria-hidden />}
        {clock.isTicking
          ? pick('Pause', 'إيقاف')
          : isDue
            ? pick('2nd half', 'الشوط 2')
            : pick('Start', 'ابدأ')}
      </button>
      <div className="hb-clock tabular-nums" dir="ltr">
        <strong>{formatHbClock(clock.seconds)}</strong>
        <span>H{clock.half}</span>
      </div>
      <div className="hb-tally tabular-nums">
        <bdi className="hb-team" data-side="home" title={homeTeam.name}>
          {translatePositionWord(homeTeam.name, lang)}
        </bdi>
        <span className="hb-goals">{score.home}</span>
        <span className="hb-colon text-muted-foreground text-xl">:</span>
        <span className="hb-goals">{score.away}</span>
        <bdi className="hb-team" data-side="away" title={awayTeam.name}>
          {translatePositionWord(awayTeam.name, lang)}
        </bdi>
        <OnCourt events={events} players={players} clockSec={hbMatchClock(clock.half, clock.seconds)} />
      </div>
    </div>
  );
}

interface OnCourtProps {
  events: MatchEvent[];
  players: Player[];
  /** Seconds of the match. */
  clockSec: number;
}

function OnCourt({ events, players, clockSec }: OnCourtProps) {
  const suspensions = useMemo(() => hbSuspensionsOf(events, players), [events, players]);
  const count = (side: 'home' | 'away') => hbPlayersOnCourt(SEVEN, suspensions, side, clockSec);
  return (
    <p className="hb-on-court">
      <bdi>{count('home')}</bdi> v <bdi>{count('away')}</bdi>
      {activeHbSuspensions(suspensions, clockSec).map(({ id, teamId, number, endSec }) => (
        <span key={id}>
          {' · '}
          <b data-side={teamId}>
            <bdi dir="ltr">
              #{number || '?'} {formatHbClock(endSec - clockSec)}
            </bdi>
          </b>
        </span>
      ))}
    </p>
  );
}
