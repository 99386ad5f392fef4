import type { jsPDF } from 'jspdf';

/** Of printed pages, in millimetres. Office printers leave 5 white, and below the content stands the page's number. */
const MARGINS = { top: 6, side: 8, bottom: 9 };
const NUMBER = { sizePx: 9, gapPx: 4 };
const PX_PER_MM = 96 / 25.4;
const POINTS_PER_PX = 72 / 96;

interface PrintedPages {
  upright?: boolean;
  /** The colour of dark pages, which goes to the edge of the paper. */
  ground?: string;
}

/** Where the content of a page stands on its paper, in CSS pixels. */
export function contentBoxPx(landscape: boolean) {
  const [width, height] = landscape ? [297, 210] : [210, 297];
  return {
    x: MARGINS.side * PX_PER_MM,
    y: MARGINS.top * PX_PER_MM,
    width: Math.floor((width - 2 * MARGINS.side) * PX_PER_MM),
    height: Math.floor((height - MARGINS.top - MARGINS.bottom) * PX_PER_MM),
  };
}

const numberInk = (isDark: boolean) => (isDark ? '#a1a1aa' : '#555555');

/** The paper of a document, for its style sheet: its margins, and "3 / 24" below each page. */
export const pagesCss = ({ upright = false, ground }: PrintedPages = {}) => `@page {
  size: A4 ${upright ? 'portrait' : 'landscape'};
  margin: ${MARGINS.top}mm ${MARGINS.side}mm ${MARGINS.bottom}mm;
  background: ${ground ?? 'white'};
  @bottom-center {
    content: counter(page) " / " counter(pages);
    direction: ltr;
    padding-top: ${NUMBER.gapPx}px;
    vertical-align: top;
    color: ${numberInk(ground !== undefined)};
    font: ${NUMBER.sizePx}px / 1.2 Arial, Helvetica, sans-serif;
  }
}
`;

/** The same for a document that is written page by page: its title, and a number on each page. */
export function finishPdf(pdf: jsPDF, title: string, isDark = false) {
  pdf.setProperties({ title });
  const { pageSize } = pdf.internal;
  const belowContent = NUMBER.gapPx + NUMBER.sizePx - MARGINS.bottom * PX_PER_MM;
  const baseline = pageSize.getHeight() + belowContent * POINTS_PER_PX;
  const count = pdf.getNumberOfPages();
  pdf
    .setFont('helvetica', 'normal')
    .setFontSize(NUMBER.sizePx * POINTS_PER_PX)
    .setTextColor(numberInk(isDark));
  for (let page = 1; page <= count; page += 1) {
    pdf.setPage(page).text(`${page} / ${count}`, pageSize.getWidth() / 2, baseline, { align: 'center' });
  }
}
