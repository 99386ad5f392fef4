/*
 * Estimates possession and the speed of winning the ball back, either from tagged game phases or
 * from single players' actions. The source chooses both the calculation and the texts, and either
 * calculation gives one summary for each team. Faces, split bar, time rows and press rows all read
 * those two summaries. A team without segments is shown as unknown and not as zero, since a zero
 * would win the rows where less is better.
 */
import { useMemo } from 'react';
import { cx } from '../../core/cx';
import type { MatchEvent } from '../../core/data/records';
import { counted } from '../../core/texts/counted';
import { useLang, usePick } from '../../core/texts/lang';
import { Duel, type DuelSide, TeamFaces, TeamSplit } from '../../figures/Duel';
import { EmptyFigures, ReportSection } from '../../figures/reportBlocks';
import { useNamedMatch } from '../../figures/useNamedMatch';
import { PRESS_HEIGHTS, type PressHeight } from '../../model/possession/phaseSides';
import {
  matchPossessionFromIndividual,
  matchPossessionFromPhases,
  type PossessionSummary,
  possessionShares,
} from '../../model/possession/possessionSummary';
import {
  formatDurationShort,
  pressHeightShortLabel,
  regainColorClass,
  regainVerdict,
} from '../../model/possession/pressWords';
import type { DashboardButton } from '../dashboardPanels';
import { CardHeading } from './CardHeading';
import { Explainer } from './Explainer';
import { POSSESSION_TEXTS, type PossessionSource } from './possessionTexts';
import { lowerSide } from './ppdaOfTeams';

interface PossessionWindowsCardProps {
  events: readonly MatchEvent[];
  source?: PossessionSource;
  /** For single players' actions: only the types of these buttons count. */
  buttons?: readonly DashboardButton[];
}

/**
 * One summary for each side, both from the same calculation. The rows need the pair because they
 * compare the teams.
 */
interface Teams {
  home: PossessionSummary;
  away: PossessionSummary;
}

/** Who had the ball, who pressed for how long, and how fast the ball was won back. */
export function PossessionWindowsCard({ events, source = 'phases', buttons }: PossessionWindowsCardProps) {
  const { lang } = useLang();
  const pick = usePick();
  const { sport, homeTeam, awayTeam } = useNamedMatch();
  // Both branches return the same shape, so nothing below has to know the source. The buttons
  // matter to the individual branch alone. They are a memo dependency, so a caller that builds a
  // new array on each render causes a new calculation each time.
  const { home, away } = useMemo(
    () =>
      source === 'individual'
        ? matchPossessionFromIndividual({ sport, events, buttons })
        : matchPossessionFromPhases({ sport, events }),
    [events, sport, source, buttons],
  );
  const texts = POSSESSION_TEXTS[source][lang];
  // No side is named on a tie or when either average is null, and the verdict is then left out.
  const faster = lowerSide(home.avgRegainSec, away.avgRegainSec);
  // Segments of one team are enough to show the figures; the other team's time rows then have null
  // values.
  const hasWindows = home.segments.length + away.segments.length > 0;
  // May be absent even when there are windows. The faces then show a dash and the split bar is not
  // drawn.
  const shares = possessionShares({ home, away });
  // The large value is the possession share, while the word below it judges the regain time; the
  // two come from different figures. The check is for undefined, so a share of 0 still reads "0%".
  const faceOf = (name: string, share: number | undefined, { avgRegainSec }: PossessionSummary) => ({
    name,
    value: share === undefined ? '—' : `${share}%`,
    word: <span className={regainColorClass(avgRegainSec)}>{regainVerdict(avgRegainSec, lang)}</span>,
  });
  return (
    <ReportSection
      title={texts.title}
      subtitle={texts.subtitle}
      verdict={
        faster && (
          <>
            {pick('Faster regain: ', 'أسرع قطع: ')}
            <bdi>{(faster === 'home' ? homeTeam : awayTeam).name}</bdi>
          </>
        )
      }
    >
      {hasWindows ? (
        <>
          <TeamFaces
            home={faceOf(homeTeam.name, shares?.home, home)}
            away={faceOf(awayTeam.name, shares?.away, away)}
            label={pick('est. poss.', 'حيازة تقديرية')}
          />
          {shares && <TeamSplit big {...shares} />}
          <PossessionTimes home={home} away={away} />
          <CardHeading>{pick('Press duration by height', 'مدة الضغط حسب الارتفاع')}</CardHeading>
          {PRESS_HEIGHTS.map((height) => (
            <PressDurationRow key={height} home={home} away={away} height={height} />
          ))}
        </>
      ) : (
        <EmptyFigures title={pick('No windows yet', 'لا نوافذ بعد')}>{texts.hint}</EmptyFigures>
      )}
      <PossessionExplainer source={source} />
    </ReportSection>
  );
}

