// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import type { DesktopBridge } from '../../../bridge/channels';
import { exportElementAsPdf, exportHtmlAsPdf, printElementAsPdf, saveHtmlAsPdf } from './htmlToPdf';
import { pdfFileName, placeOnPage, stripEdges } from './pdfPages';
import { isRightToLeftDocument } from './reportFrame';

// Vitest hoists this above the imports, so the capture code gets the mock. Every capture then
// fails with a known message, which the test of the restored screen waits for.
vi.mock('modern-screenshot', () => ({ domToCanvas: () => Promise.reject(new Error('no picture')) }));

const PAGE = { width: 841.89, height: 595.28 };

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
});
afterEach(() => {
  // The bridge hangs on the window and would outlive its test; printing without a shell, further
  // down, expects to find none.
  window.zvDesktop = undefined;
  document.body.innerHTML = '';
});

test('the ending of a report or a page becomes that of a PDF', () => {
  expect(['a.html', 'a.HTM', 'a.PDF', 'a', 'a.txt'].map(pdfFileName)).toEqual([
    'a.pdf',
    'a.pdf',
    'a.pdf',
    'a.pdf',
    'a.txt.pdf',
  ]);
});

describe('an image on its page', () => {
  test('fills a page of its shape, is made a little smaller, or is cut', () => {
    // 2246 × 1588 is a landscape page captured at two pixels for each CSS pixel. Its ratio of
    // 1.414 is that of the page, so it fills the paper without a margin.
    expect(placeOnPage({ width: 2246, height: 1588 }, PAGE)).toEqual({ x: 0, y: 0, ...PAGE });
    // At full content width this image would be 1.29 times as high as the content box, under the
    // limit of 1.45. It is therefore shrunk to the height of the box, 549.9 points, and centred.
    const shrunk = placeOnPage({ width: 2246, height: 2000 }, PAGE)!;
    expect(shrunk.height).toBeCloseTo(549.9, 1);
    expect(shrunk.x * 2 + shrunk.width).toBeCloseTo(PAGE.width);
    // This one would be 1.93 times too high, so it has to be cut.
    expect(placeOnPage({ width: 2246, height: 3000 }, PAGE)).toBeNull();
    // Null does not always mean several pages: this image is only 0.58 of the box high, and
    // slicing gives it back as a single strip.
    expect(placeOnPage({ width: 2246, height: 900 }, PAGE)).toBeNull();
  });

  test.each([
    { height: 100, cuts: [], edges: [0, 100] },
    { height: 250, cuts: [], edges: [0, 100, 200, 250] },
    { height: 250, cuts: [40, 95, 130, 190, 240], edges: [0, 95, 190, 250] },
    { height: 210, cuts: [10, 205], edges: [0, 10, 110, 210], name: 'a row higher than a page' },
  ])('$height rows with table rows at $cuts', ({ height, cuts, edges }) => {
    // With strips of 100, cuts at 40 and 95 give 95, the last one that fits. The next strip may
    // reach 195 and ends at 190, and the remaining 60 rows need no cut. Where no cut lies within
    // reach, as between 10 and 110, the strip takes its full height.
    expect(stripEdges(height, 100, cuts)).toEqual(edges);
  });
});

// An explicit direction on the root or body outweighs the language, but any element marked "rtl"
// outweighs both. The language of the body counts when the root has none.
test.each([
  ['<html dir="ltr" lang="ar"><body></body></html>', false],
  ['<html lang="ar-EG"><body></body></html>', true],
  ['<html lang="en"><body><p dir="rtl"></p></body></html>', true],
  ['<html><body lang="he"></body></html>', true],
  ['<html><body></body></html>', false],
])('%s runs from the right: %s', (html, expected) => {
  expect(isRightToLeftDocument(new DOMParser().parseFromString(html, 'text/html'))).toBe(expected);
});

test('the shell prints a document without its scripts, and the user says where it goes', async () => {
  const printed: string[] = [];
  // Null from the save dialog comes back as "cancelled", while exportHtmlAsPdf still gives true.
  const saveFile = vi.fn(async () => null);
  window.zvDesktop = {
    pdf: {
      async fromHtml(html: string, options?: { landscape?: boolean }) {
        printed.push(`${html} ${options?.landscape}`);
        return { ok: true, data: new Uint8Array([1, 2]) };
      },
    },
    fs: { saveFile },
  } as unknown as DesktopBridge;
  // Tags in mixed case, a space in the closing tag and a script without content all have to be
  // recognised.
  const html = '<p>a</p><SCRIPT>\nprint()\n</Script ><p>b</p><script src="x"></script>';
  const progress: string[] = [];
  const onProgress = (text: string, percent: number) => progress.push(`${text} ${percent}`);
  expect(await saveHtmlAsPdf(html, 'report.html', { landscape: false, onProgress })).toBe('cancelled');
  expect(await exportHtmlAsPdf(html, 'report')).toBe(true);
  expect(printed).toEqual(['<p>a</p><p>b</p> false', '<p>a</p><p>b</p> true']);
  expect(saveFile).toHaveBeenCalledWith(
    expect.objectContaining({ defaultName: 'report.pdf', bytes: new Uint8Array([1, 2]) }),
  );
  // Only the first call reports progress. 92 belongs to a file that the shell printed; rendering
  // in the page would report 98 before saving.
  expect(progress).toEqual(['Rendering PDF… 20', 'Saving PDF… 92', 'Done 100']);
});

test('a screen that could not be captured looks as before', async () => {
  document.body.innerHTML = `<main style="max-height: 50px; overflow: auto;"><div class="page" style="width: 7px;"></div></main>`;
  const before = document.body.innerHTML;
  const main = document.querySelector('main')!;
  const changed = vi.fn();
  // Reads the style in the middle of the export, because after the failure it has already been put
  // back.
  const onProgress = (text: string) => text.startsWith('Rendering') && changed(main.style.maxHeight);
  await expect(exportElementAsPdf(main, 'x', { pageSelector: '.page', onProgress })).rejects.toThrow(
    'no picture',
  );
  expect(changed).toHaveBeenCalledWith('none');
  expect(document.body.innerHTML).toBe(before);
});

test('pages of the screen are printed with all that gives them their look, and without buttons', async () => {
  document.body.innerHTML = `<main class="dark"><div dir="rtl"><div class="page">Omar<button data-pdf-skip="1">Open</button></div></div>
    <div class="page">Ali</div></main>`;
  const main = document.querySelector('main')!;
  const before = document.body.innerHTML;
  for (const page of document.querySelectorAll('.page')) {
    // The test DOM lays nothing out, so each page is handed one box, as a visible element would
    // have.
    page.getClientRects = () => [{}] as unknown as DOMRectList;
  }
  const options = { pageSelector: '.page' };
  expect(await printElementAsPdf(main, options)).toBeNull();

  const fromHtml = vi.fn(async (_html: string) => ({ ok: true, data: new Uint8Array(3) }));
  window.zvDesktop = { pdf: { fromHtml } } as unknown as DesktopBridge;
  expect((await printElementAsPdf(main, options))!.size).toBe(3);
  const printed = new DOMParser().parseFromString(fromHtml.mock.calls[0]![0], 'text/html');
  const sheets = [...printed.querySelectorAll('.printed-sheet')];
  expect(sheets.map((sheet) => sheet.textContent)).toEqual(['Omar', 'Ali']);
  // The page is printed inside copies of its ancestors, as its theme class and its direction are
  // set on them.
  expect(sheets[0]!.querySelector('.dark [dir=rtl] .page')).not.toBeNull();
  expect(document.body.innerHTML).toBe(before);
});
