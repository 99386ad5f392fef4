/*
 * Checks the board edits as functions that take a board, or a list of boards, and return the
 * edited one. Factory boards show how edits get along with migration and the sub-tag offers, while
 * small boards from `boardOf` isolate links, copies and geometry. A round trip through JSON and
 * `migrateTagPanels` plays the part of the next start. Several cases compare with `toBe`, because
 * an edit that changes nothing has to hand back the same record.
 */
import { expect, test } from 'vitest';
import { createDefaultPanelsForSport } from '../../model/coreBoards';
import { migrateTagPanels } from '../../model/migration/index';
import { editableSubTagGroups } from '../../model/subTagGroups';
import { isDetailedFlowPanel, type TagButtonConfig, type TagPanel } from '../../model/tagPanel';
import { fitButtonsToBoard } from '../free/scaleBoard';
import { offeredSubTagGroups } from '../press/individualTag';
import { subTagSources } from '../press/subTagOffers';
import { boardOf, factoryBoard } from '../press/testPresses';
import { changeBoard } from './changeBoard';
import {
  defaultOfBoard,
  deleteBoard,
  duplicateBoard,
  moveBoard,
  newBoard,
  restoreBoard,
  toggleBoardLayout,
} from './editBoards';
import { addMainTag, addSectionHeader, duplicateButton, saveButton, updateButton } from './editButtons';
import { addGroup, deleteGroup, duplicateGroup, updateGroup } from './editGroups';
import { addSubTag, replaceSubTags, resetSubTags } from './editSubTags';
import { removeButtons } from './removeButtons';

/**
 * The `!` only quiets the type checker: an unknown id gives undefined, and the test fails at the
 * next property it reads.
 */
const button = ({ buttons }: TagPanel, id: string): TagButtonConfig =>
  buttons.find((known) => known.id === id)!;
const ids = ({ buttons }: TagPanel) => buttons.map(({ id }) => id);
/**
 * Keyed by category, so the order of groups does not matter to the comparison; a button without
 * groups of its own gives an empty object.
 */
const groupsOf = (board: TagPanel, id: string) =>
  Object.fromEntries(
    (button(board, id).customSubTagGroups ?? []).map((group) => [group.category, group.values]),
  );

/**
 * Tests can share this board because the edits build new boards instead of writing into it.
 */
const phases = factoryBoard('Game Phases');
/**
 * The JSON step drops undefined fields and breaks object identity, so results are compared by
 * content with `toEqual`.
 */
const reread = (boards: TagPanel[]) => migrateTagPanels(JSON.parse(JSON.stringify(boards)), 'football');
const factory = () => migrateTagPanels([], 'football');

/** Whether each visible button lies on the canvas, and none on another or, with a `gap`, beside it without one. */
function isTidy({ buttons, canvasWidth, canvasHeight }: TagPanel, gap = 0) {
  // Descriptors are left out: they are sub-tags that get no place on the canvas.
  const shown = buttons.filter(({ type }) => type !== 'descriptor');
  // `other <= at` skips the button itself and pairs that were already compared. Two buttons are
  // apart as soon as one of the four sides clears the other by `gap`.
  return shown.every(
    (a, at) =>
      a.x >= 0 &&
      a.y >= 0 &&
      a.x + a.width <= canvasWidth &&
      a.y + a.height <= canvasHeight &&
      shown.every(
        (b, other) =>
          other <= at ||
          a.x >= b.x + b.width + gap ||
          b.x >= a.x + a.width + gap ||
          a.y >= b.y + b.height + gap ||
          b.y >= a.y + a.height + gap,
      ),
  );
}

test('new buttons are in sight and touch no other, on a full board and on an empty one', () => {
  const empty = newBoard('Mine', 'free', 'football');
  // With no buttons yet, column and row are both 0, so the tag lands on the 16 by 16 margin and is
  // numbered 1.
  expect(addMainTag(empty, 'a').buttons[0]).toMatchObject({ x: 16, y: 16, mode: 'manual', label: 'Tag 1' });
  for (const start of [phases, empty]) {
    let board = start;
    // Thirty tags fill six rows of five on the empty board; on the full one the proposed spots can
    // be taken, so `addButton` has to find others.
    for (let count = 0; count < 30; count += 1) board = addMainTag(board, `new-${count}`);
    // On a phase board these four values can become visible labels below their main tag, in two
    // rows, among buttons that are already there.
    board = addSectionHeader(
      replaceSubTags(board, 'new-3', [{ category: 'Zone', values: ['A', 'B', 'C', 'D'] }]),
    );
    expect(isTidy(board, 6)).toBe(true);
    // Only the width is pinned, which leaves the canvas free to grow downwards.
    expect(board.canvasWidth).toBe(start.canvasWidth);
  }
});

