/**
 * Holds the catalogue of event types as plain tables: what kind each type is, how it is labelled,
 * which sub-tags it offers and in which colours types are drawn. A type leads to its kind in
 * `EVENT_TYPE_ROWS`, and the kind leads to its group in `EVENT_KINDS`, so "carry" is a "play" and
 * thereby "attacking". The types `EventKind` and `EventType` are derived from these tables, so a
 * new entry extends them without a second list. Sub-tags are keyed by `EventType`, while the
 * colour rows take any text. A new type therefore needs its row first, then its sub-tags and
 * colour.
 */
export type EventGroup = 'attacking' | 'defending' | 'goalkeeper' | 'phase' | 'set-piece';

/** The kinds of event types, each with its group: the side of the game. Statistics count types by their kind. */
export const EVENT_KINDS = {
  pass: 'attacking',
  shot: 'attacking',
  /** A shot that went in. */
  goal: 'attacking',
  /** What else is done for the attack. */
  play: 'attacking',
  'foul-won': 'attacking',
  /** The ball is lost. */
  loss: 'attacking',
  /** Tells where a player was, not what he did. */
  touch: 'attacking',
  tackle: 'defending',
  duel: 'defending',
  pressure: 'defending',
  /** The ball is won. */
  interception: 'defending',
  recovery: 'defending',
  /** The attack is held up, and the ball is still free. */
  stop: 'defending',
  /** The opponent got past. */
  beaten: 'defending',
  mistake: 'defending',
  'goal-against': 'defending',
  card: 'defending',
  save: 'goalkeeper',
  conceded: 'goalkeeper',
  /** What else a goalkeeper does. */
  keeping: 'goalkeeper',
  phase: 'phase',
  'set-piece': 'set-piece',
  /** A throw at the goal after a foul. */
  'set-shot': 'set-piece',
} as const satisfies Record<string, EventGroup>;

/**
 * Taken from the keys of `EVENT_KINDS`, so a kind added there can be used in the rows at once, and
 * a misspelled one in a row does not compile. `as const` keeps the exact names, and `satisfies`
 * checks the groups without widening them. A kind can share its name with a type and yet not cover
 * it: the type "duel" is of the kind "tackle", while "aerial-duel" is of the kind "duel". Counting
 * by the kind "duel" therefore leaves the type "duel" out.
 */
export type EventKind = keyof typeof EVENT_KINDS;

/**
 * Rows are read by position: `eventTypeSets.ts` takes the type from the first place and the kind
 * from the fourth, so a new field belongs at the end. The colour comes after the shortcut, so a
 * row that borrows a colour has to fill the shortcut's place too. `type` and `colorOf` are plain
 * strings because `EventType` is itself derived from the rows and cannot be used to check them. A
 * misspelled `colorOf` thus compiles, and its spelling has to be checked by hand.
 */
type EventTypeRow = readonly [
  type: string,
  label: string,
  /** Null where events keep the English label. */
  arabic: string | null,
  kind: EventKind,
  shortcut?: string,
  /** The type whose colour class it borrows. */
  colorOf?: string,
];

/**
 * What an event type is. The lists by which events are counted and sorted come from these rows: `eventTypeSets.ts`.
 * The order is visible: timelines and legends list types as they stand here.
 */
