/*
 * Builds the complete HTML document of one scouted player's report. The photo is awaited first;
 * then a generator yields the sheets one after another and they are joined into the document body:
 * the pillars if the rating has them, the player page with endurance and button counts, and
 * finally sub-tags and log. The texts and the page head are made once per report and shared by its
 * sheets. Each radar is drawn only when the generator reaches its sheet.
 */
import type { Language, Match, MatchEvent, Player } from '../../core/data/records';
import { counted } from '../../core/texts/counted';
import { EVENT_TYPE_LABELS } from '../../model/eventTypes';
import { percentText } from '../../model/format';
import { renderRadar } from '../../model/images/radar';
import { eventMatchesButton } from '../../model/panelScope';
import {
  computeEnduranceIndex,
  ENDURANCE_METRICS,
  type EnduranceIndex,
  enduranceGradeColor,
  enduranceGradeLabel,
  enduranceRadarAxes,
} from '../../model/ratings/endurance';
import type { PlayerRating } from '../../model/ratings/playerRating';
import { pillarRadarAxes } from '../../model/ratings/scoutingPillars';
import { inOrderOfTime } from '../../model/stats/eventDurations';
import { eventTimeText } from '../../model/stats/matchTime';
import { displaySubTags } from '../../model/subTagStats';
import type { TagButtonConfig } from '../../model/tagPanel';
import { type Card, cardDocument, cardSheet, cardSheets, tableCards } from '../cards';
import { photoOf } from '../photo';
import { bdi, cell, kpis, ltr, matchFacts, numberedName, picture, playerHead, withPhoto } from '../pieces';
import { joinSheets } from '../reportDocument';
import type { ReportLogos } from '../reportLogos';
import { type ReportTexts, reportTexts } from '../reportTexts';
import { subTagCard } from '../subTagCard';
import pillarsCss from './pillars.css?raw';
import { scoutingPillarsSheet } from './pillarsSheet';
import css from './scoutingReport.css?raw';

/**
 * Counting needs only these two fields, so a plain object will do where no full panel button is at
 * hand.
 */
type ScoutingButton = Pick<TagButtonConfig, 'label' | 'eventType'>;

export interface ScoutingReport {
  player: Player;
  /** The player's, of the Scouting board. */
  events: readonly MatchEvent[];
  /** As a scouted player. */
  rating: PlayerRating;
  match: Match;
  /** Of the video that the events are of, where the match has others. */
  videoLabel?: string;
  lang: Language;
  /**
   * Left out, it counts as an empty list, and the player page says that no events matched.
   */
  buttons?: readonly ScoutingButton[];
  /** Those whom sub-tags may name. */
  allPlayers?: readonly Player[];
}

/** More bars than this stand closer. */
const ROOMY_BARS = 15;
/** At this size in the picture its words are readable at 300 pixels on paper. */
const RADAR = { size: 560, pixelRatio: 1.3 };

/** How often each button was pressed, the busiest first. Of buttons with one label the first counts. */
export function buttonCounts<B extends ScoutingButton>(buttons: readonly B[], events: readonly MatchEvent[]) {
  // The key is the trimmed label in lower case, so "Tackle" and " tackle " meet in one entry,
  // while the button kept is the first one, unchanged. Buttons with a blank label are skipped.
  const byLabel = new Map<string, B>();
  for (const button of buttons) {
    const label = button.label?.trim().toLowerCase();
    if (label && !byLabel.has(label)) byLabel.set(label, button);
  }
  // Each button is held against all events, so an event that matches two buttons counts for both.
  // Buttons without events are dropped. The sort is stable, so equal counts stay in the order of
  // the panel.
  return [...byLabel.values()]
    .map((button) => ({
      button,
      count: events.filter((event) => eventMatchesButton(event, button)).length,
    }))
    .filter(({ count }) => count > 0)
    .sort((a, b) => b.count - a.count);
}

function enduranceTiles(endurance: EnduranceIndex, lang: Language, { pick }: ReportTexts): string {
  const { index, grade, duelWinPct, duelWon, duelLost, per90 } = endurance;
  // The index with its grade comes first, then one tile per endurance metric with its rate per 90
  // minutes, and the duels last, where 3 won and 1 lost reads "3W/1L" in English.
  return kpis([
    { value: index, label: `${pick('Endurance', 'مؤشر التحمل')} · ${enduranceGradeLabel(grade, lang)}` },
    ...ENDURANCE_METRICS.map((metric) => ({
      value: endurance[metric.key],
      label: `${metric[lang]} · ${ltr(`${per90[metric.per90Key]}/90`)}`,
    })),
    {
      value: percentText(duelWinPct),
      label: `${pick('Duel win', 'فوز الالتحام')} · ${pick(`${duelWon}W/${duelLost}L`, `فوز ${duelWon} / خسارة ${duelLost}`)}`,
    },
  ]);
}

