/** The names, and what each one carries, stand in `ui/app/windowEvents.d.ts`. */
type Name = keyof WindowEvents;

/** Tells every part of the page that listens, before it returns. */
export function announce<Event extends Name>(
  name: Event,
  ...[detail]: null extends WindowEvents[Event]
    ? [detail?: WindowEvents[Event]]
    : [detail: WindowEvents[Event]]
): void {
  window.dispatchEvent(new CustomEvent(name, { detail }));
}

/** Gives the function that ends the listening. */
export function onAnnounced<Event extends Name>(
  name: Event,
  listener: (detail: WindowEvents[Event]) => void,
): () => void {
  const hear = (event: unknown) => listener((event as CustomEvent<WindowEvents[Event]>).detail);
  window.addEventListener(name, hear);
  return () => window.removeEventListener(name, hear);
}
