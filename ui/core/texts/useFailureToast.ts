import { useCallback } from 'react';
import { showErrorToast } from './errors';
import { useLang } from './lang';

/** Tells the user of a failure; the texts are for errors that say nothing which a user understands. */
export function useFailureToast() {
  const { lang, pick } = useLang();
  return useCallback(
    (error: unknown, english: string, arabic: string) =>
      showErrorToast(error, { ar: lang === 'ar', fallback: pick(english, arabic) }),
    [lang, pick],
  );
}
