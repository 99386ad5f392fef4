// @vitest-environment happy-dom
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import { Suspense } from 'react';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { PanelErrorBoundary } from '../controls/PanelErrorBoundary';
import { registerBusyCheck } from './busyCheck';
import { importWithChunkReload, isStaleChunkError, lazyWithChunkReload } from './chunkReload';
import { registerPersistFlush } from './persistFlush';

/**
 * Must equal the module's RELOADED_KEY, which isn't exported: the tests set and read the mark
 * directly.
 */
const FLAG = 'zvp-chunk-reload';
/**
 * The message matches STALE_CHUNK, so the loader takes this for a code file that is gone.
 */
const stale = () => Promise.reject(new TypeError('Failed to fetch dynamically imported module: /a.js'));

let leave: ReturnType<typeof vi.fn<(address: string | URL) => void>>;
const undo: (() => void)[] = [];

beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  leave = vi.fn();
  // Keeps the test page in place and records the address it would have gone to.
  vi.spyOn(window.location, 'replace').mockImplementation(leave);
  // Any response counts as a reachable server: serverAnswers only looks at whether fetch rejects.
  vi.stubGlobal('fetch', async () => new Response());
});

afterEach(() => {
  cleanup();
  // Busy checks and flushes sit in sets that outlive a test, so each is released here. `splice(0)`
  // also empties the list, so no release runs again after the next test.
  for (const step of undo.splice(0)) step();
  sessionStorage.clear();
});

// The pattern ignores case but demands a number after "chunk", so the third message is not stale.
test.each([
  { message: 'error loading dynamically imported module', stale: true },
  { message: 'LOADING CHUNK 12 failed', stale: true },
  { message: 'Loading chunk failed', stale: false },
  { message: '', stale: false },
])('"$message" is stale: $stale', ({ message, stale }) => {
  expect(isStaleChunkError(new Error(message))).toBe(stale);
});

test('a view that was loaded ahead shows without a sign of waiting', async () => {
  const View = lazyWithChunkReload(async () => ({ default: () => 'the view' }));
  // From here on the lazy view gets its page from `atOnce`, within the call. With a real promise
  // the first render would show "…", and the check below doesn't wait.
  await View.loadAhead();
  const { container } = render(
    <Suspense fallback="…">
      <View />
    </Suspense>,
  );
  expect(container.textContent).toBe('the view');
});

describe('code that is gone', () => {
  test('a running recording is not cut off: the panel shows its card', async () => {
    // A busy check makes mayReload refuse, so reloadForNewBuild answers false and the stale error
    // is thrown on to the panel's boundary.
    undo.push(registerBusyCheck(() => true));
    const View = lazyWithChunkReload(stale);
    render(
      <PanelErrorBoundary label="Tag could not be shown">
        <Suspense>
          <View />
        </Suspense>
      </PanelErrorBoundary>,
    );
    expect(await screen.findByText('Tag could not be shown')).toBeTruthy();
    expect(screen.getByText(/App updated/)).toBeTruthy();
    expect(leave).not.toHaveBeenCalled();
  });

  test('work that cannot be saved keeps the page', async () => {
    // flushAllPersist turns the rejection into `ok: false`, and saveAndLeave gives up before it
    // writes the mark or leaves.
    undo.push(registerPersistFlush(() => Promise.reject(new Error('offline'))));
    await expect(importWithChunkReload(stale)).rejects.toThrow('App was updated');
    expect(leave).not.toHaveBeenCalled();
  });

  test('after a reload that did not help, an action fails with advice and the next one may reload', async () => {
    // The mark stands for a reload that has already happened, so mayReload refuses. The failing
    // import then clears it, hence null below: the next stale import is free to reload.
    sessionStorage.setItem(FLAG, '1');
    await expect(importWithChunkReload(stale)).rejects.toThrow('App was updated');
    expect([leave.mock.calls.length, sessionStorage.getItem(FLAG)]).toEqual([0, null]);
  });

  test('without a line the page stays, and the screen opens once the line is back', async () => {
    vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')));
    // Fails as stale at first; with fetch failing too, the view waits for the line instead of
    // throwing.
    const load = vi.fn<() => Promise<{ default: () => string }>>(stale);
    const View = lazyWithChunkReload(load);
    render(
      <Suspense fallback="…">
        <View />
      </Suspense>,
    );
    // An action doesn't wait for the line as the view does: its failure goes to the caller at
    // once.
    await expect(importWithChunkReload(stale)).rejects.toThrow('No connection');
    load.mockResolvedValue({ default: () => 'the screen' });
    expect([screen.getByText('…').textContent, leave.mock.calls.length]).toEqual(['…', 0]);
    // The server must answer before the event is sent: lineIsBack asks it right after, and a
    // failure would start another wait of three seconds.
    vi.stubGlobal('fetch', async () => new Response());
    window.dispatchEvent(new Event('online'));
    expect(await screen.findByText('the screen')).toBeTruthy();
  });

  // Last: once the page is on its way out, it stays so.
  test('saves the open work, then reloads once at a new address', async () => {
    const steps: string[] = [];
    undo.push(registerPersistFlush(() => void steps.push('saved')));
    leave.mockImplementation((address) => void steps.push(String(address)));
    // Neither promise is awaited, as both stay pending once the page is leaving. The two calls
    // share one `leaving` promise, so only one save and one address are recorded.
    void importWithChunkReload(stale);
    void importWithChunkReload(stale);
    await waitFor(() => expect(steps).toEqual(['saved', expect.stringMatching(/[?&]_r=\d+/)]));
    expect(sessionStorage.getItem(FLAG)).toBe('1');
  });
});

test('other failures reach the caller, and loaded code clears the mark', async () => {
  // Starts with the mark set, to show that an ordinary failure leaves it alone and that only the
  // successful load removes it.
  sessionStorage.setItem(FLAG, '1');
  await expect(importWithChunkReload(() => Promise.reject(new Error('broken')))).rejects.toThrow('broken');
  expect(sessionStorage.getItem(FLAG)).toBe('1');
  await expect(importWithChunkReload(async () => 'module')).resolves.toBe('module');
  expect(sessionStorage.getItem(FLAG)).toBeNull();
});

function Broken(): never {
  throw new Error('no such player');
}

test('an ordinary error in one panel leaves the others alone', () => {
  render(
    <>
      <PanelErrorBoundary>
        <Broken />
      </PanelErrorBoundary>
      <p>still here</p>
    </>,
  );
  expect(screen.getByText(/This panel could not be shown/)).toBeTruthy();
  expect(screen.getByText('no such player')).toBeTruthy();
  // An ordinary error must not bring the advice about an update; `queryByText` gives null where
  // `getByText` would throw.
  expect(screen.queryByText(/App updated/)).toBeNull();
  expect(screen.getByText('still here')).toBeTruthy();
});
