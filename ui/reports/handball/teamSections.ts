/*
 * Builds the sections of the report about the teams: comparison, timeline, goal grids, attacks,
 * phases, systems and losses. Each function turns figures that are already counted into markup and
 * keeps no state. Colours follow shared grades, and those that can show either goal take isOurGoal
 * to turn the grade round, since a goal we concede is bad for us. Rates with nothing to divide by
 * appear as a dash in the phases and the systems. The goal grid without its card is exported for
 * the player maps too.
 */
import type { Language, Match, TeamSide } from '../../core/data/records';
import {
  type HandballLiveReport,
  HB_COMPARED_FIGURES,
  type HbAttackRecord,
  type HbScorePoint,
  type HbShotTally,
  type HbSystemTally,
  type HbTeamStats,
  hbPercent,
} from '../../model/handballLive/figures';
import { hbAttackEnd, hbResultLabel, hbZoneLabel } from '../../model/handballLive/liveEvents';
import { bdi, card, cell, ltr } from '../pieces';
import { figureTable, hbPctClass, pickIn } from './reportWords';

/* Titles are pieces of the document: whatever they take from the match is escaped. */

export function hbTeamComparisonHtml(
  ours: HbTeamStats,
  theirs: HbTeamStats,
  homeName: string,
  awayName: string,
  ar: boolean,
): string {
  const pick = pickIn(ar);
  const [attack, keeper] = [pick('Attack', 'فعالية الهجوم'), pick('GK', 'فعالية الحارس')];
  const rows = HB_COMPARED_FIGURES.map(([figure, en, arabic]) => {
    // The cast tells the compiler that the listed figures are numbers. The higher one is set off;
    // with equal values neither is.
    const [home, away] = [ours[figure] as number, theirs[figure] as number];
    return `<div class="cmp-row"><b class="num${home > away ? ' more' : ''}">${home}</b><span class="lab">${pick(en, arabic)}</span><b class="num${away > home ? ' more' : ''}">${away}</b></div>`;
  });
  const rings = [
    hbRingHtml(ours.attackEff, attack),
    hbRingHtml(theirs.attackEff, attack),
    hbRingHtml(ours.gkPct, keeper),
    hbRingHtml(theirs.gkPct, keeper),
  ];
  return `<section class="card"><div class="cmp-head"><b>${bdi(homeName)}</b><span>${pick('Team comparison', 'مقارنة الفريقين')}</span><b>${bdi(awayName)}</b></div><div class="cmp-grid"><div class="rings">${rings.join('')}</div><div class="cmp-list">${rows.join('')}</div></div></section>`;
}

/**
 * The circumference for the radius of 28 that the circles below use; the two numbers must change
 * together.
 */
const RING_LENGTH = 2 * Math.PI * 28;

export function hbRingHtml(value: number, label: string): string {
  // The arc is one dash of this length and a gap for the rest: 50 draws 87.96 of about 175.93. The
  // value is held between 0 and 100 for the drawing, while the label shows it as it came.
  const drawn = (RING_LENGTH * Math.min(100, Math.max(0, value))) / 100;
  const circle = (stroke: string, more = '') =>
    `<circle cx="36" cy="36" r="28" fill="none" stroke="${stroke}" stroke-width="6"${more}/>`;
  const arc = ` stroke-linecap="round" stroke-dasharray="${drawn.toFixed(2)} ${(RING_LENGTH - drawn).toFixed(2)}"`;
  // A round end shows as a dot even where nothing is drawn.
  return `<div class="ring"><svg viewBox="0 0 72 72">${circle('#E5E7EB')}${drawn > 0 ? circle('#14b8a6', arc) : ''}</svg><b class="ring-val">${value}%</b><span class="ring-lab">${label}</span></div>`;
}

/**
 * In units of the viewBox, 640 by 160. Zero goals lie at y 156 and the highest score at 156 − 144
 * = 12, which leaves room for the width of the line at both edges.
 */
const PLOT = { width: 640, base: 156, height: 144, matchSec: 3600 };

