import type { jsPDF } from 'jspdf';

/** Of printed pages, in millimetres. Office printers leave 5 white, and below the content stands the page's number. */
const MARGINS = { top: 6, side: 8, bottom: 9 };
/** Where a line stands above the content. */
const TOP_WITH_HEAD = 11;
const NUMBER = { sizePx: 9, gapPx: 4 };
const PX_PER_MM = 96 / 25.4;
const POINTS_PER_PX = 72 / 96;

interface PrintedPages {
  upright?: boolean;
  /** The colour of dark pages, which goes to the edge of the paper. */
  ground?: string;
  /** Whom the document is about: in the heads of its pages from the second on, where no sheet says it. */
  about?: string;
}

/** Any text between the quotes of a style sheet. */
const cssText = (text: string) =>
  text.replace(/["\\<>&\n\r\f]/g, (sign) => `\\${sign.charCodeAt(0).toString(16)} `);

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

const headCss = (about: string, ground?: string) => `@page {
  margin-top: ${TOP_WITH_HEAD}mm;
  @top-center {
    content: "${cssText(about)}";
    padding-bottom: ${NUMBER.gapPx}px;
    vertical-align: bottom;
    color: ${numberInk(ground !== undefined)};
    font: ${NUMBER.sizePx}px / 1.2 Arial, Helvetica, sans-serif;
  }
}
@page :first {
  margin-top: ${MARGINS.top}mm;
  @top-center { content: none }
}
`;

/** The paper of a document, for its style sheet: its margins, and "3 / 24" below each page. */
export const pagesCss = ({ upright = false, ground, about }: PrintedPages = {}) => `@page {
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
${about ? headCss(about, ground) : ''}`;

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
