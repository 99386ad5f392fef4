/*
 * Shows how hard each team presses, as the opponent's passes for each defensive action, so the
 * lower figure is the stronger press. One memoised calculation gives the statistics of both teams,
 * and the faces, count rows and breakdown are all read from it. The kind of board decides which
 * tags count and which breakdown follows: places of recovery for boards of single players, press
 * heights for the others. Null figures stand for "not known" and must not be turned into 0, which
 * would win a comparison where less is better.
 */
import { useMemo } from 'react';
import { cx } from '../../core/cx';
import type { MatchEvent } from '../../core/data/records';
import { counted } from '../../core/texts/counted';
import { useLang, usePick } from '../../core/texts/lang';
import { Duel, TeamFaces } from '../../figures/Duel';
import { EmptyFigures, ReportSection } from '../../figures/reportBlocks';
import { useNamedMatch } from '../../figures/useNamedMatch';
import { PRESS_HEIGHTS, type PressHeight } from '../../model/possession/phaseSides';
import type { PpdaStats } from '../../model/possession/ppda';
import {
  formatDurationShort,
  formatPpda,
  ppdaColorClass,
  ppdaVerdict,
  pressHeightLabel,
} from '../../model/possession/pressWords';
import { type PitchThird, thirdOfPitch } from '../../model/stats/thirds';
import type { DashboardPanelKind } from '../dashboardPanelKind';
import type { DashboardButton } from '../dashboardPanels';
import { CardHeading } from './CardHeading';
import { Explainer } from './Explainer';
import { hasPpdaData, lowerSide, ppdaOfTeams, type TeamsPpda } from './ppdaOfTeams';
import { isIndividualKind, PPDA_EXPLANATIONS, ppdaCardHeading, ppdaHint } from './ppdaTexts';

interface PpdaCardProps {
  events: readonly MatchEvent[];
  kind: DashboardPanelKind;
  panelLabel: string;
  buttons: readonly DashboardButton[];
}

/** Who presses harder: the opponent's passes for each defensive action, and what lies behind that figure. */
export function PpdaCard({ events, kind, panelLabel, buttons }: PpdaCardProps) {
  const { lang } = useLang();
  const pick = usePick();
  const { sport, homeTeam, awayTeam } = useNamedMatch();
  // Goes into the calculation, where it decides whether the buttons limit what counts, and later
  // chooses the breakdown. Both must agree, so it is derived once.
  const isIndividual = isIndividualKind(kind);
  const teams = useMemo(
    () => ppdaOfTeams({ events, sport, buttons, isIndividual }),
    [events, sport, buttons, isIndividual],
  );
  const { home, away } = teams;
  // Not the same as having a PPDA: recoveries alone are enough, so the figures can appear while
  // both PPDA values are null.
  const hasData = hasPpdaData(teams);
  // Null on a tie or when one team has no PPDA, and then nobody is called stronger. With 4 against
  // 5 it is home.
  const stronger = lowerSide(home.ppda, away.ppda);
  const windows = home.totals.windows + away.totals.windows;
  // The figure and the verdict word take their colour from the same PPDA, so the two agree.
  const faceOf = (name: string, { ppda }: PpdaStats) => ({
    name,
    value: <PpdaFigure ppda={ppda} />,
    word: <span className={ppdaColorClass(ppda)}>{ppdaVerdict(ppda, lang)}</span>,
  });
  // The heading depends on the kind of board. The explanation stands outside the condition, so it
  // is there for an empty card too. Counts behind the height rows are given on boards of kind
  // "phases" alone.
  return (
    <ReportSection
      {...ppdaCardHeading(kind, lang, panelLabel)}
      verdict={
        stronger && (
          <>
            {pick('Stronger press: ', 'أقوى ضغط: ')}
            <bdi>{(stronger === 'home' ? homeTeam : awayTeam).name}</bdi>
          </>
        )
      }
      extra={hasData && pick(counted(windows, 'window'), `${windows} نافذة`)}
    >
      {hasData ? (
        <>
          <TeamFaces
            home={faceOf(homeTeam.name, home)}
            away={faceOf(awayTeam.name, away)}
            label={pick('Lower PPDA wins', 'أقل PPDA أفضل')}
          />
          <PressCounts {...teams} />
          {isIndividual ? (
            <RecoveryPlaces {...teams} />
          ) : (
            <HeightRows {...teams} isDetailed={kind === 'phases'} />
          )}
        </>
      ) : (
        <PpdaEmptyState kind={kind} />
      )}
      <PpdaExplainer />
    </ReportSection>
  );
}

