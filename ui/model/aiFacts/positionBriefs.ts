import type { PositionGroup } from '../data/positionTables';
import { roleIn, roleNameOf } from '../positionGroups';
import type { BilingualText } from './analysisResult';

interface PositionBrief extends BilingualText {
  duties: BilingualText;
  commonErrors: BilingualText;
  expectedKpis: BilingualText;
}

const both = (en: string, ar: string): BilingualText => ({ en, ar });

/** What each role has to do, goes wrong with, and is measured by. */
export const POSITION_BRIEFS: Readonly<Record<PositionGroup, PositionBrief>> = {
  GK: {
    ...both('Goalkeeper', 'حارس مرمى'),
    duties: both(
      'shot stopping, claiming crosses, starting the build-up',
      'صد التسديدات، التعامل مع العرضيات، بدء بناء اللعب',
    ),
    commonErrors: both(
      'late decisions off the line, risky short passes',
      'التأخر في الخروج، تمريرات قصيرة خطرة',
    ),
    expectedKpis: both('saves, claims, completed passes', 'التصديات، التقاط العرضيات، التمريرات المكتملة'),
  },
  DEF: {
    ...both('Centre back', 'قلب دفاع'),
    duties: both(
      'protecting the box, winning duels, playing out from the back',
      'حماية منطقة الجزاء، كسب الالتحامات، الخروج بالكرة',
    ),
    commonErrors: both(
      'stepping out too late, losing the runner, forced long balls',
      'التأخر في التقدم، فقدان المهاجم المتحرك، كرات طويلة متسرعة',
    ),
    expectedKpis: both(
      'duels won, interceptions, clearances, completed passes',
      'الالتحامات المكسوبة، الاعتراضات، التشتيت، التمريرات المكتملة',
    ),
  },
  FB: {
    ...both('Full / wing back', 'ظهير'),
    duties: both(
      'defending the flank, giving width, crossing',
      'الدفاع عن الطرف، توسيع الملعب، إرسال العرضيات',
    ),
    commonErrors: both(
      'space left behind, poor timing of the overlap',
      'ترك مساحة في الخلف، سوء توقيت الانطلاق',
    ),
    expectedKpis: both('tackles, crosses, progressive carries', 'التدخلات، العرضيات، حمل الكرة للأمام'),
  },
  MID: {
    ...both('Central / defensive midfielder', 'لاعب وسط / ارتكاز'),
    duties: both(
      'linking the lines, screening the defence, controlling the tempo',
      'الربط بين الخطوط، حماية الدفاع، التحكم بالإيقاع',
    ),
    commonErrors: both(
      'receiving with closed hips, losing the ball in the centre',
      'الاستلام بجسم مغلق، فقدان الكرة في العمق',
    ),
    expectedKpis: both(
      'completed and progressive passes, recoveries',
      'التمريرات المكتملة والتقدمية، استعادة الكرة',
    ),
  },
  AM: {
    ...both('Attacking midfielder', 'صانع ألعاب'),
    duties: both(
      'receiving between the lines, creating chances, arriving in the box',
      'الاستلام بين الخطوط، صناعة الفرص، الوصول إلى منطقة الجزاء',
    ),
    commonErrors: both(
      'forcing the last pass, slow counter-press',
      'التسرع في التمريرة الأخيرة، بطء الضغط المضاد',
    ),
    expectedKpis: both(
      'key passes, shots, touches in the box',
      'التمريرات المفتاحية، التسديدات، اللمسات داخل المنطقة',
    ),
  },
  WIN: {
    ...both('Winger', 'جناح'),
    duties: both(
      'beating the full back, crossing, attacking the far post',
      'تجاوز الظهير، إرسال العرضيات، مهاجمة القائم البعيد',
    ),
    commonErrors: both(
      'dribbling into pressure, no tracking back',
      'المراوغة نحو الضغط، عدم الارتداد الدفاعي',
    ),
    expectedKpis: both('dribbles won, crosses, shots', 'المراوغات الناجحة، العرضيات، التسديدات'),
  },
  FWD: {
    ...both('Striker', 'مهاجم'),
    duties: both(
      'finishing, holding the ball up, leading the press',
      'الإنهاء، المحافظة على الكرة، قيادة الضغط',
    ),
    commonErrors: both('offside runs, shots from poor angles', 'الوقوع في التسلل، التسديد من زوايا صعبة'),
    expectedKpis: both(
      'goals, shots on target, touches in the box',
      'الأهداف، التسديدات على المرمى، اللمسات داخل المنطقة',
    ),
  },
  GEN: {
    ...both('Outfield player', 'لاعب ميدان'),
    duties: both(
      'keeping the shape, safe passes, reacting to the loss',
      'المحافظة على التمركز، التمرير الآمن، رد الفعل بعد فقدان الكرة',
    ),
    commonErrors: both('late reactions, careless passes', 'بطء رد الفعل، تمريرات غير دقيقة'),
    expectedKpis: both('completed passes, duels won', 'التمريرات المكتملة، الالتحامات المكسوبة'),
  },
};

