import { textFor } from '../../core/texts/lang';
import { type Cell, cell, table } from '../pieces';

/* What the sections of the live report share. */

export const pickIn = (ar: boolean) => (english: string, arabic: string) =>
  textFor(ar ? 'ar' : 'en', english, arabic);

/** The grade of a rate in percent, as a class. */
export const hbPctClass = (percent: number): string => (percent >= 70 ? 'ok' : percent >= 45 ? 'mid' : 'bad');

/** A dash stands in place of the rows that are missing. */
export const figureTable = (heads: readonly string[], rows: Cell[][], look = '') =>
  table(
    heads.map((head) => cell(head)),
    rows,
    '—',
    look,
  );
