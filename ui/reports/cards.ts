import type { Language } from '../core/data/records';
import { rowsOfPages } from '../model/rowsOfPages';
import cardCss from './card.css?raw';
import { brandBar, type Cell, foot, type PageHead, sheet, table } from './pieces';
import { reportDocument } from './reportDocument';

export { cardCss };

export interface Card {
  chip: string;
  html: string;
  foot: string;
  /** About, in pixels. Without it the card fills its sheet. */
  height?: number;
}

/** What a sheet has for its content, and how high a card is at most that joins the one before it. */
const ROOM = 630;
const SHORT = 170;
const GAP = 20;

const heightOf = ({ height = ROOM }: Card) => height;

/** Next to nothing joins the card before it, where that has room. */
export function joinedCards(cards: readonly Card[]): Card[] {
  const sheets: Card[] = [];
  for (const card of cards) {
    const before = sheets.at(-1);
    const height = before ? heightOf(before) + GAP + heightOf(card) : ROOM + GAP;
    if (before && height <= ROOM && heightOf(card) <= SHORT) {
      sheets[sheets.length - 1] = {
        ...before,
        html: `${before.html}<div class="joined">${card.html}</div>`,
        height,
      };
    } else {
      sheets.push(card);
    }
  }
  return sheets;
}

export const cardSheet = ({ chip, html, foot: text }: Card, head: PageHead) =>
  sheet(`${brandBar(head, chip)}${html}${foot(text)}`);

export const cardSheets = (cards: readonly Card[], head: PageHead) =>
  joinedCards(cards)
    .map((card) => cardSheet(card, head))
    .join('');

/** The lines of a table on one sheet, two more than may join it. */
const LINES_OF_SHEET = 37;
/** Heights of the title with the head of its table, and of a row. */
export const HEADINGS = 48;
export const LINE = 15;

interface TableCard extends Omit<Card, 'html' | 'height'> {
  title: string;
  head: Cell[];
  rows: Cell[][];
  /** In place of the rows that are missing. */
  emptyText: string;
  /** So many letters of a row fit into one line. */
  letters: number;
  /** Tables beside each other on a sheet. */
  columns?: number;
}

const lettersOf = (cells: readonly Cell[]) =>
  cells.reduce((sum, { html }) => sum + html.replace(/<[^>]*>/g, '').length, 0);

/** A table of any length, on as many cards as it needs. */
export function tableCards({
  title,
  head,
  rows,
  emptyText,
  letters,
  columns = 1,
  ...card
}: TableCard): Card[] {
  const linesOf = (row: Cell[]) => Math.max(1, Math.ceil(lettersOf(row) / letters));
  const tables = rowsOfPages(rows, LINES_OF_SHEET, linesOf);
  const cards: Card[] = [];
  for (let from = 0; from < Math.max(1, tables.length); from += columns) {
    const shown = tables.length > 1 ? tables.slice(from, from + columns) : [rows];
    const html = shown.map((own) => table(head, own, emptyText)).join('');
    cards.push({
      ...card,
      html: `<h2>${title}</h2>${columns > 1 && tables.length > 1 ? `<div class="columns">${html}</div>` : html}`,
      height: HEADINGS + LINE * Math.max(...shown.map(({ length }) => Math.max(1, length))),
    });
  }
  return cards;
}

interface CardDocument {
  lang: Language;
  title: string;
  /** Of this report alone. */
  css?: string;
  /** Its sheets, made by `cardSheets`. */
  html: string;
}

export const cardDocument = ({ css: own = '', ...document }: CardDocument) =>
  reportDocument({ ...document, css: cardCss + own, printsAfterMs: 500 });
