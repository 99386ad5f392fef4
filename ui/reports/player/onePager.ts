import { BRAND } from '../../core/controls/brand';
import type { MatchEvent, Player } from '../../core/data/records';
import { escapeHtml } from '../../core/texts/escapeHtml';
import { textFor } from '../../core/texts/lang';
import { isPassType } from '../../model/eventTypes';
import {
  ONE_PAGER_COLORS,
  renderOnePagerMarkerMap,
  renderOnePagerPassMap,
} from '../../model/images/onePagerMaps';
import { PASS_NETWORK_COLORS, renderPlayerPassNetwork } from '../../model/images/playerPassNetwork';
import { renderPlayerVsTeamBars } from '../../model/images/teamBars';
import { normalizeSport } from '../../model/matchSport';
import { CHALLENGE_KINDS, onePagerEventSets } from '../../model/stats/challenges';
import { splitByHalf } from '../../model/stats/halves';
import { type PlayerActionData, topPasses } from '../../model/stats/playerActions';
import { hasUnjudgedShots } from '../../model/stats/shots';
import { isLocated } from '../../model/stats/zones';
import { translatePositionWord } from '../../model/uiLabels';
import { bdi, foot, legendSwatch, numberedName, picture, sheet } from '../pieces';
import { passTargetsBox, statsBox, statsTableBox } from './statsBoxes';

/** A4 landscape in CSS pixels. */
export const ONE_PAGER_WIDTH = 1123;
export const ONE_PAGER_HEIGHT = 794;

const MAP_SIZE = { width: 560, height: 315 };
/** A third of the page is narrower. */
const MAP_ZOOM = 0.65;

/** One map of the page, with how many events it shows. */
export const onePagerMapCell = (
  title: string,
  countText: string,
  imageUrl: string,
  emptyText: string,
  legendHtml = '',
): string =>
  `<div class="map"><div class="cap"><span>${escapeHtml(title)}</span><i>${escapeHtml(countText)}</i></div>` +
  `${picture(imageUrl) || `<div class="none">${escapeHtml(emptyText)}</div>`}` +
  `${legendHtml && `<div class="legend">${legendHtml}</div>`}</div>`;

/** "3/4" where some of the events have no place on the map. */
function countText(events: readonly MatchEvent[]): string {
  const located = events.filter(isLocated).length;
  return located === events.length ? String(located) : `${located}/${events.length}`;
}

/** Of tables so short the maps below could not use the room: they fill their width. */
const FEWEST_ROWS = 11;

/**
 * The chart in the shape of its box: as high as the longest table beside it, and drawn large enough for a number of
 * two digits below each bar.
 */
function chartSize(metrics: PlayerActionData, players: number) {
  const rows = Math.max(
    metrics.passes.length,
    metrics.actions.length,
    metrics.passTargets.length,
    FEWEST_ROWS,
  );
  const boxWidth = 225;
  const zoom = Math.max(1, (56 + 14.5 * players) / boxWidth);
  return { width: Math.round(boxWidth * zoom), height: Math.round((12 + 15 * rows) * zoom) };
}

interface OnePager {
  player: Player;
  playerEvents: readonly MatchEvent[];
  teamEvents: readonly MatchEvent[];
  metrics: PlayerActionData;
  allPlayers: readonly Player[];
  /** Those whom the chart compares. */
  squadPlayers: readonly Player[];
  /** Brings the match's half markers. */
  allEvents: readonly MatchEvent[];
  attackRight: boolean;
  teamLabel: string;
  isAr: boolean;
  /** An address that `acceptedPhoto` let through, or nothing. */
  photoUrl?: string;
  sport?: string | null;
}

