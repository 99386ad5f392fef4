/*
 * Holds the table of quality rules: the severity, the layer and the texts in both languages for
 * each rule id. Nothing here tests an event. The row and pair checks return ids, and qcIssue looks
 * an id up in QC_RULES to build the finding, filling the braces in the detail with button words
 * when it has an event. The id type is derived from the keys of the table, so an id must have its
 * entry here before a check can use it.
 */
import type { InBothLanguages } from '../../core/texts/lang';

/**
 * In this table 'info' belongs to 'offside-fk' and 'cross-collect', whose texts speak of what
 * usually follows. The other rules are 'warn' or 'error'. A finding carries its own severity,
 * which can differ from the one in the table.
 */
export type QcSeverity = 'error' | 'warn' | 'info';
/**
 * 'file' is for the match as a whole, 'row' for what an event lacks by itself, 'sequence' for the
 * next actor and the kick-off, and 'pair' for the ids listed in PAIR_RULES. A new layer needs a
 * name in QC_LAYER_LABELS too, or the code no longer compiles.
 */
export type QcLayer = 'file' | 'row' | 'sequence' | 'pair';

/**
 * The shape that each entry of the table is checked against. These fields only describe a rule.
 * When it runs is decided by the table that lists its id, such as ACTION_RULES or PAIR_RULES, so
 * an entry here without a check behind it produces no finding.
 */
interface QcRule {
  /**
   * The default only: qcIssue takes another severity as its third argument and then ignores this
   * one.
   */
  severity: QcSeverity;
  /**
   * Copied to the finding and without effect on whether the rule runs. 'pair' does not imply that
   * both teams are needed: 'incomplete-recovery', 'dribble-pair' and 'dribbled-past-pair' also run
   * with one team. The twoTeams flag in PAIR_RULES decides that.
   */
  layer: QcLayer;
  /**
   * Copied to the finding as it stands. Braces are replaced in the detail only, so a title has to
   * be written out in full.
   */
  title: InBothLanguages;
  /**
   * "{label}" is the event's, "{Outcome:}" stands for what its kind offers there, and any other word in braces for
   * what the buttons call it.
   */
  detail: InBothLanguages;
}

/**
 * A word ending in a colon must match the category of a factory group exactly. For '{Outcome:}'
 * the colon is cut off, 'Other' is dropped and the rest is joined: values A, B and Other give "A /
 * B", each translated. With no values left, the translated category name stands there instead.
 * Without an event nothing is replaced, so the texts of the 'file' rules must stay free of braces.
 * The two languages are filled separately and need not use the same braces.
 */
