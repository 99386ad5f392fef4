// The side of the game on which an event type is played, for buttons whose group does not say it.

const FOOTBALL_DEFENCE_TYPES = [
  'tackle',
  'aerial-duel',
  'duel',
  'duel-ground',
  'interception',
  'clearance',
  'block',
  'ball-recovery',
  'second-ball',
  'pressure',
  'foul-committed',
  'dribbled-past',
  'goal-against',
  'def-error',
  'fifty-fifty',
];

/** Boards of single players sort by football's types. Those of goalkeepers they know by name. */
export const QUICK_ATTACK_TYPES: readonly string[] = [
  'pass',
  'ground-pass',
  'low-pass',
  'high-pass',
  'shot',
  'dribble',
  'carry',
  'cross',
  'off-ball-run',
  'touch-in-box',
  'won-foul',
  'foul-conceded',
  'ball-loss',
  'miscontrol',
  'dispossessed',
  'goal-for',
  'offside',
];

export const QUICK_DEFENCE_TYPES: readonly string[] = [...FOOTBALL_DEFENCE_TYPES, 'ind-press'];

/** Reports know both sports. What is neither defence nor goalkeeping is attack to them, "ind-press" too. */
export const REPORT_DEFENCE_TYPES: readonly string[] = [
  ...FOOTBALL_DEFENCE_TYPES,
  'hb-steal',
  'hb-block',
  'hb-tackle',
  'hb-interception',
  'hb-neutralization',
  'hb-foul',
  'hb-2min',
  'hb-yellow',
  'hb-red',
  'hb-timeout',
];

export const REPORT_GK_TYPES: readonly string[] = [
  'gk-primary',
  'gk-additional',
  'gk-saved-shot',
  'gk-cross-saved',
  'gk-sweeper',
  'gk-smother',
  'gk-conceded-goal',
  'gk-prevented-own-goal',
  'hb-save',
  'hb-gk-conceded',
  'hb-gk-7m-save',
  'hb-gk-sweeper',
];
