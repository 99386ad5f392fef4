/*
 * Writes the card that sets the home team against the away team: the score in goals, the share of
 * events, and one pair of bars for each team statistic. The goals and the statistics are counted
 * from the tagged events through the same label lookup. Nothing is stored between calls.
 */
import { countButtonEvents } from '../model/panelScope';
import { TEAM_STATS } from '../model/teamStats';
import type { Card } from './cards';
import type { WrittenReport } from './panelReportInput';
import { bdi, scoreLine } from './pieces';

/**
 * Both bars are measured against the larger count: 6 to 3 gives 100% and 50%, and the 6 is marked
 * as leading. On a tie neither side leads, and the floor of 1 avoids dividing by zero at 0 to 0.
 */
function comparisonLine(name: string, home: number, away: number): string {
  const most = Math.max(home, away, 1);
  const side = (team: 'home' | 'away', count: number, other: number) =>
    `<div class="vs-bar ${team}"><i style="width:${Math.round((count / most) * 100)}%"></i></div>` +
    `<b class="vs-n ${team}${count > other ? ' leads' : ''}">${count}</b>`;
  return `<div class="vs">${side('home', home, away)}<span>${name}</span>${side('away', away, home)}</div>`;
}

/**
 * The second figure is the remainder, not a rounding of its own, so the two always add up to 100.
 */
const shareBar = (homeShare: number, name: string) =>
  `<div class="portion"><b>${homeShare}%</b><span>${name}</span><b>${100 - homeShare}%</b></div>` +
  `<div class="portion-bar"><i style="width:${homeShare}%"></i><i class="rest"></i></div>`;

/** The two teams side by side, line by line. */
export function comparisonSheet({ events, match, pick }: WrittenReport): Card {
  // Matches by label alone, as the event type is left empty. The result is a fixed pair, home
  // before away, which lets it be spread into the arguments of comparisonLine.
  const countsOf = (label: string) =>
    [
      countButtonEvents(events, { label, eventType: '' }, 'home'),
      countButtonEvents(events, { label, eventType: '' }, 'away'),
    ] as const;
  const [homeGoals, awayGoals] = countsOf('Goals');
  const homeEvents = events.filter(({ teamId }) => teamId === 'home').length;
  // 13 home events out of 20 give 65. The floor of 1 keeps an empty match at 0 instead of NaN.
  const homeShare = Math.round((homeEvents / Math.max(events.length, 1)) * 100);
  const [home, away] = [bdi(match.homeTeam.name), bdi(match.awayTeam.name)];
  // The English name of a statistic is also the label it is counted by, so it goes to countsOf
  // untranslated, and only the displayed name depends on the language. The share bar is left out
  // when there are no events.
  return {
    chip: 'High contrast',
    html: `<h2>${pick('Teams comparison', 'مقارنة إحصاءات الفريقين')}</h2><p class="meta">${scoreLine(match)}</p>
      <div class="board">
        <div><span class="over">${pick('Home', 'المضيف')}</span><strong>${home}</strong></div>
        <div class="board-score"><span>${homeGoals}</span><span>—</span><span>${awayGoals}</span></div>
        <div><span class="over">${pick('Away', 'الضيف')}</span><strong>${away}</strong></div>
      </div>
      ${events.length > 0 ? shareBar(homeShare, pick('Event share', 'حصة الأحداث')) : ''}
      <div class="vs vs-head"><span class="pill">${home}</span><span>${pick('Compare', 'مقارنة')}</span><span class="pill away">${away}</span></div>
      ${TEAM_STATS.map(({ name, ar }) => comparisonLine(pick(name, ar), ...countsOf(name))).join('')}`,
    foot: pick('Teams Stats panel', 'لوحة Teams Stats'),
  };
}
