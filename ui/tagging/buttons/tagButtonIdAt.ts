/** The button of the board that an event came from. */
export const tagButtonIdAt = (target: EventTarget): string | undefined =>
  target instanceof Element
    ? target.closest<HTMLElement>('[data-main-tag-id]')?.dataset.mainTagId
    : undefined;
