import type { Language } from '../../core/data/records';
import { type TextKey, TRANSLATIONS } from '../../core/texts/lang';
import type { ReplaceRule, UiTextOverrides } from '../../core/texts/textOverrides';

const KEYS = Object.keys(TRANSLATIONS.en) as TextKey[];
export const TEXT_COUNT = KEYS.length;

export const baseText = (lang: Language, key: string): string => TRANSLATIONS[lang][key as TextKey] ?? '';

const ownText = (texts: UiTextOverrides, lang: Language, key: string) =>
  Object.hasOwn(texts[lang], key) ? texts[lang][key] : undefined;

export const shownText = (texts: UiTextOverrides, lang: Language, key: string) =>
  ownText(texts, lang, key) ?? baseText(lang, key);

export const isEdited = (texts: UiTextOverrides, lang: Language, key: string) =>
  Boolean(ownText(texts, lang, key));

/** Places such as "{n}" that the edited text lacks: what stands there would not be shown. */
export function missingPlaces(texts: UiTextOverrides, lang: Language, key: string): string[] {
  const text = shownText(texts, lang, key);
  return (baseText(lang, key).match(/\{\w+\}/g) ?? []).filter((place) => !text.includes(place));
}

const isKeyEdited = (texts: UiTextOverrides, key: string) =>
  isEdited(texts, 'en', key) || isEdited(texts, 'ar', key);

/** Also counts the texts of keys that the dictionary no longer has. */
export const editedCount = ({ en, ar }: UiTextOverrides) =>
  new Set([...Object.keys(en), ...Object.keys(ar)]).size;

/** Letter case counts in Arabic searches only: there is none. */
const finds = (search: string) => {
  const wanted = search.trim();
  const lowered = wanted.toLowerCase();
  return {
    latin: (text = '') => text.toLowerCase().includes(lowered),
    asTyped: (text = '') => text.includes(wanted),
  };
};

export function findKeys(texts: UiTextOverrides, search: string, editedOnly: boolean): TextKey[] {
  const { latin, asTyped } = finds(search);
  return KEYS.filter(
    (key) =>
      (!editedOnly || isKeyEdited(texts, key)) &&
      (latin(key) ||
        latin(baseText('en', key)) ||
        latin(ownText(texts, 'en', key)) ||
        asTyped(baseText('ar', key)) ||
        asTyped(ownText(texts, 'ar', key))),
  );
}

/** Each with its place in the whole list. */
export function findRules({ replace }: UiTextOverrides, search: string): { rule: ReplaceRule; at: number }[] {
  const { latin } = finds(search);
  return replace.map((rule, at) => ({ rule, at })).filter(({ rule }) => latin(rule.from) || latin(rule.to));
}

/** A blank text, or the one that was there, takes the edit back. */
export function withText(texts: UiTextOverrides, lang: Language, key: string, text: string): UiTextOverrides {
  const { [key]: _, ...others } = texts[lang];
  const isOwn = text.trim() !== '' && text !== baseText(lang, key);
  // One that was there keeps its place.
  return { ...texts, [lang]: isOwn ? { ...texts[lang], [key]: text } : others };
}

export const withoutTexts = (texts: UiTextOverrides, key: string) =>
  withText(withText(texts, 'en', key, ''), 'ar', key, '');

export const withRule = (texts: UiTextOverrides, at: number, change: Partial<ReplaceRule>) => ({
  ...texts,
  replace: texts.replace.map((rule, place) => (place === at ? { ...rule, ...change } : rule)),
});

export const withoutRule = (texts: UiTextOverrides, at: number) => ({
  ...texts,
  replace: texts.replace.filter((_, place) => place !== at),
});

export const withNewRule = (texts: UiTextOverrides, search: string) => ({
  ...texts,
  replace: [...texts.replace, { from: search.trim(), to: '' }],
});
