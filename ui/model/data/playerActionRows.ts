/*
 * Describes the rows of a player's action table for handball and for football: a key, the label in
 * both languages, the events that a row takes in and how its cell counts them. The rows are plain
 * data; whoever reads them does the counting. Rows overlap on purpose of their definitions, since
 * one event can match several lists, so their numbers must not be added up to a total.
 */
import {
  FOUL_WON_TYPES,
  ofSport,
  POSSESSION_LOSS_TYPES,
  SHOT_TYPES,
  TACKLE_TYPES,
  typesOf,
} from './eventTypeSets';

/** What a cell says of its events: how many succeeded, only how many there were, or how many passed a test. */
export type ActionCell = 'outcome' | 'count' | 'scored' | 'on target' | 'own half' | 'opponent half';
/** What a goalkeeper kept out or let in is counted as on the pages about him: alone, or of all shots that he faced. */
export type KeeperCell = 'saves' | 'saves of faced' | 'conceded';

/**
 * The union ties the fourth field to the fifth: 'keeper' goes with a KeeperCell, while 'all' or a
 * list of types goes with an ActionCell. A row with 'keeper' and 'count' therefore does not
 * compile, and testing the fourth field for 'keeper' tells the two forms apart.
 */
export type ActionRow = [
  key: string,
  en: string,
  ar: string,
  ...([types: 'all' | readonly string[], cell: ActionCell] | [types: 'keeper', cell: KeeperCell]),
];

/**
 * Shots and goals read the same event types and differ only in the cell: 'on target' against
 * 'scored'. A goal is thus found by its result among the shots, not by a list of its own.
 */
export const HANDBALL_ACTION_ROWS: readonly ActionRow[] = [
  ['actions', 'Actions / successful', 'الأفعال / الناجحة', 'all', 'outcome'],
  ['shots', 'Shots / on target', 'التسديدات / على المرمى', ofSport('handball', SHOT_TYPES), 'on target'],
  ['goals', 'Goals', 'الأهداف', ofSport('handball', SHOT_TYPES), 'scored'],
  ['7m', '7m throws', 'رمية 7م', ['hb-7m'], 'outcome'],
  ['assists', 'Assists', 'التمريرات الحاسمة', ['hb-assist'], 'count'],
  ['breakthrough', 'Breakthroughs / won', 'الاختراق / الناجح', ['hb-breakthrough'], 'outcome'],
  ['fast-break', 'Fast breaks', 'الهجمات المرتدة', ['hb-fast-break'], 'count'],
  ['turnovers', 'Turnovers / own half', 'فقدان الكرة / نصف ملعبه', ['hb-turnover'], 'own half'],
  ['steals', 'Steals / opp. half', 'السرقات / نصف الخصم', ['hb-steal'], 'opponent half'],
  ['blocks', 'Blocks', 'الصد', ['hb-block'], 'outcome'],
  ['tackles', 'Tackles / successful', 'التدخلات / الناجحة', ['hb-tackle'], 'outcome'],
  ['fouls', 'Fouls', 'الأخطاء', ['hb-foul', 'hb-offensive-foul'], 'count'],
  ['suspensions', '2-minute suspensions', 'إيقاف دقيقتين', ['hb-2min'], 'count'],
  ['saves', 'GK saves', 'تصديات الحارس', 'keeper', 'saves of faced'],
];

/**
 * Shared by the challenges and defensive rows, so that both count the same duels.
 */
const footballDuels = ofSport('football', typesOf('tackle', 'duel'));

/**
 * A dribble falls into the challenges, attacking and dribbles rows as well as the first one, and
 * an interception into both the defensive row and its own. The goalkeeper rows mix two ways of
 * counting: those marked 'keeper' use the figures of the goalkeeper pages, while 'gk-saved-shot'
 * and the like count events of that single type.
 */
export const FOOTBALL_ACTION_ROWS: readonly ActionRow[] = [
  ['actions', 'Actions / successful', 'الأفعال / الناجحة', 'all', 'outcome'],
  ['shots', 'Shots / on Target', 'التسديدات / على المرمى', ofSport('football', SHOT_TYPES), 'on target'],
  ['fouls-won', 'Foul Won', 'الأخطاء المكتسبة', FOUL_WON_TYPES, 'count'],
  ['fouls-committed', 'Foul Committed', 'الأخطاء المرتكبة', ['foul-committed'], 'count'],
  ['challenges', 'CHALLENGE / WON', 'الالتحامات / المكتسبة', [...footballDuels, 'dribble'], 'outcome'],
  [
    'defensive',
    'Defensive / Won',
    'الدفاعية / المكتسبة',
    [...footballDuels, 'interception', 'block'],
    'outcome',
  ],
  ['attacking', 'Attacking / Won', 'الهجومية / المكتسبة', ['dribble', ...FOUL_WON_TYPES, 'duel'], 'outcome'],
  ['aerial', 'Air / Won', 'الهوائية / المكتسبة', ['aerial-duel'], 'outcome'],
  ['tackles', 'Tackles / Successful', 'التدخلات / الناجحة', ofSport('football', TACKLE_TYPES), 'outcome'],
  ['dribbles', 'Dribbles / Successful', 'المراوغات / الناجحة', ['dribble'], 'outcome'],
  [
    'interceptions',
    'Interceptions /  in opp. half',
    'الاعتراضات / نصف الخصم',
    ['interception'],
    'opponent half',
  ],
  [
    'lost-ball',
    'Lost Ball /  in Own. half',
    'فقد الكرة / نصف ملعبه',
    ofSport('football', POSSESSION_LOSS_TYPES),
    'own half',
  ],
  [
    'recoveries',
    'Recovered balls / in opp. half',
    'استعادة الكرة / نصف الخصم',
    ['ball-recovery'],
    'opponent half',
  ],
  ['clearance', 'Clearance', 'التشتيت', ['clearance'], 'count'],
  ['gk-saves', 'GK Saves', 'تصديات الحارس', 'keeper', 'saves'],
  ['gk-saved-shot', 'GK Saved Shot', 'تصدي تسديدة', ['gk-saved-shot'], 'count'],
  ['gk-cross-saved', 'GK Cross Saved', 'صد العرضية', ['gk-cross-saved'], 'count'],
  ['gk-sweeper', 'GK Sweeper', 'خروج الحارس', ['gk-sweeper'], 'count'],
  ['gk-smother', 'GK Smother', 'إخماد الكرة', ['gk-smother'], 'count'],
  ['gk-conceded', 'GK Goals Conceded', 'أهداف مستقبلة (حارس)', 'keeper', 'conceded'],
  ['gk-prevented-og', 'GK Prevented Own Goal', 'منع هدف عكسي', ['gk-prevented-own-goal'], 'count'],
];
