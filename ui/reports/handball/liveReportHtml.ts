/*
 * Puts the finished figures of a live tagged handball match together as one printable HTML
 * document. The main function lists the sections in the order of the pages, joins them and hands
 * them with the page styles to printedDocument. Key figures, key points and the story are built
 * here, while the other sections come from the team and player modules as strings of markup. The
 * match gives names, date and competition, and the report gives the numbers, so both must belong
 * to the same match. Home is "us" in the wording and away is the opponent.
 */
import { BRAND } from '../../core/controls/brand';
import type { Language, Match } from '../../core/data/records';
import { pagesCss } from '../../core/files/printedPages';
import { isolated } from '../../core/texts/direction';
import { escapeHtml } from '../../core/texts/escapeHtml';
import { type HandballLiveReport, type HbTone, hbSavesOfFaced } from '../../model/handballLive/figures';
import { buildHbMatchStory } from '../../model/handballLive/matchStory';
import { bdi, card, ltr, sides } from '../pieces';
import { printedDocument } from '../reportDocument';
import css from './liveReport.css?raw';
import {
  hbPlayerMapsHtml,
  hbPlayerRatingsHtml,
  hbPlayersTableHtml,
  hbZonesPerPlayerHtml,
} from './playerSections';
import { pickIn } from './reportWords';
import {
  hbAttackByAttackHtml,
  hbAttackByPhaseHtml,
  hbGoalGridHtml,
  hbLossesByZoneHtml,
  hbScoreTimelineHtml,
  hbSystemsTableHtml,
  hbTeamComparisonHtml,
} from './teamSections';

export interface HandballLiveDocument {
  match: Match;
  /** Of the scope. */
  report: HandballLiveReport;
  lang: Language;
  /**
   * Chooses the label and the tense of the story, but filters nothing: a report of the first half
   * has to be passed in as such.
   */
  scope: 'full' | 'h1';
  /** Until then it says how the match stands, not how it ended. */
  isOver?: boolean;
}

/**
 * The look is a class of the stylesheet and the sign stands before the text, so the tone can be
 * told without colour too.
 */
const TONES: Record<HbTone, [look: string, sign: string]> = {
  good: ['ok', '+'],
  bad: ['bad', '−'],
  warn: ['mid', '!'],
};

/**
 * The tuple type holds callers to two cards, which share one row of the grid.
 */
const pair = (...cards: [string, string]) => `<div class="grid2">${cards.join('')}</div>`;

/** Everything about a match that was tagged live, on upright A4. */
export function handballLiveReportHtml({
  match,
  report,
  lang,
  scope,
  isOver = true,
}: HandballLiveDocument): string {
  const ar = lang === 'ar';
  const pick = pickIn(ar);
  const { home, away, homePlayers, awayPlayers } = report;
  // The plain names go to functions that do their own wrapping and to the title, while `them` is
  // already markup and can be set into card titles as it is.
  const [homeName, awayName] = [match.homeTeam.name, match.awayTeam.name];
  const them = bdi(awayName);
  const scopeLabel =
    scope === 'h1' ? pick('First half report', 'تقرير الشوط الأول') : pick('Full match', 'المباراة كاملة');
  // Shots end in our goal when we defend or when they attack, and the comparison of the two
  // conditions says just that. Home with Defense is true === true and away with Attack is false
  // === false, so both are our goal; the two other pairings give false. The flag turns the colours
  // round, so that a high rate of goals against us looks bad.
  const systems = (title: string, team: typeof home, by: 'Attack' | 'Defense', mode?: 'attacks') =>
    hbSystemsTableHtml(title, team[`by${by}System`], ar, {
      mode,
      isOurGoal: (team === home) === (by === 'Defense'),
    });
  // The order here is the order on paper. Our goalkeeper's grid takes the opponent's shots
  // (`away.goalGrid`) and theirs takes ours, since a team's figures hold the shots it made.
  const parts = [
    `<p class="brand">${BRAND.name} · ${pick('Handball Live Tag', 'تاج مباشر كرة اليد')}</p>`,
    `<h1>${bdi(homeName)} ${pick('vs', 'ضد')} ${them}</h1>`,
    `<p class="sub">${[match.competition, match.date, scopeLabel].filter(Boolean).map(bdi).join(' · ')}</p>`,
    keyFigures(report, ar),
    hbTeamComparisonHtml(home, away, homeName, awayName, ar),
    hbScoreTimelineHtml(report.scoreTimeline, homeName, awayName, home.goals, away.goals, lang),
    hbPlayersTableHtml(pick('Our players', 'لاعبونا'), homePlayers, ar),
    pair(
      hbGoalGridHtml(pick(`Our GK: where ${them} shot`, `حارسنا: أين سدد ${them}`), away.goalGrid, true),
      hbGoalGridHtml(pick('Their GK: where we scored', 'حارسهم: أين سجلنا'), home.goalGrid),
    ),
    hbAttackByAttackHtml(report, match, ar),
    keyPoints(report, ar),
    story({ match, report, lang, scope, isOver }),
    hbPlayerRatingsHtml(homePlayers, ar),
    pair(
      hbAttackByPhaseHtml(home, pick('Our attack by phase', 'هجومنا حسب المرحلة'), ar),
      hbAttackByPhaseHtml(away, pick(`${them} attack / our defense`, `هجوم ${them} / دفاعنا`), ar),
    ),
    pair(
      systems(pick('Our attack systems (shots)', 'أنظمة هجومنا (تسديدات)'), home, 'Attack'),
      systems(pick('Our attack systems (attacks)', 'أنظمة هجومنا (هجمات)'), home, 'Attack', 'attacks'),
    ),
    pair(
      systems(pick('Our defense conceded (shots)', 'دفاعنا (تسديدات)'), home, 'Defense'),
      systems(pick('Our defense conceded (attacks)', 'دفاعنا (هجمات)'), home, 'Defense', 'attacks'),
    ),
    pair(
      systems(pick(`${them} attack systems`, `أنظمة هجوم ${them}`), away, 'Attack'),
      systems(pick(`${them} defense`, `دفاع ${them}`), away, 'Defense'),
    ),
    hbZonesPerPlayerHtml(homePlayers, ar),
    hbPlayerMapsHtml(homePlayers, ar),
    hbLossesByZoneHtml(pick('Where we lose the ball', 'أين نفقد الكرة'), home, away, homeName, awayName, ar),
    hbPlayersTableHtml(pick(`${them} players & GK`, `لاعبو ${them} والحارس`), awayPlayers, ar, false),
    hbZonesPerPlayerHtml(awayPlayers, ar),
    `<p class="foot"><span>${BRAND.name} · ${pick('Handball Live Tag', 'تاج مباشر كرة اليد')}</span><span>${scopeLabel}</span></p>`,
  ];
  // Goes into the page heads through the CSS and not into the markup, hence `isolated` in place of
  // `bdi`. The isolation keeps an Arabic name from pulling the digits of the score to its side.
  const about = `${isolated(homeName)} ${home.goals}–${away.goals} ${isolated(awayName)}`;
  return printedDocument({
    lang,
    title: `${homeName} ${pick('vs', 'ضد')} ${awayName} · ${BRAND.name} Handball`,
    css: pagesCss({ upright: true, about }) + css,
    html: `<div class="wrap sheet">\n${parts.join('\n')}\n</div>`,
  });
}