function playerCard(
  report: ScoutingReport,
  endurance: EnduranceIndex,
  texts: ReportTexts,
  photoUrl: string,
): Card {
  const { player, events, match, videoLabel, lang, buttons = [] } = report;
  const { pick, nameOf, positionOf } = texts;
  // Any team other than 'away' is taken as the home team.
  const team = player.teamId === 'away' ? match.awayTeam : match.homeTeam;
  const facts = [bdi(positionOf(player)), bdi(team.name), matchFacts(match, lang, videoLabel)];
  const counts = buttonCounts(buttons, events);
  // The counts arrive sorted, so the first is the largest and its bar fills the track. With counts
  // of 8 and 3 the bars are 100% and 38% wide. The floor of 1 covers an empty list.
  const most = Math.max(1, counts[0]?.count ?? 0);
  const bars = counts.map(({ button, count }) => {
    const fill = `<div class="fill" style="width:${Math.round((count / most) * 100)}%"></div>`;
    return `<div class="bar-row">${bdi(nameOf(button.label, button.eventType))}<div class="track">${fill}</div><span class="value">${count}</span></div>`;
  });
  // Endurance axes run to 100, whereas the pillar radar runs to 10; max has to follow the scale of
  // the axes it is given.
  const radar = renderRadar(enduranceRadarAxes(endurance, lang), {
    ...RADAR,
    color: enduranceGradeColor(endurance.grade),
    max: 100,
  });
  // An empty span holds the place of a radar that could not be drawn, so the bars stay the second
  // child. From the sixteenth bar on, the class "many" is set.
  return {
    chip: pick('Player report · Scouting', 'تقرير لاعب · سكوتينج'),
    html: `${withPhoto(
      photoUrl,
      `<h1>${numberedName(player, ' ')}</h1><p class="meta">${facts.join(' · ')}</p>`,
    )}
      ${enduranceTiles(endurance, lang, texts)}
      <div class="g2">${picture(radar, '', 'radar') || '<span></span>'}<div${bars.length > ROOMY_BARS ? ' class="many"' : ''}>
        <h2>${pick('Panel buttons', 'توزيع أزرار اللوحة')}</h2>
        ${bars.join('') || `<p class="meta">${pick('No button-matched events.', 'لا أحداث مطابقة للأزرار.')}</p>`}
      </div></div>`,
    foot: pick('Physical · Endurance', 'الملف البدني · التحمل'),
  };
}

/**
 * When no player list is given, sub-tags can name only the reported player himself.
 */
function logCards({ player, events, lang, allPlayers = [player] }: ScoutingReport, texts: ReportTexts) {
  const { pick, nameOf } = texts;
  // The name of an event is its own label if it has one, then the known label of its type, then
  // the bare type. An empty label counts as none, because the choice is made with ||. Events
  // without sub-tags show a dash.
  const rows = inOrderOfTime(events).map((event) => {
    const { type, eventLabel, subTags } = event;
    const tags = displaySubTags(subTags, allPlayers, lang).map(({ category, value }) =>
      bdi(`${nameOf(category)}: ${value}`),
    );
    return [
      cell(ltr(eventTimeText(event)), 'time'),
      cell(bdi(nameOf(eventLabel || (EVENT_TYPE_LABELS.get(type) ?? type), type)), 'strong'),
      cell(tags.join(' · ') || '—'),
    ];
  });
  return tableCards({
    chip: pick('Log', 'سجل'),
    title: pick('Scouting event log', 'سجل أحداث السكوتينج'),
    head: [cell(pick('Time', 'وقت')), cell(pick('Event', 'حدث')), cell(pick('Sub-tags', 'تاج فرعي'))],
    rows,
    emptyText: pick('No events', 'لا أحداث'),
    letters: 190,
    foot: pick(counted(events.length, 'event'), `الأحداث: ${events.length}`),
  });
}

/**
 * Being a generator, this does the work for a sheet only when the next one is asked for. It cannot
 * await, so the photo is handed in ready.
 */
function* scoutingSheets(report: ScoutingReport, photoUrl: string, logos: ReportLogos): Generator<string> {
  const { player, events, allPlayers = [], match, lang, rating } = report;
  const { pillars, minutes } = rating;
  const texts = reportTexts(lang);
  const head = playerHead(player, match, logos);
  // A rating may come without pillars; the report then opens with the player page.
  if (pillars) {
    const radarPng = renderRadar(pillarRadarAxes(pillars, lang), { ...RADAR, color: '#fbbf24', max: 10 });
    yield scoutingPillarsSheet({ pillars, radarPng, isAr: lang === 'ar' }, head);
  }
  yield cardSheet(playerCard(report, computeEnduranceIndex(events, minutes), texts, photoUrl), head);
  // A missing and an empty list are treated alike here: the player himself remains the one who can
  // be named.
  const namable = allPlayers.length > 0 ? allPlayers : [player];
  const subTags = subTagCard(events, texts, numberedName(player, ' '), namable);
  // Sub-tags and log are passed to the layout in a single call, as one list of cards. A null
  // sub-tag card is left out of that list.
  yield cardSheets([...(subTags ? [subTags] : []), ...logCards(report, texts)], head);
}

/** What scouts tagged of one player: four pillars, how hard he worked, and every action. */
export async function scoutingReportHtml(report: ScoutingReport, logos: ReportLogos): Promise<string> {
  const photoUrl = await photoOf(report.player.id);
  // The order of the style sheets matters: where two rules weigh the same, the one from the
  // report's own sheet comes later and wins over that of the pillars.
  return cardDocument({
    lang: report.lang,
    title: report.player.name,
    css: pillarsCss + css,
    html: await joinSheets(scoutingSheets(report, photoUrl, logos)),
  });
}
