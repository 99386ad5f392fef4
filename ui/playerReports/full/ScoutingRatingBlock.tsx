/*
 * Presents a finished scouting rating: the overall score, its three pillars, a written verdict,
 * the mental attributes and a radar. The rating itself is passed in, and only the mental
 * attributes and the radar axes are worked out here from the events. Phrases stay in their stored
 * form until they are rendered, when ratingPhraseIn turns them into the current language. Pillar
 * and attribute scores run from 0 to 10, so they are multiplied by 10 before they reach
 * ScoreMeter, which expects a percentage.
 */
import { useMemo } from 'react';
import type { MatchEvent, Player } from '../../core/data/records';
import { counted } from '../../core/texts/counted';
import { leftToRight } from '../../core/texts/direction';
import { useLang, usePick } from '../../core/texts/lang';
import { RadarChart, radarValues } from '../../figures/charts/RadarChart';
import { RatingTile } from '../../figures/RatingTile';
import { inkStyle, ReportSection } from '../../figures/reportBlocks';
import { tenthText } from '../../model/format';
import { roleIn } from '../../model/positionGroups';
import type { FairRating } from '../../model/ratings/fairRating';
import { mentalAttributes } from '../../model/ratings/mentalAttributes';
import type { RatingPillar } from '../../model/ratings/pillar';
import { fairRatingRadarAxes } from '../../model/ratings/radarAxes';
import { ratingPhraseIn, verdictSummaryIn } from '../../model/ratings/ratingPhrases';
import { ratingColor, recommendationLabel } from '../../model/ratings/scoreBands';
import { useMatchPart } from '../../session/MatchContext';
import { ScoreMeter } from './ScoreMeter';

/**
 * events should be the ones the rating was computed from. The mental breakdown and the radar read
 * them directly, while the pillars, the verdict and the sample size come from rating.
 */
interface ScoutingRatingBlockProps {
  player: Player;
  events: readonly MatchEvent[];
  sport?: string | null;
  rating: FairRating;
}

/**
 * Limit for each pillar, which keeps the three narrow columns short.
 */
const MOST_HIGHLIGHTS = 3;

/** What a player's rating is made of, and what it says about him. */
export function ScoutingRatingBlock({ player, events, sport, rating }: ScoutingRatingBlockProps) {
  const pick = usePick();
  const { lang } = useLang();
  // A sample of 0 passes null to RatingTile instead of the overall score, so a player without
  // events gets no number there.
  const { overall, sample, positionGroup, weights, verdict } = rating;
  // The order technical, tactical, mental must match the indexes used in the subtitle. toFixed(6)
  // removes floating-point noise before rounding: 0.285 * 100 gives 28.499999999999996, which
  // would round to 28, while the cleaned 28.5 rounds to 29. Each share is rounded by itself, so
  // the three may add up to 99 or 101.
  const shares = [weights.technical, weights.tactical, weights.mental].map(
    (weight) => `${Math.round(Number((weight * 100).toFixed(6)))}%`,
  );
  return (
    <ReportSection
      title={pick('Scouting Rating', 'تقييم السكوتينج')}
      extra={
        <span title={pick('Position group used for weighted overall', 'مجموعة المركز التي تحدد الأوزان')}>
          <bdi>{positionGroup}</bdi> · {roleIn(lang, verdict.role, sport)}
        </span>
      }
      subtitle={pick(
        `Based on ${counted(sample, 'event')} · position weights: Tech ${shares[0]} · Tact ${shares[1]} · Mental ${shares[2]}.`,
        `مبني على الأحداث: ${sample} · أوزان حسب المركز: التقني ${shares[0]} · التكتيكي ${shares[1]} · الذهني ${shares[2]}.`,
      )}
    >
      <div className="@container">
        <div className="grid gap-x-8 gap-y-4 @2xl:grid-cols-2 @5xl:grid-cols-[minmax(0,1.25fr)_minmax(0,0.9fr)_minmax(0,1fr)]">
          <div className="min-w-0 @max-5xl:@2xl:col-span-2">
            <div className="grid grid-cols-[5rem_repeat(3,minmax(0,1fr))] gap-3.5">
              <RatingTile score={sample > 0 ? overall : null} />
              <Pillar name={pick('Technical', 'التقني')} pillar={rating.technical} />
              <Pillar name={pick('Tactical', 'التكتيكي')} pillar={rating.tactical} />
              <Pillar name={pick('Mental / IQ', 'الذهني')} pillar={rating.mental} />
            </div>
            <Verdict rating={rating} sport={sport} />
          </div>
          <MentalBreakdown events={events} />
          <PerformanceRadar player={player} events={events} rating={rating} />
        </div>
      </div>
    </ReportSection>
  );
}

/**
 * The first highlights are the ones kept, so their order in the pillar decides what is seen. A
 * score of 7.3 fills 73% of the meter, in the same ink colour as the figure above it. The
 * untranslated phrase serves as the list key and so must be unique within a pillar.
 */
function Pillar({ name, pillar: { score, highlights } }: { name: string; pillar: RatingPillar }) {
  const { lang } = useLang();
  return (
    <div className="min-w-0" style={inkStyle(ratingColor(score))}>
      <p className="truncate text-muted-foreground text-xs">{name}</p>
      <p className="font-semibold text-[1.375rem] text-ink tabular-nums leading-7">{tenthText(score)}</p>
      <ScoreMeter share={score * 10} />
      <ul className="mt-1 text-2xs text-muted-foreground">
        {highlights.slice(0, MOST_HIGHLIGHTS).map((highlight) => (
          <li key={highlight}>{ratingPhraseIn(lang, highlight)}</li>
        ))}
      </ul>
    </div>
  );
}

