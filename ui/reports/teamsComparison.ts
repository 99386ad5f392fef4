import type { InBothLanguages } from '../core/texts/lang';
import { countButtonEvents } from '../model/panelScope';
import type { Card } from './cards';
import type { WrittenReport } from './panelReportInput';
import { bdi, scoreLine } from './pieces';

/** The English names are those of the buttons on the board of team statistics. */
const TEAMS_COMPARISON_ROWS: readonly InBothLanguages[] = [
  { en: 'Goals', ar: 'أهداف' },
  { en: 'Shots', ar: 'تسديدات' },
  { en: 'Shots on Target', ar: 'تسديدات على المرمى' },
  { en: 'Big Chances', ar: 'فرص كبيرة' },
  { en: 'Attacks', ar: 'هجمات' },
  { en: 'Passes', ar: 'تمريرات' },
  { en: 'Dribbles', ar: 'مراوغات' },
  { en: 'Corners', ar: 'ركنيات' },
  { en: 'Free Kicks', ar: 'ركلات حرة' },
  { en: 'Penalties', ar: 'ركلات جزاء' },
  { en: 'Fouls', ar: 'أخطاء' },
  { en: 'Tackles', ar: 'تدخلات' },
  { en: 'Interceptions', ar: 'اعتراضات' },
  { en: 'Clearances', ar: 'تشتيتات' },
  { en: 'Blocks', ar: 'صدّات' },
];

function comparisonLine(name: string, home: number, away: number): string {
  const most = Math.max(home, away, 1);
  const side = (team: 'home' | 'away', count: number, other: number) =>
    `<div class="vs-bar ${team}"><i style="width:${Math.round((count / most) * 100)}%"></i></div>` +
    `<b class="vs-n ${team}${count > other ? ' leads' : ''}">${count}</b>`;
  return `<div class="vs">${side('home', home, away)}<span>${name}</span>${side('away', away, home)}</div>`;
}

const shareBar = (homeShare: number, name: string) =>
  `<div class="portion"><b>${homeShare}%</b><span>${name}</span><b>${100 - homeShare}%</b></div>` +
  `<div class="portion-bar"><i style="width:${homeShare}%"></i><i class="rest"></i></div>`;

/** The two teams side by side, line by line. */
export function comparisonSheet({ events, match, lang, pick }: WrittenReport): Card {
  const countsOf = (label: string) =>
    [
      countButtonEvents(events, { label, eventType: '' }, 'home'),
      countButtonEvents(events, { label, eventType: '' }, 'away'),
    ] as const;
  const [homeGoals, awayGoals] = countsOf('Goals');
  const homeEvents = events.filter(({ teamId }) => teamId === 'home').length;
  const homeShare = Math.round((homeEvents / Math.max(events.length, 1)) * 100);
  const [home, away] = [bdi(match.homeTeam.name), bdi(match.awayTeam.name)];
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
      ${TEAMS_COMPARISON_ROWS.map((row) => comparisonLine(row[lang], ...countsOf(row.en))).join('')}`,
    foot: pick('Teams Stats panel', 'لوحة Teams Stats'),
  };
}
