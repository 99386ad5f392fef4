/*
 * Builds the HTML report of one player: an opening with his photo and totals, a radar beside bars
 * of his most frequent actions, a heatmap, his sub-tags and a numbered list of everything he did.
 * His events are put in order of time once, and all sheets read that list. The sequence can run
 * over several sheets, so its items are measured by an estimate of their height and divided into
 * lists before any of them is drawn. The photo is fetched first, since the generator that yields
 * the sheets is synchronous and cannot wait for it.
 */
import type { MatchEvent } from '../../core/data/records';
import { renderRadar } from '../../model/images/radar';
import { playerLabel } from '../../model/playerLabel';
import { rowsOfPages } from '../../model/rowsOfPages';
import { inOrderOfTime } from '../../model/stats/eventDurations';
import {
  CLASS_COLORS,
  eventTypeDistribution,
  individual2RadarAxes,
  individual2Totals,
  SUCCESS_OF_ALL,
  successOfAllText,
} from '../../model/stats/individual2';
import { eventTimeText } from '../../model/stats/matchTime';
import { displaySubTags, receiverPlayerOf } from '../../model/subTagStats';
import { photoOf } from '../photo';
import { bdi, ltr, matchFacts, picture, playerHead, withPhoto } from '../pieces';
import { joinSheets } from '../reportDocument';
import type { ReportLogos } from '../reportLogos';
import { type ReportTexts, reportTexts } from '../reportTexts';
import {
  darkSheet,
  eventName,
  heatmapOf,
  individual2Document,
  shirtAndName,
  teamNameOf,
  tiles,
} from './darkSheet';
import { eventsOfPlayer, type Individual2PlayerReport } from './individual2Input';
import { subTagValueTable } from './subTagValueTable';

/**
 * The bars show only this many types; the totals on the opening sheet still count all events.
 */
const MOST_BARS = 10;
const MOST_SUB_TAGS = 24;
const SUB_TAGS_OF_EVENT = 6;

/**
 * Fewer than three axes cannot enclose an area, so a dash stands in for the chart. The scale ends
 * at 10, which the values of the axes have to fit.
 */
function radar(events: readonly MatchEvent[], isArabic: boolean): string {
  const axes = individual2RadarAxes(events, isArabic);
  if (axes.length < 3) return '<p>—</p>';
  return picture(renderRadar(axes, { size: 480, pixelRatio: 1.3, color: '#AEE51A', max: 10 }), '—', 'radar');
}

function volumeBars(events: readonly MatchEvent[], texts: ReportTexts): string {
  const types = eventTypeDistribution(events, (_, first) => eventName(texts, first)).slice(0, MOST_BARS);
  const bars = types.map(({ label, total }) => {
    // Widths are relative to the first type, which relies on the distribution coming with the
    // largest first. With totals of 12 and 5 the bars are 100% and 42% wide. The first entry
    // exists here, because this callback does not run for an empty list.
    const width = Math.round((total / types[0]!.total) * 100);
    return `<div class="bar-line"><span>${bdi(label)}</span><b>${total}</b><i style="width:${width}%"></i></div>`;
  });
  return bars.join('') || '<p>—</p>';
}

/** A list of actions on a sheet: both columns together, an action, and each line of its sub-tags, in pixels. */
const SEQUENCE = { columns: 1120, action: 27, subTags: 13, letters: 120 };

/**
 * Estimates the height of an item from its markup, without laying it out. An item without sub-tags
 * is 27 high. With 121 letters of sub-tags it needs two lines, so 27 + 13 * 2 = 53.
 */
const heightOf = (item: string) => {
  // Depends on the exact tag that sequences writes. If that tag gained an attribute, the split
  // would find nothing, sub-tags would count as no height, and too many items would be put on a
  // sheet.
  const [, subTags = ''] = item.split('<small>');
  // Tags take no room on the page, so they are removed before the letters are counted.
  const letters = subTags.replace(/<[^>]*>/g, '').length;
  return SEQUENCE.action + SEQUENCE.subTags * Math.ceil(letters / SEQUENCE.letters);
};

