/*
 * Rates one player, or all given events together, on the pillars in `PILLAR_KEYS`.
 * `FourPillarRatingPanel` only decides between an empty notice and `Rating`, which works out one
 * `ScoutingPillars` object and hands it to the tiles, the verdict, the radar and the highlights.
 * Without a player, a ranking from `RatedBoard` follows as a table, and the radar compares the two
 * teams if both have events. The bars and the radar take 10 as the full score.
 */
import { Star } from 'lucide-react';
import { useMemo } from 'react';
import { type Column, Table } from '../core/controls/Table';
import type { MatchEvent, Player } from '../core/data/records';
import { useLang, usePick } from '../core/texts/lang';
import { tenthText } from '../model/format';
import type { RankedPlayer, RatedBoard } from '../model/ratings/playerRating';
import { ratingColor, recommendationLabel, tierLabel } from '../model/ratings/scoreBands';
import {
  computeTeamPillars,
  PILLAR_KEYS,
  PILLAR_META,
  type PillarKey,
  pillarRadarAxes,
  type ScoutingPillars,
} from '../model/ratings/scoutingPillars';
import { TEAM_FILLS } from './charts/chartStyle';
import { RadarChart, type RadarSeries, radarValues } from './charts/RadarChart';
import { RatingChip } from './RatingChip';
import { RatingTile } from './RatingTile';
import { RANKING_CLASSES, rankingColumns } from './rankingTable';
import { EmptyFigures, inkStyle, ReportSection } from './reportBlocks';
import { useNamedMatch } from './useNamedMatch';

interface FourPillarRatingPanelProps {
  /** Those that are rated. */
  events: readonly MatchEvent[];
  /** On which players are scouted. */
  board: RatedBoard;
  /** Without him the events are rated together, and `players` ranked. */
  player?: Player;
  /**
   * Ignored when `player` is given, as the ranking is then empty.
   */
  players?: readonly Player[];
  /** Of both teams, to be compared; the rated ones if left out. */
  comparedEvents?: readonly MatchEvent[];
  onSelectPlayer?: (playerId: string) => void;
}

type Ranked = RankedPlayer<Player>;

/**
 * Cuts the drawn rows only: `rankingColumns` still gets the whole ranking, so with 20 ranked
 * players 16 rows appear but the columns are built from all 20.
 */
const MOST_RANKED = 16;
/**
 * For each pillar in `Highlights`; a tile shows just the first one.
 */
const MOST_HIGHLIGHTS = 3;
/**
 * One shared array as the default for `players`: a new `[]` on each render would change a
 * dependency of the ranking's `useMemo` and rank again every time.
 */
const NOBODY: readonly Player[] = [];

/** A player's or a team's rating on four pillars. */
export function FourPillarRatingPanel({ events, ...props }: FourPillarRatingPanelProps) {
  const pick = usePick();
  return (
    <ReportSection
      icon={<Star />}
      title={pick('Player rating · Four pillars', 'تقييم اللاعب · أربعة مقاييس')}
      extra={pick('Scouting panel buttons', 'من أزرار لوحة سكوتينج')}
    >
      {events.length === 0 ? (
        <EmptyFigures
          title={pick(
            'No Scouting events yet to build the four-pillar rating.',
            'لا توجد أحداث سكوتينج بعد لبناء التقييم الرباعي.',
          )}
        />
      ) : (
        <Rating events={events} {...props} />
      )}
    </ReportSection>
  );
}

/**
 * Being a component of its own, it mounts only when there are events, so its memos never run for
 * an empty list; hooks could not stand behind that condition inside the panel.
 */
