/*
 * Rates a footballer against the duties of his position and ranks him among players of the same
 * position group. The exported card only checks the sport; FootballCard computes the player's
 * rating and shows its criteria, then hands the resulting position group to SamePosition. That
 * table runs the same rating for each player of the group, so the scores share one scale. Both
 * computations take the same kept match data and replace its events and keeperId for the player
 * being rated.
 */
import { useMemo } from 'react';
import { Table } from '../../core/controls/Table';
import type { MatchEvent, Player } from '../../core/data/records';
import { counted } from '../../core/texts/counted';
import { useLang, usePick } from '../../core/texts/lang';
import { NumberedName } from '../../figures/NumberedName';
import { RANKING_CLASSES } from '../../figures/rankingTable';
import { inkStyle, ReportSection } from '../../figures/reportBlocks';
import { useKeptMatch } from '../../figures/useKeptMatch';
import { tenthText } from '../../model/format';
import { normalizeSport } from '../../model/matchSport';
import { positionGroupOf, withArticle } from '../../model/positionGroups';
import { computePositionRating, dutyColor, type RatedCriterion } from '../../model/ratings/positionRating';
import { playerRows } from '../../model/stats/byPlayer';
import { useMatchPart } from '../../session/MatchContext';
import { ScoreMeter } from './ScoreMeter';

/**
 * playerEvents feeds the card's own score, while the comparison takes each player's events out of
 * scopeEvents. For the card and his row in the table to agree, both must hold the same events for
 * him.
 */
interface PositionRatingCardProps {
  player: Player;
  playerEvents: readonly MatchEvent[];
  /** Of both teams, to compare him with those of his position. */
  allPlayers: readonly Player[];
  scopeEvents: readonly MatchEvent[];
}

/** A footballer's match against the duties of his position. Those of handball are not known. */
export function PositionRatingCard(props: PositionRatingCardProps) {
  // The sport comes from the match context and is checked before FootballCard mounts. The rating
  // hooks therefore never run for another sport, and no hook sits behind a condition.
  const { sport } = useMatchPart('match');
  return normalizeSport(sport) === 'football' ? <FootballCard {...props} /> : null;
}

function FootballCard({ player, playerEvents, allPlayers, scopeEvents }: PositionRatingCardProps) {
  const pick = usePick();
  const { lang } = useLang();
  const kept = useKeptMatch();
  // The spread comes first so that events and keeperId win over entries of the same name in kept.
  // keeperId is the rated player's own id, whatever his position.
  const rating = useMemo(
    () => computePositionRating({ ...kept, events: playerEvents, keeperId: player.id }, player.position),
    [kept, playerEvents, player.id, player.position],
  );
  // sample is the number of events behind the rating. At 0 the card prints a dash instead of
  // overall, so that a player without data does not appear to have earned a score.
  const { positionGroup, positionLabel, overall, criteria, sample } = rating;
  return (
    <ReportSection
      title={pick('Duties of the Position', 'مهام المركز')}
      extra={
        <>
          <bdi>{positionGroup}</bdi> · {positionLabel[lang]}
        </>
      }
      subtitle={pick(
        `How far his tags cover the duties of ${withArticle(positionLabel.en)}; his rating stands above. Based on ${counted(sample, 'event')}.`,
        `مدى تغطية أحداثه المسجلة لمهام مركز ${positionLabel.ar}؛ أما تقييمه ففي أعلى الصفحة. عدد الأحداث المسجلة: ${sample}.`,
      )}
    >
      <div className="@container">
        <div className="grid items-start gap-x-8 gap-y-4 @5xl:grid-cols-2 @5xl:*:only:col-span-2">
          <div className="flex min-w-0 items-start gap-6">
            <p className="min-w-20">
              <b className="block font-semibold text-[2rem] tabular-nums leading-9 tracking-tight">
                {sample > 0 ? overall : '—'}
              </b>
              <span className="text-muted-foreground text-xs">
                <bdi dir="ltr">/ 100</bdi>
              </span>
            </p>
            <dl className="grid min-w-0 flex-1 gap-x-6 gap-y-2 sm:grid-cols-2">
              {criteria.map((criterion) => (
                <Criterion key={criterion.id} criterion={criterion} />
              ))}
            </dl>
          </div>
          <SamePosition
            player={player}
            group={positionGroup}
            allPlayers={allPlayers}
            scopeEvents={scopeEvents}
          />
        </div>
      </div>
    </ReportSection>
  );
}

