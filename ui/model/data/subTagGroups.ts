/** Sub-tag categories with their values, in the order in which they are offered. */
export type SubTagLists = Readonly<Record<string, readonly string[]>>;

/**
 * Used for passes, crosses, shots and clearances alike, so a value added here is offered by all of
 * them. Handball shots and goals spell out Right and Left for themselves, since they take no
 * Header or Other.
 */
const BODY_PARTS = ['Right', 'Left', 'Header', 'Other'];
/**
 * Serves the four pass types and crosses. A cross saved by the goalkeeper has a shorter list of
 * its own, without Goal Kick and Kick Off.
 */
const SET_SITUATIONS = ['Open Play', 'Free Kick', 'Throw-in', 'Corner', 'Goal Kick', 'Kick Off'];
/**
 * The one list that both tables use: a change made for football passes reaches "hb-pass" as well.
 * Crosses offer Assist under Outcome instead, so the same word can stand in two categories.
 */
const PASS_QUALITIES = ['Assist', 'Key Pass', 'Progressive', 'Line-Breaking'];
/**
 * Ground, aerial and plain duels share these four with tackles, which keeps their outcomes
 * comparable. "fifty-fifty" knows just Won and Lost.
 */
const DUEL_OUTCOMES = ['Won', 'Success in Play', 'Lost in Play', 'Lost Out'];
/**
 * The shot, the save and the conceded goal take the same list, so both sides of one attempt can be
 * described in the same words. Unlike the situations of a pass it has Penalty, and no Throw-in.
 */
const SHOT_SITUATIONS = ['Open Play', 'Free Kick', 'Corner', 'Penalty'];
/**
 * For shots from play and for the goalkeeper's side of them. The two 7m types write out the first
 * three values themselves, so a new type added here does not reach them.
 */
const SHOT_TYPES = ['Jump', 'Hip', 'Standing', 'Extended', 'In-flight', 'No-look', 'Long-range', 'Spin'];
/**
 * Mixes distances with ways of attack, and 7m is one value among them. "7m" and "Fast Break" also
 * occur under Situation, so a value tells its meaning only together with its category.
 */
const COURT_ZONES = ['6m', '9m', 'Wing', 'Pivot', 'Breakthrough', 'Fast Break', '7m'];
/**
 * Lob and Bounce are also values of Type for handball passes; here they describe the flight of a
 * shot, in all six types that have this category.
 */
const TRAJECTORIES = ['Straight', 'Lob', 'Bounce', 'Curve'];
/**
 * The levels are text, as SubTagLists demands: compare with '1', not with the number 1. Empty Goal
 * stands beside them as a fourth choice, so the list cannot be read as numbers throughout.
 */
const PRESSURE_LEVELS = ['1', '2', '3', 'Empty Goal'];
/**
 * Goes wherever the pressure levels go: "hb-shot", "hb-goal", "hb-7m", "hb-save" and
 * "hb-gk-conceded". "hb-gk-7m-save" has neither.
 */
const NUMERICAL = ['Even', 'Shorthanded', 'Power Play'];

/** The newer vocabulary of the individual boards; the event types carry an older one of their own. */
export const FOOTBALL_SUB_TAG_GROUPS: Readonly<Record<string, SubTagLists>> = {
  'ground-pass': {
    Outcome: ['Complete', 'Incomplete'],
    'Body part': BODY_PARTS,
    Situation: SET_SITUATIONS,
    Quality: PASS_QUALITIES,
  },
  'low-pass': {
    Outcome: ['Complete', 'Incomplete'],
    'Body part': BODY_PARTS,
    Situation: SET_SITUATIONS,
    Quality: PASS_QUALITIES,
  },
  'high-pass': {
    Outcome: ['Complete', 'Incomplete'],
    'Body part': BODY_PARTS,
    Situation: SET_SITUATIONS,
    Quality: PASS_QUALITIES,
    Height: ['Ground', 'Low', 'High'],
  },
  pass: {
    Outcome: ['Complete', 'Incomplete'],
    'Body part': BODY_PARTS,
    Situation: SET_SITUATIONS,
    Quality: PASS_QUALITIES,
    Height: ['Ground', 'Low', 'High'],
  },
  cross: {
    Outcome: ['Complete', 'Incomplete', 'Assist'],
    'Body part': BODY_PARTS,
    Situation: SET_SITUATIONS,
  },
  dribble: {
    Outcome: ['Successful', 'Unsuccessful'],
  },
  carry: {
    Outcome: ['Progressive', 'Retained', 'Lost'],
  },
  tackle: {
    Outcome: DUEL_OUTCOMES,
  },
  shot: {
    Outcome: ['Goal', 'On Target', 'Off Target', 'Blocked', 'Woodwork'],
    'Body part': BODY_PARTS,
    Situation: SHOT_SITUATIONS,
  },
  'foul-conceded': {
    Card: ['Yellow', 'Red'],
  },
  offside: {
    Outcome: ['Offside'],
  },
  miscontrol: {
    Outcome: ['Lost Possession'],
  },
  dispossessed: {
    Outcome: ['Lost Possession'],
  },
  pressure: {
    Outcome: ['Forced Turnover', 'Delayed', 'Beaten'],
  },
  'ball-recovery': {
    Outcome: ['Successful', 'Failed'],
    Context: ['Offensive Recovery', 'Defensive Recovery', 'Transition Recovery'],
    Zone: ['Defensive Third', 'Middle Third', 'Attacking Third'],
  },
  interception: {
    Outcome: ['Won', 'Success in Play', 'Lost In Play', 'Lost Out'],
  },
  clearance: {
    Outcome: ['Successful', 'Failed'],
    'Body part': BODY_PARTS,
  },
  duel: {
    Outcome: DUEL_OUTCOMES,
  },
  'duel-ground': {
    Outcome: DUEL_OUTCOMES,
  },
  'aerial-duel': {
    Outcome: DUEL_OUTCOMES,
  },
  block: {
    Outcome: ['Deflection', 'Normal', 'Save Block'],
  },
  'fifty-fifty': {
    Outcome: ['Won', 'Lost'],
  },
  'dribbled-past': {
    Outcome: ['Beaten'],
  },
  'foul-committed': {
    Card: ['Yellow', 'Red'],
  },
  'gk-saved-shot': {
    Outcome: ['Saved', 'Parried', 'Caught'],
    Situation: SHOT_SITUATIONS,
  },
  'gk-cross-saved': {
    Outcome: ['Claimed', 'Punched', 'Dropped'],
    Situation: ['Open Play', 'Free Kick', 'Throw-in', 'Corner'],
  },
  'gk-sweeper': {
    Outcome: ['Won', 'Lost'],
  },
  'gk-smother': {
    Outcome: ['Won', 'Lost'],
  },
  'gk-conceded-goal': {
    Situation: SHOT_SITUATIONS,
  },
  'gk-prevented-own-goal': {
    Outcome: ['Prevented'],
  },
};