/** In place of the figures: what to tag on a board of the kind. */
export function PpdaEmptyState({ kind }: Pick<PpdaCardProps, 'kind'>) {
  // The hint follows the kind, because boards differ in what has to be tagged before there is a
  // figure.
  const { lang } = useLang();
  const pick = usePick();
  return (
    <EmptyFigures title={pick('No PPDA data yet', 'لا بيانات PPDA بعد')}>{ppdaHint(kind, lang)}</EmptyFigures>
  );
}

export function PpdaExplainer() {
  const { lang } = useLang();
  const pick = usePick();
  return (
    <Explainer
      title={pick('What these stats mean', 'شرح الإحصائيات المعروضة')}
      entries={PPDA_EXPLANATIONS[lang]}
    />
  );
}

/**
 * Takes null as well: both helpers accept it, so callers pass a missing PPDA on unchanged.
 */
const PpdaFigure = ({ ppda }: { ppda: number | null }) => (
  <span className={cx('font-semibold', ppdaColorClass(ppda))}>{formatPpda(ppda)}</span>
);

/**
 * The lists of actions wrap each event, while a Duel takes the bare events. Recoveries are handed
 * over as they are, without this step.
 */
const eventsIn = (actions: PpdaStats['actions']['defActions']) => actions.map(({ event }) => event);

function PressCounts({ home, away }: TeamsPpda) {
  const pick = usePick();
  const seconds = (value: number | null) => value !== null && pick(`${value}s`, `${value}ث`);
  // The average is what the teams are compared by; the median is a note, left out when null.
  // Events are attached when the count is above 0, otherwise the side gets none.
  const recoveryOf = ({ recovery: { avgSec, medianSec, count }, actions }: PpdaStats) => ({
    value: avgSec,
    text: seconds(avgSec),
    note: medianSec !== null && pick(`med ${medianSec}s`, `وسيط ${medianSec}ث`),
    events: count > 0 ? actions.allRecoveries : undefined,
  });
  // No passes at all are not the fewest: nobody tagged the opponent.
  const passesOf = ({ ppda, totals: { oppPasses }, actions }: PpdaStats) => ({
    value: ppda === null && oppPasses === 0 ? null : oppPasses,
    events: eventsIn(actions.oppPasses),
  });
  // More defensive actions are better, but fewer opponent passes and a shorter recovery time win.
  // In the OP row a 0 becomes null just when the PPDA is null too; without that, an opponent
  // nobody tagged would hand this team the win.
  return (
    <>
      <Duel
        label="DA"
        home={{ value: home.totals.defActions, events: eventsIn(home.actions.defActions) }}
        away={{ value: away.totals.defActions, events: eventsIn(away.actions.defActions) }}
      />
      <Duel label="OP" lowerWins bar={false} home={passesOf(home)} away={passesOf(away)} />
      <Duel
        label={pick('Rec', 'استعادة')}
        lowerWins
        bar={false}
        home={recoveryOf(home)}
        away={recoveryOf(away)}
      />
    </>
  );
}

/**
 * Draws a row for each press height, in the order of PRESS_HEIGHTS, even where a height has no
 * PPDA, so the layout stays the same from match to match.
 */
function HeightRows({ home, away, isDetailed }: TeamsPpda & { isDetailed: boolean }) {
  const pick = usePick();
  return (
    <>
      <CardHeading>{pick('Breakdown by press phase', 'تفصيل حسب مرحلة الضغط')}</CardHeading>
      {PRESS_HEIGHTS.map((height) => (
        <PpdaHeightRow key={height} home={home} away={away} height={height} isDetailed={isDetailed} />
      ))}
    </>
  );
}

interface PpdaHeightRowProps extends TeamsPpda {
  height: PressHeight;
  /** With the counts behind the figures. */
  isDetailed: boolean;
}

