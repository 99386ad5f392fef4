import showDisplay from '../e2e/display';
import { type App, launchApp } from '../e2e/launchApp';
import { signIn } from '../e2e/signIn';

const EVENTS = 5000;
const PRESSES = 40;

/** How long a tag button takes to show that it was pressed, in a match that is long tagged. */
export async function measureTagging(): Promise<string[]> {
  const endDisplay = await showDisplay();
  const app = await launchApp();
  try {
    await openTaggedMatch(app);
    const times = await pressTimes(app);
    const boards = await app.page.evaluate(() => performance.getEntriesByName('board written').length);
    return [
      `press to painted button with ${EVENTS} events, median of ${PRESSES}: ${times[PRESSES >> 1]!.toFixed(1)} ms`,
      `the longest: ${times.at(-1)!.toFixed(1)} ms`,
      `boards written by these presses: ${boards}`,
    ];
  } finally {
    await app.close();
    endDisplay?.();
  }
}

async function openTaggedMatch({ page }: App) {
  const { userId } = await signIn(page);
  await page.getByRole('button', { name: /^Quick match/ }).click();
  await page.locator('input[type=file]').first().setInputFiles('e2e/match.webm');
  await page.waitForFunction(() => (document.querySelector('video')?.duration ?? 0) > 500);
  await page.getByRole('button', { name: 'Back' }).first().click();
  await page.evaluate(
    async ({ user, count }) => {
      const { db } = window.zvDesktop!;
      const [video] = await db.all('SELECT id, match_id FROM match_videos');
      const insert = `INSERT INTO match_events
        (id, user_id, match_id, video_id, event_type, event_label, team, timestamp_seconds, panel_id, sub_tags)
        VALUES(?, ?, ?, ?, 'phase-build-up', 'Build Up', 'home', ?, 'panel-game-phases', '[]')`;
      for (let index = 0; index < count; index += 1) {
        await db.run(insert, [
          crypto.randomUUID(),
          user,
          video!.match_id!,
          video!.id!,
          (index * 600) / count,
        ]);
      }
    },
    { user: userId, count: EVENTS },
  );
  await page
    .getByRole('button', { name: /Home.*Away/ })
    .first()
    .click();
  await page.getByRole('button', { name: 'Build Up' }).waitFor();
  await page.waitForTimeout(5000);
}

/** From the press to the end of the frame after it, in order. */
const pressTimes = ({ page }: App) =>
  page.evaluate(async (count) => {
    const write = Storage.prototype.setItem;
    Storage.prototype.setItem = function setItem(key: string, value: string) {
      if (key.startsWith('tag-template')) performance.mark('board written');
      write.call(this, key, value);
    };
    const nextFrame = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
    const buttonOf = (label: string) =>
      [...document.querySelectorAll('aside button')].find(({ textContent }) => textContent!.includes(label))!;
    const times: number[] = [];
    for (let press = 0; press < count; press += 1) {
      const button = buttonOf(press % 2 ? 'Build Up' : 'High Press');
      await new Promise((done) => setTimeout(done, 300));
      const startedAt = performance.now();
      button.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true, pointerType: 'mouse' }));
      await nextFrame();
      times.push(performance.now() - startedAt);
    }
    return times.sort((a, b) => a - b);
  }, PRESSES);