test('what the user has made of a factory board outlives the next start; other boards follow the factory', () => {
  let boards = factory();
  // `changeBoard` matters here: it marks the changed board as edited, and migration goes by that
  // mark.
  boards = changeBoard(boards, phases.id, (board) =>
    updateButton(board, 'gp-build-up', { color: '#123456' }),
  );
  boards = changeBoard(boards, phases.id, (board) => ({ ...addGroup(board, 'Mine'), name: 'Our phases' }));
  const individual = boards.find(({ name }) => name === 'Individual')!;
  const carry = individual.buttons.find(({ eventType }) => eventType === 'carry')!;
  boards = changeBoard(boards, individual.id, (board) => removeButtons(board, [carry.id]));
  // A move alters no content, so `moveBoard` sets a mark of its own for the order to survive.
  boards = moveBoard(boards, 'panel-scouting', phases.id);
  expect(reread(boards)).toEqual(boards);
  expect(boards.map(({ name }) => name)).toEqual(['Scouting', 'Our phases', 'Individual']);

  // The same recolouring without `changeBoard` leaves no mark, so the reread brings back the
  // factory's look.
  const recolored = factory().map((board) => updateButton(board, 'gp-build-up', { color: '#123456' }));
  expect(reread(recolored)).toEqual(factory());
});

test('a factory board is hidden where others are deleted, so it does not come back', () => {
  const own = newBoard('Mine', 'grid', 'football');
  // The user's own board leaves the list for good, while the factory board stays in it with
  // `hidden` set; migration would otherwise add it again.
  const left = deleteBoard(deleteBoard([...factory(), own], own.id, 'football'), phases.id, 'football');
  expect(reread(left).map(({ name, hidden }) => [name, hidden])).toEqual([
    ['Game Phases', true],
    ['Individual', undefined],
    ['Scouting', undefined],
  ]);
});

test('a copied board steers only itself', () => {
  const [first] = factory();
  const [original, copy] = duplicateBoard([first!], phases.id) as [TagPanel, TagPanel];
  // Identity, not just equality: copying must not count as an edit of the original.
  expect(original).toBe(first);
  const known = new Set([...ids(original), ...original.groups.map(({ id }) => id)]);
  // Collects the ids by which the copy names its buttons, their groups and its label targets; one
  // id shared with the original would let a press on the copy reach across.
  const meant = copy.buttons.flatMap((each) => [each.id, each.groupId, ...each.labelTargets]);
  expect(meant.filter((id) => id !== undefined && known.has(id))).toEqual([]);
  const third = copy.buttons.find(({ label }) => label === 'Att 3rd')!;
  // An empty list of targets would pass the check above, so this one shows that the links still
  // exist and resolve inside the copy.
  expect(third.labelTargets.map((id) => button(copy, id).label)).toEqual(['Def Trans', 'Att Trans']);
});

test('a restored copy gets buttons of its own; the original keeps its ids', () => {
  const boards = duplicateBoard(factory(), phases.id);
  const [original, copy] = boards as [TagPanel, TagPanel];
  // The copy is called "Game Phases (Copy)", so the last step of the search, by name, cannot find
  // the default; an earlier one must.
  const source = defaultOfBoard(copy, factory())!;
  expect(source.id).toBe(phases.id);
  const restored = restoreBoard(boards, copy.id, source, 'football')[1]!;
  // The default's button ids are in use by the original in the same list, so the restored copy may
  // not take them over.
  expect(ids(restored).filter((id) => ids(original).includes(id))).toEqual([]);
  expect(restored).toMatchObject({ id: copy.id, name: copy.name });
  // In the other direction no other board holds these ids, and they stay, so whatever refers to
  // them still fits.
  expect(ids(restoreBoard(boards, original.id, source, 'football')[0]!)).toEqual(ids(original));
});

test('a board of the user has no default of the platform, whatever other boards are "custom"', () => {
  const other = boardOf([], { id: 'x', name: 'Press' });
  // Both boards are of the kind "custom", which is not a telling kind; ids and names differ too,
  // so nothing matches.
  expect(defaultOfBoard(boardOf([], { name: 'Mine' }), [other])).toBeUndefined();
  expect(defaultOfBoard(boardOf([], { name: 'Press' }), [other])).toBe(other);
});

