import type { MatchEvent, Player } from '../../core/data/records';
import { cleanLabel } from '../cleanLabel';
import { type CategorySpec, MATCH_REPORT_CATEGORIES } from '../data/matchReportCategories';
import { eventMatchesButton } from '../panelScope';
import { isGoalOrShotOnTarget } from '../shotOnTarget';
import { eventsOfNobody, playerRows } from './byPlayer';
import { type HalfSplit, splitByHalf } from './halves';
import { type OutcomeStats, outcomeStats, percentOrNull } from './outcomes';
import { isGoalWithoutShot } from './shots';
import { outcomeCell, type StatCell } from './statCells';
import { isInOpponentHalf } from './zones';

interface CategoryCounts extends StatCell {
  secondary: number;
  /** What the page prints: the total, its second number and that one's rate. */
  counts: Pick<StatCell, 'total' | 'success' | 'rate'>;
  secondaryLine: string;
}

export interface CategoryPlayerRow<P = Player> extends CategoryCounts {
  player: P;
}

/** One kind of action of one team. */
export interface CategoryStats<P = Player> {
  spec: CategorySpec;
  events: MatchEvent[];
  stats: OutcomeStats;
  split: HalfSplit<MatchEvent>;
  players: CategoryPlayerRow<P>[];
  /** What is none of theirs, if anything. */
  nobody: CategoryCounts | null;
  onTarget: MatchEvent[];
  oppHalf: MatchEvent[];
}

type ButtonFields = { label: string; eventType: string };

/** The page sets the rate apart from the counts. */
const countsWithRate = ({ total, success, rate }: CategoryPlayerRow['counts']) =>
  rate === null ? String(total) : `${total} / ${success}    ${rate} %`;

/** `allEvents` brings the match's half markers. Nothing when the team has no such event. */
export function computeCategoryStats<P extends Pick<Player, 'id'>>(
  events: readonly MatchEvent[],
  players: readonly P[],
  spec: CategorySpec,
  allEvents: readonly MatchEvent[],
  attackRight: boolean,
): CategoryStats<P> | null {
  const own = events.filter((event) => spec.eventTypes.includes(event.type) && !isGoalWithoutShot(event));
  if (own.length === 0) return null;
  const onTarget = (list: MatchEvent[]) => list.filter(isGoalOrShotOnTarget);
  const oppHalf = (list: MatchEvent[]) => list.filter((event) => isInOpponentHalf(event, attackRight));
  const secondaryOf = { on_target: onTarget, opp_half: oppHalf, none: null }[spec.secondary];
  const countsOf = (list: MatchEvent[]): CategoryCounts => {
    const cell = outcomeCell(list);
    const secondary = secondaryOf?.(list).length ?? 0;
    const { total } = cell;
    const counts = secondaryOf ? { total, success: secondary, rate: percentOrNull(secondary, total) } : cell;
    return { ...cell, secondary, counts, secondaryLine: countsWithRate(counts) };
  };
  const others = eventsOfNobody(players, own);
  return {
    spec,
    events: own,
    stats: outcomeStats(own),
    split: splitByHalf(own, allEvents),
    players: playerRows(players, own, (player, list) => ({ player, ...countsOf(list) })).sort(
      (a, b) => b.total - a.total || b.success - a.success,
    ),
    nobody: others.length > 0 ? countsOf(others) : null,
    onTarget: onTarget(own),
    oppHalf: oppHalf(own),
  };
}

/** The fixed categories, then one for each button of the team's board that none of them covers. */
export function collectCategoryStats<P extends Pick<Player, 'id'>>(
  events: readonly MatchEvent[],
  players: readonly P[],
  allEvents: readonly MatchEvent[],
  attackRight: boolean,
  buttons: readonly ButtonFields[],
): CategoryStats<P>[] {
  const found: CategoryStats<P>[] = [];
  const covered = new Set<string>();
  const add = (spec: CategorySpec) => {
    const stats = computeCategoryStats(events, players, spec, allEvents, attackRight);
    if (!stats) return;
    found.push(stats);
    for (const type of spec.eventTypes) covered.add(type);
  };
  MATCH_REPORT_CATEGORIES.forEach(add);
  for (const button of buttons) {
    const { eventType, label } = button;
    if (!eventType || covered.has(eventType)) continue;
    if (!events.some((event) => eventMatchesButton(event, button))) continue;
    covered.add(eventType);
    const name = cleanLabel(label);
    add({ key: eventType, label: { en: name, ar: name }, eventTypes: [eventType], secondary: 'none' });
  }
  return found;
}
