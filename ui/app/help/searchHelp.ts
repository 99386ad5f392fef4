/*
 * Turns the help sections into what one reader sees, and then searches that. The first step drops
 * what the sport or the access rules out and settles the language, so the search works on plain
 * strings and cannot find hidden help. Both steps drop a section that is left without items.
 */
import type { Language, Sport } from '../../core/data/records';
import type { Access, HelpItem, HelpSection, HelpText } from './helpSections';

/**
 * An item without a sport suits both sports, and a caller without a sport counts as football.
 */
export const isForSport = (item: Pick<HelpItem, 'sport'>, sport: Sport = 'football') =>
  !item.sport || item.sport === sport;

/**
 * The pair holds English first, then Arabic; a swapped pair would still compile.
 */
const inLanguage = ([en, ar]: HelpText, lang: Language) => (lang === 'ar' ? ar : en);

export interface ShownItem {
  title: string;
  text: string;
}

export interface ShownSection extends ShownItem, Pick<HelpSection, 'id' | 'icon'> {
  items: ShownItem[];
}

/**
 * The additional sentence joins the text before the search, so its words can be found too, but
 * just while its condition holds.
 */
export function shownItem({ title, text, also }: HelpItem, lang: Language): ShownItem {
  const sentences = [text, ...(also?.isTrue ? [also.text] : [])];
  return {
    title: inLanguage(title, lang),
    text: sentences.map((sentence) => inLanguage(sentence, lang)).join(' '),
  };
}

/**
 * Without a condition an item is shown; "??" keeps a false answer, which hides it.
 */
export const shownItems = (items: readonly HelpItem[], access: Access, lang: Language): ShownItem[] =>
  items
    .filter((item) => isForSport(item, access.sport))
    .filter(({ shownIf }) => shownIf?.(access) ?? true)
    .map((item) => shownItem(item, lang));

/** The help as this user may read it, in one language. */
export const shownSections = (
  sections: readonly HelpSection[],
  access: Access,
  lang: Language,
): ShownSection[] =>
  sections
    .filter(({ shownIf }) => shownIf?.(access) ?? true)
    .map(({ id, icon, title, text, items }) => ({
      id,
      icon,
      title: inLanguage(title, lang),
      text: inLanguage(text, lang),
      items: shownItems(items, access, lang),
    }))
    .filter(({ items }) => items.length > 0);

/** A section whose title matches stays whole. */
export function searchHelp(sections: readonly ShownSection[], search: string): ShownSection[] {
  // An empty query is contained in every title, so a blank search returns the sections whole.
  const query = search.trim().toLowerCase();
  const matches = (text: string) => text.toLowerCase().includes(query);
  return sections
    .map((section) => ({
      ...section,
      items: matches(section.title)
        ? section.items
        : section.items.filter(({ title, text }) => matches(title) || matches(text)),
    }))
    .filter(({ items }) => items.length > 0);
}