export const EVENT_TYPE_ROWS = [
  ['pass', 'Pass', 'تمرير', 'pass', 'P'],
  ['shot', 'Shot', 'تسديد', 'shot', 'S'],
  ['dribble', 'Dribble', 'مراوغة', 'play', 'D'],
  ['won-foul', 'Won Foul', 'خطأ مكتسب', 'foul-won', 'W'],
  ['interception', 'Interception', 'اعتراض', 'interception', 'I'],
  ['clearance', 'Clearance', 'تشتيت', 'stop', 'L'],
  ['block', 'Block', 'صدّ', 'stop'],
  ['ball-recovery', 'Ball Recovery', 'استعادة الكرة', 'recovery', 'R'],
  ['foul-committed', 'Foul Committed', 'خطأ مرتكب', 'stop', 'F'],
  ['gk-primary', 'GK Primary', 'حارس - فعل أساسي', 'keeping'],
  ['gk-additional', 'GK Additional', 'حارس - فعل إضافي', 'keeping'],
  ['attack', 'Attacks', 'هجمات', 'phase'],
  ['defending', 'Defending', 'دفاع', 'phase'],
  ['possession', 'Possession', 'استحواذ', 'phase'],
  ['opp-attack', 'Opp Attacks', 'هجمات الخصم', 'phase'],
  ['build-up', 'Build Up', 'بناء اللعب', 'phase'],
  ['press', 'Press', 'ضغط', 'phase'],
  ['highlight', 'Highlights', 'أبرز اللقطات', 'phase', 'H'],
  ['ball-won', 'Ball Won', 'كسب الكرة', 'phase'],
  ['ball-lost', 'Ball Lost', 'فقدان الكرة', 'phase', 'B'],
  ['chance-creation', 'Chance Creation', 'صناعة فرص', 'phase'],
  ['opp-chance', 'Opp Chances', 'فرص الخصم', 'phase'],
  ['corner', 'Corner', 'ركنية', 'set-piece', 'C'],
  ['free-kick', 'Free Kick', 'ركلة حرة', 'set-piece', 'K'],
  ['penalty', 'Penalty', 'ركلة جزاء', 'set-piece'],
  ['set-piece', 'Set Pieces', 'كرات ثابتة', 'set-piece'],
  ['def-set-piece', 'Def Set Pieces', 'كرات ثابتة دفاعية', 'set-piece'],
  ['carry', 'Carry', 'حمل الكرة', 'play', 'Y', 'dribble'],
  ['cross', 'Cross', 'عرضية', 'pass', 'X', 'pass'],
  ['touch-in-box', 'Touch in Box', null, 'touch', '', 'shot'],
  ['off-ball-run', 'Off-Ball Run', 'تحرك بدون كرة', 'play', '', 'attack'],
  ['pressure', 'Pressure', 'ضغط', 'pressure', '', 'defending'],
  ['aerial-duel', 'Aerial Duel', 'صراع هوائي', 'duel', '', 'duel'],
  ['duel', 'Duel', 'صراع ثنائي', 'tackle'],
  ['second-ball', 'Second Ball', 'كرة ثانية', 'recovery', '', 'ball-recovery'],
  ['tackle', 'Tackle', 'تدخل', 'tackle', 'T'],
  ['ball-loss', 'Ball Loss', 'فقدان كرة', 'loss'],
  ['ind-press', 'Press', 'ضغط', 'pressure', '', 'press'],
  ['dribbled-past', 'Dribbled Past', 'مراوغة ضده', 'beaten', '', 'foul-committed'],
  ['goal-for', 'Goal For', 'هدف للفريق', 'goal', '', 'shot'],
  ['goal-against', 'Goal Against', 'هدف على الفريق', 'goal-against', '', 'opp-chance'],
  ['def-error', 'Error', 'خطأ دفاعي', 'mistake', '', 'ball-loss'],
  ['offside', 'Offside', 'تسلل', 'play'],
  ['fifty-fifty', '( 50/50)', 'كرة 50/50', 'duel', '', 'duel'],
  ['ground-pass', 'Ground Pass', 'تمرير أرضي', 'pass', '', 'pass'],
  ['low-pass', 'Low Pass', 'تمرير منخفض', 'pass', '', 'pass'],
  ['high-pass', 'High Pass', 'تمرير عالٍ', 'pass', '', 'pass'],
  ['foul-conceded', 'Foul Conceded', 'خطأ مكتسب', 'foul-won', '', 'won-foul'],
  ['miscontrol', 'Miscontrol', 'سوء سيطرة', 'loss', '', 'ball-loss'],
  ['dispossessed', 'Dispossessed', 'فقدان الكرة', 'loss', '', 'ball-loss'],
  ['duel-ground', 'Duel (Ground)', 'صراع أرضي', 'tackle', '', 'duel'],
  ['gk-saved-shot', 'GK Saved Shot', 'تصدي تسديدة', 'save', '', 'gk-primary'],
  ['gk-cross-saved', 'GK Cross Saved', 'صد العرضية', 'save', '', 'gk-primary'],
  ['gk-sweeper', 'GK Sweeper', 'خروج الحارس', 'keeping', '', 'gk-primary'],
  ['gk-smother', 'GK Smother', 'إخماد الكرة', 'save', '', 'gk-primary'],
  ['gk-conceded-goal', 'GK Conceded Goal', 'هدف على الحارس', 'conceded', '', 'gk-additional'],
  ['gk-prevented-own-goal', 'GK Save — Prevented Own Goal', 'منع هدف عكسي', 'save', '', 'gk-additional'],
  ['hb-pass', 'Pass', 'تمرير', 'pass', '', 'pass'],
  ['hb-shot', 'Shot', 'تسديد', 'shot', '', 'shot'],
  ['hb-goal', 'Goal', 'هدف', 'goal', '', 'shot'],
  ['hb-assist', 'Assist', 'صناعة هدف', 'pass', '', 'pass'],
  ['hb-breakthrough', 'Breakthrough', 'اختراق', 'play', '', 'dribble'],
  ['hb-fast-break', 'Fast Break', 'هجمة مرتدة', 'play', '', 'pass'],
  ['hb-7m', '7m Throw', 'رمية 7م', 'set-shot', '', 'shot'],
  ['hb-turnover', 'Turnover', 'فقدان الكرة', 'loss', '', 'ball-loss'],
  ['hb-offensive-foul', 'Offensive Foul', 'خطأ هجومي', 'loss', '', 'won-foul'],
  ['hb-pick-roll', 'Pick & Roll', 'حجز وانطلاق', 'play', '', 'dribble'],
  ['hb-steal', 'Steal', 'سرقة الكرة', 'recovery', '', 'ball-recovery'],
  ['hb-block', 'Block', 'صدّ', 'stop', '', 'block'],
  ['hb-tackle', 'Tackle', 'تدخل', 'tackle', '', 'duel'],
  ['hb-interception', 'Interception', 'اعتراض', 'interception', '', 'interception'],
  ['hb-neutralization', 'Neutralization', 'إيقاف المهاجم', 'duel', '', 'duel'],
  ['hb-foul', 'Foul', 'خطأ مرتكب', 'stop', '', 'foul-committed'],
  ['hb-2min', '2min', 'دقيقتان', 'card', '', 'foul-committed'],
  ['hb-yellow', 'Yellow Card', 'بطاقة صفراء', 'card', '', 'foul-committed'],
  ['hb-red', 'Red Card', 'بطاقة حمراء', 'card', '', 'foul-committed'],
  ['hb-timeout', 'Timeout', 'وقت مستقطع', 'phase', '', 'possession'],
  ['hb-save', 'GK Saved Shot', 'تصدي تسديدة', 'save', '', 'gk-primary'],
  ['hb-gk-conceded', 'GK Conceded Goal', 'هدف على الحارس', 'conceded', '', 'gk-additional'],
  ['hb-gk-7m-save', 'GK 7m Save', 'تصدي 7م', 'save', '', 'gk-primary'],
  ['hb-gk-sweeper', 'GK Sweeper', 'خروج الحارس', 'keeping', '', 'gk-primary'],
] as const satisfies readonly EventTypeRow[];