/**
 * The keys share none with the football table, so both can be merged without one entry replacing
 * another. Categories keep the order written here because their names are not whole numbers, which
 * JavaScript would move to the front. "hb-goal" has no Outcome, as its type already says it, while
 * "hb-shot" can end in Goal. A type without an entry gives undefined.
 */
export const HANDBALL_SUB_TAG_GROUPS: Readonly<Record<string, SubTagLists>> = {
  'hb-shot': {
    Outcome: ['Goal', 'On Target', 'Saved', 'Blocked', 'Post', 'Out', '6m Violation'],
    'Shot Type': SHOT_TYPES,
    Zone: COURT_ZONES,
    Trajectory: TRAJECTORIES,
    Pressure: PRESSURE_LEVELS,
    Numerical: NUMERICAL,
    'Body part': ['Right', 'Left'],
  },
  'hb-goal': {
    'Shot Type': SHOT_TYPES,
    Zone: COURT_ZONES,
    Trajectory: TRAJECTORIES,
    Pressure: PRESSURE_LEVELS,
    Numerical: NUMERICAL,
    'Body part': ['Right', 'Left'],
  },
  'hb-7m': {
    Outcome: ['Goal', 'Saved', 'Post', 'Out'],
    'Shot Type': ['Jump', 'Hip', 'Standing'],
    Trajectory: TRAJECTORIES,
    Pressure: PRESSURE_LEVELS,
    Numerical: NUMERICAL,
  },
  'hb-pass': {
    Outcome: ['Complete', 'Incomplete'],
    Type: ['Direct', 'Bounce', 'Lob'],
    Situation: ['Positional', 'Fast Break', '7m', 'Empty Goal'],
    Quality: PASS_QUALITIES,
  },
  'hb-assist': {
    Outcome: ['Complete', 'Incomplete'],
    Type: ['Direct', 'Bounce', 'Lob'],
    Situation: ['Positional', 'Fast Break', '7m'],
  },
  'hb-breakthrough': {
    Outcome: ['Won', 'Lost'],
  },
  'hb-fast-break': {
    Outcome: ['Goal', 'Shot', 'Turnover', 'Stopped'],
  },
  'hb-turnover': {
    Outcome: ['Lost Possession', 'Offensive Foul', 'Steal'],
  },
  'hb-offensive-foul': {
    Card: ['Yellow', 'Red', '2min'],
  },
  'hb-pick-roll': {
    Outcome: ['Won', 'Lost'],
  },
  'hb-steal': {
    Outcome: ['Won', 'Lost'],
    Zone: COURT_ZONES,
  },
  'hb-block': {
    Outcome: ['Won', 'Deflection', 'Lost'],
    Zone: COURT_ZONES,
  },
  'hb-tackle': {
    Outcome: ['Won', 'Lost'],
  },
  'hb-interception': {
    Outcome: ['Won', 'Lost'],
  },
  'hb-neutralization': {
    Outcome: ['Won', 'Lost'],
  },
  'hb-foul': {
    Card: ['Yellow', 'Red', '2min'],
  },
  'hb-2min': {
    Card: ['2min'],
  },
  'hb-yellow': {
    Card: ['Yellow'],
  },
  'hb-red': {
    Card: ['Red'],
  },
  'hb-save': {
    Outcome: ['Save', 'Rebound', 'Goal'],
    'Shot Type': SHOT_TYPES,
    Zone: COURT_ZONES,
    Trajectory: TRAJECTORIES,
    Pressure: PRESSURE_LEVELS,
    Numerical: NUMERICAL,
  },
  'hb-gk-conceded': {
    Situation: ['Open Play', '7m', 'Fast Break', 'Empty Goal'],
    'Shot Type': SHOT_TYPES,
    Zone: COURT_ZONES,
    Trajectory: TRAJECTORIES,
    Pressure: PRESSURE_LEVELS,
    Numerical: NUMERICAL,
  },
  'hb-gk-7m-save': {
    Outcome: ['Save', 'Goal', 'Post'],
    'Shot Type': ['Jump', 'Hip', 'Standing'],
    Trajectory: TRAJECTORIES,
  },
  'hb-gk-sweeper': {
    Outcome: ['Won', 'Lost'],
  },
};
