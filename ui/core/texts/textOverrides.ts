import type { Language } from '../data/records';
import { setReplaceRules } from './textReplacer';

/** A visible text of the drawn page and what stands there instead. */
export interface ReplaceRule {
  from: string;
  to: string;
}

/** What the platform's operators put in place of built-in texts. */
export interface UiTextOverrides {
  en: Record<string, string>;
  ar: Record<string, string>;
  replace: ReplaceRule[];
}

const recordOf = (value: unknown) =>
  (typeof value === 'object' && value !== null ? value : {}) as Record<string, unknown>;

function normalizeTexts(value: unknown): Record<string, string> {
  const texts = Object.entries(recordOf(value)).filter(
    (entry): entry is [string, string] => typeof entry[1] === 'string' && entry[1].trim() !== '',
  );
  return Object.fromEntries(texts);
}

function normalizeRule(value: unknown): ReplaceRule[] {
  const { from, to } = recordOf(value);
  if (typeof from !== 'string' || typeof to !== 'string') return [];
  const trimmed = from.trim();
  return trimmed === '' || trimmed === to.trim() ? [] : [{ from: trimmed, to }];
}

/** Takes any stored value and never fails. */
export function normalizeUiTextOverrides(value: unknown): UiTextOverrides {
  const { en, ar, replace } = recordOf(value);
  return {
    en: normalizeTexts(en),
    ar: normalizeTexts(ar),
    replace: Array.isArray(replace) ? replace.flatMap(normalizeRule) : [],
  };
}

let current: UiTextOverrides = { en: {}, ar: {}, replace: [] };
const listeners = new Set<() => void>();

export const getUiTextOverrides = () => current;

export function setUiTextOverrides(value?: unknown) {
  const next = normalizeUiTextOverrides(value);
  // Each look at the configuration brings them: where nothing has changed, nothing is drawn again.
  if (JSON.stringify(next) !== JSON.stringify(current)) current = next;
  for (const listener of listeners) listener();
  setReplaceRules(current.replace);
}

export function subscribeUiTextOverrides(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

export const hasOverrides = (language: Language) => Object.keys(current[language]).length > 0;

export function overriddenText(language: Language, key: string): string | undefined {
  const texts = current[language];
  return Object.hasOwn(texts, key) ? texts[key] : undefined;
}