type Task = Pick<PositionBrief, 'duties' | 'commonErrors' | 'expectedKpis'>;

const BACKCOURT: Task = {
  duties: both(
    'shooting from 9 m, feeding the pivot, fixing the defender',
    'التسديد من 9م، تغذية لاعب الدائرة، تثبيت المدافع',
  ),
  commonErrors: both(
    'shots against a set block, passes through a closed middle',
    'التسديد أمام حائط جاهز، التمرير عبر وسط مغلق',
  ),
  expectedKpis: both(
    'goals from 9 m, assists, few turnovers',
    'الأهداف من 9م، صناعة الأهداف، قلة فقدان الكرة',
  ),
};

const HANDBALL_TASKS: Readonly<Record<PositionGroup, Task>> = {
  GK: {
    duties: both(
      'saves, starting the fast break, leading the block',
      'التصديات، بدء الهجمة المرتدة، قيادة الحائط',
    ),
    commonErrors: both('moving before the throw, slow first pass', 'التحرك قبل التسديد، بطء التمريرة الأولى'),
    expectedKpis: both(
      'save rate, 7 m saves, fast breaks started',
      'نسبة التصدي، تصديات 7م، الهجمات المرتدة التي بدأها',
    ),
  },
  DEF: {
    duties: both(
      'directing the attack, choosing the play, holding the middle',
      'توجيه الهجوم، اختيار الجملة، حماية الوسط',
    ),
    commonErrors: both(
      'slow ball circulation, passes into a closed middle',
      'بطء تدوير الكرة، التمرير إلى وسط مغلق',
    ),
    expectedKpis: both('assists, goals, few turnovers', 'صناعة الأهداف، الأهداف، قلة فقدان الكرة'),
  },
  FB: BACKCOURT,
  MID: BACKCOURT,
  AM: BACKCOURT,
  WIN: {
    duties: both(
      'finishing from the corner, running the fast break, keeping the width',
      'الإنهاء من الزاوية، الانطلاق في الهجمة المرتدة، توسيع الملعب',
    ),
    commonErrors: both(
      'jumping at a closed angle, leaving too early',
      'القفز من زاوية مغلقة، الانطلاق المبكر',
    ),
    expectedKpis: both(
      'goals from the wing and on the break, steals',
      'الأهداف من الجناح ومن المرتدات، قطع الكرات',
    ),
  },
  FWD: {
    duties: both(
      'screening at 6 m, turning to the goal, winning 7 m throws',
      'الحجز عند 6م، الدوران نحو المرمى، كسب رميات 7م',
    ),
    commonErrors: both('standing in the area, offensive fouls', 'الوقوف داخل المنطقة، الأخطاء الهجومية'),
    expectedKpis: both('goals from 6 m, 7 m throws won', 'الأهداف من 6م، رميات 7م المكتسبة'),
  },
  GEN: {
    duties: both(
      'keeping the shape, safe passes, running back',
      'المحافظة على التمركز، التمرير الآمن، الارتداد الدفاعي',
    ),
    commonErrors: both('late returns, careless passes', 'بطء العودة، تمريرات غير دقيقة'),
    expectedKpis: both('goals, steals, few turnovers', 'الأهداف، قطع الكرات، قلة فقدان الكرة'),
  },
};

export function positionBriefOf(group: PositionGroup, isHandball: boolean): PositionBrief {
  if (!isHandball) return POSITION_BRIEFS[group];
  const en = roleNameOf(group, 'handball');
  return { en, ar: roleIn('ar', en, 'handball'), ...HANDBALL_TASKS[group] };
}
