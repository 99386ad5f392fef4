import { type RefObject, useLayoutEffect } from 'react';
import { useKept } from '../session/keptState';

/** Where a page was left. In pixels from its beginning it would not be found again: parts of it are made when they are seen. */
interface Place {
  /** The way from the page to the innermost element at its upper edge, each step the number of a child. */
  steps: number[];
  /** How far that element lies above the edge, in pixels. */
  above: number;
}

const edgeOf = (page: Element) => page.getBoundingClientRect().top;

function placeOf(page: Element): Place | null {
  if (page.scrollTop === 0) return null;
  const edge = edgeOf(page);
  const steps: number[] = [];
  let element = page;
  for (;;) {
    // The tabs stay at the edge, whatever is read below them.
    const index = [...element.children].findIndex(
      (child) => child.getBoundingClientRect().bottom > edge && !child.matches('[role=tablist]'),
    );
    if (index < 0) return { steps, above: edge - element.getBoundingClientRect().top };
    steps.push(index);
    element = element.children[index]!;
  }
}

const STANDS_STILL_FRAMES = 30;
const LONGEST_MS = 8000;
const BY_THE_USER = ['wheel', 'pointerdown', 'keydown'] as const;

/** Goes on until everything on the way there is made, or the user goes elsewhere. Answers how to stop it. */
function returnTo(page: Element, { steps, above }: Place): () => void {
  const startedAt = performance.now();
  let stillFrames = 0;
  let frame = requestAnimationFrame(function come() {
    let element = page;
    let isThere = true;
    for (const step of steps) {
      const next = element.children[step];
      isThere = next !== undefined;
      if (!next) break;
      element = next;
    }
    const before = page.scrollTop;
    page.scrollTop += element.getBoundingClientRect().top - edgeOf(page) + (isThere ? above : 0);
    stillFrames = isThere && Math.abs(page.scrollTop - before) < 2 ? stillFrames + 1 : 0;
    if (stillFrames < STANDS_STILL_FRAMES && performance.now() - startedAt < LONGEST_MS) {
      frame = requestAnimationFrame(come);
    }
  });
  const stop = () => cancelAnimationFrame(frame);
  for (const type of BY_THE_USER) window.addEventListener(type, stop, { once: true });
  return () => {
    stop();
    for (const type of BY_THE_USER) window.removeEventListener(type, stop);
  };
}

/** The page opens where it was left while the match was open. */
export function useKeptPlace(page: RefObject<Element | null>, isShown: boolean) {
  const [place, setPlace] = useKept<Place | null>('dashboard.place', null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: when the page comes and when it goes
  useLayoutEffect(() => {
    const element = page.current;
    if (!element) return;
    const stop = place && returnTo(element, place);
    return () => {
      stop?.();
      setPlace(placeOf(element));
    };
  }, [isShown]);
}
