import type { TagButtonConfig } from '../../model/tagPanel';

/** Where a dragged button would go: beside another one, or to the end of a group. */
export type ButtonDropSpot =
  | {
      kind: 'btn';
      id: string;
      place: 'before' | 'after';
      /** The group around that button as shown. */
      groupId?: string;
    }
  | { kind: 'group'; id: string };

/**
 * The board's buttons after a drop, or null when it changes nothing. Areas that are no groups of the board, such
 * as the one for buttons without a group, leave the button in its own.
 */
export function moveButtonToTarget(
  buttons: readonly TagButtonConfig[],
  buttonId: string,
  target: ButtonDropSpot,
  groupIds: readonly string[] = [],
): TagButtonConfig[] | null {
  const from = buttons.findIndex(({ id }) => id === buttonId);
  const moved = buttons[from];
  if (!moved) return null;
  const others = buttons.toSpliced(from, 1);

  let to = others.length;
  let wantedGroup: string | undefined = target.id;
  if (target.kind === 'btn') {
    const at = others.findIndex(({ id }) => id === target.id);
    const neighbour = others[at];
    if (!neighbour) return null;
    to = target.place === 'after' ? at + 1 : at;
    wantedGroup = target.groupId ?? neighbour.groupId;
  }
  const groupId = wantedGroup && groupIds.includes(wantedGroup) ? wantedGroup : moved.groupId;
  return to === from && groupId === moved.groupId ? null : others.toSpliced(to, 0, { ...moved, groupId });
}
