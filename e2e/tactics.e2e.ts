/*
 * Draws a back four with a run and a passing lane on the picture of an event, once in English and
 * once in Arabic, and checks that it can be saved as a template and used in another match. The
 * labels for the current language drive every step on screen, while the results are read from the
 * page's snapshot of drawings instead of the picture. The test is one long chain: the second match
 * is copied from rows that openTaggedMatch has written, and what is placed there is compared with
 * the drawings of the first match.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import type { DrawingElement } from '../ui/drawing/drawingElement';
import { startApp } from './app';
import { reload } from './browser';
import { openTaggedMatch } from './taggedMatch';

/**
 * The values must equal the labels on screen, since the buttons and the text field are found by
 * them. Only own is free: it is the name that the test gives its template.
 */
const WORDS = {
  en: {
    analysis: 'Analysis',
    tools: 'Tactical drawing tools',
    templateName: 'Template name',
    save: 'Save',
    player: 'Player',
    line: 'Defensive line',
    run: 'Movement',
    pass: 'Passing lane',
    own: 'Back four',
    back: 'Back',
  },
  ar: {
    analysis: 'التحليل',
    tools: 'أدوات الرسم التكتيكي',
    templateName: 'اسم القالب',
    save: 'حفظ',
    player: 'لاعب',
    line: 'خط دفاع',
    run: 'حركة',
    pass: 'خط تمرير',
    own: 'رباعي الدفاع',
    back: 'رجوع',
  },
};

/**
 * In thousandths of the drawing surface, not in pixels: [500, 900] is halfway across and nine
 * tenths down.
 */
type Point = [x: number, y: number];

/** The drawings of the selected event, as a shared clip takes them along. */
const drawings = (page: Page) =>
  page.evaluate(() => {
    const { __zvpCanvasDrawings } = window as {
      __zvpCanvasDrawings?: { getSnapshot: () => { elements: DrawingElement[] } };
    };
    // The list is empty both when nothing is drawn and when the page has not set the snapshot
    // object. What comes back is a serialized copy, so an earlier result stays as it was and can
    // be compared with a later one.
    return __zvpCanvasDrawings?.getSnapshot().elements ?? [];
  });

async function showAnalysis(page: Page, view: string) {
  await page.getByRole('button', { name: view, exact: true }).click();
  // Takes the second button of the first event in the panel. Drawing may only start once the
  // surface carries the class waited for below.
  await page.locator('aside [data-event-id]').first().locator('button').nth(1).click();
  await page.locator('[data-drawing-surface].touch-none').waitFor();
}

