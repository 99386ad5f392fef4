/** The canvas on which somebody draws, while there is one. */
const canvas = () =>
  (window as { __zvpCanvasDrawings?: { flush: () => Promise<void> } | null }).__zvpCanvasDrawings;

/** Before drawings are read from where they are stored: the last stroke may still be on its way there. */
export async function flushDrawings() {
  await canvas()
    ?.flush()
    .catch((error) => console.warn('drawing save failed', error));
}
