/*
 * Lists the modules that can be switched off and turns any stored settings value into a complete
 * set of switches. The id type, the defaults and the accepted module flags all derive from the
 * list, so a new entry reaches them without further edits. Normalizing starts from fresh defaults,
 * lays the stored booleans over them, then repairs combinations that would leave no sport or main
 * workspace.
 */
import type { Sport } from '../data/records';

/**
 * `as const` keeps each id a literal type for FeatureModuleId; without it the ids would widen to
 * string and a misspelt module would compile.
 */
export const FEATURE_MODULES = [
  {
    id: 'tag',
    group: 'workspace',
    en: 'Tagging workspace',
    ar: 'واجهة التاج',
    descEn: 'Code match events on video',
    descAr: 'تسجيل أحداث المباراة على الفيديو',
  },
  {
    id: 'analysis',
    group: 'workspace',
    en: 'Analysis & drawing',
    ar: 'واجهة التحليل والرسم',
    descEn: 'Telestration and clip presentation',
    descAr: 'الرسم التكتيكي وعرض المقاطع',
  },
  {
    id: 'dashboard',
    group: 'workspace',
    en: 'Dashboard & reports',
    ar: 'الداشبورد والتقارير',
    descEn: 'Stats, reports and PDF export',
    descAr: 'الإحصائيات والتقارير وتصدير PDF',
  },
  {
    id: 'coachBoard',
    group: 'tools',
    en: 'Coach Board',
    ar: 'لوحة المدرب',
    descEn: 'Standalone tactics board',
    descAr: 'سبورة تكتيكية مستقلة',
  },
  {
    id: 'liveTag',
    group: 'tools',
    en: 'Live Tag',
    ar: 'التاج المباشر',
    descEn: 'Tag while recording or streaming live',
    descAr: 'تاج أثناء البث أو التسجيل المباشر',
  },
  {
    id: 'ai',
    group: 'tools',
    en: 'AI analysis',
    ar: 'تحليل الذكاء الاصطناعي',
    descEn: 'AI Analysis tab in the dashboard',
    descAr: 'تبويب تحليل AI في الداشبورد',
  },
  {
    id: 'bulkExport',
    group: 'tools',
    en: 'Bulk export',
    ar: 'التصدير الجماعي',
    descEn: 'Export many clips at once',
    descAr: 'تصدير عدة مقاطع دفعة واحدة',
  },
  {
    id: 'teams',
    group: 'tools',
    en: 'Teams & players library',
    ar: 'مكتبة الفرق واللاعبين',
    descEn: 'Manage teams and squads',
    descAr: 'إدارة الفرق وقوائم اللاعبين',
  },
  {
    id: 'projectImport',
    group: 'tools',
    en: 'Project file import',
    ar: 'استيراد ملفات المشاريع',
    descEn: 'Import a JSON project file',
    descAr: 'استيراد ملف مشروع JSON',
  },
  {
    id: 'liveShare',
    group: 'collab',
    en: 'Live sharing',
    ar: 'المشاركة المباشرة',
    descEn: 'Share a match view-only',
    descAr: 'مشاركة مباراة للمشاهدة فقط',
  },
  {
    id: 'sharedWithMe',
    group: 'collab',
    en: 'Shared with me',
    ar: 'تمت مشاركتها معي',
    descEn: 'Matches others shared with you',
    descAr: 'قائمة المباريات المشاركة معك',
  },
  {
    id: 'help',
    group: 'collab',
    en: 'Help guide',
    ar: 'دليل المساعدة',
    descEn: 'In-app help button and guide',
    descAr: 'زر ودليل المساعدة داخل البرنامج',
  },
] as const;

export const FEATURE_GROUP_LABELS = {
  workspace: { en: 'Main workspaces', ar: 'الواجهات الرئيسية' },
  tools: { en: 'Tools', ar: 'الأدوات' },
  collab: { en: 'Sharing & help', ar: 'المشاركة والمساعدة' },
};

export type FeatureModuleId = (typeof FEATURE_MODULES)[number]['id'];

/** Which features go when a module is switched off. */
export const FEATURE_TO_MODULE: Partial<Record<string, FeatureModuleId>> = {
  analysis: 'analysis',
  ai: 'ai',
  bulkExport: 'bulkExport',
  coachBoard: 'coachBoard',
  liveTag: 'liveTag',
  dashboard: 'dashboard',
  liveShare: 'liveShare',
  teamsLibrary: 'teams',
  projectImport: 'projectImport',
};

export interface FeatureSwitches {
  /** A sport that is off is hidden from everyone, administrators included. */
  sports: Record<Sport, boolean>;
  /**
   * Keyed by module id, not by feature name: the feature `teamsLibrary` is governed by the key
   * `teams`.
   */
  modules: Record<FeatureModuleId, boolean>;
  /** Ids or names of tag boards. */
  hiddenPanels: string[];
  /** Administrators still see hidden modules and boards. */
  adminPreview: boolean;
}

const MOST_HIDDEN_PANELS = 200;
const LONGEST_PANEL_NAME = 120;

/**
 * Builds new objects at each call because takeFlags writes into them; a shared default would carry
 * flags from one call to the next.
 */
export const createDefaultFeatureSwitches = (): FeatureSwitches => ({
  sports: { football: true, handball: true },
  modules: Object.fromEntries(FEATURE_MODULES.map(({ id }) => [id, true])) as FeatureSwitches['modules'],
  hiddenPanels: [],
  adminPreview: true,
});

/** Takes over the flags that the switches know and the stored record holds as true or false. */
function takeFlags(switches: Record<string, boolean>, stored: unknown) {
  // Object() turns null and undefined into an empty object and wraps primitives, so the lookups
  // below find nothing instead of throwing.
  const flags = Object(stored) as Record<string, unknown>;
  // Walking the known names drops stored keys that are not switches, and a name missing from
  // storage keeps its default.
  for (const name of Object.keys(switches)) {
    const flag = flags[name];
    // Other types are passed over, not converted: `ai: 'no'` leaves ai on.
    if (typeof flag === 'boolean') switches[name] = flag;
  }
}

/**
 * A name of 120 characters passes; an empty one or one of 121 does not.
 */
const isPanelName = (value: unknown): value is string =>
  typeof value === 'string' && value.length > 0 && value.length <= LONGEST_PANEL_NAME;

/** Takes any stored value. At least one sport and one main workspace always stay on. */
export function normalizeFeatureSwitches(value: unknown): FeatureSwitches {
  const stored = Object(value) as Record<string, unknown>;
  const { sports, modules, adminPreview } = createDefaultFeatureSwitches();
  takeFlags(sports, stored.sports);
  takeFlags(modules, stored.modules);
  // The repairs must follow takeFlags, which may have just switched off the last choice. With both
  // sports stored as false, football comes back and handball stays off.
  if (!sports.football && !sports.handball) sports.football = true;
  if (!modules.tag && !modules.analysis && !modules.dashboard) modules.tag = true;
  // Anything but an array means no hidden boards; within an array, bad entries are dropped one by
  // one and the rest kept.
  const panels = Array.isArray(stored.hiddenPanels) ? stored.hiddenPanels.filter(isPanelName) : [];
  // Duplicates go before the cut, so repeats of one name do not use up the 200 places.
  return {
    sports,
    modules,
    hiddenPanels: [...new Set(panels)].slice(0, MOST_HIDDEN_PANELS),
    adminPreview: typeof stored.adminPreview === 'boolean' ? stored.adminPreview : adminPreview,
  };
}
