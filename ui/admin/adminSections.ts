/*
 * Holds the fixed lists behind the admin area: sports, staff levels, and the sections with their
 * groups, icons and wording. The section list is the single source: the AdminTab type is derived
 * from its ids, and sectionsFor() filters it by staff level, which canStaffSeeTab() then builds
 * on. tabOfAddress() turns an address value into a known tab without looking at the level, so
 * whether that tab may be shown is a separate question for canStaffSeeTab().
 */
import {
  Activity,
  Construction,
  Eye,
  FolderKanban,
  Languages,
  LayoutDashboard,
  type LucideIcon,
  Megaphone,
  ScrollText,
  ShieldCheck,
  SlidersHorizontal,
  Users,
} from 'lucide-react';
import type { Sport } from '../core/data/records';
import type { InBothLanguages } from '../core/texts/lang';
import type { StaffLevel } from './adminApi';

/**
 * The sport switch in DefaultBoards shows them in this order.
 */
export const ADMIN_SPORTS: readonly Sport[] = ['football', 'handball'];

/**
 * The order matters: staffLevelLabel() takes the third entry, support, by its position as the
 * fallback.
 */
export const STAFF_LEVELS: readonly { level: StaffLevel; name: InBothLanguages; short: InBothLanguages }[] = [
  { level: 'full', name: { en: 'Full admin', ar: 'أدمن كامل' }, short: { en: 'Full', ar: 'كامل' } },
  { level: 'sales', name: { en: 'Sales', ar: 'المبيعات' }, short: { en: 'Sales', ar: 'المبيعات' } },
  { level: 'support', name: { en: 'Support', ar: 'الدعم' }, short: { en: 'Support', ar: 'الدعم' } },
];

/**
 * A level that is not in the list, such as a newer one from the server, gets the name of the
 * support level instead of failing.
 */
export const staffLevelLabel = (level: StaffLevel): InBothLanguages =>
  (STAFF_LEVELS.find((known) => known.level === level) ?? STAFF_LEVELS[2]!).name;

/**
 * Kept as literals so that the ids form a union: a section with a misspelt group does not compile.
 */
export const ADMIN_SECTION_GROUPS = [
  { id: 'home', title: { en: 'Home', ar: 'الرئيسية' } },
  { id: 'customers', title: { en: 'Customers', ar: 'العملاء' } },
  { id: 'product', title: { en: 'Product', ar: 'المنتج' } },
  { id: 'system', title: { en: 'System & security', ar: 'النظام والأمان' } },
] as const;

interface Section {
  /**
   * Serves as the tab's type and as the value looked up from the address, so after a rename
   * addresses with the old id open the overview.
   */
  id: string;
  group: (typeof ADMIN_SECTION_GROUPS)[number]['id'];
  icon: LucideIcon;
  title: InBothLanguages;
  text: InBothLanguages;
  /** Sales and support see it too. */
  forAllStaff?: boolean;
}

/** In the order of the sidebar. */
export const ADMIN_SECTIONS = [
  {
    id: 'overview',
    group: 'home',
    icon: LayoutDashboard,
    title: { en: 'Overview', ar: 'نظرة عامة' },
    text: { en: 'Platform summary, alerts and shortcuts', ar: 'ملخص المنصة والتنبيهات والاختصارات' },
    forAllStaff: true,
  },
  {
    id: 'accounts',
    group: 'customers',
    icon: Users,
    title: { en: 'Accounts', ar: 'الحسابات' },
    text: { en: 'Users, their projects and matches', ar: 'المستخدمون ومشاريعهم ومبارياتهم' },
    forAllStaff: true,
  },
  {
    id: 'projects',
    group: 'customers',
    icon: FolderKanban,
    title: { en: 'All projects', ar: 'كل المشاريع' },
    text: {
      en: 'Browse and export every user’s projects as backups',
      ar: 'تصفح مشاريع كل المستخدمين وتصديرها كنسخ احتياطية',
    },
    forAllStaff: true,
  },
  {
    id: 'features',
    group: 'product',
    icon: Eye,
    title: { en: 'Features & visibility', ar: 'الميزات والظهور' },
    text: {
      en: 'Hide a sport, workspace, tool or tag panel platform-wide',
      ar: 'إخفاء رياضة أو واجهة أو أداة أو لوحة تاج على مستوى المنصة',
    },
  },
  {
    id: 'texts',
    group: 'product',
    icon: Languages,
    title: { en: 'Texts', ar: 'النصوص' },
    text: { en: 'Override interface wording without a release', ar: 'تغيير نصوص الواجهة دون إصدار جديد' },
  },
  {
    id: 'defaults',
    group: 'product',
    icon: SlidersHorizontal,
    title: { en: 'App defaults', ar: 'الإعدادات الافتراضية' },
    text: { en: 'Default tag panels for new users', ar: 'لوحات التاج الافتراضية للمستخدمين الجدد' },
  },
  {
    id: 'maintenance',
    group: 'system',
    icon: Construction,
    title: { en: 'Maintenance', ar: 'الصيانة' },
    text: { en: 'Temporarily close the platform with a message', ar: 'إغلاق المنصة مؤقتاً مع رسالة' },
  },
  {
    id: 'announcement',
    group: 'system',
    icon: Megaphone,
    title: { en: 'Announcement', ar: 'الإعلان' },
    text: { en: 'Banner shown to every user', ar: 'شريط يظهر لكل المستخدمين' },
  },
  {
    id: 'staff',
    group: 'system',
    icon: ShieldCheck,
    title: { en: 'Staff & roles', ar: 'الطاقم والأدوار' },
    text: { en: 'Admin team permission levels', ar: 'مستويات صلاحيات فريق الإدارة' },
  },
  {
    id: 'audit',
    group: 'system',
    icon: ScrollText,
    title: { en: 'Audit log', ar: 'سجل التدقيق' },
    text: { en: 'Every admin action with time and actor', ar: 'كل إجراء إداري مع الوقت والمنفذ' },
    forAllStaff: true,
  },
  {
    id: 'health',
    group: 'system',
    icon: Activity,
    title: { en: 'System health', ar: 'صحة النظام' },
    text: { en: 'Database and services status', ar: 'حالة قاعدة البيانات والخدمات' },
    forAllStaff: true,
  },
] as const satisfies readonly Section[];

/**
 * Grows with the list: a new section makes its id a valid tab without a change here.
 */
export type AdminTab = (typeof ADMIN_SECTIONS)[number]['id'];

/**
 * The test is for the presence of the key, not its value, so a restricted section has to leave
 * forAllStaff out. With the present list 'full' gets all 11 sections; 'sales' and 'support' get 5:
 * overview, accounts, projects, audit and health.
 */
export const sectionsFor = (level: StaffLevel) =>
  ADMIN_SECTIONS.filter((section) => level === 'full' || 'forAllStaff' in section);

/**
 * For 'support', 'audit' gives true and 'texts' gives false.
 */
export const canStaffSeeTab = (level: StaffLevel, tab: AdminTab) =>
  sectionsFor(level).some(({ id }) => id === tab);

/** The tab that an address asks for. */
export const tabOfAddress = (wanted: string | null): AdminTab =>
  ADMIN_SECTIONS.find(({ id }) => id === wanted)?.id ?? 'overview';
