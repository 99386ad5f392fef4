/*
 * Defines which football events a match report counts in each section, and which event types get a
 * column in the matrices of attacking and defending actions. Sections with several event types
 * take them from the shared sets, narrowed to football, while those with a single type spell it
 * out. The matrix columns start from the types of a whole category, drop a few and put the rest in
 * a chosen order. All of it is computed once, when the module loads.
 */
import type { InBothLanguages } from '../../core/texts/lang';
import {
  FOUL_WON_TYPES,
  inOrder,
  ofSport,
  PASS_TYPES,
  PRESSURE_TYPES,
  SHOT_TYPES,
  TACKLE_TYPES,
  typesIn,
  without,
} from './eventTypeSets';

/** What the second number of a player's line counts; "none" stands for the actions that succeeded. */
type SecondaryCount = 'on_target' | 'opp_half' | 'none';

/**
 * One section of the report: which events belong to it and which second number stands beside their
 * total.
 */
export interface CategorySpec {
  /**
   * Identifies the section, not an event type: 'aerial' covers 'aerial-duel', and 'recovery'
   * covers 'ball-recovery'. Keys must stay distinct.
   */
  key: string;
  label: InBothLanguages;
  /**
   * An event type may stand in more than one section, as nothing here enforces separate lists.
   */
  eventTypes: readonly string[];
  /**
   * Shots use 'on_target' and ball recoveries 'opp_half'; the other sections use 'none'.
   */
  secondary: SecondaryCount;
  /**
   * Names both numbers in one text, total first, as in "Dribbles / Successful". Interceptions,
   * clearances and blocks leave it out, so a reader of this field must cope with undefined.
   */
  secondaryLabel?: InBothLanguages;
}

/** The sections of a match report, in their order. */
export const MATCH_REPORT_CATEGORIES: readonly CategorySpec[] = [
  {
    key: 'shots',
    label: { en: 'Shots', ar: 'التسديدات' },
    eventTypes: ofSport('football', SHOT_TYPES),
    secondary: 'on_target',
    secondaryLabel: { en: 'Shots / on target', ar: 'تسديدات / على المرمى' },
  },
  {
    key: 'fouls-won',
    label: { en: 'Fouls Won', ar: 'الأخطاء المكتسبة' },
    eventTypes: ofSport('football', FOUL_WON_TYPES),
    secondary: 'none',
    secondaryLabel: { en: 'Fouls Won', ar: 'أخطاء مكتسبة' },
  },
  {
    key: 'fouls-committed',
    label: { en: 'Fouls Committed', ar: 'الأخطاء المرتكبة' },
    eventTypes: ['foul-committed'],
    secondary: 'none',
    secondaryLabel: { en: 'Fouls Committed', ar: 'أخطاء مرتكبة' },
  },
  {
    key: 'dribbles',
    label: { en: 'Dribbles', ar: 'المراوغات' },
    eventTypes: ['dribble'],
    secondary: 'none',
    secondaryLabel: { en: 'Dribbles / Successful', ar: 'مراوغات / ناجحة' },
  },
  {
    key: 'tackles',
    label: { en: 'Tackles', ar: 'التدخلات' },
    eventTypes: ofSport('football', TACKLE_TYPES),
    secondary: 'none',
    secondaryLabel: { en: 'Tackles / Successful', ar: 'تدخلات / ناجحة' },
  },
  {
    key: 'aerial',
    label: { en: 'Air Challenges', ar: 'الالتحامات الهوائية' },
    eventTypes: ['aerial-duel'],
    secondary: 'none',
    secondaryLabel: { en: 'Air Challenges / Won', ar: 'التحامات / مكتسبة' },
  },
  {
    key: 'recovery',
    label: { en: 'Ball Recovery', ar: 'استعادة الكرة' },
    eventTypes: ['ball-recovery'],
    secondary: 'opp_half',
    secondaryLabel: { en: 'Ball Recovery / In Opp Half', ar: 'استعادة / نصف الخصم' },
  },
  {
    key: 'pressure',
    label: { en: 'Pressure', ar: 'الضغط' },
    eventTypes: ofSport('football', PRESSURE_TYPES),
    secondary: 'none',
    secondaryLabel: { en: 'Pressure', ar: 'ضغط' },
  },
  {
    key: 'interception',
    label: { en: 'Interceptions', ar: 'الاعتراضات' },
    eventTypes: ['interception'],
    secondary: 'none',
  },
  {
    key: 'clearance',
    label: { en: 'Clearances', ar: 'التشتيت' },
    eventTypes: ['clearance'],
    secondary: 'none',
  },
  { key: 'block', label: { en: 'Blocks', ar: 'التصديات' }, eventTypes: ['block'], secondary: 'none' },
  {
    key: 'pass',
    label: { en: 'Passes', ar: 'التمريرات' },
    eventTypes: ofSport('football', PASS_TYPES),
    secondary: 'none',
    secondaryLabel: { en: 'Passes / Accurate', ar: 'تمريرات / صحيحة' },
  },
];

// The columns of a player's actions where the team's board does not name them. As ten have room, some types have none.

export const ATTACK_MATRIX_TYPES = inOrder(
  [
    'shot',
    'goal-for',
    'pass',
    'ground-pass',
    'low-pass',
    'high-pass',
    'cross',
    'dribble',
    'won-foul',
    'foul-conceded',
    'ball-loss',
    'miscontrol',
    'dispossessed',
    'offside',
    'carry',
    'hb-shot',
    'hb-goal',
    'hb-pass',
    'hb-assist',
    'hb-breakthrough',
    'hb-fast-break',
    'hb-7m',
    'hb-turnover',
    'hb-pick-roll',
  ],
  without(typesIn('attacking'), ['off-ball-run', 'touch-in-box', 'hb-offensive-foul']),
);

/**
 * The first list gives the order, football types before those of handball, and the second argument
 * gives the types to be ordered. The five types taken out there are missing from the first list as
 * well, so giving one of them a column means editing both places.
 */
export const DEFENCE_MATRIX_TYPES = inOrder(
  [
    'tackle',
    'duel',
    'duel-ground',
    'interception',
    'aerial-duel',
    'ball-recovery',
    'block',
    'foul-committed',
    'pressure',
    'ind-press',
    'clearance',
    'dribbled-past',
    'fifty-fifty',
    'hb-steal',
    'hb-block',
    'hb-tackle',
    'hb-interception',
    'hb-neutralization',
    'hb-foul',
    'hb-2min',
  ],
  without(typesIn('defending'), ['second-ball', 'goal-against', 'def-error', 'hb-yellow', 'hb-red']),
);
