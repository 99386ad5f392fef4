import type { InBothLanguages } from '../../core/texts/lang';

/** The coarse phases of a match: each board's events fall into them. */
export type AnalysisPhaseKey =
  | 'build-up'
  | 'progression'
  | 'creation'
  | 'finishing'
  | 'defensive-org'
  | 'press'
  | 'transition'
  | 'set-piece'
  | 'other';

/** What each button of the Game Phases board means, by its id. */
export const GAME_PHASE_MEANINGS: ReadonlyMap<string, { coarsePhase: AnalysisPhaseKey } & InBothLanguages> =
  new Map([
    [
      'build-up',
      {
        coarsePhase: 'build-up',
        en: 'Build-up phase: constructing play from the back (GK / back line).',
        ar: 'مرحلة البناء: بناء اللعب من الخلف (الحارس وخط الدفاع).',
      },
    ],
    [
      'progression',
      {
        coarsePhase: 'progression',
        en: 'Progression phase: advancing and developing attacks through the pitch.',
        ar: 'مرحلة التقدم: التقدم بالهجمة وتطويرها عبر الملعب.',
      },
    ],
    [
      'final-third',
      {
        coarsePhase: 'creation',
        en: 'Final-third phase: occupying the last third, finishing, or looking to score.',
        ar: 'مرحلة الثلث الأخير: التمركز في الثلث الأخير أو الإنهاء أو البحث عن التسجيل.',
      },
    ],
    [
      'att-wingplay',
      {
        coarsePhase: 'creation',
        en: 'Attacking down the flanks (right or left wing).',
        ar: 'الهجوم عبر الأطراف (الجناح الأيمن أو الأيسر).',
      },
    ],
    [
      'box-att',
      {
        coarsePhase: 'creation',
        en: 'More than one attacking player inside the opponent’s penalty box (occupancy / overload).',
        ar: 'أكثر من لاعب مهاجم داخل منطقة جزاء الخصم (إشغال أو تفوق عددي).',
      },
    ],
    [
      'chance-for',
      {
        coarsePhase: 'finishing',
        en: 'A clear chance for the attacking (tagged) team.',
        ar: 'فرصة واضحة للفريق المهاجم (صاحب التاج).',
      },
    ],
    [
      'att-trans',
      {
        coarsePhase: 'transition',
        en: 'Transition from defence to attack (positive transition).',
        ar: 'التحول من الدفاع إلى الهجوم (تحول إيجابي).',
      },
    ],
    [
      'high-press',
      {
        coarsePhase: 'press',
        en: 'High press: pressing the opponent in their own half.',
        ar: 'ضغط عالٍ: الضغط على الخصم في نصف ملعبه.',
      },
    ],
    [
      'mid-press',
      {
        coarsePhase: 'press',
        en: 'Mid press: both teams occupy midfield; press at medium height.',
        ar: 'ضغط متوسط: الفريقان في وسط الملعب والضغط بارتفاع متوسط.',
      },
    ],
    [
      'low-block',
      {
        coarsePhase: 'defensive-org',
        en: 'Low block: the whole team sits in its own half (deep compact defending).',
        ar: 'كتلة منخفضة: الفريق كله في نصف ملعبه (دفاع متأخر متقارب).',
      },
    ],
    [
      'def-wingplay',
      {
        coarsePhase: 'defensive-org',
        en: 'Defending the flanks (right or left wing).',
        ar: 'الدفاع عن الأطراف (الجناح الأيمن أو الأيسر).',
      },
    ],
    [
      'box-def',
      {
        coarsePhase: 'defensive-org',
        en: 'More than one opponent player inside the tagged team’s penalty box.',
        ar: 'أكثر من لاعب من الخصم داخل منطقة جزاء الفريق صاحب التاج.',
      },
    ],
    [
      'chance-against',
      { coarsePhase: 'finishing', en: 'A clear chance for the opponent.', ar: 'فرصة واضحة للخصم.' },
    ],
    [
      'def-trans',
      {
        coarsePhase: 'transition',
        en: 'Transition from attack to defence (negative transition).',
        ar: 'التحول من الهجوم إلى الدفاع (تحول سلبي).',
      },
    ],
    [
      'att-3rd',
      {
        coarsePhase: 'other',
        en: 'Attacking third of the pitch. Label only — attach to Att Trans / Def Trans to locate the transition.',
        ar: 'الثلث الهجومي من الملعب. وسم فقط: أضِفه إلى تحول هجومي أو دفاعي لتحديد مكان التحول.',
      },
    ],
    [
      'mid-3rd',
      {
        coarsePhase: 'other',
        en: 'Middle third. Label only — attach to Att Trans / Def Trans.',
        ar: 'الثلث الأوسط. وسم فقط: أضِفه إلى تحول هجومي أو دفاعي.',
      },
    ],
    [
      'def-3rd',
      {
        coarsePhase: 'other',
        en: 'Defensive third. Label only — attach to Att Trans / Def Trans.',
        ar: 'الثلث الدفاعي. وسم فقط: أضِفه إلى تحول هجومي أو دفاعي.',
      },
    ],
    ['corner-kick', { coarsePhase: 'set-piece', en: 'Corner kick.', ar: 'ركلة ركنية.' }],
    ['direct-fk', { coarsePhase: 'set-piece', en: 'Direct free kick.', ar: 'ركلة حرة مباشرة.' }],
    [
      'throw-in',
      {
        coarsePhase: 'set-piece',
        en: 'Organised throw-in from a tactical idea (not a casual restart).',
        ar: 'رمية تماس منظمة بفكرة تكتيكية (وليست استئنافاً عادياً).',
      },
    ],
    ['indirect-fk', { coarsePhase: 'set-piece', en: 'Indirect free kick.', ar: 'ركلة حرة غير مباشرة.' }],
    ['long-gk', { coarsePhase: 'set-piece', en: 'Long goal kick (kicked long).', ar: 'ركلة مرمى طويلة.' }],
    [
      'kick-off',
      {
        coarsePhase: 'set-piece',
        en: 'Kick-off (start of match or second half).',
        ar: 'ركلة البداية (بداية المباراة أو الشوط الثاني).',
      },
    ],
    [
      'gk',
      {
        coarsePhase: 'set-piece',
        en: 'Ordinary goal kick (not the long variant).',
        ar: 'ركلة مرمى عادية (غير الطويلة).',
      },
    ],
    [
      'goal',
      {
        coarsePhase: 'finishing',
        en: 'A goal was scored in this phase/restart context.',
        ar: 'هدف سُجّل في سياق هذه المرحلة أو هذا الاستئناف.',
      },
    ],
    [
      'side-att',
      {
        coarsePhase: 'other',
        en: 'Side label for set pieces / GK / Goal only: the restart belongs to the tagged team’s attack.',
        ar: 'وسم للجانب مع الكرات الثابتة وركلة المرمى والهدف فقط: الاستئناف من هجوم الفريق صاحب التاج.',
      },
    ],
    [
      'side-def',
      {
        coarsePhase: 'other',
        en: 'Side label for set pieces / GK / Goal only: the restart belongs to the tagged team’s defence.',
        ar: 'وسم للجانب مع الكرات الثابتة وركلة المرمى والهدف فقط: الاستئناف من دفاع الفريق صاحب التاج.',
      },
    ],
  ]);
