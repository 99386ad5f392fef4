import { nextTurn } from '../../../bridge/turns';

/** Pictures that nobody has seen yet, by the element that shows them. */
const undrawn = new Map<Element, () => void>();
/** Those near the visible part, in the order in which they came there. */
const wanted = new Set<Element>();
let isDrawing = false;
let nearSight: IntersectionObserver | undefined;

/** How far outside the visible part a picture is drawn already. */
const AHEAD_PX = 600;

function draw(element: Element) {
  const drawPicture = undrawn.get(element);
  forget(element);
  try {
    drawPicture?.();
  } catch (error) {
    console.error('picture not drawn', error);
  }
}

async function drawInTurn() {
  if (isDrawing) return;
  isDrawing = true;
  for (const element of wanted) {
    draw(element);
    // For scrolling and presses: one picture alone may take longer than a frame.
    await nextTurn();
  }
  isDrawing = false;
}

function sight() {
  nearSight ??= new IntersectionObserver(
    (entries) => {
      for (const { target, isIntersecting } of entries) {
        // Whoever scrolls past quickly does not wait for what is out of sight again.
        if (isIntersecting && undrawn.has(target)) wanted.add(target);
        else wanted.delete(target);
      }
      drawInTurn();
    },
    // Reports scroll within the page: the margin counts for what scrolls them too.
    { rootMargin: `${AHEAD_PX}px`, scrollMargin: `${AHEAD_PX}px` } as IntersectionObserverInit,
  );
  return nearSight;
}

function forget(element: Element) {
  undrawn.delete(element);
  wanted.delete(element);
  nearSight?.unobserve(element);
}

/** Draws a picture once its element comes near the visible part, one after the other. Answers how to take it back. */
export function drawWhenSeen(element: Element, drawPicture: () => void): () => void {
  undrawn.set(element, drawPicture);
  sight().observe(element);
  return () => forget(element);
}

/** Draws every picture within an element, seen or not: print and PDF need all of them. Answers when they show. */
export async function drawAllPictures(root: Element): Promise<void> {
  // What is drawn can bring further pictures with it.
  for (let next = undrawnIn(root); next; next = undrawnIn(root)) {
    draw(next);
    await nextTurn();
  }
  // A picture that cannot be shown must not hold up the others.
  await Promise.all(
    [...root.querySelectorAll('img[src]')].map((image) => settled(image as HTMLImageElement)),
  );
}

function undrawnIn(root: Element): Element | undefined {
  for (const element of undrawn.keys()) {
    if (root.contains(element)) return element;
  }
  return undefined;
}

const settled = (image: HTMLImageElement) => image.decode().catch(() => {});