/**
 * The ink style set on the wrapper colours both the score figure and the meter inside it, so the
 * two must stay within that element. The score goes to ScoreMeter unchanged, because it is already
 * on a scale of 0 to 100.
 */
function Criterion({
  criterion: { label, raw, score, inverted, weight, contribution },
}: {
  criterion: RatedCriterion;
}) {
  const pick = usePick();
  const { lang } = useLang();
  // Turns the fraction into a whole percentage for the tooltip: a weight of 0.15 reads as 15%.
  const share = Math.round(weight * 100);
  return (
    <div
      className="min-w-0"
      style={inkStyle(dutyColor(score))}
      title={pick(
        `Weight: ${share}% · +${tenthText(contribution)}`,
        `الوزن: ${share}% · +${tenthText(contribution)}`,
      )}
    >
      <div className="flex items-baseline gap-2 text-xs">
        <dt className="min-w-0 flex-1 truncate" title={label[lang]}>
          {label[lang]} {inverted && <span className="text-danger-text">{pick('(inv)', '(عكسي)')}</span>}
        </dt>
        <dd className="contents">
          <bdi dir="ltr" className="text-muted-foreground tabular-nums">
            {raw}
          </bdi>
          <b className="min-w-6 text-end font-semibold text-ink tabular-nums">{Math.round(score)}</b>
        </dd>
      </div>
      <ScoreMeter share={score} />
    </div>
  );
}

/**
 * group must be a value that positionGroupOf can return, because the players are matched by strict
 * equality with it. Here it is the positionGroup of the player's own rating.
 */
interface SamePositionProps extends Pick<PositionRatingCardProps, 'player' | 'allPlayers' | 'scopeEvents'> {
  group: string;
}

/** The best of the same position, of both teams. Nothing when he was the only one. */
function SamePosition({ player, group, allPlayers, scopeEvents }: SamePositionProps) {
  const pick = usePick();
  const kept = useKeptMatch();
  // playerRows calls the callback with a player and that player's own events, and the result is
  // spread into the row, so overall and sample can be read directly from it. The sort puts the
  // highest overall first, and the place column relies on that order.
  const rows = useMemo(
    () =>
      playerRows(
        allPlayers.filter(({ position }) => positionGroupOf(position) === group),
        scopeEvents,
        (one, own) => ({
          player: one,
          ...computePositionRating({ ...kept, events: own, keeperId: one.id }, one.position),
        }),
      ).sort((a, b) => b.overall - a.overall),
    [kept, allPlayers, scopeEvents, group],
  );
  // A ranking of one says nothing, so at least two rows are needed. The card's grid then lets the
  // remaining child span both columns.
  if (rows.length < 2) return null;
  const title = pick(`Same Position Comparison (${group})`, `مقارنة لاعبي نفس المركز (${group})`);
  return (
    <div className="min-w-0">
      <h4 className="font-semibold text-muted-foreground text-xs">{title}</h4>
      <Table
        label={title}
        className={`${RANKING_CLASSES} mt-0! max-h-72`}
        rows={rows}
        rowKey={(row) => row.player.id}
        selectedKey={player.id}
        columns={[
          {
            key: 'place',
            title: '#',
            isHead: true,
            align: 'end',
            width: '2rem',
            // The place is the row's position in the sorted list, found by object identity. The
            // table must therefore hand back the same row objects; a copy would give -1 + 1 = 0.
            // Equal scores do not share a place: two players on 70 at the top are shown as 1 and
            // 2.
            cell: (row) => <span className="text-muted-foreground text-xs">{rows.indexOf(row) + 1}</span>,
          },
          {
            key: 'player',
            title: pick('Player', 'اللاعب'),
            isHead: true,
            // Marks the reported player in words as well, in addition to the row selection made
            // through selectedKey.
            cell: (row) => (
              <span className="flex items-baseline gap-1.5">
                <NumberedName player={row.player} className="max-w-52" />
                {row.player.id === player.id && (
                  <span className="text-muted-foreground text-xs">{pick('(this)', '(الحالي)')}</span>
                )}
              </span>
            ),
          },
          { key: 'events', title: pick('Events', 'الأحداث'), align: 'end', cell: ({ sample }) => sample },
          {
            key: 'overall',
            title: pick('Duties', 'المهام'),
            align: 'end',
            cell: (row) => <b className="font-semibold">{row.overall}</b>,
          },
        ]}
      />
    </div>
  );
}
