interface PointerFollower {
  onMove: (event: PointerEvent) => void;
  /** Released, or taken away by the system: a scroll, a menu. */
  onEnd: (event: Event, cancelled: boolean) => void;
}

/** Follows a pressed pointer over the whole window until it ends. Gives the way to leave it without an end. */
export function followPointer(pointerId: number, { onMove, onEnd }: PointerFollower): () => void {
  const listeners = new AbortController();
  const { signal } = listeners;
  const stop = () => listeners.abort();
  const move = (event: PointerEvent) => event.pointerId === pointerId && onMove(event);
  const end = (event: PointerEvent) => {
    if (event.pointerId !== pointerId) return;
    stop();
    onEnd(event, event.type !== 'pointerup');
  };
  window.addEventListener('pointermove', move, { signal });
  window.addEventListener('pointerup', end, { signal });
  window.addEventListener('pointercancel', end, { signal });
  return stop;
}

/** The click that ends a drag is none; it comes before anything else can happen. */
export function swallowClick() {
  const listeners = new AbortController();
  const swallow = (event: Event) => {
    event.preventDefault();
    event.stopPropagation();
  };
  window.addEventListener('click', swallow, { capture: true, signal: listeners.signal });
  setTimeout(() => listeners.abort());
}
