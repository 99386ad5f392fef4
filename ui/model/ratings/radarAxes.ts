import type { Language, MatchEvent } from '../../core/data/records';
import { isFoulWonType, isPassType, isPressureType, isShotType, isTackleType } from '../eventTypes';
import { toTenth } from '../format';
import { normalizeSport } from '../matchSport';
import type { RadarAxis } from '../radarAxis';
import { outcomeStats } from '../stats/outcomes';
import type { FairRating } from './fairRating';
import { clampScore, UNJUDGED_SHARE } from './scoreTools';

type TypeTest = (type: string) => boolean;

const oneOf =
  (...types: string[]): TypeTest =>
  (type) =>
    types.includes(type);

const isRegain = oneOf('interception', 'clearance', 'block', 'ball-recovery', 'second-ball');
const makesChances = oneOf('cross', 'off-ball-run');

interface Axis {
  en: string;
  ar: string;
  counts: TypeTest;
  /** A full match's worth. */
  usual: number;
  /** Moves the axis a little. */
  pillar?: 'technical' | 'tactical';
}

const FOOTBALL_AXES: readonly Axis[] = [
  { en: 'Pass', ar: 'تمرير', counts: isPassType, usual: 12, pillar: 'technical' },
  {
    en: 'Shot',
    ar: 'تسديد',
    counts: (type) => isShotType(type) || type === 'touch-in-box',
    usual: 6,
    pillar: 'technical',
  },
  { en: 'Dribble', ar: 'مراوغة', counts: oneOf('dribble', 'carry'), usual: 8, pillar: 'technical' },
  {
    en: 'Chance',
    ar: 'صنع فرص',
    counts: (type) => makesChances(type) || isFoulWonType(type),
    usual: 7,
    pillar: 'tactical',
  },
  { en: 'Tackle', ar: 'قطع', counts: isTackleType, usual: 7, pillar: 'tactical' },
  { en: 'Recovery', ar: 'استعادة', counts: isRegain, usual: 10, pillar: 'tactical' },
  { en: 'Aerial', ar: 'هوائي', counts: oneOf('aerial-duel'), usual: 6 },
  { en: 'Press', ar: 'ضغط', counts: isPressureType, usual: 10 },
];

const HANDBALL_AXES: readonly Axis[] = [
  { en: 'Pass', ar: 'تمرير', counts: isPassType, usual: 12, pillar: 'technical' },
  { en: 'Shot', ar: 'تسديد', counts: oneOf('hb-shot', 'hb-goal', 'hb-7m'), usual: 6, pillar: 'technical' },
  {
    en: 'Breakthrough',
    ar: 'اختراق',
    counts: oneOf('hb-breakthrough', 'hb-pick-roll'),
    usual: 4,
    pillar: 'technical',
  },
  { en: 'Assist', ar: 'صناعة هدف', counts: oneOf('hb-assist'), usual: 4, pillar: 'tactical' },
  { en: 'Tackle', ar: 'تدخل', counts: oneOf('hb-tackle', 'hb-neutralization'), usual: 6, pillar: 'tactical' },
  {
    en: 'Steal',
    ar: 'سرقة الكرة',
    counts: oneOf('hb-steal', 'hb-interception'),
    usual: 4,
    pillar: 'tactical',
  },
  { en: 'Block', ar: 'صدّ', counts: oneOf('hb-block'), usual: 4 },
  { en: 'Fast break', ar: 'هجمة مرتدة', counts: oneOf('hb-fast-break'), usual: 4 },
];

function axisScore(events: readonly MatchEvent[], usual: number): number {
  if (events.length === 0) return 3;
  const { success, judged } = outcomeStats(events);
  const share = judged > 0 ? success / judged : UNJUDGED_SHARE;
  return toTenth(clampScore(2.2 + 5.3 * share + 2.5 * Math.min(1, events.length / usual)));
}

/** Eight axes from 0 to 10, to be shown beside the rating. */
export const fairRatingRadarAxes = (
  events: readonly MatchEvent[],
  rating: Pick<FairRating, 'technical' | 'tactical'>,
  lang: Language = 'en',
  sport?: string | null,
): RadarAxis[] =>
  (normalizeSport(sport) === 'handball' ? HANDBALL_AXES : FOOTBALL_AXES).map(
    ({ counts, usual, pillar, ...names }) => {
      const score = axisScore(
        events.filter(({ type }) => counts(type)),
        usual,
      );
      const nudge = pillar ? (rating[pillar].score - 5) * 0.08 : 0;
      return { axis: names[lang], value: toTenth(clampScore(score + nudge)) };
    },
  );
