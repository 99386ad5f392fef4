/*
 * Builds a player's report as CSV text and saves it to the device. The report is a list of lines,
 * each a list of fields that are escaped before they enter it, because the final join adds only
 * commas and line breaks. Head figures come first, then titled sections, each after an empty line.
 * The filter narrows the sub-tag and direction sections alone; the rest uses all events of the
 * player or his links.
 */
import type { Language, MatchEvent, Player } from '../core/data/records';
import { asPlainText, BYTE_ORDER_MARK, csvCell } from '../core/files/csv';
import { fileLabel } from '../core/files/fileLabel';
import { saveFileToDevice } from '../core/files/saveToDevice';
import { isolated } from '../core/texts/direction';
import { showErrorToast } from '../core/texts/errors';
import { showNotice } from '../core/texts/notice';
import { eventTypeDisplayLabel } from '../model/eventName';
import { shirtNumberOf } from '../model/playerLabel';
import { eventTypeDistribution } from '../model/stats/individual2';
import { eventTimeText } from '../model/stats/matchTime';
import { passDirection } from '../model/stats/passes';
import { displaySubTag, subTagCountTree } from '../model/subTagStats';
import { passLinkCounts } from './full/passLinkCounts';
import { type LinkedPlayer, linkTallies } from './links/linkedActions';
import type { PlayerReportData } from './playerReportData';

/** Where the moves of one type of event went. */
export interface DirectionStats {
  type: string;
  total: number;
  forward: number;
  backward: number;
  sideways: number;
  /** In percent of the pitch. */
  avgLen: number;
}

/** Forward and backward as on the page: sideways is what goes neither way. */
export function directionStatsByType(events: readonly MatchEvent[], attackRight: boolean): DirectionStats[] {
  // Grouped by the type exactly as written. The map keeps the order in which types first appear,
  // and that is the order of the rows.
  const stats = new Map<string, DirectionStats>();
  for (const { type, x, y, endX, endY } of events) {
    // An event needs both ends to count as a move, so total can be lower than the number of events
    // of the type. A coordinate of 0 is a real place and passes, since only null and undefined are
    // skipped.
    if (x == null || y == null || endX == null || endY == null) continue;
    const entry = stats.get(type) ?? { type, total: 0, forward: 0, backward: 0, sideways: 0, avgLen: 0 };
    stats.set(type, entry);
    const { forward, back, length } = passDirection({ x, y, endX, endY }, attackRight);
    entry.total += 1;
    // A running mean, which needs the total already raised by this move. Lengths 10, 20 and 30
    // give 10, then 10 + 10 / 2 = 15, then 15 + 15 / 3 = 20. A move without a length counts as 0
    // and lowers the mean.
    entry.avgLen += ((length ?? 0) - entry.avgLen) / entry.total;
    if (forward) entry.forward += 1;
    else if (back) entry.backward += 1;
    else entry.sideways += 1;
  }
  return [...stats.values()];
}

type Field = string | number;