function mapCells(page: OnePager): string[] {
  const { player, playerEvents, metrics, allPlayers, allEvents, attackRight, isAr, sport } = page;
  const pick = (en: string, ar: string) => textFor(isAr ? 'ar' : 'en', en, ar);
  const options = { ...MAP_SIZE, zoom: MAP_ZOOM, attackRight, sport, reportLight: true };
  const halves = splitByHalf(playerEvents, allEvents);
  const isPass = ({ type }: MatchEvent) => isPassType(type);
  const sets = onePagerEventSets(playerEvents);
  const located = playerEvents.filter(isLocated);

  const top = topPasses(playerEvents, metrics.passTargets);
  const network = renderPlayerPassNetwork(player.id, top.passes, allPlayers, options);

  const { ok, fail, key, goal, grey } = ONE_PAGER_COLORS;
  const empty = pick('No located data', 'لا توجد مواقع مسجلة');
  const passLegend =
    legendSwatch(ok, pick('Successful Pass', 'ناجحة')) +
    legendSwatch(fail, pick('Unsuccessful Pass', 'فاشلة')) +
    legendSwatch(key, pick('Key Pass', 'مفتاحية'));
  const passMap = (title: string, passes: MatchEvent[]) =>
    onePagerMapCell(
      title,
      countText(passes),
      renderOnePagerPassMap({ events: passes, ...options }),
      empty,
      passLegend,
    );
  const markerMap = (
    title: string,
    count: string,
    mode: 'shot' | 'challenge' | 'all',
    events: readonly MatchEvent[],
    legend: string,
  ) => onePagerMapCell(title, count, renderOnePagerMarkerMap({ events, mode, ...options }), empty, legend);

  return [
    passMap(pick('Passes - 1st Half', 'التمريرات — الشوط الأول'), halves.h1.filter(isPass)),
    passMap(pick('Passes - 2nd Half', 'التمريرات — الشوط الثاني'), halves.h2.filter(isPass)),
    onePagerMapCell(
      pick('Top 3 Passes Distribution', 'أفضل 3 توزيع تمرير'),
      String(top.count),
      network,
      empty,
      legendSwatch(PASS_NETWORK_COLORS.subject, pick('Pass Sender', 'المرسل')) +
        legendSwatch(PASS_NETWORK_COLORS.mate, pick('Pass receiver', 'المستلم')),
    ),
    markerMap(
      pick('Shots', 'التسديدات'),
      countText(sets.shots),
      'shot',
      sets.shots,
      legendSwatch(ok, pick('Saved Shot', 'مصدودة')) +
        legendSwatch(goal, pick('Goal Shot', 'هدف')) +
        legendSwatch(fail, pick('Off Target Shot', 'خارج'), true) +
        (hasUnjudgedShots(sets.shots) ? legendSwatch(grey, pick('No outcome', 'بدون نتيجة')) : ''),
    ),
    markerMap(
      pick('Challenges', 'الالتحامات'),
      countText(sets.challenges),
      'challenge',
      sets.challenges,
      CHALLENGE_KINDS.slice(0, 5)
        .map(({ color, shape, en, ar }) => legendSwatch(color, pick(en, ar), shape === 'cross'))
        .join(''),
    ),
    markerMap(
      pick('All Actions', 'كل الأفعال'),
      String(located.length),
      'all',
      located,
      legendSwatch(ok, pick('Successful actions', 'ناجحة')) +
        legendSwatch(fail, pick('Unsuccessful actions', 'فاشلة'), true),
    ),
  ];
}

/** The number lies under the photo, and shows when that can't be loaded. */
const portrait = ({ number }: Player, photoUrl?: string) =>
  `<div class="portrait">${escapeHtml(number || '·')}${photoUrl ? `<img src="${escapeHtml(photoUrl)}" alt="">` : ''}</div>`;

/** "PLAYER ACTIONS DATA": tables and maps of one player on exactly one page. */
export function playerOnePagerSheet(page: OnePager): string {
  const { player, teamEvents, metrics, squadPlayers, teamLabel, isAr, photoUrl } = page;
  const pick = (en: string, ar: string) => textFor(isAr ? 'ar' : 'en', en, ar);
  const chart = renderPlayerVsTeamBars({
    players: squadPlayers,
    teamEvents,
    focusPlayerId: player.id,
    isAr,
    ...chartSize(metrics, squadPlayers.length),
    pixelRatio: 2,
  });
  const position = player.position && translatePositionWord(player.position, isAr ? 'ar' : 'en');
  const about = [position, teamLabel].filter(Boolean).map(bdi).join(' · ');
  return sheet(
    `<div class="bk-head">
      <div class="person">${portrait(player, photoUrl)}<div><div class="player">${numberedName(player)}</div><div class="player-sub">${about}</div></div></div>
      <div class="title">${pick('PLAYER ACTIONS DATA', 'بيانات أفعال اللاعب')}</div>
      <div class="brand">${BRAND.name}<div class="brand-tag">${BRAND.tagline.en.toUpperCase()}</div></div>
    </div>
    <div class="one-top">
      ${statsTableBox(pick('Passes Actions', 'إجراءات التمرير'), metrics.passes, isAr, ['passes'])}
      ${passTargetsBox(metrics, isAr)}
      ${statsTableBox(pick('Actions', 'الأفعال'), metrics.actions, isAr, ['actions', 'challenges'])}
      ${statsBox(
        pick('Player Actions Vs. Team Actions', 'أفعال اللاعب مقابل الفريق'),
        picture(chart) || `<div class="none">${pick('No actions to compare', 'لا أحداث للمقارنة')}</div>`,
        'bar-box',
      )}
    </div>
    <div class="maps${normalizeSport(page.sport) === 'handball' ? ' court' : ''}">${mapCells(page).join('')}</div>
    ${foot(`${bdi(teamLabel)} · ${numberedName(player, ' ')}`)}`,
    'squad-player squad-one',
  );
}
