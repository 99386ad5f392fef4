// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import { layEditsOver } from '../../bridge/joinBoards';
import { replaceDataAdapter } from '../core/data/getDataAdapter';
import { createDefaultPanelsForSport } from '../model/coreBoards';
import type { TagPanel } from '../model/tagPanel';
import { createFakeMatchData } from '../session/testMatchData';
import { boardOf } from '../tagging/press/testPresses';
import { takePulledBoards } from './accountChanges';
import { createBoardStore } from './boardStore';
import { loadUserBoards, persistBoards } from './boardSync';
import { persistPanelsLocal } from './panelStorage';

// A function, not the adapter itself: `data` is declared further down and made anew before each
// test, so it has to be looked up at the time of the call.
replaceDataAdapter(() => data.adapter);
/**
 * `vi.mock` is moved above the imports, so the mock function that its factory uses has to be
 * created up there as well.
 */
const askedDefaults = vi.hoisted(() => vi.fn());
vi.mock('./platformPanels', () => ({ fetchGlobalTagPanelDefaults: askedDefaults }));

const USER = 'u1';
const own = (name: string): TagPanel => boardOf([], { id: 'own', name, sport: 'football' });
const names = (boards: TagPanel[]) => boards.map(({ name }) => name);
/** What was written last. */
const inAccount = () => {
  const row = [...data.table('user_tag_panels').values()].at(-1);
  return names((row?.panels ?? []) as TagPanel[]);
};

let data = createFakeMatchData();

/**
 * The row has a fixed key, so a second call takes the place of the first, as a save from another
 * computer would. `updated_at` decides whether it counts as newer than what is open here.
 */
const accountHolds = (boards: TagPanel[], updated_at: number) =>
  data
    .table('user_tag_panels')
    .set('row', { id: 'row', user_id: USER, sport: 'football', panels: boards, updated_at });

beforeEach(() => {
  localStorage.clear();
  data = createFakeMatchData();
  askedDefaults.mockResolvedValue(null);
});

const factory = createDefaultPanelsForSport('football');

test('an edit made before the account was read does not replace the boards that lie there', async () => {
  accountHolds([...factory, own('From elsewhere')], 2000);
  const store = createBoardStore('football');
  const { updateBoards } = store.operations;
  // The device was empty, so `getOpenedUpdatedAt` gives 0 and the row counts as newer whatever its
  // time. Its boards then go below this edit instead of being replaced by it.
  updateBoards((boards) => boards.map((board, at) => (at === 0 ? { ...board, hidden: true } : board)));
  await loadUserBoards(store, USER, () => true);

  const { boards } = store.state.get();
  expect(names(boards)).toEqual(['Game Phases', 'Individual', 'Scouting', 'From elsewhere']);
  expect(boards[0]?.hidden).toBe(true);
  expect(inAccount()).toEqual(names(boards));
});

test('boards made before the account was ever read join its own after a restart', async () => {
  accountHolds([...factory, own('From elsewhere')], 2000);
  const first = createBoardStore('football');
  first.setUserId(USER);
  const made = boardOf([], { id: 'made', name: 'Made here', sport: 'football' });
  first.operations.updateBoards((boards) => [...boards, made]);
  // Without a user id the save ends on this device. The list that the edits began with is kept
  // there too, which is how the next store knows that something is unsent.
  await persistBoards(first, { silent: true, userId: null });
  expect(inAccount()).not.toContain('Made here');

  // A second store plays the restarted page: it shares nothing with the first one but what lies in
  // localStorage.
  const next = createBoardStore('football');
  next.setUserId(USER);
  await loadUserBoards(next, USER, () => true);
  expect(names(next.state.get().boards)).toEqual([...names(factory), 'From elsewhere', 'Made here']);
  expect([next.isDirty(), inAccount()]).toEqual([false, names(next.state.get().boards)]);
});

test('boards that are stored do not wait for the defaults of the platform', async () => {
  accountHolds([...factory, own('Mine')], 5);
  // This promise never settles, so the load would hang here if it waited for the defaults although
  // a row was found.
  askedDefaults.mockReturnValue(new Promise(() => {}));
  const store = createBoardStore('football');
  await loadUserBoards(store, USER, () => true);
  expect(names(store.state.get().boards)).toContain('Mine');
});

test("boards of another user on this device never get into the user's account", async () => {
  persistPanelsLocal([...factory, own('Of the other')], 'football', { userId: 'u2' });
  accountHolds([...factory, own('Mine')], 5);
  // No `setUserId` here: `loadUserBoards` has to notice by itself that the stored copy belongs to
  // u2.
  const store = createBoardStore('football');
  await loadUserBoards(store, USER, () => true);
  expect(names(store.state.get().boards)).toContain('Mine');
  expect(inAccount()).not.toContain('Of the other');
});

test("an edit of them before the account was read does not make them the user's", async () => {
  persistPanelsLocal([...factory, own('Of the other')], 'football', { userId: 'u2' });
  accountHolds([...factory, own('Mine')], 5);
  const store = createBoardStore('football');
  // The owner u2 is not u1, so the store swaps the boards for the factory's before the edit. The
  // edit then saves those under u1, and only the hidden first board is laid over the account's
  // list.
  store.setUserId(USER);
  store.operations.updateBoards((boards) => boards.with(0, { ...boards[0]!, hidden: true }));
  await loadUserBoards(store, USER, () => true);
  expect(inAccount()).toEqual([...names(factory), 'Mine']);
  expect(store.state.get().boards[0]?.hidden).toBe(true);
});

