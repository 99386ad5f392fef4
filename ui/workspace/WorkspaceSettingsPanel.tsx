/*
 * Shows the settings dialog of the open match: the account, match editing, default playback speed,
 * the project file and the cleaning of browser storage. The panel holds no state of its own. The
 * speed comes from the user settings and goes back there, while signing out, the account and match
 * editing are left to the parent's callbacks. The dialog is open for as long as the panel is
 * rendered, so closing it means that the parent stops rendering it in onClose. Cleaning runs in a
 * plain function outside the component and reports its result by a notice.
 */
import { LogOut, PencilLine, Sparkles, UserRound } from 'lucide-react';
import { type ReactNode, useId } from 'react';
import { Button } from '../core/controls/Button';
import { Dialog } from '../core/controls/Dialog';
import { Name } from '../core/controls/Name';
import { NoticeLine } from '../core/controls/NoticeLine';
import { Segmented } from '../core/controls/Segmented';
import { useUserSettings } from '../core/settings/userSettings';
import { useLang, usePick } from '../core/texts/lang';
import { showNotice } from '../core/texts/notice';
import { cleanLocalCache, storedBytes } from './cleanLocalCache';
import { ProjectFileTransfer } from './ProjectFileTransfer';

/**
 * Compared as text with String(playbackSpeed): a stored 1.5 becomes '1.5' and matches its option.
 * An entry written '1.0' would never match, because String(1) gives '1'. The chosen text is turned
 * back into a number before it is stored.
 */
const SPEEDS = ['0.5', '1', '1.5', '2'];

/**
 * Rounds to the nearest whole: 1300 bytes give 1, and 500 bytes give 0, so a small remainder reads
 * as ~0 KB.
 */
const kilobytes = (bytes: number) => Math.round(bytes / 1024);

function cleanUp() {
  // Measured before the cleaning, because cleanLocalCache returns only the size that is left
  // afterwards.
  const before = kilobytes(storedBytes());
  const { removedKeys, approxUsedBytes } = cleanLocalCache();
  const left = kilobytes(approxUsedBytes);
  showNotice({
    kind: 'success',
    en: 'Storage cleaned',
    ar: 'تم تنظيف التخزين',
    detail: {
      en: `Removed ${removedKeys} keys · ~${left} KB remaining (was ~${before} KB)`,
      ar: `المفاتيح المحذوفة: ${removedKeys} · المتبقي: ~${left} KB`,
    },
  });
}

interface WorkspaceSettingsPanelProps {
  userId: string;
  /**
   * Null and an empty address both show as a dash.
   */
  userEmail: string | null;
  onClose: () => void;
  onOpenAccount: () => void;
  onEditMatch: () => void;
  onLogout: () => void;
}

/** What concerns the open match as a whole, and the user in it. */
export default function WorkspaceSettingsPanel({
  userId,
  userEmail,
  onClose,
  onOpenAccount,
  onEditMatch,
  onLogout,
}: WorkspaceSettingsPanelProps) {
  const { t } = useLang();
  const pick = usePick();
  const { playbackSpeed, setPlaybackSpeed } = useUserSettings();
  return (
    <Dialog
      open
      onClose={onClose}
      title={t('settings')}
      className="flex flex-col gap-5"
      footer={
        <>
          {/* The dialog covers the line of the screen. */}
          <NoticeLine className="min-w-0 flex-1 self-center" />
          <Button variant="ghost" icon={<LogOut className="rtl:rotate-180" />} onClick={onLogout}>
            {t('signOut')}
          </Button>
        </>
      }
    >
      <Section title={t('profile')}>
        <div className="flex items-center gap-3">
          <Name className="min-w-0 flex-1">{userEmail || '—'}</Name>
          <Button icon={<UserRound />} onClick={onOpenAccount}>
            {t('accountSettings')}
          </Button>
        </div>
      </Section>
      <Section title={pick('Current Match', 'المباراة الحالية')}>
        <Button icon={<PencilLine />} onClick={onEditMatch} className="self-start">
          {pick('Edit Current Match', 'تعديل المباراة الحالية')}
        </Button>
      </Section>
      <Section title={t('playback')}>
        <div className="flex items-center justify-between gap-3">
          {t('defaultSpeed')}
          <Segmented
            label={t('defaultSpeed')}
            value={String(playbackSpeed)}
            onChange={(speed) => setPlaybackSpeed(Number(speed))}
            options={SPEEDS.map((value) => ({ value, label: `${value}x` }))}
          />
        </div>
      </Section>
      <Section
        title={pick('Project transfer', 'نقل المشروع')}
        note={pick(
          'Export/import a project pack when moving a match to another device — not for daily use.',
          'تصدير/استيراد حزمة المشروع عند نقل مباراة لجهاز آخر — لا تستخدم يومياً.',
        )}
      >
        <ProjectFileTransfer userId={userId} />
      </Section>
      <Section
        title={pick('Storage & performance', 'التخزين والأداء')}
        note={pick(
          'Removes legacy templates, temp drafts, and excess drawing caches to reduce browser lag with many projects.',
          'يحذف قوالب قديمة ومسودات مؤقتة ورسوم زائدة لتقليل بطء المتصفح عند كثرة المشاريع.',
        )}
      >
        <Button icon={<Sparkles />} onClick={cleanUp} className="self-start">
          {pick('Clean local cache', 'تنظيف الكاش المحلي')}
        </Button>
      </Section>
    </Dialog>
  );
}

/**
 * A titled block of the dialog. The generated id ties the heading to its section, which gives each
 * section an accessible name without ids that could clash. A missing or empty note leaves no
 * paragraph behind.
 */
function Section({ title, note, children }: { title: string; note?: string; children: ReactNode }) {
  const id = useId();
  return (
    <section aria-labelledby={id} className="flex flex-col gap-2">
      <div>
        <h3 id={id} className="font-semibold">
          {title}
        </h3>
        {note && <p className="text-muted-foreground text-xs">{note}</p>}
      </div>
      {children}
    </section>
  );
}
