import {
  Bot,
  ChartNoAxesColumn,
  Download,
  type LucideIcon,
  PenTool,
  Radio,
  Rocket,
  Share2,
  ShieldCheck,
  Tag,
  UsersRound,
} from 'lucide-react';
import { HAS_SUPPORT_CONTACT } from '../../core/controls/SupportContactButtons';
import type { Sport } from '../../core/data/records';
import type { FeatureModuleId } from '../../core/platform/featureSwitches';

/** The same in English and in Arabic. Names of buttons stand in “…” and «…», exactly as on screen. */
export type HelpText = readonly [en: string, ar: string];

/** What the feature switches and the account let the reader see. */
export interface Access {
  visible: (module: FeatureModuleId) => boolean;
  can: (feature: string) => boolean;
  isAdmin: boolean;
  /** Of the match that is open, else of the home screen. */
  sport?: Sport;
}

export interface HelpItem {
  title: HelpText;
  text: HelpText;
  /** A further sentence, which isn't true everywhere. */
  also?: { isTrue: boolean; text: HelpText };
  /** Where the other sport has an item of its own, or nothing. */
  sport?: Sport;
  shownIf?: (access: Access) => boolean;
}

export interface HelpSection {
  id: string;
  icon: LucideIcon;
  title: HelpText;
  text: HelpText;
  shownIf?: (access: Access) => boolean;
  items: readonly HelpItem[];
}

const live = ({ visible, can }: Access) => visible('liveTag') && can('liveTag');
const analysis = ({ visible, can }: Access) => visible('analysis') && can('analysis');
const ai = ({ visible, can }: Access) => visible('ai') && can('ai');
const sharesLive = ({ visible, can }: Access) => visible('liveShare') && can('liveShare');

export const INTRODUCTION: HelpItem = {
  title: ['A short guide to Brellik System', 'دليل مختصر لاستخدام Brellik System'],
  text: [
    'Quick matches start on “Home”, organised work is under “Projects”. Rest the pointer on any button for a tip. Project files are imported and exported through “File”.',
    'المباريات السريعة في «الرئيسية»، والعمل المنظّم في «المشاريع». ضع المؤشر على أي زر لترى تلميحاً. استيراد ملفات المشاريع وتصديرها من قائمة «ملف».',
  ],
};

