import type { Language, Match, MatchEvent, Player } from '../../core/data/records';
import { EVENT_TYPE_LABELS } from '../../model/eventTypes';
import { renderHeatmap } from '../../model/images/heatmap';
import {
  bdi,
  brandBar,
  foot,
  occasionHtml,
  type PageHead,
  picture,
  resultHtml,
  sheet,
  versus,
} from '../pieces';
import { reportDocument } from '../reportDocument';
import type { ReportTexts } from '../reportTexts';
import css from './individual2.css?raw';

interface DarkSheet {
  html: string;
  foot: string;
  chip?: string;
  look?: 'opening';
}

export const darkSheet = (head: PageHead, { html, chip, look, foot: text }: DarkSheet) =>
  sheet(`${brandBar(head, chip)}${html}${foot(text)}`, look);

export const individual2Document = (document: { title: string; lang: Language; html: string }) =>
  reportDocument({ ...document, css, ground: '#09090b' });

export type Tile = readonly [label: string, value: string | number, color?: string];

export const tiles = (list: readonly Tile[]) =>
  `<div class="tiles">${list
    .map(
      ([label, value, color]) =>
        `<div class="tile"><b${color ? ` style="color:${color}"` : ''}>${value}</b><span>${label}</span></div>`,
    )
    .join('')}</div>`;

/** "#10" in the colour of the brand, and the name. */
export const shirtAndName = ({ number, name }: Pick<Player, 'number' | 'name'>) =>
  `${number ? `<bdi dir="ltr" class="accent">#${bdi(number)}</bdi> ` : ''}${bdi(name)}`;

/** Who played and how it ended, over facts about the match and its report. */
export function openingHtml(match: Match, lang: Language, facts: readonly string[]): string {
  const result = resultHtml(match);
  const { homeTeam, awayTeam } = match;
  return `<h1>${bdi(homeTeam.name)} <span class="accent">${versus(lang)}</span> ${bdi(awayTeam.name)}</h1>
${result && `<p class="cover-result">${result}</p>`}
<p class="meta">${[occasionHtml(match, lang), ...facts].filter(Boolean).join(' · ')}</p>`;
}

export const teamNameOf = (teamId: string, { homeTeam, awayTeam }: Match) =>
  bdi(teamId === 'away' ? awayTeam.name : homeTeam.name);

/** What the button that made the event is called. */
export const eventName = ({ nameOf }: ReportTexts, { eventLabel, type }: MatchEvent) =>
  nameOf(eventLabel?.trim() || (EVENT_TYPE_LABELS.get(type) ?? type), type);

/** Where the events took place, on a standing pitch when it is higher than wide; "—" when none says so. */
export function heatmapOf(
  events: readonly MatchEvent[],
  { sport }: Match,
  attackRight: boolean,
  [width, height]: readonly [number, number],
): string {
  const located = events.filter(({ x }) => x != null);
  if (located.length === 0) return '<p>—</p>';
  return picture(
    renderHeatmap(located, { width, height, portrait: height > width, attackRight, sport }),
    '—',
    'map',
  );
}
