/*
 * Holds the fixed content of the handball boards: the groups, the buttons for single actions, the
 * buttons for match phases with their sub-tags, and a shorter row list for live use. Everything is
 * constant data read by position, so the order of the fields in a tuple is part of its contract.
 * Ids and event types tie the tables together as plain strings, and the compiler does not notice
 * when one side of such a pair is renamed.
 */
import type { SubTagGroup, TagGroup } from '../tagPanel';
import type { IndividualRow } from './footballBoards';

/**
 * Groups built here start expanded, because collapsed is fixed to false.
 */
const group = (id: string, name: string, color: string): TagGroup => ({ id, name, color, collapsed: false });

export const HANDBALL_INDIVIDUAL_GROUPS: readonly TagGroup[] = [
  group('grp-hb-attack', 'Attack', '#10b981'),
  group('grp-hb-defense', 'Defence', '#6366f1'),
  group('grp-hb-gk', 'Goalkeeper', '#3b82f6'),
];

/**
 * The part after "grp-hb-ph-" matches the group field of the phase rows: a row with 'trans'
 * corresponds to 'grp-hb-ph-trans'. Rename both sides together.
 */
export const HANDBALL_PHASES_GROUPS: readonly TagGroup[] = [
  group('grp-hb-ph-defense', 'Defence', '#6366f1'),
  group('grp-hb-ph-trans', 'Defence → Attack', '#06b6d4'),
  group('grp-hb-ph-org-attack', 'Organized Attack', '#10b981'),
  group('grp-hb-ph-att-def', 'Attack → Defence', '#f43f5e'),
  group('grp-hb-ph-other', 'Other', '#64748b'),
];

/**
 * Id, label and colour, then optional settings. Pass and assist take a double location and require
 * a receiver, shots, goals and goalkeeper saves require the goal mouth, and a timeout has no
 * location. These rows name no group, unlike the phase rows.
 */
export const HANDBALL_INDIVIDUAL_ROWS: IndividualRow[] = [
  ['hb-pass', 'Pass', '#10b981', { locationMode: 'double', requiresReceiver: true }],
  ['hb-shot', 'Shot', '#ef4444', { requiresGoalMouth: true }],
  ['hb-breakthrough', 'Breakthrough', '#f59e0b'],
  ['hb-fast-break', 'Fast Break', '#06b6d4'],
  ['hb-7m', '7m Throw', '#f97316', { requiresGoalMouth: true }],
  ['hb-assist', 'Assist', '#22c55e', { locationMode: 'double', requiresReceiver: true }],
  ['hb-turnover', 'Turnover', '#a16207'],
  ['hb-offensive-foul', 'Offensive Foul', '#84cc16'],
  ['hb-pick-roll', 'Pick & Roll', '#14b8a6'],
  ['hb-goal', 'Goal', '#16a34a', { requiresGoalMouth: true }],
  ['hb-steal', 'Steal', '#14b8a6'],
  ['hb-block', 'Block', '#0891b2'],
  ['hb-tackle', 'Tackle', '#6366f1'],
  ['hb-interception', 'Interception', '#a855f7'],
  ['hb-neutralization', 'Neutralization', '#8b5cf6'],
  ['hb-foul', 'Foul', '#e11d48'],
  ['hb-2min', '2min', '#f97316'],
  ['hb-yellow', 'Yellow Card', '#eab308'],
  ['hb-red', 'Red Card', '#dc2626'],
  ['hb-timeout', 'Timeout', '#64748b', { locationMode: 'none' }],
  ['hb-save', 'GK Saved Shot', '#1d4ed8', { requiresGoalMouth: true }],
  ['hb-gk-conceded', 'GK Conceded Goal', '#991b1b', { requiresGoalMouth: true }],
  ['hb-gk-7m-save', 'GK 7m Save', '#2563eb', { requiresGoalMouth: true }],
  ['hb-gk-sweeper', 'GK Sweeper', '#3b82f6'],
];