/** Everything he did, in as many lists as it takes sheets. */
function sequences({ allPlayers, lang }: Individual2PlayerReport, events: MatchEvent[], texts: ReportTexts) {
  const items = events.map((event, index) => {
    const receiver = receiverPlayerOf(event, allPlayers);
    // The receiver is left out of the sub-tags because he is named after the arrow. At most six
    // sub-tags are kept, which also bounds the height of an item.
    const subTags = displaySubTags(event.subTags, allPlayers, lang, { includeReceiver: false })
      .slice(0, SUB_TAGS_OF_EVENT)
      .map(({ category, value }) => bdi(`${category}: ${value}`));
    // The arrow follows the reading direction, so it points left in Arabic.
    const to = receiver ? ` ${texts.pick('→', '←')} ${shirtAndName(receiver)}` : '';
    // The number is part of the text and comes from the index in the whole list. It therefore runs
    // on from sheet to sheet, though each sheet starts a new ol.
    return `<li><span class="accent">${ltr(eventTimeText(event))}</span> ${index + 1}. ${bdi(
      eventName(texts, event),
    )}${to}${subTags.length > 0 ? `<small>${subTags.join(' · ')}</small>` : ''}</li>`;
  });
  // An empty list is replaced by one item with a dash, so there is still something to place on a
  // sheet.
  const sheets = rowsOfPages(items.length > 0 ? items : ['<li>—</li>'], SEQUENCE.columns, heightOf);
  return sheets.map((own) => `<ol class="seq">${own.join('')}</ol>`);
}

function* playerSheets(
  report: Individual2PlayerReport,
  photoUrl: string,
  logos: ReportLogos,
): Generator<string> {
  const { match, player, lang, panelName } = report;
  const texts = reportTexts(lang);
  const { pick, nameOf, positionOf } = texts;
  // The order matters for the sequence, whose numbers follow it. The events can arrive in any
  // order.
  const events = inOrderOfTime(eventsOfPlayer(report));
  const totals = individual2Totals(events);
  const head = playerHead(player, match, logos);
  const position = bdi(positionOf(player));
  yield darkSheet(head, {
    look: 'opening',
    chip: pick('Individual · Player', 'Individual · لاعب'),
    html: `${withPhoto(
      photoUrl,
      `<h1>${shirtAndName(player)}</h1>
<p class="meta">${position} · ${teamNameOf(player.teamId, match)} · ${matchFacts(match, lang)}</p>`,
    )}
${tiles([
  [pick('Actions', 'أحداث'), totals.total, CLASS_COLORS.all],
  [pick('ATK', 'هجوم'), totals.atk, CLASS_COLORS.attack],
  [pick('DEF', 'دفاع'), totals.def, CLASS_COLORS.defence],
  [pick('GK', 'حارس مرمى'), totals.gk, CLASS_COLORS.keeping],
  [pick(SUCCESS_OF_ALL.en, SUCCESS_OF_ALL.ar), successOfAllText(events), CLASS_COLORS.rate],
  [pick('Loc', 'موقع'), totals.located],
])}`,
    foot: bdi(nameOf(panelName)),
  });
  yield darkSheet(head, {
    html: `<div class="grid2">
  <div><h2>${pick('Performance radar', 'رادار الأداء')}</h2>${radar(events, lang === 'ar')}</div>
  <div><h2>${pick('Action volume', 'حجم الأفعال')}</h2>${volumeBars(events, texts)}</div>
</div>`,
    foot: pick('Player dossier', 'ملف اللاعب'),
  });
  // The sheet is left out when no event has a location. The comparison with null keeps x = 0 as a
  // valid place.
  if (events.some(({ x }) => x != null)) {
    yield darkSheet(head, {
      html: `<h2>${pick('Player heatmap', 'خريطة حرارية للاعب')}</h2>
${heatmapOf(events, match, player.teamId !== 'away', [900, 580])}`,
      foot: pick('Heatmap', 'الخريطة الحرارية'),
    });
  }
  yield darkSheet(head, {
    html: `<h2>${pick('Sub-tag breakdown', 'تفصيل التاج الفرعي')}</h2>${subTagValueTable(events, MOST_SUB_TAGS, texts)}`,
    foot: pick('Descriptors', 'التاج الفرعي'),
  });
  // One sheet for each list, all under the same heading.
  for (const list of sequences(report, events, texts)) {
    yield darkSheet(head, {
      html: `<h2>${pick('Action sequence', 'تسلسل الأحداث')}</h2>${list}`,
      foot: nameOf('Individual'),
    });
  }
}

/** What one player did. */
export async function buildIndividual2PlayerHtml(
  report: Individual2PlayerReport,
  logos: ReportLogos,
): Promise<string> {
  const { lang, player } = report;
  // Awaited before the sheets are generated, as playerSheets takes the finished URL.
  const photoUrl = await photoOf(player.id);
  const title = reportTexts(lang).pick('Individual Player', 'تقرير لاعب Individual');
  return individual2Document({
    title: `${title} · ${playerLabel(player)}`,
    lang,
    html: await joinSheets(playerSheets(report, photoUrl, logos)),
  });
}
