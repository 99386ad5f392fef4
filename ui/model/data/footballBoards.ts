/*
 * Describes the buttons and groups of three football boards, Game Phases, Individual and Scouting,
 * as data without any behaviour. Individual and Scouting buttons name an `EventType`, so they can
 * only use types from the catalogue. Game Phases buttons have a role instead, which decides
 * whether they record or label a running recording. Their rows hold labels but no ids, while the
 * lists of outcome parents and label targets name recordings by id. A change to those buttons
 * therefore has to be checked against these lists too.
 */
import type { TagButtonConfig, TagGroup } from '../tagPanel';
import type { SideOfPlay } from './eventTypeSets';
import type { EventType } from './eventTypes';

/**
 * Each call makes a new object, so boards that use the same group id still have separate groups.
 * Groups start expanded.
 */
const group = (id: string, name: string, color: string): TagGroup => ({ id, name, color, collapsed: false });

/**
 * The ids end in the words that `GAME_PHASES_ROWS` uses for its groups: "set" in a row stands
 * beside "grp-gp-set" here. The shown name can differ, as in "Defence" for "defense", so a new
 * name does not call for a new id.
 */
export const GAME_PHASES_GROUPS: readonly TagGroup[] = [
  group('grp-gp-attack', 'Attack', '#16A34A'),
  group('grp-gp-defense', 'Defence', '#DC2626'),
  group('grp-gp-transition', 'Transition', '#EA580C'),
  group('grp-gp-set', 'Set Pieces', '#0284C7'),
];

/**
 * A row of `INDIVIDUAL_ROWS` does not name its group. The ids here end in the values of
 * `SideOfPlay`, and `sideOfPlay` gives one of these for each row's event type: "attack" for
 * "pass", "defense" for "tackle", "gk" for "gk-sweeper".
 */
export const INDIVIDUAL_GROUPS: readonly TagGroup[] = [
  group('grp-ind-attack', 'In Possession', '#AEE51A'),
  group('grp-ind-defense', 'Out of Possession', '#6366F1'),
  group('grp-ind-gk', 'Goalkeeping', '#1D4ED8'),
];

/**
 * These are the same three ids as on the Individual board, with other names and partly other
 * colours. An id alone does not tell which board a group is from, so it has to be looked up within
 * its board. The endings are also the keys of `SCOUTING_COLORS`.
 */
export const SCOUTING_GROUPS: readonly TagGroup[] = [
  group('grp-ind-attack', 'Attack', '#16A34A'),
  group('grp-ind-defense', 'Defence', '#6366F1'),
  group('grp-ind-gk', 'Goal Keeper', '#1D4ED8'),
];

/**
 * What a Game Phases button does. "phase", "set-piece" and "gk-goal" buttons record, one of each kind at a
 * time; the others put a label on the running recordings.
 */
type GamePhasesRole = 'phase' | 'set-piece' | 'gk-goal' | 'third' | 'outcome' | 'side';

/** Label, role, group, place on the canvas (x, y, width, height), fill; the text colour follows the fill. */
export const GAME_PHASES_ROWS: [
  label: string,
  role: GamePhasesRole,
  group: 'attack' | 'defense' | 'transition' | 'set',
  box: [x: number, y: number, width: number, height: number],
  color: string,
  textColor?: string,
][] = [
  ['Build Up', 'phase', 'attack', [8, 8, 100, 40], '#14532D'],
  ['Progression', 'phase', 'attack', [8, 56, 100, 40], '#166534'],
  ['Final Third', 'phase', 'attack', [8, 104, 100, 40], '#15803D'],
  ['Def Trans', 'phase', 'transition', [8, 152, 100, 40], '#9A3412', '#ffffff'],
  ['Att Wingplay', 'phase', 'attack', [116, 8, 110, 40], '#16A34A'],
  ['Box Att', 'phase', 'attack', [116, 56, 110, 40], '#22C55E'],
  ['Chance For', 'phase', 'attack', [116, 104, 110, 40], '#4ADE80'],
  ['Def Wingplay', 'phase', 'defense', [234, 8, 110, 40], '#7F1D1D', '#ffffff'],
  ['Box Def', 'phase', 'defense', [234, 56, 110, 40], '#991B1B', '#ffffff'],
  ['Chance Against', 'phase', 'defense', [234, 104, 110, 40], '#B91C1C', '#ffffff'],
  ['Att 3rd', 'third', 'transition', [116, 155, 70, 34], '#0F172A'],
  ['Mid 3rd', 'third', 'transition', [194, 155, 70, 34], '#1E293B'],
  ['Def 3rd', 'third', 'transition', [272, 155, 70, 34], '#334155'],
  ['High Press', 'phase', 'defense', [352, 8, 100, 40], '#DC2626', '#ffffff'],
  ['Mid Press', 'phase', 'defense', [352, 56, 100, 40], '#EF4444', '#ffffff'],
  ['Low Block', 'phase', 'defense', [352, 104, 100, 40], '#F87171'],
  ['Att Trans', 'phase', 'transition', [352, 152, 100, 40], '#EA580C', '#ffffff'],
  ['Success', 'outcome', 'transition', [8, 203, 100, 34], '#16A34A', '#ffffff'],
  ['Unsuccess', 'outcome', 'transition', [116, 203, 110, 34], '#DC2626', '#ffffff'],
  ['Corner Kick', 'set-piece', 'set', [8, 248, 100, 40], '#0C4A6E'],
  ['Direct FK', 'set-piece', 'set', [116, 248, 110, 40], '#0369A1'],
  ['Throw-in', 'set-piece', 'set', [8, 296, 100, 40], '#0284C7'],
  ['Indirect FK', 'set-piece', 'set', [116, 296, 110, 40], '#0EA5E9'],
  ['Long GK', 'set-piece', 'set', [8, 344, 100, 40], '#38BDF8'],
  ['Kick Off', 'set-piece', 'set', [116, 344, 110, 40], '#7DD3FC'],
  ['Att', 'side', 'set', [234, 264, 51, 72], '#16A34A', '#ffffff'],
  ['Def', 'side', 'set', [293, 264, 51, 72], '#DC2626', '#ffffff'],
  ['GK', 'gk-goal', 'set', [352, 248, 100, 40], '#BAE6FD'],
  ['Goal', 'gk-goal', 'set', [352, 296, 100, 40], '#E0F2FE'],
];

