/*
 * Prints HTML through the desktop bridge of a running app and reads the layout back from the raw
 * PDF bytes. The bytes travel from the browser page to the test as base64, and `pages` then turns
 * the page boxes into a list of orientations. One such list shows page count, orientation, and
 * whether pictures or scripts had an effect.
 */
import { mkdirSync, mkdtempSync, readdirSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { expect, test } from 'vitest';
import { startApp } from './app';

/** How each page lies. */
const pages = (pdf: Buffer) =>
  [...pdf.toString('latin1').matchAll(/\/MediaBox \[0 0 ([\d.]+) ([\d.]+)\]/g)].map(([, width, height]) =>
    Number(width) < Number(height) ? 'portrait' : 'landscape',
  );

/** An image that fills a page of its own, so that the number of pages tells whether it was loaded. */
const PAGE_HIGH_IMAGE = '<svg xmlns="http://www.w3.org/2000/svg" width="500" height="1100"/>';

test('documents become PDFs by their own page rule, with images, without scripts or files of the disk', async () => {
  const temporary = mkdtempSync(join(tmpdir(), 'zv-pdf-'));
  const onDisk = join(temporary, 'on disk.svg');
  writeFileSync(onDisk, PAGE_HIGH_IMAGE);
  const reports = join(temporary, 'reports');
  mkdirSync(reports);
  const { page } = await startApp({ env: { TMPDIR: reports } });
  const print = async (html: string, landscape?: boolean) => {
    const answer = await page.evaluate(
      async ({ html, landscape }) => {
        // Bytes and error text both come back as a string. An error text decoded as base64 holds
        // no page box, so a failed print gives an empty list and the comparison fails.
        const answer = await window.zvDesktop!.pdf.fromHtml(html, { landscape });
        return answer.ok
          ? btoa(Array.from(answer.data, (byte) => String.fromCharCode(byte)).join(''))
          : answer.error;
      },
      { html, landscape },
    );
    return pages(Buffer.from(answer, 'base64'));
  };

  const embedded = `data:image/svg+xml,${encodeURIComponent(PAGE_HIGH_IMAGE)}`;
  const report = `<style>@page { size: A4 portrait; margin: 0 } img, p { display: block }</style>
    <p dir="rtl">تقرير المباراة</p><img src="${embedded}"><img src="${pathToFileURL(onDisk)}">
    <script>document.body.insertAdjacentHTML('beforeend', '<p style="break-before:page">from a script')</script>`;
  // The first document keeps to two portrait pages by its own rule: the text, then the embedded
  // picture. The picture on disk or the paragraph of the script would add a third. Without a rule
  // the page lies landscape, unless `false` is passed.
  const printed = await Promise.all([print(report), print('<p>a'), print('<p>a', false)]);
  expect(printed).toEqual([['portrait', 'portrait'], ['landscape'], ['portrait']]);
  expect(await page.evaluate(() => window.zvDesktop!.pdf.fromHtml(''))).toEqual({
    ok: false,
    error: 'empty html',
  });
  expect(readdirSync(reports).filter((name) => name.startsWith('zv-report'))).toEqual([]);
});
