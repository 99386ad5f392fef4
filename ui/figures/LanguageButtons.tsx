import type { ReactNode } from 'react';
import { Button, type ButtonProps } from '../core/controls/Button';
import { Hint } from '../core/controls/Hint';
import type { Language } from '../core/data/records';
import { type InBothLanguages, usePick } from '../core/texts/lang';

interface LanguageButtonsProps extends Pick<ButtonProps, 'variant' | 'icon' | 'className'> {
  /** Which of the two is on its way. */
  saving: Language | null;
  onSave: (lang: Language) => void;
  /** Stands before the buttons. */
  legend?: ReactNode;
  /** For buttons that nothing near them explains. */
  saysPdf?: boolean;
  /** What exactly is saved. */
  hints?: Record<Language, InBothLanguages>;
}

/** Save a report in the language of the one who will read it. */
export function LanguageButtons({
  saving,
  onSave,
  legend,
  saysPdf = false,
  hints,
  ...look
}: LanguageButtonsProps) {
  const pick = usePick();
  return (
    <fieldset className="flex shrink-0 items-center gap-1">
      {legend && (
        <legend className="float-start me-1 whitespace-nowrap text-muted-foreground text-xs">{legend}</legend>
      )}
      {(['en', 'ar'] as const).map((lang) => {
        const hint = hints?.[lang];
        const button = (
          <Button
            key={lang}
            size="sm"
            {...look}
            // A screen has several that only say "EN".
            aria-label={hint && !saysPdf ? pick(hint.en, hint.ar) : undefined}
            busy={saving === lang}
            disabled={saving !== null && saving !== lang}
            onClick={() => onSave(lang)}
          >
            {lang.toUpperCase()}
            {saysPdf && ' PDF'}
          </Button>
        );
        return hint ? (
          <Hint key={lang} {...hint}>
            {button}
          </Hint>
        ) : (
          button
        );
      })}
    </fieldset>
  );
}
