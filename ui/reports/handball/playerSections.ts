/*
 * Builds the sections of the report that have a row or a card for each player: the table of
 * figures, the ratings, the shots by zone and the maps of the goal. Each exported function takes
 * the ready player figures with the language and returns markup, without changing the list it was
 * given. Tables are made of cells handed to figureTable, where the heads and the cells of a row
 * must match in number and order. Players without a shot are left out of the zones and the maps
 * but stay in the other two sections.
 */
import type { HbPlayerStats, HbShotTally } from '../../model/handballLive/figures';
import { hbZoneLabel } from '../../model/handballLive/liveEvents';
import { HANDBALL_POSITIONS } from '../../model/sport';
import { translatePositionWord } from '../../model/uiLabels';
import { bdi, card, cell, ltr } from '../pieces';
import { figureTable, hbPctClass, pickIn } from './reportWords';
import { goalGridHtml } from './teamSections';

/**
 * Gives "+3", "−3" with a true minus sign, and "0" without a sign.
 */
const signed = (value: number) => ltr(value > 0 ? `+${value}` : String(value).replace('-', '−'));
const fraction = ({ goals, shots }: HbShotTally) => ltr(`${goals}/${shots}`);

/** A player without a name is his number, written once. */
const who = ({ number, name }: HbPlayerStats) =>
  `<i>${ltr(`#${number || '?'}`)}</i> ${name.startsWith('#') ? '' : bdi(name)}`;

/** The short form leaves out what nobody knows of opponents. */
export function hbPlayersTableHtml(
  title: string,
  players: readonly HbPlayerStats[],
  ar: boolean,
  full = true,
): string {
  const pick = pickIn(ar);
  // The heads and the rows below branch on `full` in the same way: ten columns in the long form,
  // eight in the short one. A column added to one of them has to be added to the other.
  const heads = [
    ...(full ? [pick('Player', 'اللاعب'), pick('Min', 'د'), '+/-'] : ['#']),
    pick('G', 'هـ'),
    pick('Sh', 'تس'),
    '%',
    pick('7m', '7م'),
    pick('TO', 'فقدان'),
    pick('St', 'سرقة'),
    pick('2m', '2د'),
  ];
  const rows = players.map((player) => {
    const { minutes, plusMinus, goals, shots, pct, sevenMMade, sevenMAtt } = player;
    // Minutes and plus/minus can be unknown, which shows as a dash and not as 0. A known
    // plus/minus of 0 is graded as good.
    const onCourt = [
      cell(minutes ?? '—'),
      plusMinus === null ? cell('—') : cell(signed(plusMinus), plusMinus >= 0 ? 'ok' : 'bad'),
    ];
    return [
      cell(full ? who(player) : ltr(`#${player.number || '?'}`), 'player'),
      ...(full ? onCourt : []),
      cell(goals, 'top'),
      cell(shots),
      shots ? cell(pct, hbPctClass(pct)) : cell('—'),
      cell(sevenMAtt ? ltr(`${sevenMMade}/${sevenMAtt}`) : '—'),
      cell(player.turnovers),
      cell(player.steals),
      cell(player.twoMin),
    ];
  });
  return card(title, figureTable(heads, rows));
}

/**
 * English shows the position as it is stored. Arabic looks it up by its id and falls back to the
 * translation of single words for a position that is not in the list.
 */
function roleOf(position: string, ar: boolean): string {
  if (!ar) return position;
  return HANDBALL_POSITIONS.find(({ id }) => id === position)?.ar ?? translatePositionWord(position, 'ar');
}

export function hbPlayerRatingsHtml(players: readonly HbPlayerStats[], ar: boolean): string {
  const pick = pickIn(ar);
  const hint = pick(
    'Rating = positive − negative. Positive: goal, steal, 7m won. Negative: shot without a goal, turnover, offensive foul, 2 min, card.',
    'التقييم = الإيجابي − السلبي. إيجابي: هدف، سرقة الكرة، 7م لنا. سلبي: تسديدة بلا هدف، فقدان الكرة، خطأ هجومي، دقيقتان، بطاقة.',
  );
  // Sorts a copy, because the list belongs to the report and other sections rely on its order.
  // Players with equal ratings keep the order they came in.
  const rows = [...players]
    .sort((a, b) => b.rating - a.rating)
    .map((player) => {
      const { position, rating, minutes, positive, negative } = player;
      const role = position ? ` <span class="muted">· ${bdi(roleOf(position, ar))}</span>` : '';
      const grade = rating > 0 ? 'ok' : rating < 0 ? 'bad' : 'mid';
      return [
        cell(who(player) + role, 'player'),
        cell(minutes ?? '—'),
        cell(`<span class="pill-score ${grade}">${signed(rating)}</span>`),
        cell(positive),
        cell(negative),
      ];
    });
  const heads = [pick('Player', 'اللاعب'), pick('Min', 'د'), pick('Rating', 'التقييم'), '+', '−'];
  return card(
    pick('Player ratings', 'تقييم اللاعبين'),
    `<p class="hint">${hint}</p>${figureTable(heads, rows)}`,
  );
}

