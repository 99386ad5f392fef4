/*
 * Measures the running desktop application from outside, through functions evaluated in its page,
 * and returns the figures as printable lines. The order matters: the code of the first page is
 * counted before the restart, and the large write comes after the other measurements in the
 * application, so that they run without it. Figures that depend on the machine are set beside a
 * baseline taken in the same run: a plain request for the update check, a plain memory copy for
 * the save.
 */
import showDisplay from '../e2e/display';
import { type App, launchApp } from '../e2e/launchApp';
import { atMost } from './parts/limit';
import { median } from './parts/median';

const ROUNDS = 500;
const DATABASE_BYTES = 50_000_000;

/** What an analyst feels: the start, each click that is stored, and the moment in which everything is saved. */
export async function measureWindow(): Promise<string[]> {
  const endDisplay = await showDisplay();
  const app = await launchApp();
  try {
    const first = await paintedAfterMs(app);
    const code = await firstCode(app);
    await app.restart();
    const nextStart = await paintedAfterMs(app);
    const roundTrip = await roundTripMs(app);
    // The limit grows with the plain request: at 4 ms it is 4 × 1.5 + 5, so 11 ms.
    const { check, plain } = await updateCheckMs(app);
    // The copy starts only when the longest wait is known, so the two do not compete for memory.
    const [wait, copy] = [await longestWaitMs(app), copyMs()];
    return [
      `first start to painted window: ${first} ms`,
      `code of the first page: ${code}`,
      `next start to painted window: ${nextStart} ms`,
      `db:run through the bridge, median of ${ROUNDS}: ${roundTrip.toFixed(2)} ms`,
      `the answer "up to date": ${check.toFixed(1)} ms (${atMost(check, Math.ceil(plain * 1.5 + 5))}); a plain request for the manifest: ${plain.toFixed(1)} ms`,
      `longest wait for an answer while a ${DATABASE_BYTES / 1e6} MB database is saved: ${wait} ms, ${(wait / copy).toFixed(1)} times a plain copy into new memory`,
    ];
  } finally {
    await app.close();
    endDisplay?.();
  }
}

/** No save can take its image in less. */
function copyMs(): number {
  // Filling writes to every byte before the clock starts, so the first touch of the source is not
  // timed.
  const image = new Uint8Array(DATABASE_BYTES).fill(1);
  const times = Array.from({ length: 9 }, () => {
    const startedAt = performance.now();
    new Uint8Array(image);
    return performance.now() - startedAt;
  });
  return median(times);
}

async function paintedAfterMs({ page, startedAt }: App) {
  // Polling every 10 ms does not blur the result, which comes from the browser's own paint entry.
  // Adding timeOrigin turns it into wall-clock time, as startedAt must be too: a page that begins
  // 400 ms after the start and paints at 250 gives 650.
  const paintedAt = await page.evaluate(async () => {
    const paint = () => performance.getEntriesByName('first-contentful-paint')[0];
    while (!paint()) await new Promise((done) => setTimeout(done, 10));
    return performance.timeOrigin + paint()!.startTime;
  });
  return Math.round(paintedAt - startedAt);
}

/** Reports, exporters and editors belong into files of their own, which come with their first use. */
const firstCode = ({ page }: App) =>
  page.evaluate(() => {
    const loaded = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
    const scripts = loaded.filter(({ name }) => name.endsWith('.js'));
    // Sizes after decompression, so a compressed transfer does not make the code look smaller.
    const bytes = scripts.reduce((sum, { decodedBodySize }) => sum + decodedBodySize, 0);
    return `${scripts.length} file(s), ${Math.round(bytes / 1000)} kB`;
  });

/**
 * The count is handed in as an argument because an evaluated function runs in the page and cannot
 * see this module's constants.
 */
const roundTripMs = ({ page }: App) =>
  page.evaluate(async (rounds) => {
    const times: number[] = [];
    for (let round = 0; round < rounds; round += 1) {
      const startedAt = performance.now();
      await window.zvDesktop!.db.run('INSERT OR REPLACE INTO app_settings(key, value) VALUES(?, ?)', [
        'a',
        round,
      ]);
      times.push(performance.now() - startedAt);
    }
    // Without the comparator the numbers would be sorted as text. Of 500 sorted times this takes
    // index 250, the upper of the two middle ones.
    return times.sort((a, b) => a - b)[rounds >> 1]!;
  }, ROUNDS);

const updateCheckMs = ({ page }: App) =>
  page.evaluate(async () => {
    const fastest = async (ask: () => Promise<unknown>) => {
      const times: number[] = [];
      for (let round = 0; round < 15; round += 1) {
        const startedAt = performance.now();
        await ask();
        times.push(performance.now() - startedAt);
      }
      // The fastest of 15 rounds leaves out chance delays, for both sides of the comparison alike.
      return Math.min(...times);
    };
    const manifest = `${window.zvSettings!.webOrigin}/app-manifest.json`;
    return {
      plain: await fastest(async () => (await fetch(manifest)).text()),
      check: await fastest(() => window.zvDesktop!.app.checkUpdate()),
    };
  });

/** Asks without a pause until the save, 1.8 s after the write, is long over. */
const longestWaitMs = ({ page }: App) =>
  page.evaluate(async (bytes) => {
    const { db } = window.zvDesktop!;
    // zeroblob lets the database make the bytes itself, so 50 MB need not cross the bridge.
    await db.run(`INSERT INTO app_settings(key, value) VALUES('bulk', zeroblob(${bytes}))`);
    let longest = 0;
    // Only one question is open at a time, so a shell that is held up shows as a single long
    // answer. Five seconds leave about three for the save after its 1.8 s delay.
    for (const until = performance.now() + 5000; performance.now() < until; ) {
      const startedAt = performance.now();
      await db.get("SELECT value FROM app_settings WHERE key = 'a'");
      longest = Math.max(longest, performance.now() - startedAt);
    }
    return Math.round(longest);
  }, DATABASE_BYTES);
