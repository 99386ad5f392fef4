import type { MatchEvent } from '../../core/data/records';
import type { InBothLanguages } from '../../core/texts/lang';
import { isPassType, isPressureType, isTackleType } from '../eventTypes';
import { normalizeSport } from '../matchSport';
import { isGoalOrShotOnTarget } from '../shotOnTarget';
import { type OutcomeStats, outcomeClassOf, outcomeStats, percentOrNull } from './outcomes';
import { passDirection } from './passes';
import { isShot } from './shots';
import { countThirds, type ThirdCounts, towardsGoal } from './thirds';
import { isInBox, isInOpponentHalf } from './zones';

export interface ExecutiveSummaryMetrics {
  events: number;
  located: number;
  shots: OutcomeStats;
  onTarget: number;
  /** Shots from inside the penalty area; null in handball, which has none. */
  inBox: number | null;
  passes: OutcomeStats;
  forward: number;
  forwardOk: number;
  recoveries: number;
  /** Recoveries in the opponent's half. */
  recOpp: number;
  recOppPct: number | null;
  pressure: number;
  /** How far up the pitch the team presses, in percent. */
  pressHeight: number | null;
  dribbles: OutcomeStats;
  tackles: OutcomeStats;
  thirds: ThirdCounts;
  /** What the figures of the same names count. */
  counted: Record<'shots' | 'onTarget' | 'inBox' | 'forward' | 'recoveries' | 'pressure', MatchEvent[]>;
}

export interface InsightNote {
  /** A strength, a weakness, or neither. */
  kind: 'pos' | 'neg' | 'info';
  text: InBothLanguages;
}

const MOST_NOTES = 4;

/** What a team did, in one look. */
export function computeExecutiveSummary(
  teamEvents: readonly MatchEvent[],
  attackRight: boolean,
  sport?: string | null,
): ExecutiveSummaryMetrics {
  const ofType = (test: (type: string) => boolean) => teamEvents.filter(({ type }) => test(type));
  const ofTypes = (...types: string[]) => ofType((type) => types.includes(type));
  const shots = teamEvents.filter(isShot);
  const passes = ofType(isPassType);
  const onTarget = shots.filter(isGoalOrShotOnTarget);
  const inBox = shots.filter(({ x, y }) => isInBox(x, y, attackRight));
  const forward = passes.filter((pass) => passDirection(pass, attackRight).forward);
  const recoveries = ofTypes('ball-recovery', 'hb-steal');
  const recOpp = recoveries.filter((event) => isInOpponentHalf(event, attackRight)).length;
  const pressure = ofType(isPressureType);
  const heights = pressure.flatMap(({ x }) => (x == null ? [] : [towardsGoal(x, attackRight)]));
  return {
    events: teamEvents.length,
    located: teamEvents.filter(({ x }) => x != null).length,
    shots: outcomeStats(shots),
    onTarget: onTarget.length,
    inBox: normalizeSport(sport) === 'handball' ? null : inBox.length,
    passes: outcomeStats(passes),
    forward: forward.length,
    forwardOk: forward.filter((pass) => outcomeClassOf(pass) === 'success').length,
    recoveries: recoveries.length,
    recOpp,
    recOppPct: percentOrNull(recOpp, recoveries.length),
    pressure: pressure.length,
    pressHeight:
      heights.length > 0 ? Math.round(heights.reduce((sum, x) => sum + x, 0) / heights.length) : null,
    dribbles: outcomeStats(ofTypes('dribble', 'hb-breakthrough')),
    tackles: outcomeStats(ofType(isTackleType)),
    thirds: countThirds(teamEvents, attackRight),
    counted: { shots, onTarget, inBox, forward, recoveries, pressure },
  };
}

/** What a coach should notice in the figures, the first four remarks. `halves` holds the same team's events. */
export function executiveSummaryInsights(
  teamLabel: string,
  { inBox, shots, recOppPct, pressHeight, forward, forwardOk }: ExecutiveSummaryMetrics,
  halves: { h1: readonly MatchEvent[]; h2: readonly MatchEvent[] },
  attackRight: boolean,
): InsightNote[] {
  const notes: InsightNote[] = [];
  const note = (kind: InsightNote['kind'], en: string, ar: string) => notes.push({ kind, text: { en, ar } });

  const isOftenInBox = inBox === null || inBox * 3 >= shots.total;
  if (inBox !== null && inBox >= 3 && isOftenInBox) {
    note(
      'pos',
      `${inBox} shots from inside the box — strong box presence.`,
      `التسديدات من داخل المنطقة: ${inBox} — حضور قوي.`,
    );
  } else if (shots.total >= 3 && !isOftenInBox) {
    note(
      'neg',
      'Limited shots from inside the box — look for better final-third entries.',
      'تسديدات محدودة من داخل المنطقة — يُنصح بتحسين الدخول للثلث الهجومي.',
    );
  }
  if (recOppPct !== null && recOppPct >= 35) {
    note(
      'pos',
      `${recOppPct}% of recoveries in opponent half — high press intensity.`,
      `${recOppPct}% من الاستعادات في نصف الخصم — ضغط مرتفع.`,
    );
  }
  if (pressHeight !== null && pressHeight >= 55) {
    note(
      'pos',
      `Average pressure line at ${pressHeight}% — aggressive defensive line.`,
      `متوسط خط الضغط ${pressHeight}% — خط دفاعي هجومي.`,
    );
  } else if (pressHeight !== null) {
    note(
      'info',
      `Average pressure line at ${pressHeight}% — deeper defensive block.`,
      `متوسط خط الضغط ${pressHeight}% — تراجع دفاعي أعمق.`,
    );
  }
  const first = countThirds(halves.h1, attackRight);
  const second = countThirds(halves.h2, attackRight);
  if (first.total > 5 && second.att > 1.25 * first.att) {
    note(
      'info',
      'Second half more advanced — increased attacking-third activity.',
      'الشوط الثاني أعلى تقدمًا — نشاط أكبر في الثلث الهجومي.',
    );
  }
  if (forward > 0 && forwardOk / forward < 0.5) {
    note(
      'neg',
      'Forward passes below 50% success — protect ball under pressure.',
      'نجاح التمريرات للأمام أقل من 50% — حماية الكرة تحت الضغط.',
    );
  }
  if (notes.length === 0) {
    note(
      'info',
      `${teamLabel}: tag more location-based events for deeper match insights.`,
      `${teamLabel}: سجّل المزيد من الأحداث بموقع لرؤى أعمق.`,
    );
  }
  return notes.slice(0, MOST_NOTES);
}