/**
 * Depends on the source and not on the match, so the card can show it below the empty state too.
 */
export function PossessionExplainer({ source }: { source: PossessionSource }) {
  const { lang } = useLang();
  const pick = usePick();
  return (
    <Explainer
      title={pick('What these stats mean', 'شرح الإحصائيات')}
      entries={POSSESSION_TEXTS[source][lang].explanations}
    />
  );
}

/** Of a team that nobody tagged, no second without the ball is known either. */
const ifTagged = (summary: PossessionSummary, sideOf: (summary: PossessionSummary) => DuelSide): DuelSide =>
  summary.segments.length > 0 ? sideOf(summary) : { value: null };

/**
 * Kept left to right, so that the sign stays behind the number within Arabic text: 3×.
 */
const times = (count: number) => <bdi dir="ltr">{count}×</bdi>;

function PossessionTimes({ home, away }: Teams) {
  const { lang } = useLang();
  const pick = usePick();
  // Null gives false, which renders nothing, whereas 0 gives "0s".
  const seconds = (value: number | null) => value !== null && pick(`${value}s`, `${value}ث`);
  // Runs one reader over both summaries, through ifTagged, so that the rows cannot treat the teams
  // differently. The spread result fills the home and away props of a Duel.
  const both = (sideOf: (summary: PossessionSummary) => DuelSide) => ({
    home: ifTagged(home, sideOf),
    away: ifTagged(away, sideOf),
  });
  // Having the ball longer counts in a team's favour, while time without it and time to regain are
  // marked lowerWins. The last row is left out unless at least one team has a regain, as there is
  // nothing to average before that.
  return (
    <>
      <Duel
        label={pick('In ball', 'حيازة')}
        bar={false}
        {...both(({ possessionSec, possessionWindows }) => ({
          value: possessionSec,
          text: formatDurationShort(possessionSec, lang),
          note: times(possessionWindows),
        }))}
      />
      <Duel
        label={pick('Out', 'بدون كرة')}
        lowerWins
        bar={false}
        {...both(({ outSec, outWindows }) => ({
          value: outSec,
          text: formatDurationShort(outSec, lang),
          note: times(outWindows),
        }))}
      />
      <Duel
        label={pick('Regain', 'قطع الكرة')}
        lowerWins
        bar={false}
        {...both(({ avgRegainSec, regains }) => ({
          value: avgRegainSec,
          text: (
            <span className={cx('font-semibold', regainColorClass(avgRegainSec))}>
              {seconds(avgRegainSec)}
            </span>
          ),
          note: times(regains),
        }))}
      />
      {home.regains + away.regains > 0 && (
        <Duel
          label={pick('sec / regain', 'ث / استعادة')}
          lowerWins
          bar={false}
          {...both(({ secPerRegain, medianRegainSec }) => ({
            value: secPerRegain,
            note:
              medianRegainSec !== null &&
              pick(`median regain: ${medianRegainSec}s`, `وسيط القطع: ${medianRegainSec}ث`),
          }))}
        />
      )}
    </>
  );
}

/**
 * One press height for both teams. An untagged team gets a null value; a tagged team that did not
 * press at this height shows its own duration and window count.
 */
export function PressDurationRow({ home, away, height }: Teams & { height: PressHeight }) {
  const { lang } = useLang();
  const pick = usePick();
  const sideOf = ({ pressByHeight }: PossessionSummary) => {
    const { windows, durationSec } = pressByHeight[height];
    return {
      value: durationSec,
      text: formatDurationShort(durationSec, lang),
      note: pick(counted(windows, 'window'), `${windows} نافذة`),
    };
  };
  return (
    <Duel
      label={pressHeightShortLabel(height, lang)}
      home={ifTagged(home, sideOf)}
      away={ifTagged(away, sideOf)}
    />
  );
}