export const HELP_SECTIONS: readonly HelpSection[] = [
  {
    id: 'quickstart',
    icon: Rocket,
    title: ['Quick Start', 'البداية السريعة'],
    text: [
      'Five steps from an empty screen to a match with its video.',
      'خمس خطوات من شاشة فارغة إلى مباراة مع الفيديو.',
    ],
    items: [
      {
        title: ['1. Pick the sport', '1. اختر الرياضة'],
        text: [
          'Choose “Football” or “Handball” on “Home”. The tag boards, the pitch and the reports of a quick match follow it. A new match in a project starts as football: its sport is chosen in its form.',
          'اختر «كرة قدم» أو «كرة يد» في «الرئيسية». تتبعها لوحات التاج والملعب والتقارير في المباراة السريعة. أما المباراة الجديدة داخل مشروع فتبدأ كرة قدم، وتُختار رياضتها في بياناتها.',
        ],
      },
      {
        title: ['2. Start a quick match', '2. ابدأ مباراة سريعة'],
        text: [
          'Press “Quick match · Tag”. The match opens at once, without a project.',
          'اضغط «مباراة سريعة · تاج». تُفتح المباراة فوراً بدون مشروع.',
        ],
      },
      {
        title: ['3. Or keep matches together', '3. أو اجمع مبارياتك في مشروع'],
        text: [
          'Open “Projects” in the sidebar and press “New”. Then create your matches inside the project. A project comes and goes as a file through the “File” menu only.',
          'افتح «المشاريع» من الشريط الجانبي واضغط «جديد»، ثم أنشئ مبارياتك داخل المشروع. استيراد المشروع وتصديره كملف من قائمة «ملف» فقط.',
        ],
      },
      {
        title: ['4. Add the video', '4. أضف الفيديو'],
        text: [
          'Drag an MP4 or WebM file onto the open match, or press “Choose video”. The file stays on this device.',
          'اسحب ملف MP4 أو WebM إلى المباراة المفتوحة، أو اضغط «اختيار فيديو». يبقى الملف على هذا الجهاز.',
        ],
      },
      {
        title: ['5. Enter teams and players', '5. أدخل الفرق واللاعبين'],
        text: [
          'Press “Details” below a match on “Home”. Type the squads, or fill them in with “From library”. The dashboard then exports PDF reports in English or Arabic.',
          'اضغط «البيانات» أسفل المباراة في «الرئيسية». اكتب التشكيلة أو املأها بزر «من المكتبة». بعدها يصدّر الداشبورد تقارير PDF بالعربية أو الإنجليزية.',
        ],
      },
    ],
  },
  {
    id: 'tagging',
    icon: Tag,
    title: ['Tagging', 'التاج'],
    text: [
      'Choose the half with “Start”, then press a button for each thing that happens.',
      'اختر الشوط من «Start»، ثم اضغط زراً لكل حدث يقع.',
    ],
    shownIf: ({ visible }) => visible('tag'),
    items: [
      {
        title: ['Started a half too early or too late?', 'بدأت الشوط مبكراً أو متأخراً؟'],
        text: [
          'Go to its kick-off and choose it there. If it stays as it was, choose it once more and press the button beside the notice. If you chose the wrong half, choose the right one: there the button takes along what you have tagged.',
          'انتقل إلى بداية الشوط واختره هناك. إن بقي كما كان فاختره مرة أخرى واضغط الزر بجانب الإشعار. وإن اخترت الشوط الخطأ فاختر الصحيح، والزر هناك ينقل معه ما سجّلته.',
        ],
      },
      {
        title: ['Each board keeps its own events', 'لكل لوحة أحداثها'],
        text: [
          'What you tag on “Game Phases” stays there, and does not mix with “Individual” or “Scouting”.',
          'ما تسجّله في «مراحل اللعب» يبقى فيها، ولا يختلط مع «فردى» أو «سكوتينج».',
        ],
        sport: 'football',
      },
      {
        title: ['Each board keeps its own events', 'لكل لوحة أحداثها'],
        text: [
          'What you tag on “Handball Phases” stays there, and does not mix with “Handball Individual”.',
          'ما تسجّله في «مراحل كرة اليد» يبقى فيها، ولا يختلط مع «فردي كرة اليد».',
        ],
        sport: 'handball',
      },
      {
        title: ['Single players', 'تاج اللاعبين'],
        text: [
          'On “Individual”, press the action when it begins and again when it ends. Then mark the place and choose the player. On the pitch the home team always plays to the right, in both halves.',
          'في «فردى» اضغط زر الحدث عند بدايته ومرة أخرى عند نهايته، ثم حدّد الموقع واختر اللاعب. يهاجم المضيف على الملعب نحو اليمين دائماً، في الشوطين.',
        ],
        sport: 'football',
        shownIf: ({ can }) => can('individualTag'),
      },
      {
        title: ['Single players', 'تاج اللاعبين'],
        text: [
          'On “Handball Individual”, choose the player, then press the action when it begins and again when it ends. Then mark the place on the court, and for shots the place in the goal.',
          'في «فردي كرة اليد» اختر اللاعب واضغط زر الحدث عند بدايته ومرة أخرى عند نهايته، ثم حدّد الموقع في الملعب، وفي التسديدات موقع الكرة في المرمى.',
        ],
        sport: 'handball',
        shownIf: ({ can }) => can('individualTag'),
      },
      {
        title: ['How long a clip is', 'مدة المقطع'],
        text: [
          'Some buttons take a few seconds before and after the press by themselves. The others record until you press them again.',
          'بعض الأزرار تأخذ تلقائياً ثوانيَ قبل الضغطة وبعدها. والأخرى تسجّل حتى تضغطها مرة ثانية.',
        ],
      },
      {
        title: ['Sub-tags', 'التاجات الفرعية'],
        text: [
          'Add decision, execution and outcome when the event asks for them. What you do not know can stay open.',
          'أضف القرار والتنفيذ والنتيجة عندما يطلبها الحدث. وما لا تعرفه يمكن تركه.',
        ],
      },
      {
        title: ['Make a board your own', 'خصّص لوحتك'],
        text: [
          'Turn on edit mode above the board to move, colour, rename and add buttons.',
          'فعّل وضع التعديل أعلى اللوحة لتحريك الأزرار وتلوينها وإعادة تسميتها وإضافة غيرها.',
        ],
      },
      {
        title: ['Back to the admin’s board', 'العودة إلى لوحة الأدمن'],
        text: [
          'In edit mode the menu of the board brings back the version of the admin. Ctrl+Z takes that back.',
          'في وضع التعديل تعيد قائمة اللوحة نسخة الأدمن الافتراضية. ويمكن التراجع بـ Ctrl+Z.',
        ],
      },
      {
        title: ['Check your tags', 'فحص جودة التاج'],
        text: [
          'The quality check finds tags without a player, a place or an outcome, and leads to each of them.',
          'يجد فحص الجودة التاجات التي ينقصها لاعب أو موقع أو نتيجة، ويأخذك إلى كل منها.',
        ],
      },
      {
        title: ['Scouting', 'السكوتينج'],
        text: [
          '“Scouting” notes what a player does in more detail. Its buttons also answer to the keys written on them.',
          'لوحة «سكوتينج» تسجّل أداء اللاعب بتفصيل أكبر. وتعمل أزرارها أيضاً بالمفاتيح المكتوبة عليها.',
        ],
        sport: 'football',
        shownIf: ({ can }) => can('scouting'),
      },
    ],
  },
  {
    id: 'live',
    icon: Radio,
    title: ['Live Tag', 'التاج المباشر'],
    text: ['Tag the match while a camera records it.', 'سجّل الأحداث بينما تصوّر الكاميرا المباراة.'],
    shownIf: live,
    items: [
      {
        title: ['Start', 'البدء'],
        text: [
          'Press “Live Tag” in the sidebar, enter both teams and choose the camera.',
          'اضغط «تاج مباشر» في الشريط الجانبي، وأدخل الفريقين واختر الكاميرا.',
        ],
      },
      {
        title: ['Analyse while it runs', 'التحليل أثناء البث'],
        text: [
          'Go to “Analysis” at any time and draw on a clip. The recording goes on.',
          'انتقل إلى «تحليل» في أي وقت وارسم على مقطع. يستمر التسجيل.',
        ],
        shownIf: analysis,
      },
      {
        title: ['The recording', 'التسجيل'],
        text: [
          'When you leave the match, the recording is saved on this device and linked to its events.',
          'عند مغادرة المباراة يُحفظ التسجيل على هذا الجهاز ويُربط بأحداثه.',
        ],
      },
      {
        title: ['Handball', 'كرة اليد'],
        text: [
          'On “Handball Live Tag”, press “Start”, then note each attack: touch the spot on the court, pick the player, the result, and for a goal its corner. Shirt numbers do where there is no squad. “Timeout” shows what to say to the team, “Coach” all figures. If the first half was ended too early, choose it again.',
          'في «تاج مباشر كرة اليد» اضغط «ابدأ»، ثم سجّل كل هجمة: المس المكان في الملعب، واختر اللاعب ثم النتيجة، وللهدف زاويته. تكفي أرقام القمصان حيث لا توجد تشكيلة. يعرض «مستقطع» ما يقال للفريق، و«المدرب» كل الأرقام. إذا أُنهي الشوط الأول مبكراً فاختره من جديد.',
        ],
        shownIf: ({ can }) => can('handball'),
      },
    ],
  },
  {
    id: 'analysis',
    icon: PenTool,
    title: ['Analysis & Video Drawing', 'التحليل والرسم على الفيديو'],
    text: ['Show on the picture what you mean.', 'وضّح فكرتك على الصورة نفسها.'],
    shownIf: analysis,
    items: [
      {
        title: ['Arrows', 'الأسهم'],
        text: [
          'Each kind of arrow stands for something else: a pass, a run, a dribble.',
          'لكل نوع من الأسهم معنى: تمريرة أو جري أو مراوغة.',
        ],
      },
      {
        title: ['Rings and spotlight', 'الحلقات والإضاءة'],
        text: [
          'Put a ring or a spotlight on a player, so that everybody looks at him.',
          'ضع حلقة أو إضاءة على لاعب ليتجه إليه نظر الجميع.',
        ],
      },
      {
        title: ['Formations and zones', 'التشكيل والمناطق'],
        text: [
          'Join players to a line or a block, and mark the space that matters.',
          'اربط اللاعبين بخط أو كتلة، وحدّد المساحة المهمة.',
        ],
      },
      {
        title: ['Drawings that run along', 'رسوم تتحرك مع اللاعبين'],
        text: [
          'Right-click a drawing on a player and choose for how long it follows him. If it loses him, go to that moment, drag it back and continue from there. Players in black are hard to tell from the shade.',
          'انقر بالزر الأيمن على رسم فوق لاعب واختر مدة تتبعه. إذا فقده فانتقل إلى تلك اللحظة، واسحب الرسم إليه ثم تابع من هناك. يصعب تمييز اللاعبين بالزي الأسود عن الظل.',
        ],
      },
      {
        title: ['Real metres', 'أمتار حقيقية'],
        text: [
          'Distances are estimates until you click the four corners of a rectangle of known size, such as the penalty area. They hold until the camera moves.',
          'المسافات تقديرية حتى تنقر الزوايا الأربع لمستطيل معروف القياس، مثل منطقة الجزاء. وتبقى صحيحة حتى تتحرك الكاميرا.',
        ],
        sport: 'football',
      },
      {
        title: ['Real metres', 'أمتار حقيقية'],
        text: [
          'Distances are estimates until you click the four corners of a rectangle of known size, such as half the court. They hold until the camera moves.',
          'المسافات تقديرية حتى تنقر الزوايا الأربع لمستطيل معروف القياس، مثل نصف الملعب. وتبقى صحيحة حتى تتحرك الكاميرا.',
        ],
        sport: 'handball',
      },
      {
        title: ['Size', 'الحجم'],
        text: [
          'Select a drawing first: the sliders then change that one.',
          'اختر الرسم أولاً، فتغيّر المنزلقات حجمه هو.',
        ],
      },
      {
        title: ['Touch and pen', 'اللمس والقلم'],
        text: ['On a tablet, draw with your finger or a pen.', 'على الجهاز اللوحي ارسم بإصبعك أو بالقلم.'],
      },
      {
        title: ['Coach Board', 'لوحة المدرب'],
        text: [
          'Without a video: “Coach Board” in the sidebar of “Home” opens an empty pitch with players to move.',
          'بدون فيديو: تفتح «لوحة المدرب» من الشريط الجانبي في «الرئيسية» ملعباً فارغاً ولاعبين يمكن تحريكهم.',
        ],
        shownIf: ({ visible, can }) => can('coachBoard') && visible('coachBoard'),
      },
    ],
  },
  {
    id: 'dashboard',
    icon: ChartNoAxesColumn,
    title: ['Dashboard & Reports', 'الداشبورد والتقارير'],
    text: ['The figures of what you have tagged.', 'أرقام ما سجّلته من أحداث.'],
    shownIf: ({ visible, can }) => visible('dashboard') && can('dashboard'),
    items: [
      {
        title: ['One tab for each board', 'تبويب لكل لوحة'],
        text: [
          'Each tab shows the events of one tag board, and only those. Where each half has its own video, they are those of the video on screen: choose the other one at the top.',
          'يعرض كل تبويب أحداث لوحة تاج واحدة فقط. وإذا كان لكل شوط فيديو خاص به، فهي أحداث الفيديو المعروض: اختر الآخر من الأعلى.',
        ],
      },
      {
        title: ['From a figure to its clips', 'من الرقم إلى مقاطعه'],
        text: [
          'Press a figure to list the clips behind it, then a clip to play it. In “Match Momentum” each minute lists its own.',
          'اضغط رقماً لترى مقاطعه، ثم مقطعاً لتشغيله. وفي «زخم المباراة» لكل دقيقة مقاطعها.',
        ],
      },
      {
        title: ['A player on one page', 'اللاعب في صفحة واحدة'],
        text: [
          'Choose a player to see his actions, places and ratings together.',
          'اختر لاعباً لترى أحداثه ومواقعه وتقييماته معاً.',
        ],
      },
      {
        title: ['The team', 'تقرير الفريق'],
        text: [
          'Compare players, and look at heat maps and at who passes to whom.',
          'قارن بين اللاعبين، واطّلع على الخرائط الحرارية وشبكات التمرير.',
        ],
      },
      {
        title: ['The team talk', 'الحديث إلى الفريق'],
        text: [
          '“Coach Mode” above a match report shows it one part at a time. Turn the pages with the arrow keys, and press a marker to play its clip.',
          'يعرض «وضع العرض» أعلى تقرير المباراة التقرير جزءاً بعد جزء. انتقل بمفاتيح الأسهم، واضغط علامة لتشغيل مقطعها.',
        ],
      },
      {
        title: ['The whole squad', 'التشكيلة كاملة'],
        text: ['Put the reports of all players into one PDF.', 'اجمع تقارير كل اللاعبين في ملف PDF واحد.'],
        shownIf: ({ visible, can }) => can('bulkExport') && visible('bulkExport'),
      },
    ],
  },
  {
    id: 'ai-analysis',
    icon: Bot,
    title: ['AI Analysis', 'تحليل الذكاء الاصطناعي'],
    text: ['A first written analysis, from your own tags.', 'تحليل مكتوب أولي من أحداثك المسجّلة.'],
    shownIf: ai,
    items: [
      {
        title: ['Choose what it is about', 'اختر موضوع التحليل'],
        text: ['First the board, then a team or one player.', 'اللوحة أولاً، ثم فريق أو لاعب.'],
      },
      {
        title: ['Reports of others', 'تقارير خارجية'],
        text: [
          'Import a CSV, Excel or PDF file and have it analysed in place of your tags.',
          'استورد ملف CSV أو Excel أو PDF ليُحلَّل بدلاً من أحداثك.',
        ],
      },
      {
        title: ['Run it', 'التشغيل'],
        text: [
          'Press “Run agent”. Fixed rules work out the facts; the model only writes the summary and the advice.',
          'اضغط «تشغيل الوكيل». تحسب القواعد الثابتة الحقائق، ويكتب النموذج الملخص والتوصيات فقط.',
        ],
      },
    ],
  },
  {
    id: 'export',
    icon: Download,
    title: ['Export', 'التصدير'],
    text: ['Take your work to others.', 'شارك عملك خارج البرنامج.'],
    shownIf: ({ can }) => ['pdfExport', 'excelExport', 'clipExport', 'projectImport'].some(can),
    items: [
      {
        title: ['Reports as PDF', 'تقارير PDF'],
        text: [
          'Every report can be had in English and in Arabic, whatever the language of the screen.',
          'كل تقرير متاح بالعربية والإنجليزية مهما كانت لغة الواجهة.',
        ],
        shownIf: ({ can }) => can('pdfExport'),
      },
      {
        title: ['Events as a table', 'الأحداث كجدول'],
        text: [
          '“Show the events” lists what you have tagged. Select some of it: the menu above the list writes it as a CSV table.',
          'زر «عرض الأحداث» يعرض ما سجّلته. حدّد بعضه، فتكتبه القائمة أعلى الأحداث كجدول CSV.',
        ],
        shownIf: ({ can }) => can('excelExport'),
      },
      {
        title: ['Clips', 'المقاطع'],
        text: [
          'The same menu saves the clips of the selected events, one or many, into a folder.',
          'تحفظ القائمة نفسها مقاطع الأحداث المحددة، واحداً أو أكثر، في مجلد.',
        ],
        shownIf: ({ can }) => can('clipExport'),
      },
      {
        title: ['The project as a file', 'المشروع كملف'],
        text: [
          '“File” under “Projects” writes matches, events and tags into one file. Videos are linked again later, by name and size.',
          'تكتب قائمة «ملف» في «المشاريع» المباريات والأحداث والتاجات في ملف واحد. ويُربط الفيديو لاحقاً بالاسم والحجم.',
        ],
        shownIf: ({ visible, can }) => can('projectImport') && visible('projectImport'),
      },
    ],
  },
  {
    id: 'sharing',
    icon: Share2,
    title: ['Sharing', 'المشاركة'],
    text: ['Let coaches see the match, without changing it.', 'دع المدربين يشاهدون المباراة دون تعديلها.'],
    shownIf: (access) => sharesLive(access) || access.visible('sharedWithMe'),
    items: [
      {
        title: ['A project', 'مشروع'],
        text: [
          'Press the share button on the card of the project and enter the address of the other person.',
          'اضغط زر المشاركة في بطاقة المشروع وأدخل بريد الشخص الآخر.',
        ],
      },
      {
        title: ['During the match', 'أثناء المباراة'],
        text: [
          '“Live share” in the open match lets others follow it as you tag. They can only watch.',
          'زر «مشاركة مباشرة» في المباراة المفتوحة يتيح للآخرين متابعة التاج. للمشاهدة فقط.',
        ],
        shownIf: sharesLive,
      },
      {
        title: ['Shared with you', 'ما تمت مشاركته معك'],
        text: [
          'Matches that others share with you are listed on “Home”.',
          'تظهر المباريات التي يشاركها الآخرون معك في «الرئيسية».',
        ],
        shownIf: ({ visible }) => visible('sharedWithMe'),
      },
      {
        title: ['End it again', 'إيقاف المشاركة'],
        text: [
          'Open the same dialog and take the person off its list.',
          'افتح النافذة نفسها واحذف الشخص من القائمة.',
        ],
        shownIf: sharesLive,
      },
    ],
  },
  {
    id: 'teams',
    icon: UsersRound,
    title: ['Teams, Account & Saving', 'الفرق والحساب والحفظ'],
    text: ['What is the same in every match.', 'ما هو مشترك بين كل المباريات.'],
    items: [
      {
        title: ['Library of teams', 'مكتبة الفرق'],
        text: [
          'Save your teams once under “Teams & Players”. Names, logo and squad then fill in with one press.',
          'احفظ فرقك مرة واحدة في «الفرق واللاعبين»، فتُملأ الأسماء والشعار والتشكيلة بضغطة واحدة.',
        ],
        shownIf: ({ visible, can }) => visible('teams') && can('teamsLibrary'),
      },
      {
        title: ['Settings', 'الإعدادات'],
        text: [
          'Your name and password are under “Account” in the sidebar, the language and the dark or light look at its foot. The other settings are behind the gear in the open match.',
          'اسمك وكلمة المرور في «الحساب» في الشريط الجانبي، واللغة والمظهر الداكن أو الفاتح في أسفله. وبقية الإعدادات خلف رمز الترس في المباراة المفتوحة.',
        ],
      },
      {
        title: ['Saving', 'الحفظ'],
        text: [
          'Tags are saved by themselves: “Saved” beside the match says so. The disk next to it saves at once.',
          'تُحفظ التاجات تلقائياً: تظهر كلمة «محفوظ» بجانب المباراة. ورمز القرص بجوارها يحفظ فوراً.',
        ],
      },
      {
        title: ['Undo and redo', 'التراجع والإعادة'],
        text: [
          'Ctrl+Z takes back your last step in the match, Ctrl+Y brings it back.',
          'يتراجع Ctrl+Z عن آخر خطوة في المباراة، ويعيدها Ctrl+Y.',
        ],
      },
      {
        title: ['Updates', 'التحديثات'],
        text: [
          'In the desktop application, “Update” saves and syncs your data and then fetches the newest version. Nothing has to be installed again.',
          'في برنامج سطح المكتب يحفظ زر «تحديث» بياناتك ويزامنها، ثم يجلب أحدث إصدار دون إعادة تثبيت.',
        ],
      },
    ],
  },
  {
    id: 'admin',
    icon: ShieldCheck,
    title: ['Admin Console (admins)', 'لوحة الإدارة (للأدمن)'],
    text: [
      'For those who run the platform: “Admin panel” in the main menu opens it.',
      'لمن يدير المنصة: يفتحها «لوحة الأدمن» في القائمة الرئيسية.',
    ],
    shownIf: ({ isAdmin }) => isAdmin,
    items: [
      {
        title: ['What users see', 'ما يراه المستخدمون'],
        text: [
          'Hide sports, workspaces, tools or single tag boards from everybody.',
          'أخفِ رياضة أو واجهة أو أداة أو لوحة تاج عن جميع المستخدمين.',
        ],
      },
      {
        title: ['Accounts', 'الحسابات'],
        text: [
          'Create and suspend accounts, set passwords, move projects from one account to another, and put back what was lost from a backup.',
          'أنشئ الحسابات وأوقفها، وعيّن كلمات المرور، وانقل المشاريع بين الحسابات، واستعد ما ضاع من نسخة احتياطية.',
        ],
      },
      {
        title: ['The system', 'النظام'],
        text: [
          'Maintenance mode, announcements, staff levels, the audit log and the health of the system.',
          'وضع الصيانة والإعلانات ومستويات الفريق وسجل العمليات وحالة النظام.',
        ],
      },
    ],
  },
];

