/*
 * Turns an audit entry into a short action and a line of details in the reader's language. The
 * action, the names of settings and their values are looked up in the tables below, and a name
 * that no table has is shown as it was stored, so an unknown action still gives a readable line.
 * The detail record has no fixed shape: each field that is present adds one part, in a fixed
 * order, and the parts are joined with dots.
 */
import type { Language } from '../../core/data/records';
import { isRecord } from '../../core/isRecord';
import { isolated } from '../../core/texts/direction';
import { type InBothLanguages, textFor } from '../../core/texts/lang';
import { sportLabel } from '../../model/sport';
import type { AdminAuditEntry, StaffLevel } from '../adminApi';
import { ADMIN_SECTIONS, type AdminTab, staffLevelLabel } from '../adminSections';

/** What happened, by the name under which the backend notes it. */
export const AUDIT_ACTIONS: Readonly<Record<string, InBothLanguages>> = {
  grant_admin: { en: 'Made an admin', ar: 'تعيين كأدمن' },
  revoke_admin: { en: 'Admin role taken away', ar: 'إلغاء صلاحية الأدمن' },
  set_staff_level: { en: 'Staff level changed', ar: 'تغيير مستوى الطاقم' },
  suspend_account: { en: 'Account suspended', ar: 'إيقاف حساب' },
  unsuspend_account: { en: 'Account reactivated', ar: 'إعادة تفعيل حساب' },
  set_password: { en: 'Password set', ar: 'تعيين كلمة المرور' },
  send_reset_link: { en: 'Reset link sent', ar: 'إرسال رابط إعادة التعيين' },
  confirm_email: { en: 'Email activated', ar: 'تفعيل البريد' },
  create_user: { en: 'Account created', ar: 'إنشاء حساب' },
  delete_user: { en: 'Account deleted', ar: 'حذف حساب' },
  export_project: { en: 'Project exported', ar: 'تصدير مشروع' },
  import_project: { en: 'Project restored', ar: 'استعادة مشروع' },
  move_project: { en: 'Project moved', ar: 'نقل مشروع' },
  delete_project: { en: 'Project deleted', ar: 'حذف مشروع' },
  restore_tag_panels: { en: 'Tag boards restored', ar: 'استعادة لوحات التاج' },
  set_app_config: { en: 'Platform changed', ar: 'تغيير في المنصة' },
  set_app_defaults: { en: 'App defaults changed', ar: 'تغيير الإعدادات الافتراضية' },
  apply_app_defaults: { en: 'Default boards handed out', ar: 'توزيع اللوحات الافتراضية' },
  push_football_panels: {
    en: 'Football boards of all accounts replaced',
    ar: 'استبدال لوحات كرة القدم لكل الحسابات',
  },
};

/** The sections in which parts of the platform are set. */
const SECTION_OF: Readonly<Record<string, AdminTab>> = {
  ui_texts: 'texts',
  features: 'features',
  maintenance: 'maintenance',
  announcement: 'announcement',
};

/**
 * Names of the app defaults, by the keys under which an entry lists them as changed.
 */
const DEFAULTS: Readonly<Record<string, InBothLanguages>> = {
  language: { en: 'Language', ar: 'اللغة' },
  theme: { en: 'Theme', ar: 'المظهر' },
  playback_speed: { en: 'Playback speed', ar: 'سرعة التشغيل' },
  auto_save: { en: 'Auto-save', ar: 'الحفظ التلقائي' },
  show_notifications: { en: 'Notifications', ar: 'الإشعارات' },
  extra: { en: 'Tag boards', ar: 'لوحات التاج' },
  tagPanels: { en: 'Football boards', ar: 'لوحات كرة القدم' },
  tagPanelsHandball: { en: 'Handball boards', ar: 'لوحات كرة اليد' },
};

/**
 * Looked up by String(value), so the boolean true and the string "true" both read "on".
 */
const VALUES: Readonly<Record<string, InBothLanguages>> = {
  en: { en: 'English', ar: 'الإنجليزية' },
  ar: { en: 'Arabic', ar: 'العربية' },
  dark: { en: 'Dark', ar: 'داكن' },
  light: { en: 'Light', ar: 'فاتح' },
  true: { en: 'on', ar: 'مفعّل' },
  false: { en: 'off', ar: 'متوقف' },
};

/**
 * Every detail field is optional. An entry without details gives its action and an empty detail
 * string.
 */
export function auditWords(entry: AdminAuditEntry, lang: Language): { action: string; detail: string } {
  const say = (text: InBothLanguages) => textFor(lang, text.en, text.ar);
  // Only a table's own keys count: a plain lookup of a name such as "constructor" would find what
  // every object inherits and not a text.
  const known = (words: Readonly<Record<string, InBothLanguages>>, name: unknown) => {
    const text = Object.hasOwn(words, String(name)) && words[String(name)];
    return text ? say(text) : String(name);
  };
  const { key, enabled, changed, name, from, level, sport, reason, accounts } = entry.detail ?? {};
  // A key outside SECTION_OF finds no section, and the key itself is shown in its place.
  const section = ADMIN_SECTIONS.find(({ id }) => id === SECTION_OF[String(key)]);
  // Accepts a list of names or a record of new values; anything else adds no parts. Boards are
  // told by name alone, without their value: { theme: 'light', auto_save: false, tagPanels: true }
  // gives "Theme: Light", "Auto-save: off" and "Football boards".
  const defaults = Array.isArray(changed)
    ? // Older entries tell the names only.
      changed.map((setting) => known(DEFAULTS, setting))
    : Object.entries(isRecord(changed) ? changed : {}).map(([setting, value]) =>
        setting.startsWith('tagPanels')
          ? known(DEFAULTS, setting)
          : `${known(DEFAULTS, setting)}: ${known(VALUES, value)}`,
      );
  // Absent fields leave falsy parts, which are filtered out below so that no separator stands
  // alone. Where a falsy value means something, the test is against undefined: enabled false reads
  // "off", and zero accounts still read "accounts: 0".
  const told = [
    key &&
      `${section ? say(section.title) : key}${enabled === undefined ? '' : `: ${known(VALUES, enabled)}`}`,
    ...defaults,
    name && isolated(String(name)),
    from && say({ en: `from ${from}`, ar: `من ${isolated(String(from))}` }),
    level && say(staffLevelLabel(level as StaffLevel)),
    sport && sportLabel(String(sport), lang),
    reason && isolated(String(reason)),
    accounts !== undefined && say({ en: `accounts: ${accounts}`, ar: `الحسابات: ${accounts}` }),
  ];
  return { action: known(AUDIT_ACTIONS, entry.action), detail: told.filter(Boolean).join(' · ') };
}
