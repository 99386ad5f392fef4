import type { AnyCall } from './pageChannels';

const REST_MS = 50;
const LONGEST_WAIT_MS = 2000;

/**
 * Screens save what is open when the page is about to close, which takes more than the moment that a closing page
 * gets. So the window is held once: the shell answers the browser's "Leave page?" in the user's place, the saves
 * run, and then the page itself asks for the end.
 */
export function saveBeforeClosing(call: AnyCall, isIdle: () => boolean) {
  let maySave = true;
  let isNavigating = false;

  // A reload, or a link, leaves the window open: nothing to hold there.
  window.navigation?.addEventListener('navigate', ({ destination }) => {
    if (destination.sameDocument) return;
    isNavigating = true;
    setTimeout(() => {
      isNavigating = false;
    }, 1000);
  });

  window.addEventListener('beforeunload', (event) => {
    if (isNavigating || !maySave) return;
    event.preventDefault();
    maySave = false;
    // Reached only when the page stays.
    setTimeout(async () => {
      const latest = Date.now() + LONGEST_WAIT_MS;
      let restSince = Date.now();
      while (Date.now() < latest && Date.now() - restSince < REST_MS) {
        await new Promise((next) => setTimeout(next, 10));
        if (!isIdle()) restSince = Date.now();
      }
      await call('page:close');
    });
  });
}