const RULES = {
  'half-start': {
    severity: 'warn',
    layer: 'file',
    title: { en: 'Half Start missing', ar: 'بداية الشوط غير مسجّلة' },
    detail: {
      en: 'Tag Start → 1st Half so events can be split by period.',
      ar: 'سجّل Start → الشوط الأول لتقسيم الأحداث على الأشواط.',
    },
  },
  'match-teams': {
    severity: 'error',
    layer: 'file',
    title: { en: 'Match teams incomplete', ar: 'بيانات الفريقين ناقصة' },
    detail: {
      en: 'Home and away team names are required before tagging QC.',
      ar: 'يجب تحديد اسم الفريق المستضيف والضيف قبل التحقق.',
    },
  },
  'sub-both': {
    severity: 'error',
    layer: 'row',
    title: { en: 'Substitution needs both players', ar: 'التبديل يحتاج لاعبين' },
    detail: {
      en: 'Record the player going off and the player coming on.',
      ar: 'سجّل اللاعب الخارج واللاعب الداخل.',
    },
  },
  'player-1': {
    severity: 'error',
    layer: 'row',
    title: { en: 'Action missing Player', ar: 'الحدث بلا لاعب' },
    detail: { en: '{label} must have Player 1 assigned.', ar: '{label} يجب أن يُسند إلى لاعب.' },
  },
  'field-pos': {
    severity: 'error',
    layer: 'row',
    title: { en: 'Missing pitch location', ar: 'موقع الملعب ناقص' },
    detail: {
      en: '{label} needs a start location on the pitch.',
      ar: '{label} يحتاج نقطة بداية على الملعب.',
    },
  },
  'pass-receiver': {
    severity: 'error',
    layer: 'row',
    title: { en: 'Complete pass → receiver', ar: 'تمريرة مكتملة بلا مستلم' },
    detail: {
      en: 'A Complete Ground/Low/High Pass or Cross needs Player 2 (receiver).',
      ar: 'التمريرة المكتملة تحتاج اللاعب المستلم.',
    },
  },
  'pass-start-end': {
    severity: 'error',
    layer: 'row',
    title: { en: 'Complete pass → start / end', ar: 'تمريرة مكتملة بلا نقطتين' },
    detail: {
      en: 'Complete passes need both start and end locations.',
      ar: 'التمريرة المكتملة تحتاج نقطتي البداية والنهاية.',
    },
  },
  'pass-outcome-xy': {
    severity: 'error',
    layer: 'row',
    title: { en: 'Pass with Outcome → start / end', ar: 'تمريرة ذات نتيجة بلا موقع' },
    detail: {
      en: 'Any pass with an Outcome still needs start and end coordinates.',
      ar: 'أي تمريرة لها نتيجة تحتاج إحداثيات البداية والنهاية.',
    },
  },
  'pass-outcome': {
    severity: 'warn',
    layer: 'row',
    title: { en: 'Pass missing Outcome', ar: 'تمريرة بلا نتيجة' },
    detail: {
      en: 'Set Outcome Complete or Incomplete (sub-tag).',
      ar: 'حدّد النتيجة: {Complete} أو {Incomplete}.',
    },
  },
  'pass-body': {
    severity: 'warn',
    layer: 'row',
    title: { en: 'Pass missing body part', ar: 'تمريرة بلا جزء الجسم' },
    detail: {
      en: 'Non throw-in passes should record Body part ({Body part:}).',
      ar: 'التمريرات غير رمية التماس تحتاج جزء الجسم ({Body part:}).',
    },
  },
  'pressure-xy': {
    severity: 'error',
    layer: 'row',
    title: { en: 'Pressure → start / end', ar: 'ضغط بلا نقطتين' },
    detail: {
      en: 'Pressure is a double-location action (presser path).',
      ar: 'الضغط حدث بنقطتين (مسار الضاغط).',
    },
  },
  'duel-outcome': {
    severity: 'error',
    layer: 'row',
    title: { en: 'Duel / interception missing Outcome', ar: 'التحام أو قطع بلا نتيجة' },
    detail: {
      en: 'Record the Outcome: {Outcome:}.',
      ar: 'سجّل النتيجة: {Outcome:}.',
    },
  },
  'shot-outcome': {
    severity: 'error',
    layer: 'row',
    title: { en: 'Shot missing Outcome', ar: 'تسديدة بلا نتيجة' },
    detail: {
      en: 'Shot needs {Outcome:}.',
      ar: 'التسديدة تحتاج نتيجة: {Outcome:}.',
    },
  },
  'shot-body': {
    severity: 'error',
    layer: 'row',
    title: { en: 'Shot missing body part', ar: 'تسديدة بلا جزء الجسم' },
    detail: { en: 'Record body part ({Body part:}).', ar: 'سجّل جزء الجسم ({Body part:}).' },
  },
  'shot-situation': {
    severity: 'warn',
    layer: 'row',
    title: { en: 'Shot missing Situation', ar: 'تسديدة بلا موقف' },
    detail: {
      en: 'Record Situation ({Situation:}).',
      ar: 'سجّل الموقف ({Situation:}).',
    },
  },
  'shot-goal-loc': {
    severity: 'error',
    layer: 'row',
    title: { en: 'Shot missing goal location', ar: 'تسديدة بلا موقع المرمى' },
    detail: {
      en: 'Goal-mouth target is required unless the shot is Blocked.',
      ar: 'موقع المرمى مطلوب إلا إذا كانت التسديدة {Blocked}.',
    },
  },
  'pass-next-player': {
    severity: 'warn',
    layer: 'sequence',
    title: { en: 'Complete pass → next actor', ar: 'المستلم لا يطابق الفعل التالي' },
    detail: {
      en: 'The next action on the same team should be by the pass receiver.',
      ar: 'الحدث التالي لنفس الفريق يُفترض أن يكون من مستلم التمريرة.',
    },
  },
  'kick-off': {
    severity: 'warn',
    layer: 'sequence',
    title: { en: 'Half Start → Kick Off', ar: 'بداية الشوط بلا ركلة البداية' },
    detail: {
      en: 'The Ground Pass right after Half Start should have Situation = Kick Off.',
      ar: 'التمريرة الأرضية بعد بداية الشوط يجب أن يكون موقفها «{Kick Off}».',
    },
  },
  'incomplete-recovery': {
    severity: 'warn',
    layer: 'pair',
    title: { en: 'Incomplete pass → recovery', ar: 'تمريرة ناقصة بلا استعادة' },
    detail: {
      en: 'After skipping Pressure/Block, a neighbor should be Ball Recovery, Clearance, Interception, GK save or Foul won.',
      ar: 'بعد تجاهل الضغط/التصدي، الجار يجب أن يكون استعادة أو تشتيت أو قطع أو تصدّي حارس أو خطأ مكتسب.',
    },
  },
  'dribble-pair': {
    severity: 'warn',
    layer: 'pair',
    title: { en: 'Dribble ↔ Dribble Past / Duel', ar: 'مراوغة بلا مراوغة ضده أو التحام' },
    detail: {
      en: 'A successful dribble should be followed by Dribble Past; a failed one sits next to a Duel.',
      ar: 'المراوغة الناجحة يليها «{Dribble Past}»؛ الفاشلة تجاور «{Duel}».',
    },
  },
  'dribbled-past-pair': {
    severity: 'error',
    layer: 'pair',
    title: { en: 'Dribble Past ← Dribble', ar: 'مراوغة ضده بلا مراوغة' },
    detail: {
      en: 'The previous row should be a Dribble by the other team.',
      ar: 'الصف السابق يجب أن يكون «{Dribble}» للفريق الآخر.',
    },
  },
  'foul-won-pair': {
    severity: 'error',
    layer: 'pair',
    title: { en: 'Foul Conceded ↔ Foul Committed', ar: 'خطأ مكتسب بلا خطأ مرتكب' },
    detail: {
      en: 'A foul won needs Foul Committed on the other team (skip Pressure/Block).',
      ar: 'الخطأ المكتسب يحتاج «{Foul Committed}» للفريق الآخر (مع تجاهل الضغط/التصدي).',
    },
  },
  'foul-committed-pair': {
    severity: 'error',
    layer: 'pair',
    title: { en: 'Foul Committed ↔ Foul Conceded', ar: 'خطأ مرتكب بلا خطأ مكتسب' },
    detail: {
      en: 'A foul committed needs Foul Conceded on the other team.',
      ar: 'الخطأ المرتكب يحتاج «{Foul Conceded}» للفريق الآخر.',
    },
  },
  'shot-gk': {
    severity: 'warn',
    layer: 'pair',
    title: { en: 'Shot → GK / Block', ar: 'تسديدة بلا حارس أو تصدي' },
    detail: {
      en: 'A non-goal, non-blocked shot usually has a GK save or a Block nearby.',
      ar: 'التسديدة غير الهدف وغير المحجوبة غالباً يليها تصدّي حارس أو «{Block}».',
    },
  },
  'goal-conceded': {
    severity: 'error',
    layer: 'pair',
    title: { en: 'Goal → GK Conceded Goal', ar: 'هدف بلا هدف مستقبَل' },
    detail: {
      en: 'A Goal outcome should pair with GK Conceded Goal for the other team.',
      ar: 'التسديدة التي نتيجتها «{Goal}» يجب أن يقابلها «{GK Conceded Goal}» للفريق الآخر.',
    },
  },
  'conceded-goal-shot': {
    severity: 'error',
    layer: 'pair',
    title: { en: 'GK Conceded Goal ← Goal shot', ar: 'هدف مستقبَل بلا تسديدة هدف' },
    detail: { en: 'Pair with a Shot whose Outcome is Goal.', ar: 'قابله بتسديدة نتيجتها «{Goal}».' },
  },
  'offside-fk': {
    severity: 'info',
    layer: 'pair',
    title: { en: 'Offside → Free Kick', ar: 'تسلل بلا ركلة حرة' },
    detail: {
      en: 'The restart after Offside is usually a Free Kick (Situation on the next pass).',
      ar: 'استئناف التسلل عادة ركلة حرة (الموقف على التمريرة التالية).',
    },
  },
  'miscontrol-recovery': {
    severity: 'warn',
    layer: 'pair',
    title: { en: 'Miscontrol / loss → recovery', ar: 'فقدان بلا استعادة' },
    detail: {
      en: 'A loss should sit near Ball Recovery, Clearance, Duel or Interception.',
      ar: 'الفقدان يُفترض أن يجاور استعادة أو تشتيت أو التحام أو قطع.',
    },
  },
  'blocked-shot': {
    severity: 'warn',
    layer: 'pair',
    title: { en: 'Blocked shot → Block / Save', ar: 'تسديدة محجوبة بلا تصدي' },
    detail: {
      en: 'Blocked shots should pair with Block or GK Saved Shot.',
      ar: 'التسديدة المحجوبة يقابلها «{Block}» أو «{GK Saved Shot}».',
    },
  },
  'cross-collect': {
    severity: 'info',
    layer: 'pair',
    title: { en: 'Cross → collect / shot / GK', ar: 'عرضية بلا استلام' },
    detail: {
      en: 'A completed cross is usually followed by a Shot, Aerial duel or GK Cross Saved.',
      ar: 'العرضية المكتملة غالباً يليها تسديدة أو التحام هوائي أو «{GK Cross Saved}».',
    },
  },
} as const satisfies Record<string, QcRule>;

/**
 * satisfies checks the entries but keeps their literal keys. With a plain Record<string, QcRule>
 * annotation on the table this type would widen to string, and a misspelt id in one of the rule
 * tables would compile. As it is, renaming a key turns its old uses into type errors.
 */
export type QcRuleId = keyof typeof RULES;

/**
 * The same object under a wider type, not a copy. A lookup by rule id gives a plain QcRule, with
 * severity as QcSeverity instead of the literal of one entry, and it is never undefined for a
 * QcRuleId, which is why qcIssue can take the entry apart without a check. Readonly holds at
 * compile time only.
 */
export const QC_RULES: Readonly<Record<QcRuleId, QcRule>> = RULES;

/** Names of the layers. */
export const QC_LAYER_LABELS: Readonly<Record<QcLayer, InBothLanguages>> = {
  file: { en: 'Whole file', ar: 'الملف كامل' },
  row: { en: 'Row', ar: 'صف' },
  sequence: { en: 'Sequence', ar: 'تسلسل' },
  pair: { en: 'Two-team pair', ar: 'زوج فريقين' },
};