test('boards that another computer changes while they are open here are taken in, and never overwritten', async () => {
  accountHolds([...factory, own('Mine')], 5);
  const store = createBoardStore('football');
  await loadUserBoards(store, USER, () => true);
  const { updateBoards } = store.operations;
  // A board has to be replaced by a new object to count as edited, because the lists and their
  // boards are compared by identity.
  const hide = (at: number) => updateBoards((boards) => boards.with(at, { ...boards[at]!, hidden: true }));

  accountHolds([...factory, own('Renamed there')], 10);
  await takePulledBoards(store, USER, () => true);
  // Nothing was edited here since the load, so the newer row (10 after 5) simply becomes the list,
  // and the store has nothing to send.
  expect([names(store.state.get().boards).at(-1), store.isDirty()]).toEqual(['Renamed there', false]);

  accountHolds([...factory, own('Again')], 15);
  // Now both sides have changed: the row was renamed at 15 and board 0 gets hidden here. The save
  // has to take in the row before it writes, or 'Again' would be lost.
  hide(0);
  await persistBoards(store, { silent: true, userId: USER });
  expect([inAccount().at(-1), store.state.get().boards[0]?.hidden]).toEqual(['Again', true]);

  // The account's answer to that save is no news: undo still works.
  hide(1);
  await persistBoards(store, { silent: true, userId: USER });
  await takePulledBoards(store, USER, () => true);
  // Taking in 'Again' dropped the step of `hide(0)`, so one step is left, that of `hide(1)`. Had
  // the last pull put the list in place once more, there would be none.
  expect(store.state.get().history.undo).toHaveLength(1);
});

test('boards that came from the account are not written back at the next opening', async () => {
  accountHolds([...factory, own('Mine')], 2000);
  // The first opening finds an empty device and stores a copy with the row's time. The second
  // finds that copy, and the equal times show that it is no edit.
  for (let opening = 0; opening < 2; opening += 1) {
    const store = createBoardStore('football');
    expect(await loadUserBoards(store, USER, () => true)).toBe(true);
    expect([names(store.state.get().boards).at(-1), store.isDirty()]).toEqual(['Mine', false]);
  }
  expect(data.requests).toEqual([]);
});

test('what is edited during a save is saved by the next one', async () => {
  const store = createBoardStore('football');
  const { updateBoards } = store.operations;
  updateBoards((boards) => [...boards, own('First')]);
  let write = () => {};
  // The fake holds the write back until `write` is called, so the edit below falls between the
  // start and the end of the save.
  data.faults.beforeWrite = new Promise<void>((resolve) => {
    write = resolve;
  });
  const saving = persistBoards(store, { silent: true, userId: USER });
  // Once the request is there, the save has already picked its list; an edit made sooner might
  // still have gone along with it.
  await vi.waitFor(() => expect(data.requests).toHaveLength(1));
  updateBoards((boards) => boards.map((board) => (board.id === 'own' ? own('Second') : board)));
  write();
  await saving;
  // `wasStored` was told the list with 'First', which is no longer the one on screen, so the store
  // still counts as edited.
  expect(store.isDirty()).toBe(true);
  await persistBoards(store, { silent: true, userId: USER });
  expect([store.isDirty(), inAccount().at(-1)]).toEqual([false, 'Second']);
});

test('boards that are opened and not edited are written nowhere', async () => {
  const store = createBoardStore('football');
  await persistBoards(store, { silent: true, userId: USER });
  expect(data.requests).toEqual([]);
});

const [a, b, c, d] = ['a', 'b', 'c', 'd'].map((id) => boardOf([], { id, name: id })) as [
  TagPanel,
  TagPanel,
  TagPanel,
  TagPanel,
];
const edited = { ...b, name: 'Edited' };

// After the name come the boards as opened here, as they are here now, as the account has them,
// and the expected join. In the first case b was edited here and c is new there, which gives a,
// edited, c. In the last one the copy of b has a new identity but the same content, so their edit
// wins.
test.each([
  ['an edited board', [a, b], [a, edited], [a, b, c], [a, edited, c]],
  ['a new board', [a], [a, c], [a, b], [a, b, c]],
  ['a deleted board', [a, b], [a], [a, b, c], [a, c]],
  ['an edited board that was deleted there', [a, b], [a, edited], [a], [a, edited]],
  ['an order of its own, with what is new there', [a, b, c], [c, a, b], [a, b, d, c], [d, c, a, b]],
  ['their order, where it was not changed here', [a, b, c], [a, b, c], [c, a, b], [c, a, b]],
  ['a copy, behind its board', [a, b], [a, d, b], [a, b, c], [a, d, b, c]],
  ['no board that was only read anew', [a, b], [a, { ...b }], [a, edited], [a, edited]],
])('over the boards of the account lies only %s', (_, opened, mine, theirs, result) => {
  const merged = layEditsOver(theirs, opened, mine);
  expect(merged).toHaveLength(result.length);
  // Compared by identity, since an equal copy would pass `toEqual`. The length is checked first
  // because `every` would not notice boards missing at the end.
  expect(merged.every((board, index) => board === result[index])).toBe(true);
});
