import type { Language } from '../core/data/records';
import { cleanLabel } from '../model/cleanLabel';
import { TEAM_STATS, TEAM_STATS_CATEGORY } from '../model/teamStats';
import { translateEventLabel, translateLabel } from '../model/uiLabels';

/** How a report writes its texts, whatever the language of the screen. */
export interface ReportTexts {
  pick: (en: string, ar: string) => string;
  /** The label of a board, a button or a sub-tag as the reader knows it; for unknown ones the event type helps. */
  nameOf: (label: string, eventType?: string) => string;
}

/** Names of the old board of team statistics, whose events are still counted. */
const TEAM_STATS_AR = new Map([
  ...TEAM_STATS.map(({ name, ar }) => [name, ar] as const),
  [TEAM_STATS_CATEGORY, 'إحصاءات الفريقين'],
]);

export const reportTexts = (lang: Language): ReportTexts => ({
  pick: (en, ar) => (lang === 'ar' ? ar : en),
  nameOf(label, eventType) {
    const name = translateLabel(label, lang);
    if (name !== label.trim()) return name;
    const stat = lang === 'ar' && TEAM_STATS_AR.get(name);
    if (stat) return stat;
    return (eventType && translateEventLabel(eventType, lang, '')) || cleanLabel(name);
  },
});
