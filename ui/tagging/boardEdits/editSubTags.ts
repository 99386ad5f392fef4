/*
 * Keeps two records of a main tag's sub-tags in step: the values in `customSubTagGroups` and the
 * buttons in `linkedCompanions`. Adding one starts from what the tag offers now, so the first edit
 * turns the factory's groups into its own. Replacing matches the wanted values with the linked
 * buttons, removes buttons that are no longer used, and then renames or creates the rest. On phase
 * boards new sub-tags are visible labels that need a spot; elsewhere they are descriptors without
 * one.
 */
import { uniqueMs } from '../../core/uniqueMs';
import { slug } from '../../model/factory/boardParts';
import { isKnownAs } from '../../model/knownBoards';
import { editableSubTagGroups } from '../../model/subTagGroups';
import {
  createTagButton,
  isQuickFlowPanel,
  panelKindOf,
  type SubTagGroup,
  type TagButtonConfig,
  type TagPanel,
} from '../../model/tagPanel';
import { buttonSize } from '../free/boardGeometry';
import { subTagGroupsFromButtons } from '../press/subTagOffers';
import { normalizeSubTagGroups, sameWord } from '../subTagEditor/subTagGroupEdits';
import { addButton } from './freePlace';

import { removeButtons, withOwnSubTags } from './removeButtons';
import { categoryOf, withValue } from './subTagValues';

/** On these boards sub-tags are buttons that the user sees and presses. */
const isPhaseBoard = (board: TagPanel): boolean =>
  panelKindOf(board) === 'phases' ||
  isKnownAs(board, 'panel-game-phases') ||
  isKnownAs(board, 'panel-handball-phases');

const LABEL_SIZE = { width: 80, height: 32 };
const LABEL_COLUMNS = 3;
/**
 * Label size plus a gap of 8 in both directions.
 */
const LABEL_STEP = { x: 88, y: 40 };

interface NewSubTag {
  id: string;
  label: string;
  category: string;
}

/** `place` counts the sub-tags of the main tag from 0. */
function subTagButton(
  board: TagPanel,
  main: TagButtonConfig,
  { id, label, category }: NewSubTag,
  place: number,
): TagButtonConfig {
  const common = {
    id,
    label,
    subCategory: category,
    locationMode: 'none',
    preDuration: 0,
    postDuration: 0,
  } as const;
  if (!isPhaseBoard(board)) {
    return createTagButton({
      ...common,
      type: 'descriptor',
      mode: 'auto',
      color: '#8b5cf6',
      eventType: main.eventType,
      width: 72,
      height: 28,
    });
  }
  // Labels stand in rows of three below the main tag. Place 4, for instance, is column 1 of row 1:
  // 88 to the right, and 10 + 40 below the tag's lower edge. This is a proposal that `addButton`
  // gets to settle.
  return createTagButton({
    ...common,
    mode: 'label',
    labelTargets: [main.id],
    color: '#0f172a',
    eventType: `phase-label-${slug(label)}`,
    fontSize: 11,
    fontWeight: 700,
    ...LABEL_SIZE,
    x: (main.x ?? 16) + (place % LABEL_COLUMNS) * LABEL_STEP.x,
    y: (main.y ?? 16) + buttonSize(main).height + 10 + Math.floor(place / LABEL_COLUMNS) * LABEL_STEP.y,
  });
}

/**
 * A descriptor has no spot to look for and is simply appended.
 */
const place = (board: TagPanel, button: TagButtonConfig): TagPanel =>
  button.type === 'descriptor' ? { ...board, buttons: [...board.buttons, button] } : addButton(board, button);

/**
 * Returns a new board even if no button has the id, so callers look for the main tag first and
 * hand back the old board without it.
 */
const withButton = (
  board: TagPanel,
  buttonId: string,
  change: (button: TagButtonConfig) => TagButtonConfig,
) => ({
  ...board,
  buttons: board.buttons.map((button) => (button.id === buttonId ? change(button) : button)),
});

/** What the button offers now, as groups of its own. */
export function ownableSubTagGroups(board: TagPanel, button: TagButtonConfig): SubTagGroup[] {
  const { eventType, linkedCompanions, useCustomSubTags, customSubTagGroups = [] } = button;
  // Phase boards never fall back on the factory's groups by event type: there the stored groups
  // and the linked buttons are the whole offer.
  const isFixed = useCustomSubTags || isPhaseBoard(board);
  const fixed = isFixed ? customSubTagGroups : editableSubTagGroups(eventType, !isQuickFlowPanel(board));
  return subTagGroupsFromButtons(linkedCompanions, board.buttons, fixed);
}

