/*
 * Counts the sub-tags of a set of events and writes them as a table card, grouped by event. The
 * counted rows are cut to one page first and grouped afterwards, so the limit applies to the whole
 * card and not to each event. Names are translated only while the rows are written, since grouping
 * compares the untranslated button names.
 */
import type { MatchEvent, Player } from '../core/data/records';
import { EVENT_TYPES } from '../model/eventTypes';
import { playerLabel } from '../model/playerLabel';
import { type SubTagCountRow, subTagCountRows, subTagCountTree } from '../model/subTagStats';
import { type Card, HEADINGS, LINE } from './cards';
import { bdi, cell, type Row, table } from './pieces';
import type { ReportTexts } from './reportTexts';

/** One page of them. */
const MOST_ROWS = 36;

/**
 * Undefined for a label that is not among the known event types, such as one a user made up; the
 * name is then looked up without a type.
 */
const typeOfLabel = (label: string) => EVENT_TYPES.find((entry) => entry.label === label)?.type;

/** Writes the names of a row for the reader. Players whom sub-tags name keep theirs. */
export function subTagRowNames({ nameOf, labelOf }: ReportTexts, players?: readonly Player[]) {
  // Keyed by the label under which a counted row names a player. Values are looked up here first,
  // so a player's name never goes through the translation meant for ordinary values. Without
  // players the map is empty.
  const playerNames = new Map(players?.map((player) => [playerLabel(player), labelOf(player)]));
  return ({ button, category, value }: SubTagCountRow) => ({
    event: nameOf(button, typeOfLabel(button)),
    category: nameOf(category),
    value: playerNames.get(value) ?? nameOf(value),
  });
}

/**
 * How often each sub-tag was given, the events with the most frequent one first; null without sub-tags. Without
 * players those whom sub-tags name are left out.
 */
export function subTagCard(
  events: readonly MatchEvent[],
  texts: ReportTexts,
  foot: string,
  players?: readonly Player[],
): Card | null {
  const frequent = subTagCountRows(subTagCountTree(events, players)).slice(0, MOST_ROWS);
  if (frequent.length === 0) return null;
  const order = frequent.map(({ button }) => button);
  // Sorting by the first position of each button brings its rows together, and the stable sort
  // keeps their order within the group. Pass 9, Shot 7, Pass 4 becomes Pass 9, Pass 4, Shot 7.
  const counted = frequent.toSorted((a, b) => order.indexOf(a.button) - order.indexOf(b.button));
  const { pick } = texts;
  const namesOf = subTagRowNames(texts, players);
  const rows = counted.map((row, index): Row => {
    // Compares with the row above. The first row has none, so it always shows its event as new.
    const isAgain = counted[index - 1]?.button === row.button;
    const { event, category, value } = namesOf(row);
    const cells = [
      cell(bdi(event), isAgain ? 'again' : 'strong'),
      cell(bdi(category)),
      cell(bdi(value)),
      cell(row.count, 'num strong'),
    ];
    // Marks the start of each event's group, except at the top of the table, where there is no
    // group above to set it apart from.
    return { look: isAgain || index === 0 ? '' : 'group', cells };
  });
  const head = [
    cell(pick('Event', 'الحدث')),
    cell(pick('Category', 'الفئة')),
    cell(pick('Value', 'القيمة')),
    cell(pick('Count', 'عدد'), 'num'),
  ];
  // The height follows from the number of rows, so a change to the markup that makes the card
  // taller has to be matched here.
  return {
    chip: pick('Sub-tags', 'تاج فرعي'),
    html: `<h2>${pick('Sub-tag composition by event', 'توزيع التاج الفرعي لكل حدث')}</h2>${table(head, rows, '')}`,
    foot,
    height: HEADINGS + LINE * rows.length,
  };
}