/** The phases that end in "Success" or "Unsuccess". */
export const GAME_PHASES_OUTCOME_PARENT_IDS: readonly string[] = [
  'gp-build-up',
  'gp-progression',
  'gp-final-third',
  'gp-def-trans',
  'gp-high-press',
  'gp-mid-press',
  'gp-low-block',
  'gp-att-trans',
];

/** The recordings that the labels of each kind go to. */
export const GAME_PHASES_LABEL_TARGETS = {
  third: ['gp-def-trans', 'gp-att-trans'],
  outcome: GAME_PHASES_OUTCOME_PARENT_IDS,
  side: [
    'gp-corner-kick',
    'gp-direct-fk',
    'gp-throw-in',
    'gp-indirect-fk',
    'gp-long-gk',
    'gp-kick-off',
    'gp-gk',
    'gp-goal',
  ],
};

/** What a button asks for beside one point on the pitch. */
type ButtonDemands = Partial<
  Pick<TagButtonConfig, 'locationMode' | 'requiresReceiver' | 'requiresGoalMouth'>
>;

/**
 * The label is the board's own and may differ from the catalogue's: "dispossessed" reads "Ball
 * Lost" here and "Dispossessed" there. What is counted follows the event type, so a new label
 * leaves the statistics alone, while a new type changes them. A row without demands asks for one
 * point on the pitch.
 */
export type IndividualRow = [eventType: EventType, label: string, color: string, demands?: ButtonDemands];

/**
 * The rows run through attack, defence and goalkeeping in turn, each with fills from dark to
 * light. A pass and a cross ask for two points and a receiver; a carry has two points as well, but
 * the ball stays with the player. "Foul Won" has to keep the type "foul-conceded": its kind is
 * "foul-won", which counts as attack, whereas "foul-committed" is of the kind "stop" and would
 * move the button's events to the defence.
 */
export const INDIVIDUAL_ROWS: IndividualRow[] = [
  ['pass', 'Pass', '#3F4F14', { locationMode: 'double', requiresReceiver: true }],
  ['cross', 'Cross', '#55681C', { locationMode: 'double', requiresReceiver: true }],
  ['carry', 'Carry', '#6B8224', { locationMode: 'double' }],
  ['dribble', 'Dribble', '#8BC412'],
  ['shot', 'Shot', '#AEE51A', { requiresGoalMouth: true }],
  ['foul-conceded', 'Foul Won', '#C8F04A'],
  ['dispossessed', 'Ball Lost', '#DCE6A0'],
  ['offside', 'Offside', '#EEF3D4'],
  ['pressure', 'Press', '#1E1B4B'],
  ['tackle', 'Tackle', '#312E81'],
  ['interception', 'Intercept', '#3730A3'],
  ['ball-recovery', 'Recovery', '#4338CA'],
  ['aerial-duel', 'Aerial', '#4F46E5'],
  ['clearance', 'Clear', '#6366F1'],
  ['block', 'Block', '#818CF8'],
  ['foul-committed', 'Foul', '#C7D2FE'],
  ['gk-saved-shot', 'Save', '#1E3A8A', { requiresGoalMouth: true }],
  ['gk-cross-saved', 'Claim', '#1D4ED8'],
  ['gk-sweeper', 'Sweeper', '#3B82F6'],
  ['gk-conceded-goal', 'Conceded', '#93C5FD', { requiresGoalMouth: true }],
];

/** The Scouting board's event types; labels, shortcuts and groups come from the event types themselves. */
export const SCOUTING_TYPES: readonly EventType[] = [
  'pass',
  'shot',
  'dribble',
  'cross',
  'off-ball-run',
  'won-foul',
  'ball-loss',
  'goal-for',
  'carry',
  'offside',
  'tackle',
  'aerial-duel',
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
  'gk-primary',
  'gk-additional',
];

/** The fills of a group's Scouting buttons, handed out in this order. */
export const SCOUTING_COLORS: Readonly<Record<SideOfPlay, readonly string[]>> = {
  attack: [
    '#14532D',
    '#166534',
    '#15803D',
    '#16A34A',
    '#22C55E',
    '#4ADE80',
    '#86EFAC',
    '#BBF7D0',
    '#A3E635',
    '#D9F99D',
  ],
  defense: [
    '#1E1B4B',
    '#312E81',
    '#3730A3',
    '#4338CA',
    '#4F46E5',
    '#6366F1',
    '#7C3AED',
    '#8B5CF6',
    '#A855F7',
    '#C026D3',
    '#DB2777',
    '#E11D48',
    '#991B1B',
  ],
  gk: ['#1E3A8A', '#1D4ED8'],
};