/** Questions as titles, answers as texts. */
export const QUESTIONS: readonly HelpItem[] = [
  {
    title: ['Quick match or project?', 'مباراة سريعة أم مشروع؟'],
    text: [
      'A quick match opens at once and stands by itself. A project keeps several matches together, such as those of a season.',
      'المباراة السريعة تُفتح فوراً وتبقى مستقلة. أما المشروع فيجمع عدة مباريات، مثل مباريات الموسم.',
    ],
  },
  {
    title: ['Where do I import a project file?', 'أين أستورد ملف مشروع؟'],
    text: [
      'Under “Projects”: open “File” and choose “Import Project File”.',
      'في «المشاريع»: افتح «ملف» واختر «استيراد ملف مشروع».',
    ],
    shownIf: ({ visible }) => visible('projectImport'),
  },
  {
    title: ['Where is Live Tag?', 'أين التاج المباشر؟'],
    text: [
      'In the sidebar of “Home”, and over the picture of an open match.',
      'في الشريط الجانبي من «الرئيسية»، وفوق صورة المباراة المفتوحة.',
    ],
    shownIf: live,
  },
  {
    title: ['Do I have to upload the video?', 'هل يجب رفع الفيديو؟'],
    text: [
      'No. It stays on this device. Only tags and match data are synchronised.',
      'لا. يبقى على هذا الجهاز. تتم مزامنة التاجات وبيانات المباراة فقط.',
    ],
  },
  {
    title: ['Why do Individual and Scouting events not mix?', 'لماذا لا تختلط أحداث «فردى» و«سكوتينج»؟'],
    text: [
      'Each board asks for other things. Kept apart, its figures stay right.',
      'لأن كل لوحة تسجّل تفاصيل مختلفة، وفصلها يُبقي الأرقام صحيحة.',
    ],
    sport: 'football',
    shownIf: ({ visible }) => visible('tag'),
  },
  {
    title: ['How do I run the AI analysis?', 'كيف أشغّل تحليل الذكاء الاصطناعي؟'],
    text: [
      'Open its tab in the dashboard, choose a board and a team or player, and press “Run agent”.',
      'افتح تبويبه في الداشبورد، واختر اللوحة ثم الفريق أو اللاعب، واضغط «تشغيل الوكيل».',
    ],
    shownIf: ai,
  },
  {
    title: ['How do I export in Arabic?', 'كيف أصدّر بالعربية؟'],
    text: ['Press “AR” in place of “EN” beside the report.', 'اضغط «AR» بدلاً من «EN» بجانب التقرير.'],
    shownIf: (access) => access.can('pdfExport') || ai(access),
  },
  {
    title: ['I cannot find a feature or a board', 'لا أجد ميزة أو لوحة'],
    text: ['The admin may have hidden it.', 'ربما أخفاها الأدمن.'],
    also: {
      isTrue: HAS_SUPPORT_CONTACT,
      text: ['Ask support: the icons are below.', 'تواصل مع الدعم من الرموز بالأسفل.'],
    },
  },
  {
    title: [
      'What does “Update” do in the desktop application?',
      'ماذا يفعل زر «تحديث» في برنامج سطح المكتب؟',
    ],
    text: [
      'It saves and syncs your data, and then updates the interface. Nothing has to be installed again.',
      'يحفظ بياناتك ويزامنها، ثم يحدّث الواجهة دون إعادة تثبيت.',
    ],
  },
];
