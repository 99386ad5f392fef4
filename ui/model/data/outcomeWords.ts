import { BOARD_WORD_AR, SUB_TAG_AR, UI_LABEL_AR } from './labelsArabic';

/** Sub-tag values that judge an event, matched exactly: "Save" is a success, "Saved" a failure. */
export const SUCCESS_WORDS: ReadonlySet<string> = new Set([
  'Success',
  'Successful',
  'Complete',
  'Won',
  'Goal',
  'On Target',
  'Excellent',
  'High',
  'Good',
  'Success in Play',
  'Accurate',
  'Won Foul',
  'Regain',
  'Assist',
  'Offensive Recovery',
  'Key Pass',
  'Deflection',
  'Save Block',
  'Save',
  'Rebound',
]);

export const FAIL_WORDS: ReadonlySet<string> = new Set([
  'Unsuccess',
  'Fail',
  'Unsuccessful',
  'Incomplete',
  'Lost',
  'Off Target',
  'Blocked',
  'Saved',
  'Poor',
  'Low',
  'Lost in Play',
  'Lost In Play',
  'Lost Out',
  'Out',
  'Offside',
  'Over Run',
  'Beaten',
  'No Regain',
  'Cleared',
  'Lost Possession',
  'Failure',
  'Woodwork',
  'Post',
  '6m Violation',
  'Stopped',
  'Turnover',
]);

/** What judges an event as its "Outcome" only: a "Progressive" pass of the category "Quality" can still have failed. */
export const JUDGED_BY_OUTCOME: ReadonlyMap<string, 'success' | 'fail'> = new Map([
  ['Progressive', 'success'],
  ['Retained', 'success'],
  ['Forced Turnover', 'success'],
  ['Parried', 'success'],
  ['Caught', 'success'],
  ['Claimed', 'success'],
  ['Punched', 'success'],
  ['Prevented', 'success'],
  ['Dropped', 'fail'],
  ['Failed', 'fail'],
]);

/**
 * Categories (in lower case) that describe an action and never judge it. What scouts think of a decision, its execution and
 * its impact has figures of its own: a completed pass of low impact is still complete.
 */
export const DESCRIPTIVE_CATEGORIES: ReadonlySet<string> = new Set([
  'height',
  'body part',
  'situation',
  'card',
  'shot type',
  'trajectory',
  'pressure',
  'numerical',
  'zone',
  'technique',
  'type',
  'decision',
  'execution',
  'impact',
]);

const JUDGING_WORDS: ReadonlySet<string> = new Set(
  [...SUCCESS_WORDS, ...FAIL_WORDS, ...JUDGED_BY_OUTCOME.keys(), ...DESCRIPTIVE_CATEGORIES, 'outcome'].map(
    (word) => word.toLowerCase(),
  ),
);

/** All these words by the Arabic that boards show for them: who makes buttons of his own types it as their answers. */
export const JUDGING_WORD_BY_ARABIC: ReadonlyMap<string, string> = new Map(
  [...SUB_TAG_AR, ...BOARD_WORD_AR, ...UI_LABEL_AR]
    .filter(([english]) => JUDGING_WORDS.has(english.toLowerCase()))
    .map(([english, arabic]) => [arabic, english] as const)
    // Of words that read alike the first one counts.
    .reverse(),
);

export type ShotOutcome = 'Goal' | 'On Target' | 'Off Target' | 'Blocked' | 'Saved';

/** By the value in lower case with "_" and "-" read as spaces. */
export const SHOT_OUTCOME_BY_WORD: ReadonlyMap<string, ShotOutcome> = new Map<string, ShotOutcome>([
  ['goal', 'Goal'],
  ['on target', 'On Target'],
  ['ontarget', 'On Target'],
  ['off target', 'Off Target'],
  ['offtarget', 'Off Target'],
  ['blocked', 'Blocked'],
  ['saved', 'Saved'],
  ['save', 'Saved'],
  ['post', 'Off Target'],
  ['woodwork', 'Off Target'],
  ['out', 'Off Target'],
  ['6m violation', 'Off Target'],
  ['6m', 'Off Target'],
]);