test('one sub-tag more or less leaves the others of its button', () => {
  const added = addSubTag(phases, 'gp-build-up', { id: 'long', label: 'Long', category: 'Type' });
  expect(groupsOf(added, 'gp-build-up')).toEqual({ Outcome: ['Success', 'Unsuccess'], Type: ['Long'] });
  // The edit is made on the sub-tag's button, yet the main tag's own groups have to follow from
  // "Long" to "Short".
  const renamed = saveButton(added, 'long', { label: 'Short' });
  expect(groupsOf(renamed, 'gp-build-up')).toMatchObject({
    Outcome: ['Success', 'Unsuccess'],
    Type: ['Short'],
  });
  const removed = removeButtons(renamed, ['long']);
  // With its last value gone the category goes too, instead of staying behind as an empty group.
  expect(groupsOf(removed, 'gp-build-up')).toEqual({ Outcome: ['Success', 'Unsuccess'] });
  expect(button(removed, 'gp-build-up').linkedCompanions).toEqual([]);

  const scouting = factoryBoard('Scouting');
  const pass = scouting.buttons.find(({ eventType }) => eventType === 'shot')!.id;
  // This main tag starts from the groups that the factory offers; the first added value must take
  // those along, or "Outcome" and "Decision" would vanish from the offer.
  const offered = groupsOf(addSubTag(scouting, pass, { id: 'x', label: 'X', category: 'Type' }), pass);
  expect(Object.keys(offered)).toEqual(expect.arrayContaining(['Outcome', 'Type', 'Decision']));
});

test.each([
  ['football', 'Scouting'],
  ['handball', 'Handball Individual'],
] as const)('the editors of %s: one value more on %s, and presses still offer all others', (sport, name) => {
  const board = createDefaultPanelsForSport(sport).find((known) => known.name === name)!;
  const detailed = isDetailedFlowPanel(board);
  // Asks for the offer in the way a press does and flattens it to strings such as "Lane: Far", so
  // a lost value shows up by name.
  const offered = (now: TagPanel, id: string) => {
    const { eventType } = button(now, id);
    const groups = offeredSubTagGroups({
      eventType,
      detailed,
      button: button(now, id),
      ...subTagSources([now], id),
    });
    return groups.flatMap(({ category, values }) => values.map((value) => `${category}: ${value}`));
  };
  for (const { id, eventType } of board.buttons) {
    // Saves what the editor would show plus one new value, as a user does who adds a line and
    // changes nothing else.
    const groups = [...editableSubTagGroups(eventType, detailed), { category: 'Lane', values: ['Far'] }];
    const before = offered(board, id);
    const after = offered(replaceSubTags(board, id, groups), id);
    // `arrayContaining` allows additions and any order, but each value offered before must still
    // be there.
    expect(after).toEqual(expect.arrayContaining([...before, 'Lane: Far']));
  }
});

test('a renamed value keeps its button; a label that serves several main tags gets no twin', () => {
  const groups = [
    { category: 'Outcome', values: ['Success'] },
    { category: 'Zone', values: ['Left', 'Right'] },
  ];
  const first = replaceSubTags(phases, 'gp-build-up', groups);
  const [left, right] = button(first, 'gp-build-up').linkedCompanions as [string, string];
  // Three values, but only two new buttons: "Success" already has a label on this board that
  // targets the main tag along with others.
  expect(first.buttons.length - phases.buttons.length).toBe(2);
  const moved = updateButton(first, left, { x: 5, color: '#ffffff' });
  // "Right" finds its button by caption. That leaves one button, "Left", and one value, "Far
  // left", so the pair counts as a rename.
  const second = replaceSubTags(moved, 'gp-build-up', [{ category: 'Zone', values: ['Far left', 'Right'] }]);
  expect(button(second, 'gp-build-up').linkedCompanions).toEqual([left, right]);
  expect(button(second, left)).toMatchObject({ label: 'Far left', x: 5, color: '#ffffff' });
  const reset = resetSubTags(second, 'gp-build-up');
  // Both zone buttons belonged to this main tag alone, so the reset removes them, and the shared
  // labels stay.
  expect(ids(reset)).toEqual(ids(phases));
  expect(button(reset, 'gp-build-up')).toMatchObject({ useCustomSubTags: false, linkedCompanions: [] });
});

