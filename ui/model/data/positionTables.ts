/*
 * Maps the position groups shared by football and handball to names and to rating weights. The
 * tables are records over the full union, so a new group does not compile until every table has an
 * entry for it. Code that shows a name has to choose the table by sport, because the same group
 * reads differently: "FWD" is a striker in one and a pivot in the other.
 */
import type { InBothLanguages } from '../../core/texts/lang';

/** "FB" is also a handball back, "MID" and "AM" the backcourt, "FWD" the pivot; "GEN" is no known position. */
export type PositionGroup = 'GK' | 'DEF' | 'FB' | 'MID' | 'AM' | 'WIN' | 'FWD' | 'GEN';

export const FOOTBALL_ROLE_NAMES: Readonly<Record<PositionGroup, string>> = {
  GK: 'Goalkeeper',
  DEF: 'Centre Back',
  FB: 'Full Back / Wing Back',
  MID: 'Central Midfielder',
  AM: 'Attacking Midfielder',
  WIN: 'Winger',
  FWD: 'Striker',
  GEN: 'Outfield Player',
};

/**
 * "MID" and "AM" share one name, so a group cannot be recovered from its name.
 */
export const HANDBALL_ROLE_NAMES: Readonly<Record<PositionGroup, string>> = {
  GK: 'Goalkeeper',
  DEF: 'Centre Back',
  FB: 'Back',
  MID: 'Backcourt',
  AM: 'Backcourt',
  WIN: 'Wing',
  FWD: 'Pivot',
  GEN: 'Court player',
};

/** The roles of the four-pillar rating, which knows football only. */
export const PILLAR_ROLES: Readonly<Record<PositionGroup, InBothLanguages>> = {
  GK: { en: 'Goalkeeper', ar: 'حارس مرمى' },
  DEF: { en: 'Centre Back', ar: 'قلب دفاع' },
  FB: { en: 'Full Back / Wing Back', ar: 'ظهير / جناح دفاع' },
  MID: { en: 'Central Midfielder', ar: 'وسط ملعب' },
  AM: { en: 'Attacking Midfielder', ar: 'صانع ألعاب' },
  WIN: { en: 'Winger', ar: 'جناح' },
  FWD: { en: 'Striker', ar: 'مهاجم' },
  GEN: { en: 'Outfield Player', ar: 'لاعب ميدان' },
};

/** As the rating by position calls its groups. */
export const FOOTBALL_POSITION_GROUP_LABELS: Readonly<Record<PositionGroup, InBothLanguages>> = {
  GK: { en: 'Goalkeeper', ar: 'حارس المرمى' },
  DEF: { en: 'Centre Back', ar: 'قلب الدفاع' },
  FB: { en: 'Full / Wing Back', ar: 'الظهير' },
  MID: { en: 'Central / Defensive Midfielder', ar: 'لاعب الارتكاز' },
  AM: { en: 'Attacking Midfielder', ar: 'صانع الألعاب' },
  WIN: { en: 'Winger', ar: 'الجناح' },
  FWD: { en: 'Striker', ar: 'المهاجم' },
  GEN: { en: 'Outfield Player', ar: 'لاعب' },
};

/**
 * The English names repeat those of HANDBALL_ROLE_NAMES, so reword both together. The Arabic ones
 * do tell "MID" from "AM".
 */
export const HANDBALL_POSITION_GROUP_LABELS: Readonly<Record<PositionGroup, InBothLanguages>> = {
  GK: { en: 'Goalkeeper', ar: 'حارس' },
  DEF: { en: 'Centre Back', ar: 'وسط' },
  FB: { en: 'Back', ar: 'ظهير' },
  MID: { en: 'Backcourt', ar: 'ظهير وسط' },
  AM: { en: 'Backcourt', ar: 'ظهير' },
  WIN: { en: 'Wing', ar: 'جناح' },
  FWD: { en: 'Pivot', ar: 'دائرة' },
  GEN: { en: 'Court player', ar: 'لاعب ملعب' },
};

type Weights<Fourth extends string> = Record<'technical' | 'tactical' | 'physical' | Fourth, number>;

/**
 * Both ratings use the same numbers for the seven known groups; they differ in the name of the
 * fourth pillar and in the weights for "GEN", passed as general. Changing a number below therefore
 * changes both ratings.
 */
const weighted = <Fourth extends string>(
  fourth: Fourth,
  general: readonly [number, number, number, number],
): Readonly<Record<PositionGroup, Weights<Fourth>>> => {
  // The cast is needed because TypeScript widens a computed key of a generic type and loses the
  // name of the fourth pillar.
  const of = (technical: number, tactical: number, physical: number, last: number) =>
    ({ technical, tactical, physical, [fourth]: last }) as Weights<Fourth>;
  // Nothing checks the sums at run time. Keep them at 1 when editing, as for "MID": 0.3 + 0.4 +
  // 0.15 + 0.15.
  return {
    GK: of(0.3, 0.25, 0.15, 0.3),
    DEF: of(0.2, 0.3, 0.3, 0.2),
    FB: of(0.25, 0.25, 0.3, 0.2),
    MID: of(0.3, 0.4, 0.15, 0.15),
    AM: of(0.4, 0.3, 0.1, 0.2),
    WIN: of(0.4, 0.2, 0.25, 0.15),
    FWD: of(0.4, 0.15, 0.2, 0.25),
    GEN: of(...general),
  };
};

/** What each pillar counts for a player of the group; the weights of a group add up to 1. */
export const FAIR_RATING_WEIGHTS = weighted('mental', [0.35, 0.3, 0.15, 0.2]);
export const PILLAR_WEIGHTS = weighted('psychological', [0.3, 0.3, 0.2, 0.2]);
