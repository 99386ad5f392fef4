/*
 * Adds, copies, moves and changes single buttons of a board, each time returning a new board, or
 * the same one where there is nothing to do. New buttons get a proposed spot and go through
 * `addButton`; copies are kept inside the canvas here. `updateButton` writes plain fields into one
 * button, whereas `saveButton` also carries the change to other buttons: captions of sub-tags to
 * their main tags, and links to the main tags at the other end.
 */
import { uniqueMs } from '../../core/uniqueMs';
import { GAME_PHASES_PRE_DURATION } from '../../model/factory/footballPanels';
import {
  createTagButton,
  isEnabledCategoryButton,
  panelKindOf,
  type TagButtonConfig,
  type TagPanel,
} from '../../model/tagPanel';
import { buttonSize, canvasSize } from '../free/boardGeometry';
import { type ButtonDropSpot, moveButtonToTarget } from '../grid/moveButtonToTarget';
import { ownableSubTagGroups } from './editSubTags';
import { addButton } from './freePlace';

import { withOwnSubTags } from './removeButtons';
import { categoryOf, withChangedValue } from './subTagValues';

type ButtonChanges = Partial<TagButtonConfig>;

/** What a new main tag is like on boards of the kind. */
function usualMainTag(board: TagPanel): ButtonChanges {
  const kind = panelKindOf(board);
  if (kind === 'individual') {
    // Spread after the defaults in `addMainTag`, these sizes apply to individual boards only;
    // other kinds keep those of `createTagButton`.
    return { mode: 'auto', preDuration: 3, postDuration: 5, width: 78, height: 36, fontSize: 10 };
  }
  const recording = { mode: 'manual', preDuration: GAME_PHASES_PRE_DURATION, postDuration: 0 } as const;
  return kind === 'phases' ? { ...recording, locationMode: 'none' } : recording;
}

const COLUMNS = 5;
const STEP = { x: 120, y: 64 };

export function addMainTag(board: TagPanel, id: string): TagPanel {
  // The count sets both caption and proposed place: with 7 buttons the next is "Tag 8" in column 2
  // of row 1, at x 256 and y 80.
  const count = board.buttons.length;
  return addButton(
    board,
    createTagButton({
      id,
      label: `Tag ${count + 1}`,
      eventType: `action-${uniqueMs()}`,
      ...usualMainTag(board),
      // Also on a grid: it may become a free board.
      x: 16 + (count % COLUMNS) * STEP.x,
      y: 16 + Math.floor(count / COLUMNS) * STEP.y,
    }),
  );
}

export function addSectionHeader(board: TagPanel): TagPanel {
  // Disabled buttons serve as the count of headers, so main tags do not raise the section number.
  // Each header is proposed 24 below the last, which leaves 6 between bars 18 high.
  const count = board.buttons.filter(({ disabled }) => disabled).length;
  const time = uniqueMs();
  return addButton(
    board,
    createTagButton({
      id: `hdr-${time}`,
      label: `SECTION ${count + 1}`,
      mode: 'manual',
      color: 'transparent',
      textColor: '#94a3b8',
      shape: 'rectangle',
      x: 16,
      y: 16 + count * 24,
      width: 200,
      height: 18,
      fontSize: 10,
      fontWeight: 700,
      eventType: `label-${time}`,
      transparent: true,
      locationMode: 'none',
      disabled: true,
    }),
  );
}

/** Keeps its own sub-tags, but leaves the sub-tag buttons to the original. */
export function duplicateButton(board: TagPanel, buttonId: string, id: string, label: string): TagPanel {
  const original = board.buttons.find((button) => button.id === buttonId);
  if (!original) return board;
  const hasSubTagButtons = original.linkedCompanions.length > 0;
  // The values that the sub-tag buttons stand for are written into the copy's own groups first,
  // since its links to those buttons are emptied below and the values would be lost with them.
  const source = hasSubTagButtons ? withOwnSubTags(original, ownableSubTagGroups(board, original)) : original;
  const canvas = canvasSize(board);
  const { width, height } = buttonSize(original);
  // The outer `Math.max` wins: if the button is larger than the canvas, `room` is negative and the
  // copy starts at 0.
  const inside = (place: number, room: number) => Math.max(0, Math.min(place, room));
  const copy = createTagButton({
    ...source,
    id,
    label,
    clickCount: 0,
    totalDuration: 0,
    linkedCompanions: [],
    x: inside((original.x ?? 0) + 16, canvas.width - width),
    y: inside((original.y ?? 0) + 16, canvas.height - height),
  });
  return { ...board, buttons: [...board.buttons, copy] };
}