test('with a main tag go the sub-tag buttons that nobody else has, and every link to it', () => {
  const board = boardOf([
    { id: 'a', linkedCompanions: ['own', 'shared'] },
    { id: 'b', linkedCompanions: ['shared'], linkedConflicts: ['a'] },
    { id: 'own', type: 'descriptor' },
    { id: 'shared', type: 'descriptor' },
    { id: 'label', mode: 'label', labelTargets: ['a', 'b'] },
  ]);
  const left = removeButtons(board, ['a']);
  // "own" goes with "a", its only main tag; "shared" stays because "b" still links to it, and the
  // label because it still has a target.
  expect(ids(left)).toEqual(['b', 'shared', 'label']);
  expect(button(left, 'b').linkedConflicts).toEqual([]);
  expect(button(left, 'label').labelTargets).toEqual(['b']);
  // The id is already gone, so the same record comes back and `changeBoards` sees no edit.
  expect(removeButtons(left, ['a'])).toBe(left);
});

test('links between main tags stand in both, and only when they were changed', () => {
  const board = boardOf([{ id: 'a' }, { id: 'b', linkedMainCompanions: ['a'] }]);
  // Only "b" names the link here; saving a mere caption must not take that for a link removed in
  // "a".
  expect(button(saveButton(board, 'a', { label: 'A' }), 'b').linkedMainCompanions).toEqual(['a']);
  // An empty list is a change as well: it takes "a" out of the companions of "b", while the new
  // conflict is entered there.
  const apart = saveButton(board, 'a', { linkedMainCompanions: [], linkedConflicts: ['b'] });
  expect(button(apart, 'b')).toMatchObject({ linkedMainCompanions: [], linkedConflicts: ['a'] });
  expect(saveButton(board, 'a', {})).toBe(board);
});

test('copies of buttons and groups have their own sub-tags and links', () => {
  const board = boardOf(
    [
      { id: 'a', groupId: 'g', linkedCompanions: ['s'], clickCount: 3, x: 560 },
      { id: 's', type: 'descriptor', label: 'Far', subCategory: 'Zone' },
      { id: 'label', groupId: 'g', mode: 'label', labelTargets: ['a'] },
    ],
    { groups: [{ id: 'g', name: 'G', color: '#000000', collapsed: false }] },
  );
  const copy = button(duplicateButton(board, 'a', 'copy', 'A (Copy)'), 'copy');
  // 560 + 16 would be 576, but the copy is held at 490, where its right edge meets that of the 600
  // wide canvas.
  expect(copy).toMatchObject({ linkedCompanions: [], clickCount: 0, x: 490, useCustomSubTags: true });
  expect(copy.customSubTagGroups).toContainEqual({ category: 'Zone', values: ['Far'] });

  const grouped = duplicateGroup(board, 'g', 'G (Copy)');
  // Copies are appended, so the three originals come first and `slice(3)` yields the copies in
  // their old order.
  const [main, label] = grouped.buttons.slice(3) as [TagButtonConfig, TagButtonConfig];
  expect(label.labelTargets).toEqual([main.id]);
  // Deleting the first group also takes "s", which only "a" had; the copies link to neither and
  // stay.
  expect(ids(deleteGroup(grouped, 'g'))).toEqual([main.id, label.id]);
  // "s" is in no group, so it keeps its shape.
  expect(updateGroup(board, 'g', { shape: 'circle' }).buttons.map(({ shape }) => shape)).toEqual([
    'circle',
    'rounded',
    'circle',
  ]);
});

test('a board that becomes free has room for all its buttons, and can be filled by them', () => {
  // Eighty buttons make 16 rows of five; the last starts at 16 + 15 * 64 = 976, below a canvas of
  // 800, so the canvas has to grow.
  const grid = boardOf(Array.from({ length: 80 }, (_, index) => ({ id: `${index}` })));
  const placeless = { ...grid, buttons: grid.buttons.map(({ x, y, ...rest }) => rest as TagButtonConfig) };
  const free = toggleBoardLayout(placeless);
  expect(isTidy(free)).toBe(true);
  // Going back to a grid keeps the places, so a later switch to free finds the buttons where they
  // were.
  expect(toggleBoardLayout(free)).toMatchObject({ layout: 'grid', buttons: free.buttons });
  const [alone] = fitButtonsToBoard(boardOf([{ id: 'a', x: 50, y: 60 }])).buttons;
  // A lone button fills the canvas up to a margin of 12 on each side: 600 - 24 = 576 and 800 - 24
  // = 776.
  expect(alone).toMatchObject({ x: 12, y: 12, width: 576, height: 776, fontSize: 40 });
});

test('the factory knows each board that it has made', () => {
  for (const sport of ['football', 'handball'] as const) {
    for (const board of createDefaultPanelsForSport(sport)) {
      // Fails when a board is made for a sport but its id is not in `corePanelOrder`: it would be
      // deleted outright instead of hidden.
      expect(deleteBoard([board], board.id, sport)).toEqual([{ ...board, hidden: true }]);
    }
  }
});
