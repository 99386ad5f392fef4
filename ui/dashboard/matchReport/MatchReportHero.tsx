/*
 * Shows the head of the report: the team's name, how many of its players and located events there
 * are, and its KPIs. The KPIs come as one ordered list, of which the first is drawn large by
 * LeadingKpi and the others as compact lines beside it. Each figure is wrapped in a ClipFigure
 * that receives the same events the KPI carries.
 */
import { useMemo } from 'react';
import { useLang, usePick } from '../../core/texts/lang';
import { ClipFigure } from '../../figures/ClipFigure';
import { CountWithRate, rateTone } from '../../figures/CountWithRate';
import { TONE_CLASSES } from '../../figures/Duel';
import { ReportHero } from '../../figures/reportBlocks';
import { percentText } from '../../model/format';
import { eventsByPlayer } from '../../model/stats/byPlayer';
import { isLocated } from '../../model/stats/zones';
import { useMatchPart } from '../../session/MatchContext';
import { type MatchReportKpi, matchReportKpis } from './matchReportKpis';
import type { ReportedTeam } from './reportedTeam';

/** A team with its leading figures, the first of them large. */
export function MatchReportHero({ team: { name, players, events } }: { team: ReportedTeam }) {
  const { lang } = useLang();
  const pick = usePick();
  const { sport } = useMatchPart('match');
  // The order of the list decides the layout, as the first entry becomes the large figure. An
  // empty list leaves `first` undefined, and then the whole block of figures is skipped.
  const [first, ...others] = useMemo(() => matchReportKpis(events, sport), [events, sport]);
  // Counts squad members who have a group of events, not the groups themselves. With players A, B
  // and C and events of A, A and an id X outside the squad, the result is 1, where the number of
  // groups could be higher.
  const playerCount = useMemo(() => {
    const groups = eventsByPlayer(events);
    return players.filter(({ id }) => groups.has(id)).length;
  }, [players, events]);
  return (
    <ReportHero
      title={<bdi>{name}</bdi>}
      right={
        <span className="text-muted-foreground text-xs tabular-nums">
          {playerCount} {pick(playerCount === 1 ? 'player' : 'players', 'لاعب')} ·{' '}
          {events.filter(isLocated).length} {pick('located', 'بموقع')}
        </span>
      }
    >
      {first && (
        <div className="grid grid-cols-[auto_minmax(0,1fr)] items-center gap-x-10 max-sm:gap-x-4">
          <LeadingKpi kpi={first} />
          <div className="grid gap-x-8 md:grid-cols-2">
            {others.map((kpi) => (
              <p key={kpi.key} className="flex items-baseline justify-between gap-2 leading-7">
                <span className="truncate text-muted-foreground">{kpi[lang]}</span>
                <ClipFigure events={kpi.events} name={kpi[lang]}>
                  <CountWithRate stats={kpi.stats} />
                </ClipFigure>
              </p>
            ))}
          </div>
        </div>
      )}
    </ReportHero>
  );
}

/**
 * Large figure above, label and percentage below. The figure is forced left to right so that total
 * and successes keep their order on an Arabic page.
 */
function LeadingKpi({ kpi }: { kpi: MatchReportKpi }) {
  const { lang } = useLang();
  // A null rate means there is no percentage to give, and both the successes and the percentage
  // are left out. A total of 12 with 9 successes reads "12 / 9" when there is a rate, and just
  // "12" when it is null.
  const { total, success, rate } = kpi.stats;
  // May be empty, hence the check before the lookup in TONE_CLASSES; the percentage then keeps the
  // colour of the text around it.
  const tone = rateTone(rate);
  return (
    <div className="min-w-28 max-sm:min-w-0">
      <ClipFigure events={kpi.events} name={kpi[lang]} className="font-semibold text-[2rem] leading-9">
        <bdi dir="ltr" className="tabular-nums">
          {total}
          {rate !== null && (
            <small className="font-normal text-base text-muted-foreground"> / {success}</small>
          )}
        </bdi>
      </ClipFigure>
      <p className="text-muted-foreground text-xs">
        {kpi[lang]}
        {rate !== null && (
          <>
            {' · '}
            <b className={tone && TONE_CLASSES[tone]}>{percentText(rate)}</b>
          </>
        )}
      </p>
    </div>
  );
}
