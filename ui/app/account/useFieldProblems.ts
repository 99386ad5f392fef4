import { type FormEvent, useCallback, useState } from 'react';
import { usePick } from '../../core/texts/lang';

type Pick = ReturnType<typeof usePick>;

function problemOf({ type, value, minLength, validity }: HTMLInputElement, pick: Pick): string {
  if (validity.valueMissing) {
    return type === 'email'
      ? pick('Enter your email address.', 'أدخل بريدك الإلكتروني.')
      : pick('Enter your password.', 'أدخل كلمة المرور.');
  }
  // `validity.tooShort` ignores what a password manager filled in.
  if (value.length < minLength) {
    return pick('Password must be at least 8 characters', 'كلمة المرور يجب ألا تقل عن 8 أحرف');
  }
  return validity.valid ? '' : pick('Invalid email address.', 'صيغة البريد الإلكتروني غير صحيحة.');
}

/**
 * The form's own checks, told under each field in the language of the screen (the browser's bubbles speak
 * the language of the system). Problems go by the names of the fields.
 */
export function useFieldProblems() {
  const pick = usePick();
  const [problems, setProblems] = useState<Record<string, string>>({});

  /** True when the form may be sent; else the first wrong field takes the focus. */
  function check(event: FormEvent<HTMLFormElement>): boolean {
    const inputs = [...event.currentTarget.querySelectorAll('input')];
    const found = inputs.map((input) => [input.name, problemOf(input, pick)] as const);
    setProblems(Object.fromEntries(found));
    const firstWrong = found.findIndex(([, problem]) => problem !== '');
    inputs[firstWrong]?.focus();
    return firstWrong === -1;
  }

  const forget = useCallback(() => setProblems({}), []);
  return { problems, check, forget };
}
