import { Direction, Tooltip } from 'radix-ui';
import {
  createContext,
  type ReactNode,
  useCallback,
  useContext,
  useLayoutEffect,
  useMemo,
  useState,
  useSyncExternalStore,
} from 'react';
import type { Language } from '../data/records';
import { readStored, writeStored } from '../page/storage';
import { getUiTextOverrides, hasOverrides, overriddenText, subscribeUiTextOverrides } from './textOverrides';
import { ar } from './translations/ar';
import { en, type TextKey } from './translations/en';

export type { TextKey };

export const TRANSLATIONS: Record<Language, Partial<Record<TextKey, string>>> = { en, ar };

/** A text for whoever reads it later, in a language that is not known yet. */
export type InBothLanguages = Record<Language, string>;

const LANGUAGE_KEY = 'zv_lang';
const MARKS_KEY = 'zv_mark_texts';
const HINT_DELAY_MS = 280;

/** Values for the `{name}` places of a text. A place without a value stays as written. */
type TextParams = Record<string, string | number | null | undefined>;

const hasMarks = readStored(MARKS_KEY) === 'on';

export const areTextsMarked = () => hasMarks;

/** While texts are marked, whatever stands on the screen without a mark is not translated. */
export const marked = (text: string) => (hasMarks && text && !text.startsWith('⟦') ? `⟦${text}⟧` : text);

/** For developers: marks the texts from the next loading of the page on. */
export const setTextMarks = (isOn: boolean) => void writeStored(MARKS_KEY, isOn ? 'on' : 'off');

/** Whether "the" stands before an Arabic word depends on its place. */
const pairId = (english: string, arabic: string) => `${english}\n${arabic.replace(/(^|\s)ال/g, '$1')}`;

const KEYS = Object.keys(en) as TextKey[];
const KEY_OF_PAIR = new Map(KEYS.map((key) => [pairId(en[key], ar[key]), key]));

/**
 * What stands in a language for a pair written at its place. If the dictionary has the same pair, operators may have
 * changed it, and then their text shows here, too. The other language tells apart what only looks the same: the "Save"
 * of a goalkeeper is not that of a file.
 */
export function textFor(language: Language, english: string, arabic: string): string {
  const key = hasOverrides(language) && KEY_OF_PAIR.get(pairId(english, arabic));
  return (key && overriddenText(language, key)) || (language === 'ar' ? arabic : english);
}

export function translate(language: Language, key: TextKey, params?: TextParams): string {
  const text = marked(overriddenText(language, key) || TRANSLATIONS[language][key] || en[key] || key);
  if (!params) return text;
  return text.replace(/\{(\w+)\}/g, (place, name: string) => String(params[name] ?? place));
}

export const inBothLanguages = (key: TextKey, params?: TextParams): InBothLanguages => ({
  en: translate('en', key, params),
  ar: translate('ar', key, params),
});

/** The stored language, for messages of code that draws nothing. Anything but Arabic is English. */
export const readStoredLanguage = (): Language => (readStored(LANGUAGE_KEY) === 'ar' ? 'ar' : 'en');

/** Like `pick`, for messages of code that draws nothing. */
export const pickNow = (english: string, arabic: string) =>
  marked(textFor(readStoredLanguage(), english, arabic));

interface LanguageValue {
  lang: Language;
  dir: 'ltr' | 'rtl';
  setLang: (language: Language) => void;
  t: (key: TextKey, params?: TextParams) => string;
  pick: (english: string, arabic: string) => string;
}

const textsIn = (lang: Language): Pick<LanguageValue, 'lang' | 'dir' | 't' | 'pick'> => ({
  lang,
  dir: lang === 'ar' ? 'rtl' : 'ltr',
  t: (key, params) => translate(lang, key, params),
  pick: (english, arabic) => marked(textFor(lang, english, arabic)),
});

const LanguageContext = createContext<LanguageValue | null>(null);

export function LanguageProvider({ children }: { children: ReactNode }) {
  const [lang, setCurrent] = useState(readStoredLanguage);
  const overrides = useSyncExternalStore(subscribeUiTextOverrides, getUiTextOverrides);
  const dir = lang === 'ar' ? 'rtl' : 'ltr';

  useLayoutEffect(() => {
    document.documentElement.lang = lang;
    document.documentElement.dir = dir;
  }, [lang, dir]);

  const setLang = useCallback((language: Language) => {
    writeStored(LANGUAGE_KEY, language);
    setCurrent(language);
  }, []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: new overrides must reach every reader of texts
  const value = useMemo((): LanguageValue => ({ ...textsIn(lang), setLang }), [lang, setLang, overrides]);

  return (
    <LanguageContext value={value}>
      <Direction.Provider dir={dir}>
        <Tooltip.Provider delayDuration={HINT_DELAY_MS} skipDelayDuration={0}>
          {/* The box only carries the direction: it takes no part in the layout. */}
          <div dir={dir} className="contents">
            {children}
          </div>
        </Tooltip.Provider>
      </Direction.Provider>
    </LanguageContext>
  );
}

/** A part of the screen in a language of its own, such as a document for somebody else. */
export function ShownIn({ lang, children }: { lang: Language; children: ReactNode }) {
  const around = useLang();
  const value = useMemo((): LanguageValue => ({ ...around, ...textsIn(lang) }), [around, lang]);
  const { dir } = value;
  return (
    <LanguageContext value={value}>
      <Direction.Provider dir={dir}>
        <div dir={dir} lang={lang} className="contents">
          {children}
        </div>
      </Direction.Provider>
    </LanguageContext>
  );
}

export function useLang(): LanguageValue {
  const value = useContext(LanguageContext);
  if (!value) throw new Error('useLang must be used within LanguageProvider');
  return value;
}

/** For texts that stand beside their use: `pick('Teams', 'الفرق')`. */
export const usePick = () => useLang().pick;