export function updateButton(board: TagPanel, buttonId: string, changes: ButtonChanges): TagPanel {
  const at = board.buttons.findIndex(({ id }) => id === buttonId);
  const button = board.buttons[at];
  // The check has to come before `with`: an unknown id gives -1, which `with` would take as the
  // last button.
  return button ? { ...board, buttons: board.buttons.with(at, { ...button, ...changes }) } : board;
}

export function moveButton(board: TagPanel, buttonId: string, target: ButtonDropSpot): TagPanel {
  const groupIds = board.groups.map(({ id }) => id);
  // A move that `moveButtonToTarget` does not carry out gives no list, and the board stays the
  // same record.
  const buttons = moveButtonToTarget(board.buttons, buttonId, target, groupIds);
  return buttons ? { ...board, buttons } : board;
}

/**
 * Only these lists are mutual. `linkedCompanions` runs one way, from a main tag to its sub-tag
 * buttons, and is not mirrored.
 */
const LINKS = ['linkedMainCompanions', 'linkedConflicts'] as const;

/** A sub-tag button that got another caption or category says so in its main tags. */
function followSubTag(
  main: TagButtonConfig,
  before: TagButtonConfig,
  after: TagButtonConfig,
): TagButtonConfig {
  const { useCustomSubTags, customSubTagGroups, linkedCompanions } = main;
  const isFollowing = linkedCompanions.includes(before.id) && useCustomSubTags && customSubTagGroups;
  // Main tags without groups of their own have no stored value to rename, so they are returned as
  // they are.
  if (!isFollowing || (before.label === after.label && categoryOf(before) === categoryOf(after))) return main;
  return withOwnSubTags(
    main,
    withChangedValue(
      customSubTagGroups,
      { category: categoryOf(before), value: before.label },
      { category: categoryOf(after), value: after.label },
    ),
  );
}

/** Links between two main tags stand in both of them. */
function mirrorLinks(other: TagButtonConfig, saved: TagButtonConfig): TagButtonConfig {
  if (!isEnabledCategoryButton(other)) return other;
  let next = other;
  for (const list of LINKS) {
    const isLinked = saved[list].includes(other.id);
    // Both sides already agree, so the list is left alone; if that holds for both lists, the
    // button stays the same record.
    if (isLinked === other[list].includes(saved.id)) continue;
    const rest = other[list].filter((id) => id !== saved.id);
    // If "a" is saved with "b" as a conflict, "b" gets "a" at the end of its conflicts; if "a"
    // drops it, "a" is filtered out there.
    next = { ...next, [list]: isLinked ? [...rest, saved.id] : rest };
  }
  return next;
}

/** Stores what was changed in the button editor; what the board has got meanwhile stays. */
export function saveButton(board: TagPanel, buttonId: string, changes: ButtonChanges): TagPanel {
  const before = board.buttons.find(({ id }) => id === buttonId);
  if (!before || Object.keys(changes).length === 0) return board;
  const after = { ...before, ...changes, linkedTriggers: [] };
  // Tests whether a list was handed over, not whether it has entries: an empty array is truthy, so
  // removing the last link is mirrored too.
  const hasNewLinks = LINKS.some((list) => changes[list]);
  return {
    ...board,
    buttons: board.buttons.map((button) => {
      if (button === before) return after;
      // Compares the old and new state of the saved button, so both must be at hand; the mirroring
      // then builds on this result, and neither update overwrites the other.
      const following = followSubTag(button, before, after);
      return hasNewLinks ? mirrorLinks(following, after) : following;
    }),
  };
}
