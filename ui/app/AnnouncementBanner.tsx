/*
 * Shows a strip with an optional bold title and a message from the app configuration, coloured by
 * its tone. Whether it appears is worked out afresh on each render from the stored dismissal, the
 * maintenance switch and the announcement's own active check. A configuration event forces such a
 * render.
 */
import { X } from 'lucide-react';
import { useEffect, useReducer, useState } from 'react';
import { IconButton } from '../core/controls/IconButton';
import { cx } from '../core/cx';
import { readStored, writeStored } from '../core/page/storage';
import { onAnnounced } from '../core/page/windowEvents';
import {
  getAnnouncementSettings,
  isAnnouncementActive,
  isMaintenanceEnabled,
} from '../core/platform/appConfig';
import { usePick } from '../core/texts/lang';

const DISMISSED_KEY = 'bk_announcement_dismiss_v1';

const TONES = {
  info: 'border-sky-500/40 bg-sky-500/15 text-sky-900 dark:text-sky-100',
  warn: 'border-amber-500/40 bg-amber-500/15 text-amber-900 dark:text-amber-100',
  success: 'border-green-500/40 bg-green-500/15 text-green-900 dark:text-green-100',
};

/** The operators' short notice above the application, until the user dismisses it for this session. */
export function AnnouncementBanner() {
  const pick = usePick();
  const [dismissed, setDismissed] = useState(() => readStored(DISMISSED_KEY, 'session') === '1');
  // The settings come from plain function calls that React does not watch, so a counter whose
  // value is ignored is raised to make the component read them again.
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  useEffect(() => onAnnounced('zv-app-config-updated', redraw), []);

  if (dismissed || isMaintenanceEnabled() || !isAnnouncementActive()) return null;
  const { tone, titleEn, titleAr, messageEn, messageAr } = getAnnouncementSettings();
  const title = pick(titleEn, titleAr).trim();
  const message = pick(messageEn, messageAr).trim();
  // Texts of nothing but spaces are trimmed to '' and leave no empty strip behind.
  if (!title && !message) return null;

  function dismiss() {
    // The stored mark keeps the banner away after a remount or reload in the same session; the
    // state hides it at once.
    writeStored(DISMISSED_KEY, '1', 'session');
    setDismissed(true);
  }

  return (
    <aside className={cx('flex shrink-0 items-center gap-3 border-b px-4 py-1.5 text-sm', TONES[tone])}>
      <p className="min-w-0 flex-1 text-pretty">
        {title && <strong className="me-2">{title}</strong>}
        {message}
      </p>
      <IconButton
        label={pick('Dismiss', 'إخفاء')}
        icon={<X />}
        size="sm"
        className="text-current"
        onClick={dismiss}
      />
    </aside>
  );
}
