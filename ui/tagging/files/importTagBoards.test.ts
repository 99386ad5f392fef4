import { beforeEach, expect, test, vi } from 'vitest';
import { createDefaultPanelsForSport } from '../../model/coreBoards';
import { migrateTagPanels } from '../../model/migration';
import type { TagPanel } from '../../model/tagPanel';
import { duplicateBoard } from '../boardEdits/editBoards';
import { addMainTag, updateButton } from '../boardEdits/editButtons';
import { boardOf } from '../press/testPresses';
import { importSelectionIndex, importTagBoards } from './importTagBoards';

// Node.js has none. The browser knows addresses for no colours, but what follows "var(" it can't tell.
beforeEach(() => {
  vi.stubGlobal('CSS', {
    supports: (_: string, value: string) => /^(#[\da-f]{6}|transparent|red|hsl\(.*|.*var\(.*)$/i.test(value),
  });
});

const existing = migrateTagPanels([], 'football');
const read = (raw: unknown, boards: TagPanel[] = existing, sport = 'football') => {
  const result = importTagBoards({ raw: JSON.parse(JSON.stringify(raw)), sport, existing: boards });
  if (!result.ok) throw new Error(result.error);
  return result;
};
const only = (raw: unknown) => read(raw, []).panels[0]!;
const names = (boards: readonly TagPanel[]) => boards.map(({ name }) => name);

test.each(['football', 'handball'])('an own file of %s boards comes back as it was', (sport) => {
  let boards = migrateTagPanels([], sport as 'football');
  boards = duplicateBoard(boards, boards[1]!.id);
  boards = boards.map((board) => ({ ...board, sport: sport as 'football' }));
  boards[0] = updateButton(addMainTag(boards[0]!, 'new'), 'new', { preDuration: 7, clickCount: 5 });
  const { panels, mode, importedCount } = read(boards, boards, sport);
  const stored = (list: TagPanel[]) =>
    JSON.parse(JSON.stringify(list), (key, value) => {
      if (key === 'clickCount') return 0;
      // A switch that is off is stored or left out.
      return value === false ? undefined : value;
    });
  expect([mode, importedCount]).toEqual(['replace', boards.length]);
  expect(stored(panels)).toEqual(stored(migrateTagPanels(boards, sport as 'football')));
});

test.each([
  ['a list under another name', { panels: [], boards: [{ id: 'a', name: 'A' }] }, ['A']],
  [
    'boards among other things',
    [{ id: 'a', name: 'A' }, 5, { data: [{ buttons: [] }] }],
    ['A', 'Imported Panel'],
  ],
  [
    'a collection for both sports',
    {
      tagPanelsBySport: {
        football: [{ id: 'a', name: 'A' }],
        handball: [{ name: 'B', kind: 'x', sport: 'handball' }],
      },
    },
    ['A'],
  ],
])('boards are found in %s', (_, raw, found) => {
  const { panels, importedCount } = read(raw, []);
  expect(names(panels)).toEqual(expect.arrayContaining(found));
  expect(importedCount).toBe(found.length);
});

test.each([
  [5, 'empty'],
  [{ panels: 'none' }, 'empty'],
  [[{ name: 'H', kind: 'custom', sport: 'handball' }], 'foreign_sport'],
])('%j gives no boards: %s', (raw, error) =>
  expect(importTagBoards({ raw, sport: 'football', existing })).toMatchObject({ ok: false, error }),
);

test('a single board takes the place of its namesake, and missing factory boards come back', () => {
  const own = boardOf([], { id: 'x', name: 'Press' });
  const without = [...existing.slice(1), own];
  const { panels, mode } = read(
    { id: 'y', name: 'Press', buttons: [{ label: 'Long Ball', clickCount: 12 }] },
    without,
  );
  expect([mode, ...names(panels)]).toEqual(['merge', 'Individual', 'Scouting', 'Press', 'Game Phases']);
  expect(panels[2]!.buttons[0]).toMatchObject({
    label: 'Long Ball',
    type: 'category',
    mode: 'manual',
    eventType: 'long-ball',
    preDuration: 3,
    clickCount: 0,
    color: undefined,
  });
  expect(importSelectionIndex(panels, without)).toBe(2);
});

test.each([
  ['its namesake', { id: 'theirs', name: 'Press' }, ['Press x']],
  ['itself, whatever its name', { id: 'x', name: 'High press' }, ['High press x']],
  ['no factory board', { id: 'theirs', name: 'Scouting' }, ['Press x', 'Scouting (2) theirs']],
])('a single board replaces %s, and tags keep their board', (_, board, own) => {
  const boards = [...existing, boardOf([], { id: 'x', name: 'Press' })];
  const { panels } = read({ ...board, buttons: [] }, boards);
  expect(panels.slice(0, 3)).toEqual(existing);
  expect(panels.slice(3).map(({ id, name }) => `${name} ${id}`)).toEqual(own);
  expect(names(read({ ...board, buttons: [] }, panels).panels)).toEqual(names(panels));
});

test('what a single board says of its clips also holds when it is read again', () => {
  const { panels } = read({ name: 'Press', buttons: [{ label: 'Long Ball', preDuration: 20 }] });
  const board = migrateTagPanels(panels, 'football').find(({ name }) => name === 'Press');
  expect(board?.buttons[0]?.preDuration).toBe(20);
});

test('no button of the file gets the id of a button on another board', () => {
  const [phases] = createDefaultPanelsForSport('football');
  const { panels } = read({ ...phases, id: 'copy', name: 'Copy' });
  const ids = panels.flatMap(({ buttons }) => buttons.map(({ id }) => id));
  expect(new Set(ids).size).toBe(ids.length);
  expect(panels[0]).toBe(existing[0]);
});

test('a foreign file can neither break the screen nor call home', () => {
  const address = 'url(https://example.org/x.png)';
  const board = only({
    name: 'X',
    canvasWidth: 1e9,
    canvasHeight: -5,
    bgColor: address,
    groups: [{ color: address }, { color: 'hsl(210, 90%, 56%)' }, 5],
    buttons: [
      null,
      { color: address, imageUrl: 'https://example.org/x.png', fontSize: 5000, width: 1e9, x: -1e9 },
      { color: `var(--none, ${address})`, textColor: `color-mix(in srgb, red, var(--none, ${address}))` },
    ],
  });
  expect(board).toMatchObject({ canvasWidth: 2400, canvasHeight: 120, layout: 'free', bgColor: undefined });
  expect(board.groups.map(({ color }) => color)).toEqual(['#64748b', 'hsl(210, 90%, 56%)']);
  expect(board.buttons).toMatchObject([
    { color: undefined, imageUrl: undefined, fontSize: 48, width: 2400, x: 0 },
    { color: undefined, textColor: undefined },
  ]);
});

test.each([
  [{ id: 'panel-phases', name: 'Old', kind: 'phases' }, /^panel-old-\w{5}$/, 'custom'],
  [{ id: 'a', name: 'Teams Stats' }, /^a$/, 'custom'],
  [{ name: 'My scouting', kind: '?' }, /^panel-my-scouting-\w{5}$/, 'individual'],
])('identity of %j', (raw, id, kind) => {
  const board = only(raw);
  expect(board.id).toMatch(id);
  expect(board.kind).toBe(kind);
});
