import type { Language } from '../core/data/records';
import cardCss from './card.css?raw';
import { brandBar, foot, sheet } from './pieces';
import { reportDocument } from './reportDocument';
import type { ReportLogos } from './reportLogos';

export { cardCss };

export interface Card {
  chip: string;
  html: string;
  foot: string;
  /** Its rows may take several pages. */
  isLong?: boolean;
}

export const cardSheet = (card: Card, logos: ReportLogos) =>
  sheet(`${brandBar(logos.header, card.chip)}${card.html}${foot(card.foot)}`, card.isLong ? 'long' : '');

interface CardDocument {
  lang: Language;
  title: string;
  /** Of this report alone. */
  css?: string;
  /** Its sheets, made by `cardSheet`. */
  html: string;
}

export const cardDocument = ({ css: own = '', ...document }: CardDocument) =>
  reportDocument({ ...document, css: cardCss + own, printsAfterMs: 500 });
