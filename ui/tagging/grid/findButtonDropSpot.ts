/*
 * Finds the drop spot from the elements drawn under a point, reading button and group ids from
 * their data attributes. A button wins over the group around it, and a point over neither gives
 * null.
 */
import type { ButtonDropSpot } from './moveButtonToTarget';

const BUTTON = '[data-main-tag-id]';
const GROUP = '[data-main-group-id]';

const nearest = (element: Element, selector: string) => element.closest<HTMLElement>(selector);

/** What a button dragged to this point of the window would be dropped on. */
export function findButtonDropSpot(x: number, y: number, draggedId: string): ButtonDropSpot | null {
  const under = document.elementsFromPoint(x, y);
  const groupId = under.map((element) => nearest(element, GROUP)).find(Boolean)?.dataset.mainGroupId;
  // The dragged button is skipped, so over its own place the spot is its group.
  const button = under
    .map((element) => nearest(element, BUTTON))
    .find((found) => found && found.dataset.mainTagId !== draggedId);
  if (!button) return groupId === undefined ? null : { kind: 'group', id: groupId };

  const { left, width } = button.getBoundingClientRect();
  // With left 100 and width 80 the middle is 140. At x 130 the spot is "before" on a left-to-right
  // page and "after" on a right-to-left one.
  const isLeft = x < left + width / 2;
  const isFirstHalf = document.documentElement.dir === 'rtl' ? !isLeft : isLeft;
  return {
    kind: 'btn',
    id: button.dataset.mainTagId!,
    place: isFirstHalf ? 'before' : 'after',
    groupId: nearest(button, GROUP)?.dataset.mainGroupId ?? groupId,
  };
}
