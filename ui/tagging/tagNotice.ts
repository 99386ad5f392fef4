import { toast } from 'sonner';
import type { Language } from '../core/data/records';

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

const RIGHT_TO_LEFT = ['\u2067', '\u2069'] as const;

/** Some notices are Arabic in both languages: among English ones they still run their own way. */
const inOwnDirection = (text: string) => (/^[\u0600-\u06ff]/.test(text) ? RIGHT_TO_LEFT.join(text) : text);

/** The button that was pressed shows before anything is said about it. */
const afterNextFrame = (run: () => void) => void requestAnimationFrame(() => setTimeout(run));

/** Those of other screens too. */
export const dismissNotices = () => afterNextFrame(() => toast.dismiss());

export const dismissTagNotice = () => afterNextFrame(() => toast.dismiss(TAG_NOTICES));

/** Presses come fast: each notice takes the place of the one before. */
export function showTagNotice({ kind, en, ar, detail, durationMs = NOTICE_MS }: Notice, lang: Language) {
  afterNextFrame(() =>
    toast[kind](lang === 'ar' ? ar : inOwnDirection(en), {
      id: TAG_NOTICES,
      toasterId: TAG_NOTICES,
      description: detail?.[lang] || undefined,
      duration: durationMs,
    }),
  );
}