/** One that stands in the table. Events may carry others, so look-ups take any text. */
export type EventType = (typeof EVENT_TYPE_ROWS)[number][0];

/** Sub-tag categories with their values, by event type. Types that are not listed have none. */
export const EVENT_TYPE_SUB_TAGS: Partial<Record<EventType, Record<string, string[]>>> = {
  pass: {
    type: ['Open Play', 'First Touch', 'Set Piece', 'Cross'],
    Effect: ['Key Pass', 'Assist', 'Chance', 'Progressive', 'Line-Breaking'],
    Length: ['Short', 'Medium', 'Long'],
    outcome: ['Complete', 'Incomplete', 'Out', 'Offside'],
    Press: ['No Press', 'Under Press'],
    'body-part': ['Right Foot', 'Left Foot', 'Head'],
  },
  shot: {
    'body-part': ['Right Foot', 'Left Foot', 'Head', 'Other'],
    outcome: ['Goal', 'On Target', 'Off Target', 'Blocked', 'Saved'],
    'Shot Option': ['First Time', 'Set Piece', 'Open Play'],
    technique: ['Laces', 'Inside', 'Outside', 'Volley', 'Backheel'],
  },
  dribble: {
    outcome: ['Complete', 'Incomplete', 'Over Run'],
    direction: ['Forward', 'Inside', 'Outside', 'Backward'],
  },
  'won-foul': {
    outcome: ['Advantage', 'Defensive', 'Penalty'],
  },
  interception: {
    outcome: ['Won', 'Success in Play', 'Lost in Play', 'Lost Out'],
  },
  clearance: {
    action: ['Right Foot', 'Left Foot', 'Head (Aerial)', 'Other'],
  },
  block: {
    type: ['Normal Block', 'Deflection', 'Save Block', 'Offensive Block'],
  },
  'ball-recovery': {
    Outcome: ['Successful', 'Failed'],
    Context: ['Offensive Recovery', 'Defensive Recovery', 'Transition Recovery'],
    Zone: ['Defensive Third', 'Middle Third', 'Attacking Third'],
  },
  'foul-committed': {
    card: ['Yellow', 'Red'],
    type: ['Penalty', 'Advantage', 'Offensive Foul'],
  },
  'gk-primary': {
    type: ['Shot Saved', 'Save', 'Punch', 'Collected', 'Smother', 'Penalty Saved', 'Keeper Sweeper'],
  },
  'gk-additional': {
    type: ['Goal Conceded', 'Penalty Conceded', 'Shot Faced'],
  },
  corner: {
    type: ['In-swinger', 'Out-swinger', 'Short'],
    outcome: ['Shot', 'Cleared', 'Goal', 'Headed'],
    direction: ['Near Post', 'Far Post', 'Edge'],
  },
  'free-kick': {
    type: ['Direct', 'Indirect', 'Cross'],
    outcome: ['Goal', 'On Target', 'Off Target', 'Blocked', 'Cleared'],
  },
  penalty: {
    outcome: ['Goal', 'Saved', 'Missed', 'Hit Post'],
  },
  carry: {
    Progression: ['Progressive', 'Into Final Third', 'Into Box'],
    Length: ['Short', 'Medium', 'Long'],
    direction: ['Forward', 'Inside', 'Outside', 'Backward'],
    outcome: ['Successful', 'Lost', 'Fouled'],
  },
  cross: {
    type: ['Open Play', 'Set Piece', 'Cut-back'],
    direction: ['In-swinger', 'Out-swinger', 'Straight'],
    outcome: ['Complete', 'Blocked', 'Cleared', 'Assist', 'Goal'],
    'body-part': ['Right Foot', 'Left Foot', 'Head'],
  },
  'touch-in-box': {
    outcome: ['Shot', 'Pass', 'Lost', 'Won Foul'],
  },
  'off-ball-run': {
    'Run Type': ['In-behind', 'Overlap', 'Underlap', 'Dropping', 'Third-man', 'Checking'],
    outcome: ['Received', 'Not Received', 'Created Space'],
  },
  pressure: {
    outcome: ['Regain', 'No Regain', 'Foul', 'Beaten'],
    type: ['Counter-press', 'High Press', 'Mid Block', 'Low Block'],
  },
  'aerial-duel': {
    'Types of Duels': ['Aerial Duel', 'Tackle'],
    outcome: ['Won', 'Lost', 'Foul'],
  },
  duel: {
    'Types of Duels': ['Aerial Duel', 'Tackle'],
    outcome: ['Won', 'Lost', 'Foul'],
  },
  'second-ball': {
    outcome: ['Won', 'Lost'],
    Zone: ['Defensive', 'Middle', 'Attacking'],
  },
  tackle: {
    type: ['Standing', 'Sliding'],
    outcome: ['Won', 'Success in Play', 'Lost in Play', 'Lost Out'],
  },
  'ball-loss': {
    type: ['Dispossessed', 'Bad Touch', 'Miscontrol'],
  },
  'ind-press': {
    outcome: ['Regain', 'No Regain', 'Foul Won', 'Beaten'],
    type: ['Counter-press', 'High Press', 'Mid Block', 'Low Block'],
    Zone: ['Defensive', 'Middle', 'Attacking'],
  },
  'dribbled-past': {
    outcome: ['Foul', 'Continued Play', 'Led to Shot', 'Led to Goal'],
    direction: ['Inside', 'Outside'],
  },
  'goal-for': {
    type: ['Open Play', 'Set Piece', 'Penalty', 'Free Kick', 'Counter Attack', 'Own Goal'],
    'body-part': ['Right Foot', 'Left Foot', 'Head', 'Other'],
    Effect: ['Assisted', 'Solo'],
  },
  'goal-against': {
    type: ['Open Play', 'Set Piece', 'Penalty', 'Free Kick', 'Counter Attack', 'Own Goal'],
    'body-part': ['Right Foot', 'Left Foot', 'Head', 'Other'],
    Effect: ['From Error', 'Unstoppable'],
  },
  'def-error': {
    type: ['Led to Shot', 'Led to Goal', 'Misplaced Pass', 'Bad Touch', 'Positioning'],
  },
  offside: {
    type: ['Offside'],
  },
  'fifty-fifty': {
    outcome: ['Loose', 'Won'],
  },
  'foul-conceded': {
    card: ['Yellow', 'Red'],
  },
  miscontrol: {
    outcome: ['Lost Possession'],
  },
  dispossessed: {
    outcome: ['Lost Possession'],
  },
};