/**
 * The order of the columns. The ids are also the keys looked up in `byOrigin`, so a misspelt one
 * would show as a column of dashes.
 */
const ZONE_COLUMNS = [
  'left_wing',
  'left_9m',
  'center_9m',
  'right_9m',
  'right_wing',
  'left_6m',
  'center_6m',
  'right_6m',
  'seven_m',
  'long',
];

export function hbZonesPerPlayerHtml(players: readonly HbPlayerStats[], ar: boolean): string {
  const pick = pickIn(ar);
  const shooters = players.filter(({ shots }) => shots > 0);
  const columns: [origin: string, head: string][] = [
    ...ZONE_COLUMNS.map((zone): [string, string] => [zone, hbZoneLabel(zone, ar)]),
    ['fast_break', pick('FB', 'مرتدة')],
  ];
  // Shots without a known place get a column when some shooter has them; otherwise the row would
  // not add up to its total.
  if (shooters.some(({ byOrigin }) => byOrigin.has('none'))) columns.push(['none', hbZoneLabel('none', ar)]);
  const heads = [pick('Player', 'اللاعب'), pick('Total', 'المجموع'), ...columns.map(([, head]) => head)];
  const rows = shooters.map((player) => {
    const cells = columns.map(([origin]) => {
      const tally = player.byOrigin.get(origin);
      return tally ? cell(fraction(tally)) : cell('—', 'none');
    });
    return [cell(who(player), 'player'), cell(fraction(player), 'top'), ...cells];
  });
  return card(pick('Zones per player', 'المناطق لكل لاعب'), figureTable(heads, rows, 'dense'));
}

const MOST_MAPS = 12;

function playerMap(player: HbPlayerStats, ar: boolean): string {
  const pick = pickIn(ar);
  // The zone with the most shots comes first, and among equals the one with more goals: 4/5 goes
  // before 3/5. A player without any zone gives undefined here and a dash below.
  const [most] = [...player.byZone].sort(([, a], [, b]) => b.shots - a.shots || b.goals - a.goals);
  const zone = most ? `${bdi(hbZoneLabel(most[0], ar))} ${fraction(most[1])}` : '—';
  return `<div class="pcard"><div class="pcard-head"><div><b class="pcard-name">${who(player)}</b><span>${pick('Most shots', 'أكثر التسديدات')}: ${zone}</span></div><b class="${hbPctClass(player.pct)}">${player.pct}% · ${fraction(player)}</b></div><div class="pcard-body"><span>${pick('In goal', 'في المرمى')}</span>${goalGridHtml(player.goalCorners, 'sm')}</div></div>`;
}

/** Two in a row, each row a part of its own: a page can end between them. */
export function hbPlayerMapsHtml(players: readonly HbPlayerStats[], ar: boolean): string {
  // The filter runs before the limit, so players without shots do not use up any of the 12 places.
  // The list is not sorted here: the first shooters in its order are kept.
  const maps = players
    .filter(({ shots }) => shots > 0)
    .slice(0, MOST_MAPS)
    .map((player) => playerMap(player, ar));
  const title = `<h2>${pickIn(ar)('Player maps', 'خرائط اللاعبين')}</h2>`;
  if (maps.length === 0) return `<section class="card">${title}<p class="muted">—</p></section>`;
  // Even indexes take the next map along and odd ones give nothing. Five maps become the rows 0+1,
  // 2+3 and 4, the last one alone because the missing neighbour turns into an empty string. The
  // heading sits inside the first row, so that it is not parted from it.
  return maps
    .flatMap((map, index) => (index % 2 ? [] : [map + (maps[index + 1] ?? '')]))
    .map(
      (row, index) =>
        `<section class="maps">${index === 0 ? title : ''}<div class="pcard-grid">${row}</div></section>`,
    )
    .join('\n');
}
