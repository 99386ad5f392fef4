import type { Locator } from 'playwright-core';

/** From a press on one button until another one is drawn, with all that is read and loaded on the way. */
export const msUntilButton = (pressed: Locator, awaited: string): Promise<number> =>
  pressed.evaluate(async (button: HTMLElement, awaited) => {
    const isThere = () =>
      [...document.querySelectorAll('button')].some(
        (other) => (other.getAttribute('aria-label') ?? other.textContent)?.trim() === awaited,
      );
    const startedAt = performance.now();
    button.click();
    while (!isThere()) {
      if (performance.now() - startedAt > 20_000) throw new Error(`"${awaited}" does not come`);
      await new Promise(requestAnimationFrame);
    }
    return performance.now() - startedAt;
  }, awaited);
