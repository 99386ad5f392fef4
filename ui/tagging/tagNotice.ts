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

/** Away from the boards, one of a kind at a time, and never in the way of the pointer: presses come fast. */
export function showTagNotice({ kind, en, ar, detail, durationMs = NOTICE_MS }: Notice, lang: Language) {
  toast[kind](lang === 'ar' ? ar : en, {
    id: `tag-${kind}`,
    description: detail?.[lang] || undefined,
    duration: durationMs,
    position: lang === 'ar' ? 'top-right' : 'top-left',
    style: { pointerEvents: 'none' },
  });
}