/** The score in steps: a goal is a moment. */
export function hbScoreTimelineHtml(
  points: readonly HbScorePoint[],
  homeName: string,
  awayName: string,
  homeGoals: number,
  awayGoals: number,
  lang: Language,
): string {
  // The axis covers at least 3600 seconds, so a match still running fills its share of the width,
  // and later points stretch the axis instead of leaving the picture.
  const last = Math.max(PLOT.matchSec, ...points.map(({ t }) => t));
  // Both teams share one scale. The 1 avoids a division by zero before the first goal.
  const most = Math.max(1, ...points.flatMap(({ home, away }) => [home, away]));
  // Goes across at the old score, then straight up or down to the new one. With 3600 seconds and a
  // highest score of 2, a first goal at 900 gives x 160 and y 156 − 72 = 84, thus "H160.0V84.0".
  // The points have to come in order of time, or the line would run backwards.
  const steps = (side: TeamSide) =>
    points
      .map((point) => {
        const x = (point.t / last) * PLOT.width;
        const y = PLOT.base - (point[side] / most) * PLOT.height;
        return `H${x.toFixed(1)}V${y.toFixed(1)}`;
      })
      .join('');
  // Starts at zero and runs on to the right edge after the last point, so a match without goals
  // shows a flat line.
  const line = (side: TeamSide, color: string) =>
    `<path d="M0 ${PLOT.base}${steps(side)}H${PLOT.width}" stroke="${color}" stroke-width="2.5" fill="none" vector-effect="non-scaling-stroke"/>`;
  const title = pickIn(lang === 'ar')('Score timeline', 'تطور النتيجة');
  return card(
    title,
    `<svg class="spark" viewBox="0 0 640 160" preserveAspectRatio="none"><path d="M320 0V160" stroke="#D0D0D0" stroke-dasharray="4 4"/>${line('away', '#94a3b8')}${line('home', '#14b8a6')}</svg><p class="legend"><span style="color:#0f766e">● ${bdi(homeName)} <b>${homeGoals}</b></span><span style="color:#64748b">● ${bdi(awayName)} <b>${awayGoals}</b></span></p>`,
  );
}

/**
 * Grades the share that is good for us: goals in their goal, shots kept out of ours. 3 goals of 4
 * shots are 0.75 and "ok" in their goal, but 0.25 and "bad" in ours. A corner without shots is
 * answered first, as there is nothing to divide by.
 */
function cellClass({ goals, shots }: HbShotTally, isOurGoal: boolean): string {
  if (shots === 0) return 'empty';
  const share = (isOurGoal ? shots - goals : goals) / shots;
  return share >= 0.7 ? 'ok' : share >= 0.4 ? 'mid' : 'bad';
}

/** In our goal, what went in is bad. */
export const goalGridHtml = (grid: readonly HbShotTally[], look = '', isOurGoal = false) =>
  `<div class="ggrid${look && ` ${look}`}" dir="ltr">${grid
    .map(
      (corner) =>
        `<span class="gcell ${cellClass(corner, isOurGoal)}">${corner.shots ? `${corner.goals}/${corner.shots}` : '—'}</span>`,
    )
    .join('')}</div>`;

export const hbGoalGridHtml = (title: string, grid: readonly HbShotTally[], isOurGoal = false): string =>
  card(title, goalGridHtml(grid, '', isOurGoal));

/**
 * The ends of an attack serve as class names, except that "lost" is drawn with the class "to", the
 * one the legend uses.
 */
function pillClass({ result }: HbAttackRecord): string {
  const end = hbAttackEnd(result);
  return end === 'lost' ? 'to' : end;
}

const pill = (record: HbAttackRecord, ar: boolean) =>
  `<i class="pill ${pillClass(record)}" title="${hbResultLabel(record.result, ar)}">${bdi(record.playerNumber || '·')}</i>`;

export function hbAttackByAttackHtml(
  { attackByAttack }: Pick<HandballLiveReport, 'attackByAttack'>,
  match: Match,
  ar: boolean,
): string {
  const pick = pickIn(ar);
  const legend = [
    ['goal', pick('Goal', 'هدف')],
    ['save', pick('Save', 'تصدي')],
    ['miss', pick('Miss/Post', 'خارج/قائم')],
    ['to', pick('TO', 'فقدان')],
    ['other', pick('Other', 'أخرى')],
  ].map(([look, name]) => `<span><i class="dot ${look}"></i>${name}</span>`);
  // The side is both the value compared with `teamId` and the beginning of the key that finds the
  // team's name in the match.
  const row = (records: readonly HbAttackRecord[], side: TeamSide) => {
    const own = records.filter(({ teamId }) => teamId === side);
    return `<div class="seq-row"><b>${bdi(match[`${side}Team`].name)}</b><div>${own.map((record) => pill(record, ar)).join('')}</div></div>`;
  };
  const halves = [pick('1st half', 'الشوط الأول'), pick('2nd half', 'الشوط الثاني')].map((name, index) => {
    // Halves count from 1 and the index from 0. A half without attacks is left out with its
    // heading, as the second one is in a report of the first half.
    const records = attackByAttack.filter(({ half }) => half === index + 1);
    if (records.length === 0) return '';
    return `<div class="half-block"><h3 class="half-title">${name}</h3>${row(records, 'home')}${row(records, 'away')}</div>`;
  });
  return card(
    pick('Attack by attack', 'هجمة بهجمة'),
    `<p class="legend">${legend.join('')}</p>${halves.join('')}`,
  );
}