/** Quoted, as all that users wrote. */
const quoted = (text: string): Field => csvCell(asPlainText(text));
/** Bare as long as a reader can tell where it ends. */
const plain = (text: string): Field => (/[",\r\n]/.test(text) ? quoted(text) : asPlainText(text));
/**
 * A missing value becomes an empty cell, while 0 is written as 0.0, so the two stay apart in the
 * table.
 */
const tenth = (value: number | undefined | null): Field => (value == null ? '' : value.toFixed(1));

interface CsvInput {
  data: Pick<PlayerReportData, 'player' | 'events' | 'links' | 'allPlayers' | 'attackRight'>;
  /** What sub-tags and directions are counted of. */
  filteredEvents: readonly MatchEvent[];
  /**
   * Changes the names of event types only. Titles, column heads and the team stay English in
   * either language.
   */
  lang: Language;
}

export function playerReportCsv({ data, filteredEvents, lang }: CsvInput): string {
  const { player, events, links, allPlayers, attackRight } = data;
  const { passesTo, receivesFrom } = linkTallies(links, allPlayers);
  const typeLabel = (type: string) => eventTypeDisplayLabel(type, lang);
  const { made, received } = passLinkCounts(links);
  // Every text cell that users can fill goes through plain or quoted here. One put in raw could
  // shift the columns with a comma or break the line.
  const lines: Field[][] = [
    ['Player Report', plain(player.name)],
    ['Number', plain(shirtNumberOf(player, ''))],
    ['Team', player.teamId === 'home' ? 'Home' : 'Away'],
    ['Position', plain(player.position ?? '')],
    ['Total Touches', events.length],
    ['Passes Received (REC)', received],
    ['Passes Made', made],
    ...section('Pass Receive From', 'Passer #,Passer,Position,Count', receivesFrom.map(linkedPlayerLine)),
    ...section('Passes To', 'Receiver #,Receiver,Position,Count', passesTo.map(linkedPlayerLine)),
    ...section(
      'Event Counters',
      'Event,Count',
      eventTypeDistribution(events, typeLabel).map(({ label, total }) => [quoted(label), total]),
    ),
    ...section(
      'Sub-Tag Breakdown',
      'Event,Category,Value,Count,Percent',
      subTagLines(filteredEvents, allPlayers, lang),
    ),
    ...section(
      'Direction Stats (Forward / Backward / Sideways)',
      'Event,Total,Forward,Backward,Sideways,AvgLength',
      directionStatsByType(filteredEvents, attackRight).map((stats) => [
        quoted(typeLabel(stats.type)),
        stats.total,
        stats.forward,
        stats.backward,
        stats.sideways,
        tenth(stats.avgLen),
      ]),
    ),
    ...section(
      'All Touches',
      '#,Time,Event,Sub-Tags,Notes,X,Y,EndX,EndY',
      events.map((event, index) => [
        index + 1,
        eventTimeText(event),
        quoted(typeLabel(event.type)),
        quoted(subTagText(event, allPlayers)),
        quoted(event.notes ?? ''),
        ...[event.x, event.y, event.endX, event.endY].map(tenth),
      ]),
    ),
  ];
  return lines.map((fields) => fields.join(',')).join('\n');
}

/**
 * The empty first line joins to a blank line, which separates the sections. The heads are one
 * string with its commas inside, so their number must match the fields of each line by hand. Being
 * a const below its use, this works because the report is built only after the module has loaded.
 */
const section = (title: string, heads: string, lines: Field[][]): Field[][] => [
  [],
  [`=== ${title} ===`],
  [heads],
  ...lines,
];

const linkedPlayerLine = ({ player, count }: LinkedPlayer): Field[] => [
  plain(shirtNumberOf(player, '')),
  quoted(player.name),
  quoted(player.position ?? ''),
  count,
];

const subTagLines = (events: readonly MatchEvent[], players: readonly Player[], lang: Language): Field[][] =>
  [...subTagCountTree(events, players)].flatMap(([button, categories]) =>
    [...categories].flatMap(([category, values]) => {
      // The share is of one category under one button, not of all events: Complete 2 and
      // Incomplete 1 give 67% and 33%. Each share is rounded by itself, so three equal values show
      // 33% each and add up to 99%.
      const total = [...values.values()].reduce((sum, count) => sum + count, 0);
      return [...values]
        .sort(([, a], [, b]) => b - a)
        .map(([value, count]) => [
          quoted(eventTypeDisplayLabel(button, lang)),
          quoted(category),
          quoted(value),
          count,
          `${Math.round((count / total) * 100)}%`,
        ]);
    }),
  );

/**
 * Puts all sub-tags of an event into one cell, such as "Outcome:Complete; Receiver:9 Home 9". Tags
 * for which displaySubTag returns nothing are dropped.
 */
const subTagText = ({ subTags }: MatchEvent, players: readonly Player[]) =>
  (subTags ?? [])
    .flatMap((tag) => displaySubTag(tag?.category, tag?.value, players) ?? [])
    .map(({ category, value }) => `${category}:${value}`)
    .join('; ');

/** Saves the figures of a player's report as a table. */
export async function exportPlayerReportCsv(input: CsvInput): Promise<void> {
  const { name } = input.data.player;
  // The mark at the start lets spreadsheets recognise the text as UTF-8, which Arabic names and
  // labels need.
  const file = new Blob([BYTE_ORDER_MARK + playerReportCsv(input)], { type: 'text/csv;charset=utf-8;' });
  try {
    const result = await saveFileToDevice(file, `player-${fileLabel(name || 'player')}-report.csv`);
    // Cancelling is the user's choice, so it ends without a notice or an error.
    if (result === 'cancelled') return;
    showNotice({
      kind: 'success',
      en: 'CSV exported',
      ar: 'تم تصدير CSV',
      detail: { en: `${name} report`, ar: `تقرير ${isolated(name)}` },
    });
  } catch (error) {
    // A failed save ends in this message and the promise still resolves, so a caller cannot tell
    // it from success.
    showErrorToast(error, {
      ar: input.lang === 'ar',
      fallback: input.lang === 'ar' ? 'تعذّر تصدير CSV' : 'Could not export the CSV file',
    });
  }
}
