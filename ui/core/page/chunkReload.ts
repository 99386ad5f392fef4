import { type ComponentType, lazy } from 'react';
import { isBusy } from './busyCheck';
import { lineIsBack, serverAnswers } from './line';
import { flushAllPersist } from './persistFlush';
import { readStored, removeStored, writeStored } from './storage';
import { announce } from './windowEvents';

/**
 * The interface is replaced while pages are open, and an open page may then ask for code files that are gone.
 * One automatic reload brings the new build; the mark below keeps it to one until some code loads again.
 */
const RELOADED_KEY = 'zvp-chunk-reload';
const RELOADED_AT = '_r';
/** Where the user was: an entry of the history under a new address begins without it. */
export const KEPT_HISTORY = 'zvp-kept-history';
const LONGEST_SAVE_MS = 8000;
/** A page that loads and a view inside it that does not would take the mark away again and again. */
const SHORTEST_BETWEEN_RELOADS_MS = 60_000;

const STALE_CHUNK =
  /Failed to fetch dynamically imported module|Importing a module script failed|error loading dynamically imported module|Loading chunk \d+ failed/i;

export const isStaleChunkError = (error: unknown) =>
  STALE_CHUNK.test(error instanceof Error ? error.message : String(error ?? ''));

export const clearChunkReloadFlag = () => removeStored(RELOADED_KEY, 'session');

/** An address that differs from every earlier one, so that no cache answers. */
export function reloadWithCacheBust() {
  try {
    const address = new URL(window.location.href);
    address.searchParams.set(RELOADED_AT, String(Date.now()));
    writeStored(KEPT_HISTORY, JSON.stringify(window.history.state), 'session');
    window.location.replace(address.href);
  } catch {
    window.location.reload();
  }
}

async function savedInTime(): Promise<boolean> {
  const tooLong = new Promise<false>((resolve) => setTimeout(resolve, LONGEST_SAVE_MS, false));
  return Promise.race([flushAllPersist().then(({ ok }) => ok), tooLong]);
}

/** The way out that the error cards offer. */
export async function saveAndReload() {
  await savedInTime();
  reloadWithCacheBust();
}

function mayReload() {
  const reloadedAt = Number(new URLSearchParams(window.location.search).get(RELOADED_AT));
  const justReloaded = Math.abs(Date.now() - reloadedAt) < SHORTEST_BETWEEN_RELOADS_MS;
  return readStored(RELOADED_KEY, 'session') !== '1' && !justReloaded && !isBusy();
}

async function saveAndLeave(): Promise<boolean> {
  // Without a line the reload would end at the browser's own error page.
  if (!mayReload() || !(await serverAnswers()) || !(await savedInTime()) || isBusy()) return false;
  writeStored(RELOADED_KEY, '1', 'session');
  reloadWithCacheBust();
  return true;
}

let leaving: Promise<boolean> | null = null;

/**
 * True once the page is on its way out. False when it has to stay: it has reloaded already, a recording runs,
 * or unsaved work could not be saved.
 */
export function reloadForNewBuild(): Promise<boolean> {
  leaving ??= saveAndLeave().then((leaves) => {
    if (!leaves) leaving = null;
    return leaves;
  });
  return leaving;
}

const never = new Promise<never>(() => {});

/** A file that can't be fetched is gone, or there is no line. Then it is fetched once the line is back. */
async function loadedOnceOnline<Module>(load: () => Promise<Module>): Promise<Module> {
  try {
    return await load();
  } catch (error) {
    if (!isStaleChunkError(error) || (await serverAnswers())) throw error;
  }
  announce('code-waits-for-line', true);
  await lineIsBack();
  announce('code-waits-for-line', false);
  return loadedOnceOnline(load);
}

/** Answers within the call, which a promise never does. */
const atOnce = <Value>(value: Value) =>
  // biome-ignore lint/suspicious/noThenProperty: React asks for nothing more than this of a promise
  ({ then: (done: (value: Value) => void) => done(value) }) as Promise<Value>;

/**
 * A page or view whose code is loaded when it is first shown. After `loadAhead` it shows at once: React leaves its sign
 * of waiting up for 300 ms, however fast the code comes.
 */
// biome-ignore lint/suspicious/noExplicitAny: the properties are the loaded component's own
export function lazyWithChunkReload<Page extends ComponentType<any>>(load: () => Promise<{ default: Page }>) {
  let loadedAhead: { default: Page } | undefined;
  async function loadForScreen() {
    try {
      const page = await loadedOnceOnline(load);
      clearChunkReloadFlag();
      return page;
    } catch (error) {
      if (!isStaleChunkError(error)) clearChunkReloadFlag();
      else if (await reloadForNewBuild()) return never;
      throw error;
    }
  }
  return Object.assign(
    lazy(() => (loadedAhead ? atOnce(loadedAhead) : loadForScreen())),
    {
      /** A failure is left to the screen, which asks again. */
      async loadAhead() {
        loadedAhead = await load().catch(() => undefined);
      },
    },
  );
}

/** For code that an action of the user loads: a failure comes back to the caller. */
export async function importWithChunkReload<Module>(load: () => Promise<Module>): Promise<Module> {
  try {
    const module = await load();
    clearChunkReloadFlag();
    return module;
  } catch (error) {
    if (!isStaleChunkError(error)) throw error;
    if (!(await serverAnswers())) {
      throw new Error('No connection — try again once it is back. / لا يوجد اتصال — حاول مجدداً عند عودته.');
    }
    if (await reloadForNewBuild()) return never;
    clearChunkReloadFlag();
    throw new Error(
      'App was updated — reload the page, then export again. / تم تحديث التطبيق — أعد تحميل الصفحة ثم صدّر مجدداً.',
    );
  }
}