export function hbAttackByPhaseHtml(team: HbTeamStats, title: string, ar: boolean): string {
  const pick = pickIn(ar);
  // Goals and shots of the organized attacks still include their throws from 7 m, which are taken
  // off here. With 2 goals from 3 shots, one of them a goal from 7 m, the organized box shows 1/2
  // and the throw counts under 7m alone.
  const phases: [label: string, goals: number, shots: number][] = [
    // Throws from 7 m have their own place beside it.
    [pick('Organized', 'منظّم'), team.orgGoals - team.orgSevenM.goals, team.orgShots - team.orgSevenM.shots],
    [pick('Fast break', 'هجمة مرتدة'), team.fbGoals, team.fbShots],
    [pick('7m', '7م'), team.sevenMMade, team.sevenMAtt],
    [pick('Empty goal', 'مرمى خالٍ'), team.emptyGoals, team.emptyShots],
  ];
  const boxes = phases.map(
    ([label, goals, shots]) =>
      `<div class="phase-item"><b class="ring-mini">${shots ? `${hbPercent(goals, shots)}%` : '—'}</b><span class="phase-lab">${label}</span><span class="phase-frac">${ltr(`${goals}/${shots}`)}</span></div>`,
  );
  return card(title, `<div class="phase-grid">${boxes.join('')}</div>`);
}

export function hbSystemsTableHtml(
  title: string,
  systems: ReadonlyMap<string, HbSystemTally>,
  ar: boolean,
  { mode = 'shots', isOurGoal = false }: { mode?: 'shots' | 'attacks'; isOurGoal?: boolean } = {},
): string {
  const pick = pickIn(ar);
  const rows = [...systems].map(([system, { goals, shots, attacks }]) => {
    // For attacks the base is at least the number of shots, so that more shots than attacks cannot
    // push the rate beyond 100: 3 goals from 4 shots in 2 attacks are 75%, not 150%.
    const base = mode === 'shots' ? shots : Math.max(attacks, shots);
    // The number shown is the rate of goals in both cases; just its colour turns round for our
    // goal. 30% conceded is graded as 70 and looks good.
    const percent = hbPercent(goals, base);
    return [
      cell(ltr(system), 'player'),
      cell(goals, 'top'),
      cell(base),
      base ? cell(percent, hbPctClass(isOurGoal ? 100 - percent : percent)) : cell('—'),
    ];
  });
  const heads = [
    pick('System', 'النظام'),
    pick('G', 'هـ'),
    mode === 'shots' ? pick('Sh', 'تس') : pick('Att', 'هجمات'),
    '%',
  ];
  return card(title, figureTable(heads, rows));
}

export function hbLossesByZoneHtml(
  title: string,
  ours: HbTeamStats,
  theirs: HbTeamStats,
  homeName: string,
  awayName: string,
  ar: boolean,
): string {
  const pick = pickIn(ar);
  // Zones where either team lost the ball, each once: ours first, then those that the opponent
  // alone has. A team without losses in a zone gets 0 there.
  const zones = new Set([...ours.lossesByZone.keys(), ...theirs.lossesByZone.keys()]);
  const rows = [...zones].map((zone) => [
    cell(bdi(hbZoneLabel(zone, ar)), 'player'),
    cell(ours.lossesByZone.get(zone) ?? 0),
    cell(theirs.lossesByZone.get(zone) ?? 0),
  ]);
  const hint = pick(
    'Turnovers and offensive fouls by location',
    'الكرات المفقودة والأخطاء الهجومية حسب المكان',
  );
  return card(
    title,
    `<p class="hint">${hint}</p>${figureTable([pick('Zone', 'المنطقة'), bdi(homeName), bdi(awayName)], rows)}`,
  );
}
