import { toast } from 'sonner';
import { isolated } from './direction';
import { type InBothLanguages, marked, readStoredLanguage } from './lang';

/** A short message over the screen. Its reader must understand it, so it comes in both languages. */
export interface Notice extends InBothLanguages {
  kind: 'success' | 'info' | 'warning' | 'error';
  detail?: InBothLanguages;
  /** In place of the detail, what nobody translates: the name of a file, a failure's own words. */
  quote?: string | null;
  durationMs?: number;
  /** A notice takes the place of the one with the same id. */
  id?: string;
}

/** The only way for notices. One for a certain host of notices names it. */
export function showNotice(notice: Notice, toasterId?: string) {
  const lang = readStoredLanguage();
  const { kind, detail, durationMs, id } = notice;
  const quote = notice.quote && lang === 'ar' ? isolated(notice.quote) : notice.quote;
  toast[kind](marked(notice[lang]), {
    id,
    toasterId,
    description: (detail && marked(detail[lang])) || quote || undefined,
    duration: durationMs,
  });
}

/** Without an id, all notices. */
export const dismissNotice = (id?: string) => void toast.dismiss(id);
