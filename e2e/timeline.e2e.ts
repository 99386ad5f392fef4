import { expect, test } from 'vitest';
import { startApp } from './app';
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
  await page.mouse.click(x + width / 2, y + 10);
  const time = () => page.evaluate(() => document.querySelector('video')!.currentTime);
  const opened = await time();
  await page.mouse.click(x + (100 / 5400) * width, y + 10);
  await expect.poll(time).toBeLessThan(Math.min(opened, 110));

  await page.keyboard.press('Space');
  await expect.poll(() => page.evaluate(() => document.querySelector('video')!.paused)).toBe(false);
  const steps = await page.evaluate(async () => {
    const head = document.querySelector<HTMLElement>('[data-timeline-playhead]')!;
    const places: string[] = [];
    for (let frame = 0; frame < 60; frame += 1) {
      await new Promise(requestAnimationFrame);
      places.push(head.style.transform);
    }
    return new Set(places).size;
  });
  expect(steps).toBeGreaterThan(54);
});

test('the height of the large timeline is remembered, and a double click gives it back its own', async () => {
  const app = await startApp();
  const { page } = app;
  await openTaggedMatch(app);
  const toggle = (name: string) => page.getByRole('button', { name: `${name} the large timeline` }).click();
  const height = async () => (await page.locator('#lower-pane').boundingBox())!.height;
  await toggle('Show');
  const own = await height();
  const handle = page.getByTitle(/double-click to reset/);
  const { x, y } = (await handle.boundingBox())!;
  await page.mouse.move(x + 50, y + 4);
  await page.mouse.down();
  await page.mouse.move(x + 50, y - 60, { steps: 4 });
  await page.mouse.up();
  await expect.poll(height).toBeGreaterThan(own + 40);
  const dragged = await height();
  await toggle('Hide');
  await toggle('Show');
  expect(Math.abs((await height()) - dragged)).toBeLessThan(3);
  await handle.dblclick();
  await expect.poll(async () => Math.abs((await height()) - own)).toBeLessThan(3);
});
