/*
 * Shows a handball live report as figures: tiles with the score, shooting, 7m throws, saves and
 * turnovers, then a comparison of both teams with ring gauges and one duel per compared figure.
 * Everything is worked out from the report during render, and nothing here keeps state. The home
 * side is treated as the reader's own team: its figures are the large ones, while those of the
 * away side stand beside them as the opponent's. Texts are chosen through usePick, so labels
 * follow the current language while the numbers stay the same.
 */
import type { ReactNode } from 'react';
import { cx } from '../../core/cx';
import { useLang, usePick } from '../../core/texts/lang';
import { Duel } from '../../figures/Duel';
import {
  type HandballLiveReport,
  HB_COMPARED_FIGURES,
  hbPercent,
  hbSavesOfFaced,
} from '../../model/handballLive/figures';
import { Versus } from '../coach/HandballLiveCoachView';

interface HbDashKpiProps {
  title: string;
  /**
   * A node and not just a number, since callers pass plain counts, strings with a percent sign and
   * whole elements such as the score.
   */
  big: ReactNode;
  sub?: ReactNode;
  /**
   * Makes this the leading tile: it gets its own dark theme and larger digits, and on small
   * screens it spans both columns, so the four other tiles fill two even rows below it.
   */
  dark?: boolean;
}

export const HbDashKpi = ({ title, big, sub, dark = false }: HbDashKpiProps) => (
  <div
    className={cx(
      'grid min-w-0 content-start rounded-lg px-4 pt-2.5 pb-3 ring-border not-dark:ring-1 max-[1199px]:px-3',
      dark ? 'dark bg-[#0b1512] text-foreground max-sm:col-span-2' : 'bg-card',
    )}
  >
    <span className="truncate text-muted-foreground text-xs uppercase">{title}</span>
    <b
      className={cx(
        'whitespace-nowrap font-bold tabular-nums',
        dark ? 'text-[2.25rem] max-[1199px]:text-[1.75rem]' : 'text-[1.75rem] max-[1199px]:text-[1.375rem]',
        'leading-9.5',
      )}
    >
      {big}
    </b>
    {sub && <small className="text-muted-foreground text-sm tabular-nums max-[1199px]:text-xs">{sub}</small>}
  </div>
);

/**
 * Isolates a figure as left-to-right text. Inside an Arabic line the percent sign of "55%" could
 * otherwise end up on the other side of its digits.
 */
const ltr = (text: string) => <bdi dir="ltr">{text}</bdi>;

/** The match in five figures. */
export function KeyFigures({ report }: { report: HandballLiveReport }) {
  // Needed besides pick because hbSavesOfFaced returns its texts keyed by language.
  const { lang } = useLang();
  const pick = usePick();
  const { home, away, h1Score } = report;
  // Shared by the tiles that set the away figure beside the home one, so the wording stays the
  // same in each.
  const opponent = pick('opp', 'المنافس');
  return (
    <div className="grid grid-cols-2 gap-3 sm:grid-cols-[1.5fr_repeat(4,1fr)]">
      <HbDashKpi
        dark
        title={pick('Score', 'النتيجة')}
        big={<Versus home={home.goals} away={away.goals} sign=" : " />}
        sub={
          <>
            {pick('1st', 'ش1')} <Versus home={h1Score.home} away={h1Score.away} />
          </>
        }
      />
      <HbDashKpi
        title={pick('Shooting', 'التسديد')}
        big={`${home.shotPct}%`}
        sub={
          <>
            {ltr(`${home.goals}/${home.shots}`)} · {opponent} {ltr(`${away.shotPct}%`)}
          </>
        }
      />
      <HbDashKpi
        title={pick('7m', '7م')}
        big={ltr(`${home.sevenMMade}/${home.sevenMAtt}`)}
        sub={
          <>
            {hbPercent(home.sevenMMade, home.sevenMAtt)}% · {opponent}{' '}
            {ltr(`${away.sevenMMade}/${away.sevenMAtt}`)}
          </>
        }
      />
      <HbDashKpi
        title={pick('GK saves', 'تصديات الحارس')}
        big={home.gkSaves}
        sub={
          <>
            {home.gkPct}% · {opponent} {away.gkSaves}
            <span className="block text-xs">{hbSavesOfFaced(home)[lang]}</span>
          </>
        }
      />
      <HbDashKpi
        title={pick('Turnovers', 'الكرات المفقودة')}
        big={home.turnovers}
        sub={`${opponent} ${away.turnovers}`}
      />
    </div>
  );
}

/**
 * Draws a percentage as a ring that starts at twelve o'clock, thanks to the turn by -90 degrees.
 * With pathLength set to 100 the dash is measured in percent: a value of 62 gives a dash of 62 and
 * a gap of 100, which leaves the other 38 showing the track. The arc stops at a full circle for
 * values over 100, while the text prints the value as it came. At 0 there is no arc at all, just
 * the track.
 */
export const HbRingGauge = ({ value, label, sub }: { value: number; label: string; sub: string }) => (
  <div className="flex items-center gap-3">
    <svg viewBox="0 0 72 72" className="size-21 shrink-0" role="img" aria-label={`${label} ${value}%`}>
      <g fill="none" strokeWidth="7" transform="rotate(-90 36 36)">
        <circle cx="36" cy="36" r="28" className="stroke-surface-3" />
        {value > 0 && (
          <circle
            cx="36"
            cy="36"
            r="28"
            stroke="#14b8a6"
            pathLength="100"
            strokeDasharray={`${Math.min(100, value)} 100`}
          />
        )}
      </g>
      <text x="36" y="41.5" textAnchor="middle" direction="ltr" className="fill-current font-bold text-base">
        {value}%
      </text>
    </svg>
    <p className="grid leading-4.5">
      <b className="font-semibold">{label}</b>
      <span className="text-muted-foreground tabular-nums">{sub}</span>
    </p>
  </div>
);

interface ComparisonProps {
  report: HandballLiveReport;
  homeName: string;
  awayName: string;
}

/** Both teams, figure by figure, in the colours of the score lines. */
export function Comparison({ report: { home, away }, homeName, awayName }: ComparisonProps) {
  const pick = usePick();
  // Custom properties set on the wrapper are inherited by everything inside it, so the change of
  // colour ends with this block. The values are bare HSL parts, equal to the teal and grey strokes
  // of the score chart. The cast is needed because the style type knows no custom properties.
  const colors = { '--primary': '173 80% 40%', '--destructive': '215 20% 65%' } as React.CSSProperties;
  return (
    <div className="grid items-center gap-x-7 gap-y-3 sm:grid-cols-[auto_minmax(0,1fr)]" style={colors}>
      <div className="flex gap-3 sm:grid">
        <HbRingGauge
          value={home.attackEff}
          label={pick('Attack eff.', 'فعالية الهجوم')}
          sub={`${away.attackEff}%`}
        />
        <HbRingGauge value={home.gkPct} label={pick('GK eff.', 'فعالية الحارس')} sub={`${away.gkPct}%`} />
      </div>
      <div className="min-w-0">
        <p className="flex justify-between gap-4 font-semibold text-xs">
          <bdi className="truncate">{homeName}</bdi>
          <bdi className="truncate text-muted-foreground">{awayName}</bdi>
        </p>
        {HB_COMPARED_FIGURES.map(([figure, en, ar]) => (
          <Duel
            key={figure}
            label={pick(en, ar)}
            home={{ value: home[figure] as number }}
            away={{ value: away[figure] as number }}
          />
        ))}
      </div>
    </div>
  );
}