/** Hue, saturation and lightness, and the types drawn in them. Some of the types are not in the catalogue. */
export const EVENT_TYPE_HSL_ROWS: [hsl: string, types: string[]][] = [
  ['146, 55%, 43%', ['hb-live-goal']],
  ['212, 16%, 56%', ['hb-live-save', 'hb-live-miss', 'hb-live-post', 'hb-live-block']],
  ['22, 75%, 55%', ['hb-live-turnover', 'hb-live-offensive-foul']],
  ['176, 70%, 40%', ['hb-live-steal', 'hb-live-7m-won']],
  ['46, 90%, 52%', ['hb-live-yellow', 'hb-live-2min']],
  ['0, 70%, 53%', ['hb-live-red']],
  ['258, 50%, 62%', ['hb-live-timeout']],
  ['210, 100%, 56%', ['pass', 'ground-pass', 'build-up']],
  ['160, 80%, 45%', ['low-pass']],
  ['190, 90%, 42%', ['high-pass']],
  ['0, 84%, 60%', ['shot', 'penalty']],
  ['45, 100%, 51%', ['dribble']],
  ['120, 60%, 50%', ['won-foul', 'foul-conceded']],
  ['30, 80%, 50%', ['dispossessed']],
  ['20, 70%, 45%', ['miscontrol']],
  ['50, 90%, 55%', ['offside']],
  ['280, 60%, 55%', ['duel']],
  ['263, 70%, 50%', ['interception']],
  ['160, 60%, 45%', ['clearance']],
  ['200, 50%, 50%', ['block']],
  ['170, 80%, 45%', ['ball-recovery']],
  ['230, 40%, 55%', ['fifty-fifty']],
  ['290, 60%, 55%', ['condition']],
  ['350, 75%, 50%', ['foul-committed']],
  ['180, 70%, 50%', ['gk-primary', 'gk-saved-shot']],
  ['195, 60%, 45%', ['gk-additional', 'gk-cross-saved']],
  ['200, 70%, 48%', ['gk-sweeper']],
  ['210, 65%, 48%', ['gk-smother']],
  ['0, 70%, 40%', ['gk-conceded-goal']],
  ['220, 60%, 40%', ['gk-prevented-own-goal']],
  ['210, 70%, 50%', ['gk-shot-outcome']],
  ['230, 60%, 50%', ['gk-positioning']],
  ['0, 80%, 55%', ['attack']],
  ['220, 70%, 55%', ['defending']],
  ['142, 72%, 48%', ['possession', 'tackle']],
  ['340, 70%, 50%', ['opp-attack']],
  ['0, 70%, 55%', ['press']],
  ['45, 100%, 55%', ['highlight']],
  ['142, 80%, 50%', ['ball-won']],
  ['15, 90%, 50%', ['ball-lost']],
  ['263, 70%, 55%', ['chance-creation']],
  ['340, 60%, 50%', ['opp-chance']],
  ['28, 100%, 55%', ['corner']],
  ['190, 80%, 50%', ['free-kick']],
  ['187, 94%, 53%', ['recovery']],
  ['15, 100%, 55%', ['ball-loss']],
  ['340, 82%, 52%', ['foul']],
];
