/*
 * Turns events into a CSV or JSON file and starts its download. The CSV text is built apart from
 * the download, so it can be checked without a browser; it is meant for reading, with names and
 * translated sub-tags, while the JSON keeps the stored data.
 */
import type { Language, MatchEvent, Player } from '../core/data/records';
import { asPlainText, BYTE_ORDER_MARK, csvCell } from '../core/files/csv';
import { downloadBlob } from '../core/files/saveToDevice';
import { formatClock } from '../model/format';
import { displaySubTags } from '../model/subTagStats';

/**
 * The cells of each row below follow this order; a new column has to be added in both places.
 */
const COLUMNS = ['id', 'time', 'type', 'team', 'player', 'notes', 'startClip', 'endClip', 'subTags'];

const line = (cells: readonly string[]) => cells.map(csvCell).join(',');

export function eventsCsv(
  events: readonly MatchEvent[],
  players: readonly Player[],
  language: Language,
): string {
  const names = new Map(players.map(({ id, name }) => [id, name]));
  // A time of 0 gives "0.00"; only a missing one leaves the cell empty.
  const seconds = (time: number | undefined) => time?.toFixed(2) ?? '';
  const rows = events.map((event) => [
    asPlainText(event.id),
    formatClock(event.timestamp),
    asPlainText(event.type),
    event.teamId,
    asPlainText(names.get(event.playerId) ?? ''),
    asPlainText((event.notes ?? '').replaceAll('\n', ' ')),
    seconds(event.startClip),
    seconds(event.endClip),
    asPlainText(
      displaySubTags(event.subTags, players, language)
        .map(({ category, value }) => `${category}:${value}`)
        .join('|'),
    ),
  ]);
  // The header passes through the same quoting as the rows and is there even without events.
  return [COLUMNS, ...rows].map(line).join('\n');
}

export function exportEventsCsv(
  events: readonly MatchEvent[],
  players: readonly Player[],
  language: Language,
) {
  // The mark at the start lets spreadsheets such as Excel recognise UTF-8, without which Arabic
  // text could come out garbled.
  const text = BYTE_ORDER_MARK + eventsCsv(events, players, language);
  downloadBlob(new Blob([text], { type: 'text/csv;charset=utf-8' }), `events-${Date.now()}.csv`);
}

export function exportEventsJson(events: readonly MatchEvent[]) {
  const text = JSON.stringify(events, null, 2);
  downloadBlob(new Blob([text], { type: 'application/json' }), `events-${Date.now()}.json`);
}
