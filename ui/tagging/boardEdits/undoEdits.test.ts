// @vitest-environment happy-dom
import { beforeEach, expect, test } from 'vitest';
import { createBoardStore } from '../../boards/boardStore';
import type { TagPanel } from '../../model/tagPanel';
import { fitButtonsToBoard, resizeBoardCanvas, scaleButtons } from '../free/scaleBoard';
import { changeBoard, changeBoards } from './changeBoard';
import {
  deleteBoard,
  duplicateBoard,
  moveBoard,
  newBoard,
  restoreBoard,
  toggleBoardLayout,
} from './editBoards';
import {
  addMainTag,
  addSectionHeader,
  duplicateButton,
  moveButton,
  saveButton,
  updateButton,
} from './editButtons';
import { addGroup, deleteGroup, duplicateGroup, updateGroup } from './editGroups';
import { addSubTag, replaceSubTags } from './editSubTags';
import { removeButtons } from './removeButtons';

// Each test starts with an empty localStorage, so nothing left there by an earlier one can reach
// its boards.
beforeEach(() => localStorage.clear());

const PHASES = 'panel-game-phases';
const BUTTON = 'gp-build-up';

/**
 * Lifts a change of this one board into a change of the whole list, the form that updateBoards
 * takes.
 */
const onPhases = (change: (board: TagPanel) => TagPanel) => (boards: TagPanel[]) =>
  changeBoard(boards, PHASES, change);

/** Each changes something; together they are as many as the history holds. */
const EDITS: ((boards: TagPanel[]) => TagPanel[])[] = [
  onPhases((board) => addMainTag(board, 'new')),
  onPhases((board) => updateButton(board, 'new', { color: '#ff0000' })),
  onPhases((board) => saveButton(board, BUTTON, { label: 'Ours', linkedMainCompanions: ['new'] })),
  onPhases((board) => duplicateButton(board, BUTTON, 'copy', 'Copy')),
  onPhases((board) => moveButton(board, 'copy', { kind: 'btn', id: BUTTON, place: 'before' })),
  onPhases(addSectionHeader),
  onPhases((board) => addGroup(board, 'Group')),
  onPhases((board) => updateGroup(board, board.groups[0]!.id, { shape: 'circle' })),
  onPhases((board) => duplicateGroup(board, board.groups[0]!.id, 'Group copy')),
  onPhases((board) => deleteGroup(board, board.groups[1]!.id)),
  onPhases((board) => addSubTag(board, 'new', { id: 'sub', label: 'Sub', category: 'Type' })),
  onPhases((board) => replaceSubTags(board, 'new', [{ category: 'Zone', values: ['A', 'B'] }])),
  (boards) => changeBoards(boards, (board) => removeButtons(board, ['new'])),
  onPhases((board) => scaleButtons(board, 1.1)),
  onPhases((board) => resizeBoardCanvas(board, { width: 800, height: 1000 })),
  onPhases(fitButtonsToBoard),
  onPhases(toggleBoardLayout),
  (boards) => duplicateBoard(boards, PHASES),
  (boards) => moveBoard(boards, 'panel-scouting', PHASES),
  (boards) => deleteBoard([...boards, newBoard('Own', 'free', 'football')], PHASES, 'football'),
];

// The order of the edits matters, as later ones build on earlier ones: the button 'new' is added
// first, then linked from another, given sub-tags and at last removed.
test('twenty edits of all kinds, undone one by one, leave the boards of the start', () => {
  expect(EDITS).toHaveLength(20);
  const { operations } = createBoardStore('football');
  const start = operations.getBoards();
  // Written out before the first edit: a change made to the start in place would keep its
  // identity, so the toBe checks would miss it and only this text would show it.
  const written = JSON.stringify(start);
  const steps = [start];
  for (const edit of EDITS) {
    operations.updateBoards(edit);
    // An edit that hands back the same list would have nothing to undo, and its step would prove
    // nothing.
    expect(operations.getBoards()).not.toBe(steps.at(-1));
    steps.push(operations.getBoards());
  }
  // The last entry is the present state and is left out: after twenty edits steps holds 21
  // entries, so the first undo must give steps[19] and the last one steps[0]. slice copies, so
  // reverse leaves steps in order for the redo check below.
  for (const step of steps.slice(0, -1).reverse()) {
    operations.undoBoardEdit();
    expect(operations.getBoards()).toBe(step);
  }
  expect(JSON.stringify(start)).toBe(written);
  for (const _ of EDITS) operations.redoBoardEdit();
  expect(operations.getBoards()).toBe(steps.at(-1));

  // Works on the final list directly, without the store, and compares the content of the buttons,
  // not their identity.
  const restored = restoreBoard(steps.at(-1)!, PHASES, start[0]!, 'football');
  expect(restored.find(({ id }) => id === PHASES)?.buttons).toEqual(start[0]!.buttons);
});
