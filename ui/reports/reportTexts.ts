import type { Language, Match, Player } from '../core/data/records';
import { textFor } from '../core/texts/lang';
import { cleanLabel } from '../model/cleanLabel';
import { EVENT_TYPE_LABELS } from '../model/eventTypes';
import { playerLabelIn } from '../model/playerLabel';
import { withNamedTeams } from '../model/teamNames';
import { TEAM_STATS, TEAM_STATS_CATEGORY } from '../model/teamStats';
import { translateEventLabel, translateLabel, translatePositionWord } from '../model/uiLabels';

/** How a report writes its texts, whatever the language of the screen. */
export interface ReportTexts {
  pick: (en: string, ar: string) => string;
  /** The label of a board, a button or a sub-tag as the reader knows it; for unknown ones the event type helps. */
  nameOf: (label: string, eventType?: string) => string;
  /** Where a list ends early: "120 of 170". Empty when all of it is there. */
  shownOf: (shown: number, all: number) => string;
  /** A player with his number, in a list. */
  labelOf: (player: Pick<Player, 'name' | 'number'>) => string;
  positionOf: (player: Pick<Player, 'position'>) => string;
}

/** Names of the old board of team statistics, whose events are still counted. Cleaned ones have other capitals. */
const TEAM_STATS_AR = new Map([
  ...TEAM_STATS.map(({ name, ar }) => [name.toLowerCase(), ar] as const),
  [TEAM_STATS_CATEGORY.toLowerCase(), 'إحصاءات الفريقين'],
]);

export const reportTexts = (lang: Language): ReportTexts => ({
  pick: (en, ar) => textFor(lang, en, ar),
  shownOf(shown, all) {
    if (shown >= all) return '';
    return lang === 'ar' ? `${shown} من ${all}` : `${shown} of ${all}`;
  },
  labelOf: (player) => playerLabelIn(player, lang),
  positionOf: ({ position }) => translatePositionWord(position || '—', lang),
  nameOf(label, eventType) {
    const name = translateLabel(label, lang);
    if (name !== label.trim()) return name;
    const stat = lang === 'ar' && TEAM_STATS_AR.get(name.toLowerCase());
    if (stat) return stat;
    const ofType = eventType && translateEventLabel(eventType, lang, '');
    // An event without a label is named by its type.
    return ofType || (EVENT_TYPE_LABELS.get(name) ?? cleanLabel(name));
  },
});

/** A report tells the teams of a quick match in its own language. */
export function withTeamNames<Report extends { lang: Language; match: Match; teamLabel?: string }>(
  report: Report,
): Report {
  const { lang, match, teamLabel } = report;
  return {
    ...report,
    match: withNamedTeams(match, lang),
    ...(teamLabel && { teamLabel: translatePositionWord(teamLabel, lang) }),
  };
}
