/*
 * Opens the scouting report of a match with 200 events and of one with 5,000, each in fresh
 * gallery pages, and compares the medians. In the page it first wraps the two browser functions by
 * which a picture begins and ends, then presses the tab, then scrolls. Blocking is set against the
 * slowest picture of the same report, so the limit does not depend on the speed of the machine
 * alone.
 */
import type { Page } from 'playwright-core';
import { mediansOfPages } from './parts/gallery';
import { atMost } from './parts/limit';

interface Reading {
  /** From the press on its tab until the first screen of the report is drawn. */
  firstScreenMs: number;
  /** The longest time without an answer while it is scrolled through. */
  stuckMs: number;
  /** The slowest of its pictures. */
  pictureMs: number;
}

/** Whether the report of a long match opens and scrolls as that of a short one. */
export async function measureMatchReport(): Promise<string[]> {
  // The medians come back in the order of the paths: 200 events first.
  const [few, many] = await mediansOfPages(
    [200, 5_000].map((events) => `dashboard.html?crowded=${events}`),
    readReport,
  );
  const times = many!.firstScreenMs / few!.firstScreenMs;
  const pictures = many!.stuckMs / many!.pictureMs;
  return [
    `first screen after ${many!.firstScreenMs.toFixed(0)} ms with 5,000 events, ${few!.firstScreenMs.toFixed(0)} ms with 200: ${times.toFixed(2)} times as long (${atMost(times, 2.5)})`,
    `scrolled to its end, without an answer for ${many!.stuckMs.toFixed(0)} ms: ${pictures.toFixed(2)} times its slowest picture (${atMost(pictures, 3)})`,
  ];
}

async function readReport(page: Page): Promise<Reading> {
  const tab = page.getByRole('tab', { name: 'Scouting' });
  await tab.waitFor();
  await page.waitForTimeout(500);
  return tab.evaluate(async (element) => {
    const wait = (ms: number) => new Promise((done) => setTimeout(done, ms));
    // Waits for one message to itself, which lets the page do other work without the least delay
    // of a timer.
    const turn = () =>
      new Promise((done) => {
        const { port1, port2 } = new MessageChannel();
        port1.onmessage = done;
        port2.postMessage(null);
      });

    // A picture begins with its canvas, and ends as text.
    let pictureMs = 0;
    let begunAt = 0;
    // Bound, because the browser's function fails without its document.
    const createElement = document.createElement.bind(document);
    // Only the first canvas since the last picture starts the clock; further ones belong to the
    // same picture.
    document.createElement = ((name: string) => {
      if (name === 'canvas' && begunAt === 0) begunAt = performance.now();
      return createElement(name);
    }) as typeof document.createElement;
    const { toDataURL } = HTMLCanvasElement.prototype;
    HTMLCanvasElement.prototype.toDataURL = function (...args) {
      const url = toDataURL.apply(this, args);
      pictureMs = Math.max(pictureMs, performance.now() - begunAt);
      begunAt = 0;
      return url;
    };

    // Taken after the wrapping, so that pictures made for the first screen are timed too.
    const pressedAt = performance.now();
    (element as HTMLElement).focus();
    element.dispatchEvent(new MouseEvent('mousedown', { bubbles: true, button: 0 }));
    while (!document.body.textContent?.includes('Executive Summary')) await turn();
    await new Promise(requestAnimationFrame);
    // The callback comes before the painting, and a message after it usually arrives once the
    // frame is done.
    await turn();
    const firstScreenMs = performance.now() - pressedAt;
    // Lets the work of opening run out, so that stuckMs tells of the scrolling.
    await wait(1000);

    let stuckMs = 0;
    let lastTurn = performance.now();
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = () => {
      stuckMs = Math.max(stuckMs, performance.now() - lastTurn);
      lastTurn = performance.now();
      port2.postMessage(null);
    };
    port2.postMessage(null);
    const report = document.querySelector('main .overflow-y-auto')!;
    // 60 steps of 500 pixels go up to 30,000 pixels down, in about five seconds.
    for (let step = 0; step < 60; step++) {
      report.scrollTop += 500;
      await wait(80);
    }
    await wait(1000);
    // Ends the chain of messages, which would otherwise go on for good.
    port1.close();
    return { firstScreenMs, stuckMs, pictureMs };
  });
}