/**
 * Button id and event type are separate strings and neither can be derived from the other:
 * 'hb-ph-fast-return' records 'hb-phase-attack-to-defence'. The sub-tags below are keyed by the
 * button id, so looking them up by event type finds nothing.
 */
export const HANDBALL_PHASES_ROWS: [
  id: string,
  label: string,
  eventType: string,
  group: 'defense' | 'trans' | 'org-attack' | 'att-def' | 'other',
  color: string,
][] = [
  ['hb-ph-6-0', '6-0', 'hb-phase-6-0-defence', 'defense', '#6366f1'],
  ['hb-ph-5-1', '5-1', 'hb-phase-5-1-defence', 'defense', '#4f46e5'],
  ['hb-ph-high', 'High Press', 'hb-phase-high-press', 'defense', '#db2777'],
  ['hb-ph-fast-break', 'Fast Break', 'hb-phase-fast-break', 'trans', '#06b6d4'],
  ['hb-ph-outside-9m', 'Outside 9m', 'hb-phase-outside-9m', 'org-attack', '#059669'],
  ['hb-ph-outside-6m', 'Outside 6m', 'hb-phase-outside-6m', 'org-attack', '#10b981'],
  ['hb-ph-breakthrough', 'Breakthrough', 'hb-phase-breakthrough', 'org-attack', '#f59e0b'],
  ['hb-ph-7m', '7m Throw', 'hb-phase-7m-throw', 'org-attack', '#f97316'],
  ['hb-ph-fast-return', 'Fast Return', 'hb-phase-attack-to-defence', 'att-def', '#f43f5e'],
  ['hb-ph-goal-throw', 'Goal Throw', 'hb-phase-goal-throw', 'other', '#0ea5e9'],
  ['hb-ph-timeout', 'Timeout', 'hb-phase-timeout', 'other', '#64748b'],
  ['hb-ph-2min', '2min Suspension', 'hb-phase-2min-suspension', 'other', '#eab308'],
];

/** The sub-tags offered with a phase, by button id. */
export const HANDBALL_PHASES_SUB_TAGS: Readonly<Record<string, SubTagGroup>> = {
  'hb-ph-fast-break': { category: 'Wave', values: ['First Wave', 'Second Wave', 'Collective'] },
  'hb-ph-outside-9m': { category: 'Position', values: ['LB', 'CB', 'RB'] },
  'hb-ph-outside-6m': { category: 'Position', values: ['LW', 'P', 'RW'] },
  'hb-ph-breakthrough': { category: 'Position', values: ['LB', 'CB', 'RB', 'LW', 'P', 'RW', 'GK'] },
  'hb-ph-fast-return': {
    category: 'Outcome',
    values: ['Defence Set', 'Fast Break Stopped', 'Goal Conceded'],
  },
};

/**
 * These rows start with the event type, and all of them reuse ids from the individual rows under
 * labels that may be shorter, such as "Save" for "GK Saved Shot". Colours are repeated here, not
 * shared, so a change there does not reach this list.
 */
export const HANDBALL_LIVE_ROWS: [eventType: string, label: string, color: string][] = [
  ['hb-goal', 'Goal', '#16a34a'],
  ['hb-save', 'Save', '#1d4ed8'],
  ['hb-shot', 'Shot', '#ef4444'],
  ['hb-turnover', 'Turnover', '#a16207'],
  ['hb-fast-break', 'Fast Break', '#06b6d4'],
  ['hb-7m', '7m', '#f59e0b'],
  ['hb-2min', '2min', '#f97316'],
  ['hb-yellow', 'Yellow', '#eab308'],
  ['hb-red', 'Red', '#dc2626'],
  ['hb-timeout', 'Timeout', '#64748b'],
  ['hb-steal', 'Steal', '#14b8a6'],
  ['hb-block', 'Block', '#0891b2'],
];
