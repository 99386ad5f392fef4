import { BRAND } from '../../core/controls/brand';
import type { Language, Match, MatchEvent, Player } from '../../core/data/records';
import { counted } from '../../core/texts/counted';
import { escapeHtml } from '../../core/texts/escapeHtml';
import { scoreText, tenthText } from '../../model/format';
import { renderHeatmap } from '../../model/images/heatmap';
import { renderPlayerPassNetwork } from '../../model/images/playerPassNetwork';
import { renderRadar } from '../../model/images/radar';
import { renderZoneGrid } from '../../model/images/zoneGrid';
import { roleIn } from '../../model/positionGroups';
import type { RatingPillar } from '../../model/ratings/pillar';
import { estimateMark, type PlayerRating } from '../../model/ratings/playerRating';
import { fairRatingRadarAxes } from '../../model/ratings/radarAxes';
import { ratingColor, tierLabel } from '../../model/ratings/scoreBands';
import { pillarRadarAxes } from '../../model/ratings/scoutingPillars';
import { halfPeriodStatsHtml } from '../../model/stats/halfPeriods';
import { splitByHalf } from '../../model/stats/halves';
import { formatCountSuccessRate, outcomeStats } from '../../model/stats/outcomes';
import { type PlayerActionData, playerActionData } from '../../model/stats/playerActions';
import type { TagButtonConfig } from '../../model/tagPanel';
import { acceptedPhoto } from '../../session/playerRecord';
import { type Card, cardCss, cardSheet, joinedCards } from '../cards';
import { coverHtml } from '../cover';
import { actionMapHtml, goalMouthHtml } from '../mapPictures';
import { photoThatLoads } from '../photo';
import { bdi, foot, kpis, ltr, numberedName, picture, playerHead, scoreLine, sheet } from '../pieces';
import { joinSheets, reportDocument } from '../reportDocument';
import type { ReportLogos } from '../reportLogos';
import { type ReportTexts, reportTexts } from '../reportTexts';
import pillarsCss from '../scouting/pillars.css?raw';
import { scoutingPillarsSheet } from '../scouting/pillarsSheet';
import { goalkeeperSheet } from './goalkeeperSheet';
import { playerOnePagerSheet } from './onePager';
import onePagerCss from './onePager.css?raw';
import css from './playerReport.css?raw';
import { passTargetChips, statsTableBox } from './statsBoxes';

type MapButton = Pick<TagButtonConfig, 'label' | 'eventType'>;

export interface PlayerReport {
  player: Player;
  /** The player's, of the board in view. */
  events: readonly MatchEvent[];
  allPlayers: readonly Player[];
  match: Match;
  /** Of the video that the events are of, where the match has others. */
  videoLabel?: string;
  lang: Language;
  /** A map each, in their order. */
  buttons: readonly MapButton[];
  /** Brings the match's half markers. */
  allEvents: readonly MatchEvent[];
  /** All that the figures count, of both teams and every board. */
  countedEvents: readonly MatchEvent[];
  /** Of the player's side. */
  teamEvents?: readonly MatchEvent[];
  /** A scouted player has his four pillars in place of summary and one-page report. */
  rating: PlayerRating;
  photoUrl?: string | null;
}

/** A report with what all its pages need. */
interface Prepared extends PlayerReport, ReportTexts {
  isAr: boolean;
  attackRight: boolean;
  teamLabel: string;
  located: MatchEvent[];
}

/** At this size in the picture its words are readable at 300 pixels on paper. */
const RADAR = { size: 560, pixelRatio: 1.3, max: 10 };
const GOAL_MOUTH_TYPE = /^(shot|hb-shot|hb-goal|hb-7m|hb-save)$|^gk[-_]|^hb-gk/i;

function prepare(report: PlayerReport): Prepared {
  const { player, events, match, lang } = report;
  return {
    ...report,
    ...reportTexts(lang),
    isAr: lang === 'ar',
    attackRight: player.teamId !== 'away',
    teamLabel: (player.teamId === 'away' ? match.awayTeam : match.homeTeam).name,
    located: events.filter(({ x, y }) => x != null && y != null),
  };
}

function coverSheet(report: Prepared, photoUrl: string, logos: ReportLogos): string {
  const { player, match, videoLabel, lang, events, rating, pick, positionOf } = report;
  const { minutes, pillars } = rating;
  const facts = [
    bdi(positionOf(player)),
    minutes && ltr(`${minutes}'`) + estimateMark(rating, lang),
    pick(counted(events.length, 'event'), `الأحداث: ${events.length}`),
  ];
  const title = pillars
    ? pick('Scouting Report', 'تقرير سكوتينج')
    : pick('Full Individual Player Report', 'تقرير لاعب فردي كامل');
  const lines = [
    picture(photoUrl, '', 'photo'),
    `<b>${numberedName(player, '. ')}</b>`,
    facts.filter(Boolean).join(' · '),
  ];
  const html = coverHtml({ match, lang, videoLabel, title, lines }, logos);
  return sheet(html + foot(BRAND.tagline[lang]), 'cover');
}

