import { mkdirSync, rmdirSync } from 'node:fs';
import { join } from 'node:path';
import showDisplay from '../e2e/display';
import { type App, launchApp } from '../e2e/launchApp';
import { signIn } from '../e2e/signIn';
import { median } from './parts/median';

const EVENTS = 5000;
const PRESSES = 40;
const FRAME_MS = 16.7;

/** Whether a tag button shows at once that it was pressed, in a match that is long tagged. */
export async function measureTagging(): Promise<string[]> {
  const endDisplay = await showDisplay();
  const app = await launchApp();
  try {
    await openTaggedMatch(app);
    const unnoted = await withoutJournal(app, () => pressButtons(app));
    const { waits, inNextFrame, boards } = await pressButtons(app);
    return [
      `with ${EVENTS} events ${inNextFrame} of ${waits.length} presses show in the next frame`,
      `which is drawn ${median(waits).toFixed(1)} ms after the press (median), at most ${Math.max(...waits).toFixed(1)} ms`,
      `boards written by these presses: ${boards}`,
      `without the journal of the store it is drawn after ${median(unnoted.waits).toFixed(1)} ms (median)`,
      ...(await measureWrites(app)),
    ];
  } finally {
    await app.close();
    endDisplay?.();
  }
}

async function openTaggedMatch({ page }: App) {
  const { userId } = await signIn(page);
  await page.getByRole('button', { name: /^Quick match · Tag/ }).click();
  await page.locator('input[type=file]').first().setInputFiles('e2e/match.webm');
  await page.waitForFunction(() => (document.querySelector('video')?.duration ?? 0) > 500);
  await page.getByRole('button', { name: 'Back' }).first().click();
  await page.evaluate(
    async ({ user, count }) => {
      const { db } = window.zvDesktop!;
      const [video] = await db.all('SELECT id, match_id FROM match_videos');
      const insert = `INSERT INTO match_events
        (id, user_id, match_id, video_id, event_type, event_label, team, timestamp_seconds, panel_id, panel_name, sub_tags)
        VALUES(?, ?, ?, ?, ?, ?, 'home', ?, ?, ?, '[]')`;
      // The quality check looks at the players' events.
      const kinds = [
        ['phase-build-up', 'Build Up', 'panel-game-phases', 'Game Phases'],
        ['pass', 'Pass', 'panel-individual-2', 'Individual'],
      ] as const;
      for (let index = 0; index < count; index += 1) {
        const [type, label, panelId, panelName] = kinds[index % 2]!;
        const { id, match_id } = video!;
        const time = (index * 300) / count;
        await db.run(insert, [
          crypto.randomUUID(),
          user,
          match_id!,
          id!,
          type,
          label,
          time,
          panelId,
          panelName,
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
  // The first sync of a new account stores its boards.
  await page.waitForTimeout(15_000);
}

/** The store goes without its journal while it cannot write it, until the next save. */
async function withoutJournal<Result>({ page, userData }: App, work: () => Promise<Result>): Promise<Result> {
  const inTheWay = join(userData, 'brellik.db.unsaved');
  const flush = () => page.evaluate(() => window.zvDesktop!.db.flush());
  await flush();
  mkdirSync(inTheWay);
  try {
    return await work();
  } finally {
    rmdirSync(inTheWay);
    await flush();
  }
}

async function measureWrites(app: App): Promise<string[]> {
  const write = () => app.page.evaluate(timeOfWrites);
  const [noted, unnoted]: number[][] = [[], []];
  for (let round = 0; round < 10; round += 1) {
    unnoted!.push(await withoutJournal(app, write));
    noted!.push(await write());
  }
  const [withJournal, without] = [median(noted!), median(unnoted!)];
  return [
    `a write through the bridge: ${withJournal.toFixed(3)} ms, ${(withJournal / without).toFixed(2)} times that without the journal`,
  ];
}

async function timeOfWrites() {
  const writes = 500;
  const startedAt = performance.now();
  for (let write = 0; write < writes; write += 1) {
    await window.zvDesktop!.db.run('UPDATE match_events SET notes = ? WHERE id = ?', [`${write}`, 'nobody']);
  }
  return (performance.now() - startedAt) / writes;
}

interface Measured {
  /** From each press until the browser draws the frame that shows it, in ms. */
  waits: number[];
  inNextFrame: number;
  boards: number;
}

async function pressButtons({ page }: App): Promise<Measured> {
  await page.evaluate((frameMs) => {
    const measured: Measured = { waits: [], inNextFrame: 0, boards: 0 };
    Object.assign(window, { measured });
    const write = Storage.prototype.setItem;
    Storage.prototype.setItem = function setItem(key: string, value: string) {
      if (key.startsWith('tag-template')) measured.boards += 1;
      write.call(this, key, value);
    };
    const onPress = ({ timeStamp }: Event) =>
      requestAnimationFrame((frameAt) => {
        const drawnAt = performance.now();
        measured.waits.push(drawnAt - timeStamp);
        // A press that comes just after a frame has begun waits for the next one, which has its own time to be drawn in.
        if (Math.max(frameAt - timeStamp, drawnAt - frameAt) <= frameMs) measured.inNextFrame += 1;
      });
    window.addEventListener('pointerdown', onPress, true);
  }, FRAME_MS);
  for (let press = 0; press < PRESSES; press += 1) {
    // A hand moves first, and presses then.
    await page.getByRole('button', { name: press % 2 ? 'Build Up' : 'High Press' }).hover();
    // Now and then the press comes just when the tags are checked.
    await page.waitForTimeout(press % 4 ? 300 : 810);
    await page.mouse.down();
    await page.mouse.up();
  }
  return page.evaluate(() => (window as unknown as { measured: Measured }).measured);
}
