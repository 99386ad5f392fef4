import { toast } from 'sonner';
import type { Language } from '../core/records';

export interface Notice {
  kind: 'success' | 'info' | 'error';
  en: string;
  ar: string;
  detail?: { en: string; ar: string };
  durationMs?: number;
}

const NOTICE_MS = 2500;

/** The host of these notices, and the one that stands there. */
export const TAG_NOTICES = 'tag-notices';

/** Presses come fast: each notice takes the place of the one before. */
export function showTagNotice({ kind, en, ar, detail, durationMs = NOTICE_MS }: Notice, lang: Language) {
  toast[kind](lang === 'ar' ? ar : en, {
    id: TAG_NOTICES,
    toasterId: TAG_NOTICES,
    description: detail?.[lang] || undefined,
    duration: durationMs,
  });
}