test.each(['en', 'ar'] as const)('a back four becomes a template for another match (%s)', async (lang) => {
  const app = await startApp();
  const { page } = app;
  const words = WORDS[lang];
  // Must come before openTaggedMatch, which reloads the page once its rows are written, so that
  // the page starts with this language already stored.
  await page.evaluate((chosen) => localStorage.setItem('zv_lang', chosen), lang);
  await openTaggedMatch(app);
  await showAnalysis(page, words.analysis);

  // Measured once, so the layout must stay as it is until the last drag. After the reload no
  // places on the screen are needed any more.
  const surface = (await page.locator('[data-drawing-surface]').boundingBox())!;
  const onScreen = ([x, y]: Point): Point => [
    surface.x + (x * surface.width) / 1000,
    surface.y + (y * surface.height) / 1000,
  ];
  async function drag(from: Point, to: Point) {
    await page.mouse.move(...onScreen(from));
    await page.mouse.down();
    // The steps give the page moves between press and release, as a hand would, instead of one
    // jump.
    await page.mouse.move(...onScreen(to), { steps: 4 });
    await page.mouse.up();
  }
  const palette = page.locator('.glint-settings-pop');
  async function pick(tool: string) {
    await page.getByRole('button', { name: words.tools }).click();
    await palette.getByRole('button', { name: tool, exact: true }).click();
    // The palette has to be gone before the next click on the surface, or it could catch that
    // click itself.
    await page.keyboard.press('Escape');
    await palette.waitFor({ state: 'detached' });
  }

  // Four places in a row at half height. Players, line, run and lane all start from these, so that
  // each lands on a player.
  const places: Point[] = [200, 400, 600, 800].map((x) => [x, 500]);
  // Picked once for four clicks: the tool stays active while the dialog after each click asks who
  // the player is.
  await pick(words.player);
  for (const [i, name] of ['Omar', 'Ali', 'Hassan', 'Weber'].entries()) {
    await page.mouse.click(...onScreen(places[i]!));
    await page.getByRole('dialog').getByRole('button', { name }).click();
  }
  await pick(words.line);
  for (const place of places) await page.mouse.click(...onScreen(place));
  // The line takes as many points as are clicked, so Enter has to end it.
  await page.keyboard.press('Enter');
  await pick(words.run);
  await drag(places[3]!, [900, 200]);
  await pick(words.pass);
  // Ends 5 thousandths beside Hassan at [600, 500] in both directions. The lane must still be tied
  // to him, which the check of endId below shows.
  await drag(places[0]!, [605, 505]);

  const drawn = await drawings(page);
  // The snapshot keeps the order of drawing: four players, then line, run and lane. The indexes
  // further down rely on it.
  const [omar, ali, hassan, weber, line, run, pass] = drawn;
  expect(drawn.slice(0, 4).map(({ tactical }) => tactical?.name)).toEqual(['Omar', 'Ali', 'Hassan', 'Weber']);
  expect(line!.tactical!.nodeIds).toEqual([omar!.id, ali!.id, hassan!.id, weber!.id]);
  expect(run!.tactical).toMatchObject({ startId: weber!.id });
  expect(pass!.tactical).toMatchObject({ startId: omar!.id, endId: hassan!.id });

  // Beside all drawings: the handles of the selected line would be in the way.
  await page.keyboard.press('Escape');
  await page.mouse.click(...onScreen([500, 900]));
  // Pulls Weber down by 100 thousandths of the height. Whatever is tied to him has to follow.
  await drag(places[3]!, [800, 600]);
  const moved = await drawings(page);
  // An element without a y of its own is judged by its last point, which for the line is the one
  // at Weber.
  const byY = ({ y, points }: DrawingElement) => y ?? points!.at(-1)!.y;
  const movedBy = moved.map((element, i) => Math.round(byY(element) - byY(drawn[i]!)));
  // 100 thousandths come out as 108 in the drawing's own units, whose full height is thus 1080.
  // Weber, the end of the line and the start of the run move; the other three players and the lane
  // from Omar to Hassan stay.
  expect(movedBy).toEqual([0, 0, 0, 108, 108, 108, 0]);

  await page.getByRole('button', { name: words.tools }).click();
  await palette.getByRole('textbox', { name: words.templateName }).fill(words.own);
  await palette.getByRole('button', { name: words.save, exact: true }).click();
  // The template is listed under its name once it is saved. Without this wait the reload below
  // could come too early.
  await palette.getByRole('button', { name: words.own, exact: true }).waitFor();

  // Copies match, video and one event under new ids, so that project and owner stay the same. The
  // ids in the WHERE clauses are those that openTaggedMatch gives. As 'x' is the only event of the
  // new match, showAnalysis is bound to open it.
  await page.evaluate(() =>
    window.zvDesktop!.db.execMany([
      {
        sql: `INSERT INTO matches(id, project_id, home_team_name, away_team_name, user_id)
          SELECT 'm2', project_id, 'Greens', 'Blacks', user_id FROM matches WHERE id = 'm'`,
        params: [],
      },
      {
        sql: `INSERT INTO match_videos(id, match_id, label, local_path, user_id)
          SELECT 'v2', 'm2', label, local_path, user_id FROM match_videos WHERE id = 'v'`,
        params: [],
      },
      {
        sql: `INSERT INTO match_events(id, match_id, video_id, team, sub_tags, timestamp_seconds, event_type, event_label,
            panel_id, panel_name, panel_kind, user_id)
          SELECT 'x', 'm2', 'v2', team, sub_tags, 5, event_type, event_label, panel_id, panel_name, panel_kind, user_id
          FROM match_events WHERE id = 'e0001'`,
        params: [],
      },
    ]),
  );
  await reload(page);
  // Exact, because the name would otherwise also fit a longer label that contains it, such as
  // "Back four".
  await page.getByRole('button', { name: words.back, exact: true }).first().click();
  await page
    .getByRole('button', { name: /Greens.*Blacks/ })
    .first()
    .click();
  // Without a video the duration counts as 0, and before its metadata is loaded it is NaN, which
  // is not above 500 either. So this waits through both.
  await page.waitForFunction(() => (document.querySelector('video')?.duration ?? 0) > 500);
  await showAnalysis(page, words.analysis);
  // The drawings belong to the event they were made on, so the copied one starts without any.
  expect(await drawings(page)).toEqual([]);
  await page.getByRole('button', { name: words.tools }).click();
  await palette.getByRole('button', { name: words.own, exact: true }).click();
  await expect.poll(() => drawings(page)).toHaveLength(7);
  const placed = await drawings(page);
  // Leaves out the ids and rounds the numbers, so that only tool and place are compared. A missing
  // coordinate stays undefined instead of becoming NaN.
  const shape = (elements: DrawingElement[]) =>
    elements.map(({ tool, x, y, endX, endY }) => [
      tool,
      ...[x, y, endX, endY].map((n) => n && Math.round(n)),
    ]);
  expect(shape(placed)).toEqual(shape(moved));
  // The line has to be tied to the four players placed along with it, or it would not follow them
  // in the new match.
  expect(placed[4]!.tactical!.nodeIds).toEqual(placed.slice(0, 4).map(({ id }) => id));
});