/** One sub-tag more for a main tag, as a button of its own. */
export function addSubTag(board: TagPanel, mainId: string, subTag: NewSubTag): TagPanel {
  const main = board.buttons.find(({ id }) => id === mainId);
  if (!main) return board;
  // The number of linked buttons is the next free place, since places count from 0.
  const button = subTagButton(board, main, subTag, main.linkedCompanions.length);
  const { color, textColor } = main;
  const added = place(board, button.type === 'descriptor' ? { ...button, color, textColor } : button);
  // The groups are read from `board` and `main` as they were before the addition, and the new
  // value is then added once by `withValue`.
  return withButton(added, mainId, (button) => ({
    ...withOwnSubTags(button, withValue(ownableSubTagGroups(board, main), subTag.category, subTag.label)),
    linkedCompanions: [...button.linkedCompanions, subTag.id],
  }));
}

interface Wanted {
  category: string;
  label: string;
}

/**
 * Which sub-tag button says which value. Buttons keep their looks, places and counts as long as their value is there;
 * one that alone has lost its value takes the only new one: the user has renamed it.
 */
function matchButtons(wanted: readonly Wanted[], linked: readonly TagButtonConfig[]) {
  // Each button can be given away once; what is still in here at the end has lost its value.
  const free = new Set(linked);
  const found = new Map<Wanted, TagButtonConfig>();
  // One pass over the values that have no button yet. Passes run from strict to loose, so a loose
  // fit cannot take a button that fits another value exactly.
  const match = (fits: (value: Wanted, button: TagButtonConfig) => boolean) => {
    for (const value of wanted) {
      const button = !found.has(value) && [...free].find((candidate) => fits(value, candidate));
      if (!button) continue;
      found.set(value, button);
      free.delete(button);
    }
  };
  match(
    (value, button) => sameWord(value.label, button.label) && sameWord(value.category, categoryOf(button)),
  );
  // The caption alone is enough here, so a value moved to another category keeps its button.
  match((value, button) => sameWord(value.label, button.label));
  // With two or more left on either side it would be a guess which became which, so those buttons
  // are dropped and new ones made.
  if (free.size === 1 && wanted.length - found.size === 1) match(() => true);
  return { found, left: [...free] };
}

/** Gives a main tag the sub-tags of `groups`, with a button for each. */
export function replaceSubTags(board: TagPanel, mainId: string, groups: readonly SubTagGroup[]): TagPanel {
  const main = board.buttons.find(({ id }) => id === mainId);
  if (!main) return board;
  const cleaned = normalizeSubTagGroups(groups);
  // These objects are the keys of `found`, which compares by identity: the lookup below must use
  // the same ones, not equal copies.
  const wanted = cleaned.flatMap(({ category, values }) =>
    values.map((label): Wanted => ({ category, label })),
  );
  const linked = board.buttons.filter(({ id }) => main.linkedCompanions.includes(id));
  const { found, left } = matchButtons(wanted, linked);

  // The main tag's own links are cleared first. Otherwise it would still count as a user of its
  // old buttons, and none of them would be found unused.
  const unlinked = withButton(board, mainId, (button) => ({ ...button, linkedCompanions: [] }));
  const unused = left.filter(
    ({ id }) => !unlinked.buttons.some(({ linkedCompanions }) => linkedCompanions.includes(id)),
  );
  let next = removeButtons(
    unlinked,
    unused.map(({ id }) => id),
  );

  /** Boards have labels that serve several main tags: these need no second button. */
  const isThere = ({ category, label }: Wanted) =>
    board.buttons.some(
      (button) =>
        button.mode === 'label' &&
        button.labelTargets.includes(mainId) &&
        !linked.includes(button) &&
        sameWord(button.label, label) &&
        sameWord(categoryOf(button), category),
    );
  // Follows the order of `wanted`, so a reordering in the editor also reorders the links.
  const linkedIds = wanted.flatMap((value, index) => {
    const { category, label } = value;
    const known = found.get(value);
    if (known) {
      // Written only on a difference; place, colour and counts of the button are untouched either
      // way.
      if (known.label !== label || known.subCategory !== category) {
        next = withButton(next, known.id, (button) => ({ ...button, label, subCategory: category }));
      }
      return [known.id];
    }
    // The value stays in the main tag's groups but adds no link, as the shared label already marks
    // this tag.
    if (isThere(value)) return [];
    const id = `sub-${mainId}-${index + 1}-${uniqueMs().toString(36)}`;
    // Builds on `next`, so each new label is placed with the ones before it already on the board.
    next = place(next, subTagButton(next, main, { id, label, category }, index));
    return [id];
  });
  return withButton(next, mainId, (button) => ({
    ...button,
    useCustomSubTags: true,
    customSubTagGroups: cleaned,
    linkedCompanions: linkedIds,
  }));
}

/** Back to what the factory offers. */
export function resetSubTags(board: TagPanel, mainId: string): TagPanel {
  if (!board.buttons.some(({ id }) => id === mainId)) return board;
  // Replacing with no groups removes the buttons but leaves the tag with an empty set of its own;
  // `withOwnSubTags` without groups then switches that off, so the factory's offer applies again.
  return withButton(replaceSubTags(board, mainId, []), mainId, (button) => withOwnSubTags(button));
}