function proSummaryCard(report: Prepared): Card {
  const { player, events, match, lang, isAr, allEvents, rating, located, pick, positionOf } = report;
  const { overall, tier, minutes, fair } = rating;
  const { technical, tactical, mental, verdict } = fair;
  const color = ratingColor(overall ?? 0);
  const radar = renderRadar(fairRatingRadarAxes(events, fair, lang, match.sport), { ...RADAR, color });
  const facts = [
    scoreLine(match),
    match.date && ltr(match.date),
    match.competition && bdi(match.competition),
  ];
  const isRated = overall !== null;
  const pillar = ({ score }: RatingPillar, label: string) => ({
    value: scoreText(isRated ? score : null),
    label,
  });
  const pillars = [
    pillar(technical, pick('Technical', 'فني')),
    pillar(tactical, pick('Tactical', 'تكتيكي')),
    pillar(mental, pick('Mental', 'ذهني')),
  ];
  return {
    chip: pick('Pro summary', 'ملخص احترافي'),
    html: `<h2>${numberedName(player, '. ')} · ${bdi(positionOf(player))}</h2>
      <p class="meta">${facts.filter(Boolean).join(' · ')}</p>
      ${kpis([
        {
          value: isRated ? `<span class="band" style="--band:${color}">${tenthText(overall)}</span>` : '—',
          label: pick('Rating', 'التقييم'),
        },
        { value: minutes ?? '—', label: pick('Minutes', 'دقائق') + estimateMark(rating, lang) },
        { value: events.length, label: pick('Events', 'أحداث') },
        { value: located.length, label: pick('Located', 'بموقع') },
        { value: isRated ? bdi(tierLabel(tier, isAr)) : '—', label: pick('Tier', 'المستوى') },
      ])}
      <div class="g2 summary">
        <div><p class="sub">${pick('Rating breakdown', 'تفصيل التقييم')}</p>${kpis(pillars)}<p class="verdict">${bdi(roleIn(lang, verdict.role, match.sport))}</p>${halfPeriodStatsHtml(events, { isAr, allEvents })}</div>
        ${radar && `<div><p class="sub">${pick('Performance radar', 'رادار الأداء')}</p>${picture(radar, '', 'radar')}</div>`}
      </div>`,
    // With a line of its own for each outcome of a shot.
    height: 430,
    foot: pick('Full individual player report', 'تقرير لاعب فردي كامل'),
  };
}

const DATA_HEADINGS = 111;
const DATA_ROW = 19;
const shownRows = (rows: PlayerActionData['actions']) => rows.filter(({ match }) => match.total > 0).length;

/** Tables of all that the player did, at the size of a whole page. */
const playerActionsDataCard = (
  player: Player,
  metrics: PlayerActionData,
  { pick }: Pick<ReportTexts, 'pick'>,
  isAr: boolean,
): Card => ({
  chip: pick('Player data', 'بيانات اللاعب'),
  html: `<h2>${pick('Player Actions Data', 'بيانات أفعال اللاعب')} · ${numberedName(player, ' ')}</h2>
    <p class="meta">${pick('Match · 1st half · 2nd half', 'المباراة · الشوط الأول · الشوط الثاني')}</p>
    <div class="stats-grid">
      ${statsTableBox(pick('Actions', 'الأفعال'), metrics.actions, isAr)}
      ${statsTableBox(pick('Passes', 'التمريرات'), metrics.passes, isAr)}
    </div>
    ${passTargetChips(metrics, isAr)}`,
  foot: numberedName(player, ' '),
  height: DATA_HEADINGS + DATA_ROW * Math.max(...[metrics.actions, metrics.passes].map(shownRows)),
});

/** Standing pitches: two that lie side by side leave half of the sheet empty. */
const VISUAL_MAP = { width: 420, height: 640, pixelRatio: 2, portrait: true };

/** Null without any located event and any pass to or from a team-mate. */
function visualMapsCard(report: Prepared): Card | null {
  const { player, events, allPlayers, match, attackRight, located, pick } = report;
  const { sport } = match;
  const map = { ...VISUAL_MAP, attackRight, sport };
  const heatmap = located.length > 0 ? renderHeatmap(located, map) : '';
  const network = renderPlayerPassNetwork(player.id, events, allPlayers, map);
  if (!heatmap && !network) return null;
  const column = (title: string, src: string) =>
    src && `<div><p class="sub">${title}</p>${picture(src)}</div>`;
  return {
    chip: pick('Visual', 'خرائط'),
    html: `<h2>${pick('Player visual maps', 'خرائط اللاعب')} · ${numberedName(player, ' ')}</h2>
      <div class="standing">${column(pick('Heatmap', 'خريطة حرارية'), heatmap)}${column(pick('Pass network', 'شبكة التمرير'), network)}</div>`,
    foot: escapeHtml(player.number || ''),
  };
}

