// @vitest-environment happy-dom
import 'fake-indexeddb/auto';
import { afterEach, expect, test } from 'vitest';
import { restoreStoredCopies } from '../../core/page/storedCopies';
import { wait } from '../../core/wait';
import type { DrawingElement, TacticalInfo } from '../drawingElement';
import { lineGapFlags } from '../render/tactical/tacticalChain';
import { playerLabel } from '../render/tactical/tokens';
import { BUILTIN_TACTICAL_TEMPLATES } from './builtInTemplates';
import { nearestTacticalToken, resnapTacticalLines, snapTacticalElement } from './snapToTokens';
import { syncTacticalLinks } from './syncTacticalLinks';
import {
  createTacticalTemplate,
  instantiateTacticalTemplate,
  loadTacticalTemplates,
  saveTacticalTemplates,
} from './templates';
import { withoutTiedPlayers, withTiedPlayers } from './tiedPlayers';

const token = (id: string, x: number, y = 0): DrawingElement => ({
  id,
  tool: 'tac-player',
  x,
  y,
  tactical: { kind: 'player' },
});
const lane = (fields: Partial<DrawingElement>, ties: Partial<TacticalInfo> = {}): DrawingElement => ({
  id: 'lane',
  tool: 'tac-pass',
  x: 0,
  y: 0,
  endX: 300,
  endY: 0,
  ...fields,
  tactical: { kind: 'pass-lane', ...ties },
});
const chain = (xs: number[], nodeIds?: (string | null)[]): DrawingElement => ({
  id: 'chain',
  tool: 'tac-press',
  points: xs.map((x) => ({ x, y: 0 })),
  tactical: { kind: 'press-line', nodeIds },
});

test('a line takes hold of the nearest player within its reach', () => {
  const players = [token('a', 100), token('b', 156), token('c', 212)];
  const nearest = (x: number) => nearestTacticalToken(players, x, 0)?.id;
  // Of two that are equally near it is the one on top.
  expect([44, 43.99, 128, 183].map(nearest)).toEqual(['a', undefined, 'b', 'b']);
  expect(nearestTacticalToken(players, 150, 0, 56, new Set(['b']))?.id).toBe('a');
});

test('lines are tied to players where they are drawn', () => {
  const players = [token('a', 0), token('b', 300)];
  const snapped = (element: DrawingElement) => snapTacticalElement(element, [...players, element]);
  expect(snapped(lane({ x: 20, endX: 280 }, { endId: 'old' }))).toMatchObject({
    x: 0,
    endX: 300,
    tactical: { startId: 'a', endId: 'b' },
  });
  // Both ends near one player: the second one is free.
  expect(snapped(lane({ x: 10, endX: 30 })).tactical).toEqual({ kind: 'pass-lane', startId: 'a' });
  const run = snapped(lane({ tool: 'tac-move', x: 100, endX: 280 }, { startId: 'a' }));
  expect(run).toMatchObject({ x: 100, endX: 280, tactical: { kind: 'pass-lane' } });
  expect(run.tactical).not.toHaveProperty('startId');
  expect(snapped(chain([10, 20, 280]))).toMatchObject({
    points: [{ x: 0 }, { x: 20 }, { x: 300 }],
    tactical: { nodeIds: ['a', null, 'b'] },
  });

  const list = [...players, lane({ x: 20 }), chain([10, 310])];
  expect(resnapTacticalLines(list, ['a'])).toBe(list);
  expect(resnapTacticalLines(list, ['chain']).slice(2)).toMatchObject([
    { x: 20 },
    { points: [{ x: 0 }, {}] },
  ]);
});

test('lines go with the players to whom they are tied', () => {
  const bend = { bendX: 150, bendY: 40 };
  const moved = (element: DrawingElement, ...players: DrawingElement[]) =>
    syncTacticalLinks([element, ...players])[0]!;

  const between = moved(lane(bend, { startId: 'a', endId: 'b' }), token('a', 50, 9), token('b', 400));
  expect(between).toMatchObject({ x: 50, y: 9, endX: 400, endY: 0 });
  expect(between).not.toHaveProperty('bendX');
  expect(moved(lane(bend, { startId: 'a' }), token('a', 50, 9))).toMatchObject({
    x: 50,
    y: 9,
    endX: 350,
    endY: 9,
    bendX: 200,
    bendY: 49,
  });
  expect(moved(lane({}, { endId: 'b' }), token('b', 400))).toMatchObject({ x: 0, endX: 400 });
  expect(moved(chain([0, 100, 200], ['a', null, 'gone']), token('a', 7)).points).toEqual([
    ...[7, 100, 200].map((x) => ({ x, y: 0 })),
  ]);
});

