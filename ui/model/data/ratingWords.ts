// Sub-tag values that judge an action for a rating, matched exactly.
export const FAIR_POSITIVE_OUTCOMES: ReadonlySet<string> = new Set([
  'Complete',
  'Goal',
  'On Target',
  'Won',
  'Success in Play',
  'Successful',
  'Assist',
  'Regain',
  'Received',
  'Created Space',
  'Clean Recovery',
  'Offensive Recovery',
  'Deflection',
  'Save Block',
  'Key Pass',
  'Save',
  'Rebound',
  'Progressive',
  'Retained',
  'Forced Turnover',
]);

/**
 * Because matching is exact, both "Lost in Play" and "Lost In Play" are listed. No word may stand
 * in the positive set as well; "Save" is there and "Saved" is here.
 */
export const FAIR_NEGATIVE_OUTCOMES: ReadonlySet<string> = new Set([
  'Incomplete',
  'Lost',
  'Lost in Play',
  'Lost In Play',
  'Lost Out',
  'Beaten',
  'No Regain',
  'Foul',
  'Off Target',
  'Blocked',
  'Saved',
  'Bad Touch',
  'Not Received',
  'Recovery Failure',
  'Over Run',
  'Offside',
  'Lost Possession',
  'Failure',
  'Woodwork',
  'Unsuccessful',
  'Failed',
]);

/**
 * Builds a new set and leaves the source untouched. A word that the source does not contain is
 * ignored silently, so a misspelt exclusion has no effect.
 */
const without = (words: ReadonlySet<string>, ...others: string[]): ReadonlySet<string> =>
  new Set([...words].filter((word) => !others.includes(word)));

/** The four-pillar rating takes some of them for neither. */
export const PILLAR_POSITIVE_OUTCOMES = without(
  FAIR_POSITIVE_OUTCOMES,
  'Offensive Recovery',
  'Deflection',
  'Save Block',
  'Key Pass',
  'Save',
  'Rebound',
);
/**
 * Leaves 18 of the 21 words. Only the exact words go: "Failure" is dropped, while "Recovery
 * Failure" and "Failed" still count as negative.
 */
export const PILLAR_NEGATIVE_OUTCOMES = without(
  FAIR_NEGATIVE_OUTCOMES,
  'Lost Possession',
  'Failure',
  'Woodwork',
);

/**
 * The three FAIR type sets are not exclusive: 'carry' stands in all of them, and 'pass' is both
 * technical and tactical. Code that stops at the first matching set would lose the other pillars.
 */
export const FAIR_TECHNICAL_TYPES: ReadonlySet<string> = new Set([
  'pass',
  'ground-pass',
  'low-pass',
  'high-pass',
  'shot',
  'dribble',
  'cross',
  'carry',
  'touch-in-box',
  'won-foul',
  'foul-conceded',
  'offside',
  'miscontrol',
  'dispossessed',
  'goal-for',
  'hb-pass',
  'hb-shot',
  'hb-goal',
  'hb-assist',
  'hb-breakthrough',
  'hb-fast-break',
  'hb-7m',
  'hb-turnover',
  'hb-pick-roll',
]);

/**
 * Ten of these thirteen types are technical as well; 'off-ball-run', 'pressure' and 'ind-press'
 * are not.
 */
export const FAIR_TACTICAL_TYPES: ReadonlySet<string> = new Set([
  'off-ball-run',
  'pressure',
  'ind-press',
  'carry',
  'cross',
  'pass',
  'ground-pass',
  'low-pass',
  'high-pass',
  'hb-pass',
  'hb-assist',
  'hb-fast-break',
  'hb-pick-roll',
]);

/**
 * Pressing counts here and as tactical, 'hb-breakthrough' here and as technical.
 */
export const FAIR_PHYSICAL_TYPES: ReadonlySet<string> = new Set([
  'aerial-duel',
  'tackle',
  'duel',
  'duel-ground',
  'fifty-fifty',
  'pressure',
  'ind-press',
  'second-ball',
  'ball-recovery',
  'carry',
  'dribbled-past',
  'hb-steal',
  'hb-block',
  'hb-tackle',
  'hb-breakthrough',
  'hb-interception',
  'hb-neutralization',
]);

/**
 * Holds no handball types, and adds two goalkeeper types that the FAIR sets do not name.
 */
export const PILLAR_TECHNICAL_TYPES: ReadonlySet<string> = new Set([
  'pass',
  'shot',
  'dribble',
  'carry',
  'cross',
  'touch-in-box',
  'gk-primary',
  'gk-additional',
]);

/**
 * Takes in 'interception', 'block' and 'clearance', which none of the FAIR sets lists. Passes,
 * carries and crosses are in the technical set too.
 */
export const PILLAR_TACTICAL_TYPES: ReadonlySet<string> = new Set([
  'off-ball-run',
  'pressure',
  'ind-press',
  'interception',
  'block',
  'clearance',
  'pass',
  'carry',
  'cross',
]);

/**
 * A narrower choice than the positive outcomes: "Assist" or "Progressive" does not win a duel.
 * "Offensive Recovery" does, although the four-pillar rating leaves it out of its positive words.
 */
export const DUEL_WON_VALUES: ReadonlySet<string> = new Set([
  'Won',
  'Complete',
  'Successful',
  'Success in Play',
  'Regain',
  'Goal',
  'Offensive Recovery',
]);

/**
 * These words are all negative outcomes of the fair rating too, but not the reverse: "Foul" and
 * "Failed" are missing here. A value in neither duel set marks the duel as neither won nor lost.
 */
export const DUEL_LOST_VALUES: ReadonlySet<string> = new Set([
  'Lost',
  'Incomplete',
  'Unsuccessful',
  'Beaten',
  'No Regain',
  'Lost in Play',
  'Lost Out',
  'Lost In Play',
  'Lost Possession',
  'Failure',
]);

/** How much an event says about who is on top. */
export const MOMENTUM_WEIGHT_ROWS: [weight: number, types: string[]][] = [
  [6, ['goal-for', 'goal-against', 'gk-conceded-goal', 'hb-goal', 'hb-gk-conceded']],
  [3.5, ['shot']],
  [3, ['chance-creation', 'opp-chance']],
  [2.5, ['touch-in-box', 'gk-saved-shot', 'gk-prevented-own-goal']],
  [2, ['cross']],
  [1.8, ['dribble']],
  [1.6, ['gk-cross-saved']],
  [1.5, ['carry', 'ball-won', 'gk-smother']],
  [1.4, ['attack']],
  [1.3, ['ball-recovery', 'gk-sweeper']],
  [1.2, ['possession', 'build-up', 'tackle', 'interception', 'duel', 'duel-ground']],
  [1.1, ['pressure', 'ind-press']],
  [
    1,
    [
      'pass',
      'ground-pass',
      'low-pass',
      'high-pass',
      'won-foul',
      'foul-conceded',
      'aerial-duel',
      'fifty-fifty',
    ],
  ],
  [0.9, ['defending', 'opp-attack']],
  [0.8, ['ball-loss', 'miscontrol', 'dispossessed', 'ball-lost', 'block']],
  [0.7, ['clearance']],
  [0.6, ['foul-committed']],
  [0.5, ['offside']],
];