function Rating({
  events,
  board,
  player,
  players = NOBODY,
  comparedEvents = events,
  onSelectPlayer,
}: FourPillarRatingPanelProps) {
  const { lang } = useLang();
  const pick = usePick();
  // With a player, the board's pillars win. If he has none, or no player is given, `??` moves on
  // to rating `events` as one team against `comparedEvents`, so the tiles are filled in either
  // case.
  const rated = useMemo(
    () => (player && board.ratingOf(player).pillars) ?? computeTeamPillars(events, comparedEvents),
    [events, comparedEvents, board, player],
  );
  // Skipped for a single player, whose empty ranking also keeps the table below from being drawn.
  const ranking = useMemo(() => (player ? [] : board.ranked(players)), [board, player, players]);
  return (
    <>
      <div className="grid grid-cols-[5rem_repeat(4,minmax(0,1fr))] gap-3.5 max-sm:grid-cols-[5rem_repeat(2,minmax(0,1fr))] max-sm:*:first:row-span-2">
        <RatingTile score={rated.overall} />
        {PILLAR_KEYS.map((key) => (
          <PillarTile key={key} pillar={key} rated={rated} />
        ))}
      </div>
      <Verdict rated={rated} isPlayer={player !== undefined} />
      <div className="mt-3 grid items-center gap-3 @container">
        <PillarRadar rated={rated} events={player ? [] : comparedEvents} />
        <Highlights rated={rated} />
      </div>
      {ranking.length > 0 && (
        <Table
          label={pick('Player rating · Four pillars', 'تقييم اللاعب · أربعة مقاييس')}
          className={RANKING_CLASSES}
          rows={ranking.slice(0, MOST_RANKED)}
          rowKey={(row) => row.player.id}
          onRowClick={onSelectPlayer && ((row) => onSelectPlayer(row.player.id))}
          columns={[
            ...rankingColumns(ranking, pick),
            {
              key: 'overall',
              title: pick('OVR', 'إجمالي'),
              align: 'end',
              cell: ({ overall }) => <RatingChip score={overall} />,
            },
            pillarColumn('technical', pick('Tec', 'تقني')),
            pillarColumn('tactical', pick('Tac', 'تكتيك')),
            pillarColumn('physical', pick('Phy', 'بدني')),
            pillarColumn('psychological', pick('Psy', 'نفسي')),
            {
              key: 'sample',
              title: pick('n', 'أحداث'),
              align: 'end',
              cell: ({ events: own }) => <span className="text-muted-foreground">{own.length}</span>,
            },
            {
              key: 'recommendation',
              title: pick('Rec', 'توصية'),
              cell: ({ pillars }) =>
                pillars && (
                  <span
                    className="whitespace-nowrap text-ink text-xs"
                    style={inkStyle(pillars.recommendationColor)}
                  >
                    {recommendationLabel(pillars.recommendation, lang === 'ar')}
                  </span>
                ),
            },
          ]}
        />
      )}
    </>
  );
}

/**
 * Builds the column of one pillar, whose key serves both as column key and as the field read from
 * `pillars`. A ranked player without pillars gets a blank cell, though his row stays.
 */
const pillarColumn = (key: PillarKey, title: string): Column<Ranked> => ({
  key,
  title,
  align: 'end',
  cell: ({ pillars }) =>
    pillars && (
      <span className="text-ink" style={inkStyle(ratingColor(pillars[key].score))}>
        {tenthText(pillars[key].score)}
      </span>
    ),
});

function PillarTile({ pillar, rated }: { pillar: PillarKey; rated: ScoutingPillars }) {
  const { lang } = useLang();
  const pick = usePick();
  const { score, highlights } = rated[pillar];
  const { hintEn, hintAr, ...names } = PILLAR_META[pillar];
  // The bar's width is the score times ten in percent, so 7.4 fills 74%; anything above 10 would
  // be cut off by `overflow-hidden`.
  return (
    <div className="min-w-0" title={pick(hintEn, hintAr)} style={inkStyle(ratingColor(score))}>
      <p className="truncate text-muted-foreground text-xs">{names[lang]}</p>
      <p className="font-semibold text-[1.375rem] text-ink tabular-nums leading-7">{tenthText(score)}</p>
      <p className="h-1 overflow-hidden rounded-full bg-foreground/10" aria-hidden>
        <span className="block h-full rounded-full bg-(--ink)" style={{ width: `${score * 10}%` }} />
      </p>
      {highlights[0] && <p className="mt-1 truncate text-2xs text-muted-foreground">{highlights[0][lang]}</p>}
    </div>
  );
}