function goalMouthCard({ player, events, lang, pick }: Prepared): Card | null {
  const title = pick('Goal-mouth shot targets', 'أماكن التسديد في المرمى');
  const mouth = goalMouthHtml(
    events.filter(({ type }) => GOAL_MOUTH_TYPE.test(type)),
    { width: 1000, height: 450, lang },
  );
  if (!mouth) return null;
  return {
    chip: pick('Goal', 'مرمى'),
    html: `<h2>${title} · ${numberedName(player, ' ')}</h2><div class="card-wide">${mouth}</div>`,
    foot: escapeHtml(player.number || ''),
  };
}

/** Where the player did one thing; null when he never did at a known place. */
function actionMapCard({ label, eventType }: MapButton, report: Prepared): Card | null {
  const { player, events, match, lang, allEvents, attackRight, pick, nameOf } = report;
  const own = eventType ? events.filter(({ type, x }) => type === eventType && x != null) : [];
  if (own.length === 0) return null;
  const halves = splitByHalf(own, allEvents);
  const name = nameOf(label, eventType);
  const { total, success, rate } = outcomeStats(own);
  const map = (list: MatchEvent[], halfLabel: string) =>
    `<div>${actionMapHtml(list, [player], {
      width: 360,
      height: 538,
      portrait: true,
      dark: true,
      attackRight,
      sport: match.sport,
      halfLabel,
      drawHalfLabel: true,
      teamLabel: String(player.number || ''),
      pixelRatio: 1.5,
      lang,
    })}</div>`;
  const grid = renderZoneGrid(own, {
    width: 360,
    height: 554,
    attackRight,
    theme: 'dark',
    title: name,
    sport: match.sport,
    pixelRatio: 1.5,
  });
  return {
    chip: pick('Action map', 'خريطة الفعل'),
    html: `<h2>${escapeHtml(name)} · ${numberedName(player, ' ')}</h2>
      <p class="meta">${own.length}${rate === null ? '' : ` · ${ltr(formatCountSuccessRate(total, success, rate))}`}</p>
      <div class="g3v">${picture(grid)}${map(halves.h1, pick('1H', 'الشوط الأول'))}${map(halves.h2, pick('2H', 'الشوط الثاني'))}</div>`,
    foot: '',
  };
}

function* playerSheets(report: Prepared, photoUrl: string, logos: ReportLogos): Generator<string> {
  const { player, events, allPlayers, match, lang, allEvents, rating, isAr, attackRight, pick } = report;
  const head = playerHead(player, match, logos);
  const card = (made: Card | null | undefined) => (made ? cardSheet(made, head) : '');
  const metrics = playerActionData({ ...report, playerId: player.id });
  yield coverSheet(report, photoUrl, logos);

  let data: Card | undefined = playerActionsDataCard(player, metrics, report, isAr);
  let pillarRadar = '';
  const { pillars } = rating;
  if (pillars) {
    pillarRadar = renderRadar(pillarRadarAxes(pillars, lang), { ...RADAR, color: '#fbbf24' });
    yield scoutingPillarsSheet({ pillars, radarPng: pillarRadar, isAr }, head);
  } else {
    const [summary, own] = joinedCards([proSummaryCard(report), data]);
    data = own;
    yield card(summary);

    yield playerOnePagerSheet({
      player,
      playerEvents: events,
      teamEvents: report.teamEvents ?? events,
      metrics,
      allPlayers,
      squadPlayers: allPlayers.filter(({ teamId }) => teamId === player.teamId),
      allEvents,
      attackRight,
      teamLabel: report.teamLabel,
      isAr,
      photoUrl,
      sport: match.sport,
    });
  }
  yield goalkeeperSheet(report);
  yield card(data);
  yield card(visualMapsCard(report));
  yield card(goalMouthCard(report));
  if (pillarRadar) {
    yield card({
      chip: pick('Radar', 'رادار'),
      html: `<h2>${pick('Performance radar', 'رادار الأداء')}</h2>${picture(pillarRadar, '', 'radar large')}`,
      foot: pick('Radar', 'رادار'),
    });
  }
  for (const button of report.buttons) yield card(actionMapCard(button, report));
}

/** Everything about one player in one match. */
export async function playerReportHtml(report: PlayerReport, logos: ReportLogos): Promise<string> {
  const photoUrl = await photoThatLoads(acceptedPhoto(report.photoUrl));
  return reportDocument({
    lang: report.lang,
    title: report.player.name,
    css: cardCss + onePagerCss + pillarsCss + css,
    html: await joinSheets(playerSheets(prepare(report), photoUrl, logos)),
    printsAfterMs: 600,
  });
}
