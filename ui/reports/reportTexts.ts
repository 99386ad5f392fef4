import type { Language } from '../core/data/records';
import { cleanLabel } from '../model/cleanLabel';
import { translateEventLabel, translateLabel } from '../model/uiLabels';

/** How a report writes its texts, whatever the language of the screen. */
export interface ReportTexts {
  pick: (en: string, ar: string) => string;
  /** The label of a board, a button or a sub-tag as the reader knows it; for unknown ones the event type helps. */
  nameOf: (label: string, eventType?: string) => string;
}

export const reportTexts = (lang: Language): ReportTexts => ({
  pick: (en, ar) => (lang === 'ar' ? ar : en),
  nameOf(label, eventType) {
    const name = translateLabel(label, lang);
    if (name !== label.trim()) return name;
    return (eventType && translateEventLabel(eventType, lang, '')) || cleanLabel(name);
  },
});