/**
 * Five boxes, each with our figure in large type and the opponent's below it. For saves, the small
 * line also says how many of the faced shots they were.
 */
function keyFigures({ home, away, h1Score }: HandballLiveReport, ar: boolean): string {
  const pick = pickIn(ar);
  const opponent = pick('opp', 'المنافس');
  // Sets its arguments into the markup as they are, so callers pass numbers, fixed words or
  // finished pieces such as those of `ltr` and `sides`. An empty look adds neither a class nor a
  // space.
  const box = (title: string, value: string | number, sub: string, look = '') =>
    `<div class="kpi${look && ` ${look}`}"><span class="t">${title}</span><b class="v">${value}</b><span class="s">${sub}</span></div>`;
  const boxes = [
    box(
      pick('Score', 'النتيجة'),
      sides(home.goals, away.goals, ' : '),
      `${pick('1st', 'ش1')} ${sides(h1Score.home, h1Score.away, ':')}`,
      'dark',
    ),
    box(
      pick('Shooting', 'التسديد'),
      `${home.shotPct}%`,
      `${ltr(`${home.goals}/${home.shots}`)} · ${opponent} ${away.shotPct}%`,
    ),
    box(
      pick('7m', '7م'),
      ltr(`${home.sevenMMade}/${home.sevenMAtt}`),
      `${opponent} ${ltr(`${away.sevenMMade}/${away.sevenMAtt}`)}`,
    ),
    box(
      pick('GK saves', 'تصديات الحارس'),
      home.gkSaves,
      `${home.gkPct}% · ${opponent} ${away.gkSaves}<br>${hbSavesOfFaced(home)[ar ? 'ar' : 'en']}`,
    ),
    box(pick('Turnovers', 'الكرات المفقودة'), home.turnovers, `${opponent} ${away.turnovers}`),
  ];
  return `<div class="kpis">${boxes.join('')}</div>`;
}

/**
 * Each insight carries its text in both languages and one of them is shown, escaped here because
 * it arrives as plain text. Without insights, the list holds one muted line that asks for more
 * events.
 */
function keyPoints({ insights }: HandballLiveReport, ar: boolean): string {
  const pick = pickIn(ar);
  const points = insights.map(({ tone, textEn, textAr }) => {
    const [look, sign] = TONES[tone];
    return `<li class="${look}"><b>${sign}</b><span>${escapeHtml(ar ? textAr : textEn)}</span></li>`;
  });
  const none = `<li class="muted">${pick('Tag more events to generate analysis.', 'سجّل أحداثاً أكثر لإنشاء التحليل.')}</li>`;
  return card(
    pick('Key points · Analysis & recommendations', 'أهم النقاط · تحليل وتوصيات'),
    `<ul>${points.join('') || none}</ul>`,
    'insights',
  );
}

function story({ match, report, lang, scope, isOver }: HandballLiveDocument): string {
  // The scope is asked first: a report of the first half is told as half time even if `isOver` is
  // true. For a full report, a missing `isOver` would count as running, but the caller has already
  // set its default of true.
  const standing = scope === 'h1' ? 'halfTime' : isOver ? 'over' : 'running';
  const told = buildHbMatchStory({
    report,
    homeName: match.homeTeam.name,
    awayName: match.awayTeam.name,
    standing,
  });
  // Both languages are told at once and one is picked. The names went in unescaped, so title and
  // paragraphs are escaped on their way into the card.
  const [title, paragraphs] =
    lang === 'ar' ? [told.titleAr, told.paragraphsAr] : [told.titleEn, told.paragraphsEn];
  return card(escapeHtml(title), paragraphs.map((text) => `<p>${escapeHtml(text)}</p>`).join(''));
}
