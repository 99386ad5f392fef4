// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { toast } from 'sonner';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import type { DesktopBridge } from '../../bridge/channels';
import { registerBusyCheck } from '../core/page/busyCheck';
import { registerPersistFlush } from '../core/page/persistFlush';
import { LanguageProvider } from '../core/texts/lang';
import { DesktopUpdateWidget } from './DesktopUpdateWidget';

/**
 * Both flags are true, so the widget names 1.2.0 in its tip and the update goes on as far as
 * applyUpdate.
 */
const available = {
  available: true,
  shellOk: true,
  remoteVersion: '1.2.0',
  changedFiles: 1,
  downloadBytes: 9,
};

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(toast, 'success');
});
// The unmount comes before the real timers return, so the busy interval is cleared on the same
// fake clock that started it.
afterEach(() => {
  cleanup();
  vi.useRealTimers();
  delete window.zvDesktop;
});

/**
 * The bridge must be in place before the render, since the widget shows nothing without it.
 */
function openWidget() {
  const app = {
    info: async () => ({ uiVersion: '1.1.0' }),
    checkUpdate: async () => available,
    applyUpdate: vi.fn(async () => ({ ok: true, version: '1.2.0' })),
    reloadUi: vi.fn(async () => true),
    onUpdateProgress: () => () => {},
  };
  window.zvDesktop = { isDesktop: true, app } as unknown as DesktopBridge;
  render(<DesktopUpdateWidget inMatch />, { wrapper: LanguageProvider });
  return app;
}

/**
 * Moves the fake clock and lets promises settle inside act, so React has applied the state changes
 * before the next expectation. A wait of 0 is enough for the version answers.
 */
const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
const button = () => screen.getByRole<HTMLButtonElement>('button', { name: 'Update' });

test('shows what runs and what there is, and goes on with the new interface', async () => {
  const { reloadUi } = openWidget();
  await wait(0);
  expect(screen.getByText('v1.1.0')).toBeTruthy();
  expect(screen.getByTitle('New version 1.2.0 — sync + update without reinstalling')).toBeTruthy();
  fireEvent.click(button());
  // An updated interface reloads after 1200 ms: at 1100 it must still wait, and at 1300 it must
  // have happened once.
  await wait(1100);
  expect(reloadUi).not.toHaveBeenCalled();
  await wait(200);
  expect(reloadUi).toHaveBeenCalledOnce();
});

test('a recording is never cut off: not by the button, and not by an update on its way', async () => {
  const { applyUpdate, reloadUi } = openWidget();
  let isRecording = true;
  onTestFinished(registerBusyCheck(() => isRecording));
  // The check is registered after the first render, so the button learns of the recording at the
  // first poll, after 1000 ms.
  await wait(1000);
  expect(button().disabled).toBe(true);
  expect(screen.getByTitle('Something is still running here — update after it')).toBeTruthy();

  isRecording = false;
  await wait(1000);
  fireEvent.click(button());
  await wait(500);
  // The update is through by now but its reload is still waiting. The timer asks isBusy again when
  // it fires, so applyUpdate has run and reloadUi has not.
  isRecording = true;
  await wait(2000);
  expect(applyUpdate).toHaveBeenCalledOnce();
  expect(reloadUi).not.toHaveBeenCalled();
});

test('an update that outlives its screen is not begun again, and does not load the next one anew', async () => {
  const app = openWidget();
  let finish = () => {};
  app.applyUpdate.mockReturnValue(
    new Promise((resolve) => {
      // The promise runs this function at once, so finish is the real resolver before the button
      // is clicked.
      finish = () => resolve({ ok: true, version: '1.2.0' });
    }),
  );
  await wait(0);
  fireEvent.click(button());
  await wait(500);
  cleanup();
  // The second widget shows the running update because that state lives in the module, not in the
  // component. The first one's isShown is false by then, which stops its reload.
  render(<DesktopUpdateWidget />, { wrapper: LanguageProvider });
  expect(screen.getByRole<HTMLButtonElement>('button', { name: 'Updating…' }).disabled).toBe(true);
  finish();
  await wait(3000);
  expect(app.reloadUi).not.toHaveBeenCalled();
  expect(button().disabled).toBe(false);
});

test('what is tagged in the last second is saved, or keeps the page', async () => {
  const { reloadUi } = openWidget();
  await wait(0);
  fireEvent.click(button());
  await wait(500);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // Registered after the click, when the update's own save is over; the failure therefore meets
  // the second flush, just before the reload.
  onTestFinished(registerPersistFlush(() => Promise.reject(new Error('Disk full'))));
  await wait(2000);
  expect(reloadUi).not.toHaveBeenCalled();
});