/** What the scores mean, in words. */
function Verdict({ rated, isPlayer }: { rated: ScoutingPillars; isPlayer: boolean }) {
  const { lang } = useLang();
  const { tier, role, weights, recommendation, recommendationColor, summary, overall } = rated;
  // Weights are fractions, shown as percent in the order of `PILLAR_KEYS`: 0.3, 0.3, 0.25 and 0.15
  // give 30/30/25/15. Each is rounded by itself, so the parts need not add up to 100: 0.125,
  // 0.125, 0.375 and 0.375 give 13/13/38/38.
  const shares = PILLAR_KEYS.map((key) => Math.round(weights[key] * 100)).join('/');
  // Role, weights and recommendation are said of a player only; a team gets its tier and the
  // summary.
  return (
    <div className="mt-2.5">
      <p className="flex flex-wrap items-center gap-x-2 gap-y-1 text-xs">
        <b className="font-semibold text-ink" style={inkStyle(ratingColor(overall))}>
          {tierLabel(tier, lang === 'ar')}
        </b>
        {isPlayer && (
          <>
            <span className="text-muted-foreground">
              {role[lang]} · <bdi dir="ltr">{shares}</bdi>
            </span>
            <span
              className="rounded-full px-2 py-0.5 font-semibold text-2xs text-[#0a0f0c]"
              style={{ background: recommendationColor }}
            >
              {recommendationLabel(recommendation, lang === 'ar')}
            </span>
          </>
        )}
      </p>
      <p className="text-sm">{summary[lang]}</p>
    </div>
  );
}

/**
 * Draws both teams over each other, or the one rating in `rated` when they cannot be compared.
 * `Rating` passes no events for a player, which leads to the single series.
 */
function PillarRadar({ rated, events }: { rated: ScoutingPillars; events: readonly MatchEvent[] }) {
  const { lang } = useLang();
  const pick = usePick();
  const { homeTeam, awayTeam } = useNamedMatch();
  const series = useMemo((): RadarSeries[] => {
    const teams = (['home', 'away'] as const).map((side) => events.filter(({ teamId }) => teamId === side));
    // One team without events is enough to give up the comparison: with 40 home events and none
    // away, only `rated` is drawn.
    if (teams.some((own) => own.length === 0)) {
      const values = radarValues(pillarRadarAxes(rated, lang));
      return [{ key: 'rating', name: lang === 'ar' ? 'التقييم' : 'Rating', color: '#fbbf24', values }];
    }
    // Names and colours are matched to `teams` by index, so all three must keep home first and
    // away second.
    const names = [homeTeam.name, awayTeam.name];
    const colors = [TEAM_FILLS.home, TEAM_FILLS.away];
    return teams.map((own, index) => ({
      key: String(index),
      name: names[index]!,
      color: colors[index]!,
      values: radarValues(pillarRadarAxes(computeTeamPillars(own, events), lang)),
    }));
  }, [rated, events, lang, homeTeam.name, awayTeam.name]);
  return (
    <RadarChart
      label={pick('Player rating · Four pillars', 'تقييم اللاعب · أربعة مقاييس')}
      max={10}
      axes={PILLAR_KEYS.map((key) => PILLAR_META[key][lang])}
      series={series}
    />
  );
}

function Highlights({ rated }: { rated: ScoutingPillars }) {
  const { lang } = useLang();
  const pick = usePick();
  return (
    <ul className="grid gap-x-4 gap-y-1.5 text-xs @lg:grid-cols-2">
      {PILLAR_KEYS.map((key) => {
        const { hintEn, hintAr, color, ...names } = PILLAR_META[key];
        // Cut to the first three before the language is chosen. A pillar without highlights still
        // keeps its name and hint in the list.
        const highlights = rated[key].highlights.slice(0, MOST_HIGHLIGHTS).map((text) => text[lang]);
        return (
          <li key={key} className="min-w-0">
            <b className="font-semibold text-ink" style={inkStyle(color)}>
              {names[lang]}
            </b>
            <span className="text-muted-foreground"> — {pick(hintEn, hintAr)}</span>
            {highlights.length > 0 && <p>{highlights.join(' · ')}</p>}
          </li>
        );
      })}
    </ul>
  );
}
