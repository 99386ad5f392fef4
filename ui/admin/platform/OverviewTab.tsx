/*
 * Gives administrators a first look at the platform: two figures, three shortcuts and a list of
 * alerts. The account and event numbers come in as stats, while maintenance, announcement and
 * feature settings are read from their getters during each render. Nothing here subscribes to
 * those settings, so a change shows with the next render. Shortcuts and alerts do not change
 * anything themselves; they hand the tab to open to onOpenTab.
 */
import { Ban, Construction, Eye, EyeOff, type LucideIcon, Megaphone, Users } from 'lucide-react';
import { cx } from '../../core/cx';
import {
  getAnnouncementSettings,
  getMaintenanceSettings,
  isAnnouncementActive,
} from '../../core/platform/appConfig';
import { getFeatureSwitches } from '../../core/platform/featureVisibility';
import { usePick } from '../../core/texts/lang';
import type { AdminPlatformStats } from '../adminApi';
import type { AdminTab } from '../adminSections';
import { Panel } from '../Panel';
import { announcementTitle, hiddenItems } from './overview';

interface AdminOverviewTabProps {
  /**
   * While this is null, both figures show 0 and no alert for suspended accounts appears.
   */
  stats: AdminPlatformStats | null;
  onOpenTab: (tab: AdminTab) => void;
}

interface Alert {
  /**
   * Set for suspended accounts and maintenance; the alerts that leave it out get a sky-blue icon.
   */
  isRed?: boolean;
  icon: LucideIcon;
  text: string;
  /**
   * Also the React key of the row, so two alerts must not open the same tab.
   */
  opens: AdminTab;
}

export function AdminOverviewTab({ stats, onOpenTab }: AdminOverviewTabProps) {
  const pick = usePick();
  const isClosed = getMaintenanceSettings().enabled;
  // Goes by isAnnouncementActive and not by the enabled field, so the shortcut's hint and the
  // alert rest on the same answer.
  const isAnnounced = isAnnouncementActive();
  const { titleEn, titleAr, messageEn, messageAr } = getAnnouncementSettings();
  // Counts what the getter returns, while the Features tab counts its unsaved draft, so the two
  // numbers can differ until that draft is saved.
  const hidden = hiddenItems(getFeatureSwitches());
  const suspended = stats?.suspended ?? 0;

  // Holds three entries in either case, which together with the two figures fill the five columns
  // of the grid. Maintenance takes the place of the announcement while the platform is closed; a
  // live announcement can then still be reached through its alert.
  const shortcuts: { icon: LucideIcon; label: string; hint?: string; opens: AdminTab }[] = [
    { icon: Users, label: pick('Accounts', 'الحسابات'), opens: 'accounts' },
    {
      icon: Eye,
      label: pick('Features', 'الميزات'),
      hint: hidden ? pick(`${hidden} hidden`, `المخفي: ${hidden}`) : pick('All visible', 'الكل ظاهر'),
      opens: 'features',
    },
    isClosed
      ? {
          icon: Construction,
          label: pick('Maintenance', 'الصيانة'),
          hint: pick('ON now', 'مفعّلة الآن'),
          opens: 'maintenance',
        }
      : {
          icon: Megaphone,
          label: pick('Announce', 'الإعلان'),
          hint: isAnnounced ? pick('Live', 'منشور') : pick('None', 'لا يوجد'),
          opens: 'announcement',
        },
  ];

  // The order of the pushes is the order on screen, with the red alerts first. A count of zero
  // adds no row: 2 suspended accounts, 3 hidden items and nothing else give two rows, the accounts
  // above the features.
  const alerts: Alert[] = [];
  if (suspended)
    alerts.push({
      isRed: true,
      icon: Ban,
      text: pick(`${suspended} suspended account(s)`, `الحسابات الموقوفة: ${suspended}`),
      opens: 'accounts',
    });
  if (isClosed)
    alerts.push({
      isRed: true,
      icon: Construction,
      text: pick('Maintenance mode is ON', 'وضع الصيانة مفعّل'),
      opens: 'maintenance',
    });
  if (isAnnounced)
    alerts.push({
      icon: Megaphone,
      text: pick(
        `Live announcement: ${announcementTitle(titleEn, messageEn)}`,
        `إعلان منشور: ${announcementTitle(titleAr, messageAr)}`,
      ),
      opens: 'announcement',
    });
  if (hidden)
    alerts.push({
      icon: EyeOff,
      text: pick(
        `${hidden} item(s) hidden platform-wide (sport / workspace / panel)`,
        `المخفي على مستوى المنصة (رياضة / واجهة / لوحة): ${hidden}`,
      ),
      opens: 'features',
    });

  return (
    <>
      <div className="grid max-w-275 shrink-0 grid-cols-5 gap-3">
        <Figure label={pick('Accounts', 'الحسابات')} value={stats?.users ?? 0} />
        <Figure label={pick('Platform events', 'أحداث المنصة')} value={stats?.events ?? 0} />
        {shortcuts.map(({ icon: Icon, label, hint, opens }) => (
          <button
            key={opens}
            type="button"
            onClick={() => onOpenTab(opens)}
            className="flex min-w-0 flex-col justify-center gap-0.5 rounded-lg border bg-card px-4 py-3 text-start hover:bg-surface-2"
          >
            <b className="flex items-center gap-2 font-semibold text-base">
              <Icon aria-hidden className="size-4 shrink-0" />
              {label}
            </b>
            {hint && <span className="text-muted-foreground">{hint}</span>}
          </button>
        ))}
      </div>
      <Panel className="max-w-275 shrink-0" title={pick('Smart alerts', 'تنبيهات ذكية')}>
        {alerts.length === 0 && (
          <p className="px-4 py-3 text-muted-foreground">
            {pick('No alerts — platform looks healthy', 'لا تنبيهات — المنصة بحالة جيدة')}
          </p>
        )}
        {alerts.map(({ isRed, icon: Icon, text, opens }) => (
          <button
            key={opens}
            type="button"
            onClick={() => onOpenTab(opens)}
            className="flex min-h-11 items-center gap-3 border-b px-4 py-2 text-start last:border-b-0 hover:bg-foreground/7 focus-visible:-outline-offset-2"
          >
            <Icon
              aria-hidden
              className={cx('size-4 shrink-0', isRed ? 'text-danger-text' : 'text-sky-700 dark:text-sky-400')}
            />
            <span className="min-w-0 flex-1">{text}</span>
            <span className="text-muted-foreground">{pick('Open', 'فتح')}</span>
          </button>
        ))}
      </Panel>
    </>
  );
}

/**
 * The number format is fixed to English, so 12345 reads 12,345 in the Arabic interface too.
 */
const Figure = ({ label, value }: { label: string; value: number }) => (
  <div className="py-3">
    <b className="block font-semibold text-2xl tabular-nums leading-7.5">{value.toLocaleString('en')}</b>
    <span className="text-muted-foreground">{label}</span>
  </div>
);
