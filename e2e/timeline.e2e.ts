/*
 * Checks the large timeline of a match with many events: that its playhead keeps up with the
 * video, that its height can be changed and is kept, and that tags later than the end of the video
 * remain within reach. Each test opens the same prepared match in an app of its own, so none
 * depends on another. Positions come from the video element or the clock on screen, sizes from the
 * boxes of the elements.
 */
import { expect, test } from 'vitest';
import { startApp } from './app';
import { reload } from './browser';
import { steady } from './steady';
import { openTaggedMatch } from './taggedMatch';

test('the large timeline follows the picture at every frame, with 5,000 events', async () => {
  const app = await startApp();
  const { page } = app;
  await openTaggedMatch(app);
  await page.getByRole('button', { name: 'Show the large timeline' }).click();
  const lane = page.locator('section canvas').first();
  await lane.waitFor();

  // A press beside the markers of the first 500 seconds leaves the playhead; one on them moves it.
  const { x, y, width } = (await lane.boundingBox())!;
  // The lane spans 5400 seconds, so its middle stands for 2700, far behind the last event at
  // 499.9.
  await page.mouse.click(x + width / 2, y + 10);
  const time = () => page.evaluate(() => document.querySelector('video')!.currentTime);
  const opened = await time();
  await page.mouse.click(x + (100 / 5400) * width, y + 10);
  // The press was at 100 seconds. The video has to end up before 110 and also before the place
  // where it was, which shows that it was this press that moved it.
  await expect.poll(time).toBeLessThan(Math.min(opened, 110));

  await page.keyboard.press('Space');
  // Frames are counted only once the video plays, as those before would all show the same place.
  await expect.poll(() => page.evaluate(() => document.querySelector('video')!.paused)).toBe(false);
  const steps = await page.evaluate(async () => {
    const head = document.querySelector<HTMLElement>('[data-timeline-playhead]')!;
    const places: string[] = [];
    for (let frame = 0; frame < 60; frame += 1) {
      await new Promise(requestAnimationFrame);
      places.push(head.style.transform);
    }
    // Playing forward never brings a place back, so the number of different places is the number
    // of frames in which the head moved. At least 55 of the 60 must have done so.
    return new Set(places).size;
  });
  expect(steps).toBeGreaterThan(54);
});

test('the height of the large timeline is remembered, and a double click gives it back its own', async () => {
  const app = await startApp();
  const { page } = app;
  await openTaggedMatch(app);
  const toggle = (name: string) => page.getByRole('button', { name: `${name} the large timeline` }).click();
  // Measured anew at each call. The pane has to be shown, as there is no box to measure otherwise.
  const height = async () => (await page.locator('#lower-pane').boundingBox())!.height;
  await toggle('Show');
  const own = await height();
  const handle = page.getByTitle(/double-click to reset/);
  const { x, y } = (await handle.boundingBox())!;
  await page.mouse.move(x + 50, y + 4);
  await page.mouse.down();
  // Pulls the handle up by 64 pixels in all, from 4 below its top edge to 60 above. The check asks
  // for more than 40 only.
  await page.mouse.move(x + 50, y - 60, { steps: 4 });
  await page.mouse.up();
  await expect.poll(height).toBeGreaterThan(own + 40);
  const dragged = await height();
  await toggle('Hide');
  await toggle('Show');
  // A difference of up to three pixels is allowed for, here and after the reset.
  expect(Math.abs((await height()) - dragged)).toBeLessThan(3);
  await handle.dblclick();
  await expect.poll(async () => Math.abs((await height()) - own)).toBeLessThan(3);
});

test('tags behind the end of their video stay on the timeline, and can be gone through', async () => {
  const app = await startApp();
  const { page } = app;
  await openTaggedMatch(app);
  // As if the file had ended earlier than the camera with which the match was tagged.
  await page.evaluate(() =>
    window.zvDesktop!.db.execMany([
      {
        sql: 'UPDATE match_events SET timestamp_seconds = 600 + 100 * (timestamp_seconds - 499) WHERE timestamp_seconds > 499.6',
        params: [],
      },
    ]),
  );
  await reload(page);
  await page.getByTitle('No video').waitFor();

  const next = page.getByRole('button', { name: /^Next event/ });
  let presses = 0;
  // Ends when the button is no longer enabled. The limit of six keeps a button that never gets
  // disabled from looping for good, and the count below would then not be 3.
  for (; presses < 6 && (await steady(() => next.isEnabled(), 400)); presses += 1) {
    await next.click();
    await page.getByText('The video ends before this moment').waitFor();
  }
  // Those of the board, from 11:10 to 11:30.
  expect(presses).toBe(3);
  const time = await page.getByTitle('Current time / duration').textContent();
  // The clock stays at the end of the video, although the last tag is at 11:30.
  expect(time).toMatch(/^(09:59|10:00) \/ 10:00$/);
});