export function PpdaHeightRow({ home, away, height, isDetailed }: PpdaHeightRowProps) {
  const { lang } = useLang();
  // Without detail the note is false and nothing is rendered. The note runs left to right as a
  // whole, with the duration isolated inside it because its unit may be Arabic.
  const sideOf = ({ byHeight }: PpdaStats) => {
    const { ppda, defActions, oppPasses, durationSec } = byHeight[height];
    return {
      value: ppda,
      text: <PpdaFigure ppda={ppda} />,
      note: isDetailed && (
        <bdi dir="ltr">
          {defActions} DA · {oppPasses} OP · <bdi>{formatDurationShort(durationSec, lang)}</bdi>
        </bdi>
      ),
    };
  };
  // The name of a height can depend on the sport. Home's is used for the row, as both teams were
  // calculated for the same match.
  return (
    <Duel
      label={pressHeightLabel(height, lang, home.sport)}
      lowerWins
      bar={false}
      home={sideOf(home)}
      away={sideOf(away)}
    />
  );
}

/**
 * Attack first, as the rows appear. The codes are the keys of the counted thirds and the results
 * of thirdOfPitch, so they have to match both.
 */
const THIRDS: readonly [third: PitchThird, en: string, ar: string][] = [
  ['att', 'Att third', 'ثلث هجومي'],
  ['mid', 'Mid third', 'ثلث أوسط'],
  ['def', 'Def third', 'ثلث دفاعي'],
];

/** Where the teams won the ball: only recoveries with a place on the pitch tell. */
function RecoveryPlaces({ home, away }: TeamsPpda) {
  const pick = usePick();
  // Counts recoveries with or without a place. If neither team has one, the block is dropped
  // altogether.
  if (home.recovery.count + away.recovery.count === 0) return null;
  // Three cases. With 4 recoveries of which 2 have a place, the percentage is compared and the
  // note says "4 rec". With 4 and no place, the value is null and the note says that coordinates
  // are lacking. With none at all, the value is null and the note says "0 rec".
  const halfOf = ({ recovery: { oppHalfPct, thirds, count } }: PpdaStats) => ({
    value: thirds.total > 0 ? oppHalfPct : null,
    text: <bdi dir="ltr">{oppHalfPct}%</bdi>,
    note:
      thirds.total > 0 || count === 0
        ? pick(`${count} rec`, `${count} استعادة`)
        : pick('No recovery coords', 'لا مواقع استعادة'),
  });
  // The bars by third need at least one placed recovery from either team; otherwise just the row
  // for the opponent's half remains.
  return (
    <>
      <Duel label={pick('Opp half', 'نصف الخصم')} bar={false} home={halfOf(home)} away={halfOf(away)} />
      {home.recovery.thirds.total + away.recovery.thirds.total > 0 && (
        <RecoveryThirdsBars home={home} away={away} />
      )}
    </>
  );
}

export function RecoveryThirdsBars({ home, away }: TeamsPpda) {
  const pick = usePick();
  // The bar's value comes from the finished statistics, but the events behind it are filtered
  // here, so both have to sort places into thirds by the same rule. The check against null also
  // drops undefined while keeping an x of 0. The flag for home tells thirdOfPitch whose attacking
  // direction to use.
  const thirdOf = ({ recovery, actions, teamId }: PpdaStats, third: PitchThird) => ({
    value: recovery.thirds[third],
    note: <bdi dir="ltr">{recovery.thirdPct[third] ?? 0}%</bdi>,
    events: actions.allRecoveries.filter(
      ({ x }) => x != null && thirdOfPitch(x, teamId === 'home') === third,
    ),
  });
  return (
    <>
      <CardHeading>
        {pick(
          'Recovery location from pitch coords (not Att/Mid/Def 3rd tags)',
          'مكان الاستعادة من إحداثيات الملعب (ليس تاج Att/Mid/Def 3rd)',
        )}
      </CardHeading>
      {THIRDS.map(([third, en, ar]) => (
        <Duel key={third} label={pick(en, ar)} home={thirdOf(home, third)} away={thirdOf(away, third)} />
      ))}
    </>
  );
}