test('the same list comes back when no line has moved', () => {
  const line = lane({ bendX: 1, bendY: 1 }, { startId: 'a', endId: 'b' });
  const at = (x: number) => [line, chain([0, 50], ['a', null]), token('a', x), token('b', 300)];
  const [still, dragged] = [at(0.005), at(30)];
  expect(syncTacticalLinks(still)).toBe(still);
  expect(syncTacticalLinks(dragged, { skipIds: new Set(['lane', 'chain']) })).toBe(dragged);
  const synced = syncTacticalLinks(dragged);
  expect(synced).not.toBe(dragged);
  expect(syncTacticalLinks(synced)).toBe(synced);
  const foreign = [{ ...chain([]), points: 'none', tactical: { nodeIds: 7 } }, token('a', 1)] as never;
  expect(syncTacticalLinks(foreign)).toBe(foreign);
});

test('who lets a line follow means the players to whom it is tied', () => {
  const seed = { x: 0, y: 0, t: 0 };
  const line = { ...chain([0, 9, 50], ['a', 'b', null]), follow: { 'node-2': { seed } } };
  const list = [{ ...token('a', 0), follow: { center: { seed } }, endTime: 1 }, token('b', 9), line];
  const whole = withTiedPlayers(line, list);
  expect(Object.keys(whole.follow!)).toEqual(['node-2', 'player:a']);

  const track = { startT: 0, endT: 3, points: [] };
  const follow = Object.fromEntries(Object.keys(whole.follow!).map((key) => [key, { seed, track }]));
  expect(withoutTiedPlayers(list, { ...whole, follow, endTime: 5 })).toEqual([
    { ...list[0], follow: { center: { seed, track } }, endTime: 3 },
    list[1],
    { ...line, follow: { 'node-2': { seed, track } }, endTime: 5 },
  ]);
});

afterEach(() => localStorage.clear());

test('a template brings players and lines back after a power cut, but no movement of another match', async () => {
  const follow = { center: { seed: { x: 1, y: 1, t: 0 } } };
  const drawn = [
    {
      ...token('a', 480, 540),
      follow,
      boundTrackId: 'a',
      offsetX: 5,
      startTime: 60,
      endTime: 64,
      radius: 30,
    },
    { id: 'ring', tool: 'circle', x: 1, y: 1 },
    lane({ x: 480, y: 540, endX: 960, endY: 270 }, { startId: 'a', endId: 'ring' }),
  ];
  const template = createTacticalTemplate(drawn, 1920, 1080, 'Trap');
  expect(saveTacticalTemplates([template])).toBe(true);
  // The power fails.
  await wait(50);
  localStorage.clear();
  await restoreStoredCopies();
  const [stored] = loadTacticalTemplates();
  expect(stored).toMatchObject({
    name: 'Trap',
    elements: [
      { x: 0.25, y: 0.5 },
      { endX: 0.5, endY: 0.25 },
    ],
  });

  // Those of an older version kept the movement.
  stored!.elements[0] = { ...stored!.elements[0]!, follow };
  const [player, pass] = instantiateTacticalTemplate(stored!, 1280, 720, { startTime: 3, endTime: 3.04 });
  expect(player).toMatchObject({ x: 320, y: 360, radius: 30, startTime: 3, endTime: 3.04 });
  for (const key of ['follow', 'boundTrackId', 'offsetX']) expect(player).not.toHaveProperty(key);
  expect(pass!.tactical).toEqual({ kind: 'pass-lane', startId: player!.id });
  expect(player!.id).not.toBe('a');

  const line = instantiateTacticalTemplate(BUILTIN_TACTICAL_TEMPLATES[0]!, 1280, 720);
  expect(line.map(({ tactical }) => tactical?.number)).toEqual([2, 5, 4, 3, undefined]);
  expect(line[4]!.tactical!.nodeIds).toEqual(line.slice(0, 4).map(({ id }) => id));
  expect(syncTacticalLinks(line)).toBe(line);
});

test.each([
  ['{}', 0],
  ['not JSON', 0],
  ['[null, {"name": "no elements"}, {"elements": [null, {"tool": "tac-ball"}]}]', 1],
])('foreign templates %s do no harm', (stored, count) => {
  localStorage.setItem('zv_tactical_templates_v1', stored);
  const templates = loadTacticalTemplates();
  expect(templates).toHaveLength(count);
  for (const template of templates) expect(instantiateTacticalTemplate(template, 10, 10)).toHaveLength(1);
});

test.each([
  [[], []],
  [[17], [false]],
  [[20], [true]],
  [
    [8, 9, 15],
    [false, false, true],
  ],
  [
    [18, 18, 18],
    [true, true, true],
  ],
])('gaps between %j metres', (metres, gaps) => expect(lineGapFlags(metres)).toEqual(gaps));

test.each([
  [{ number: 0 }, '0'],
  [{ number: 10, name: 'Omar El Mansour' }, '10 · Mansour'],
  [{ name: ' ' }, 'typed'],
])('a player %j is called %s', (tactical, label) =>
  expect(playerLabel({ ...token('a', 0), text: 'typed', tactical: { kind: 'player', ...tactical } })).toBe(
    label,
  ),
);