/**
 * The recommendation's colour comes with the verdict and is used as the badge background, unlike
 * the scores, whose colour is looked up through ratingColor. The closing summary is built from the
 * whole rating, not from the verdict alone.
 */
function Verdict({ rating, sport }: { rating: FairRating; sport?: string | null }) {
  const pick = usePick();
  const { lang } = useLang();
  const { role, playStyle, strengths, weaknesses, recommendation, recommendationColor } = rating.verdict;
  return (
    <div className="mt-3">
      <p className="flex flex-wrap items-center gap-x-2 font-semibold text-muted-foreground text-xs">
        {pick('Scouting Verdict', 'قرار السكوتينج')}
        <span
          className="rounded-full px-2 py-0.5 text-2xs text-[#0a0f0c]"
          style={{ background: recommendationColor }}
        >
          {recommendationLabel(recommendation, lang === 'ar')}
        </span>
      </p>
      <p className="mt-1">
        <b className="font-semibold">{roleIn(lang, role, sport)}</b>{' '}
        <span className="text-muted-foreground">{ratingPhraseIn(lang, playStyle)}</span>
      </p>
      <div className="mt-1.5 grid gap-x-4 gap-y-1.5 sm:grid-cols-2">
        <Points title={pick('Strengths', 'نقاط القوة')} phrases={strengths} dot="bg-success" />
        <Points title={pick('Areas to Improve', 'نقاط للتحسين')} phrases={weaknesses} dot="bg-danger-text" />
      </div>
      <p className="mt-2 text-balance text-muted-foreground text-xs">
        {verdictSummaryIn(lang, rating, sport)}
      </p>
    </div>
  );
}

/**
 * Takes untranslated phrases and translates each one on display, so the keys stay the same when
 * the language changes. An empty list renders nothing at all, not even its title, and the other
 * list moves up into the first grid cell.
 */
function Points({ title, phrases, dot }: { title: string; phrases: readonly string[]; dot: string }) {
  const { lang } = useLang();
  if (phrases.length === 0) return null;
  return (
    <ul aria-label={title} title={title} className="grid content-start gap-0.5">
      {phrases.map((phrase) => (
        <li key={phrase} className="flex items-baseline gap-2">
          <span className={`size-1.5 shrink-0 -translate-y-px rounded-full ${dot}`} aria-hidden />
          {ratingPhraseIn(lang, phrase)}
        </li>
      ))}
    </ul>
  );
}

/**
 * The attributes are derived from the events and not read from rating.mental, so this list and the
 * mental pillar come by separate paths. The label, the hint and the raw text all need translating
 * here, and the untranslated label is the key.
 */
function MentalBreakdown({ events }: { events: readonly MatchEvent[] }) {
  const pick = usePick();
  const { lang } = useLang();
  const attributes = useMemo(() => mentalAttributes(events), [events]);
  return (
    <div className="min-w-0">
      <SmallHead
        title={pick('Mental / IQ Breakdown', 'تفصيل الجانب الذهني')}
        note={pick('Quality Tags + Context', 'تاجات الجودة والسياق')}
      />
      <dl className="grid gap-1.5">
        {attributes.map(({ label, value, raw, hint }) => (
          <div key={label} title={ratingPhraseIn(lang, hint)} style={inkStyle(ratingColor(value))}>
            <div className="flex items-baseline justify-between gap-2 text-xs">
              <dt className="truncate">{ratingPhraseIn(lang, label)}</dt>
              <dd className="shrink-0">
                <b className="font-semibold text-ink tabular-nums">{tenthText(value)}</b>{' '}
                <span className="text-2xs text-muted-foreground">
                  · <bdi>{ratingPhraseIn(lang, raw)}</bdi>
                </span>
              </dd>
            </div>
            <ScoreMeter share={value * 10} />
          </div>
        ))}
      </dl>
    </div>
  );
}

interface PerformanceRadarProps {
  player: Player;
  events: readonly MatchEvent[];
  rating: FairRating;
}

/**
 * The sport is taken from the match context here, not from the prop that the enclosing block
 * received.
 */
function PerformanceRadar({ player, events, rating }: PerformanceRadarProps) {
  const pick = usePick();
  const { lang } = useLang();
  const { sport } = useMatchPart('match');
  // The language is a dependency because it is an input of the axes, so switching it builds them
  // again.
  const axes = useMemo(() => fairRatingRadarAxes(events, rating, lang, sport), [events, rating, lang, sport]);
  // The title doubles as the chart's label. The names and the values on the chart both come from
  // the same axes list, which keeps each value on its own axis. The fixed maximum of 10 keeps the
  // scale equal between players instead of stretching it to the best value.
  const title = pick('Performance Radar (Attack / Defence)', 'رادار الأداء (هجوم / دفاع)');
  return (
    <div className="min-w-0">
      <SmallHead title={title} note={pick(leftToRight('0 – 10'), leftToRight('0 – 10'))} />
      <RadarChart
        label={title}
        axes={axes.map(({ axis }) => axis)}
        max={10}
        height={224}
        series={[
          {
            key: player.id,
            name: player.name,
            color: ratingColor(rating.overall),
            values: radarValues(axes),
          },
        ]}
      />
    </div>
  );
}

/**
 * Shared by the mental breakdown and the radar, so the two columns have matching heads.
 */
const SmallHead = ({ title, note }: { title: string; note: string }) => (
  <p className="mb-1.5 flex items-baseline justify-between gap-2 font-semibold text-xs">
    {title}
    <span className="shrink-0 font-normal text-2xs text-muted-foreground">{note}</span>
  </p>
);
