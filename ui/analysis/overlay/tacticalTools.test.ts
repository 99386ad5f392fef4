/*
 * Runs pointer input through the drawing steps without rendering a canvas, and checks how tactical
 * lines, links and zones attach to players. A case builds a state with `having`, sends presses,
 * moves and releases through `play`, and looks at the last element, the notices or the effects.
 * The state out of one run can go into the next, so that a line is drawn, selected and then
 * dragged. Where players run, `placeElements` tells where things are seen at a given time, which
 * can differ from their stored coordinates.
 */
import { expect, test } from 'vitest';
import type { DrawingElement, Point } from '../../drawing/drawingElement';
import { placeElements } from '../../drawing/follow/placeElements';
import { syncTacticalLinks } from '../../drawing/tactical/syncTacticalLinks';
import { defaultToolStyle } from '../../drawing/toolStyles';
import { type CanvasState, EMPTY_CANVAS, select } from './canvasState';
import { duplicateSelection } from './commands';
import { NOTICES } from './notices';
import { newReveals } from './painting/reveal';
import { visibleAt } from './painting/visibleAt';
import {
  type CanvasEffect,
  type CanvasMoment,
  type PointerInput,
  placePlayer,
  pointerStep,
} from './pointerStep';

const START = 10;
const p = (x: number, y = 500): Point => ({ x, y });
const press = (at: Point): PointerInput => ({ do: 'press', at });
const move = (at: Point): PointerInput => ({ do: 'move', at });
/**
 * The release carries no point, so a drag ends where its last move was.
 */
const drag = (from: Point, to: Point) => [press(from), move(to), { do: 'release' } as const];

/** What these inputs do with a tool, one after the other; lines follow their players as on the canvas. */
function play(state: CanvasState, tool: string, inputs: PointerInput[], time = START) {
  const effects: CanvasEffect[] = [];
  let now = state;
  for (const input of inputs) {
    // Built anew for each input, because what is visible depends on the elements that the input
    // before has left.
    const moment: CanvasMoment = {
      tool,
      time,
      nowMs: 1000,
      isDesktop: true,
      lang: 'ar',
      canvasPerScreenPx: 1,
      ink: { ...defaultToolStyle(tool), revealPauseSec: 1.8 },
      visible: visibleAt(now.elements, time, newReveals(1.8), 0, true),
      capturePlayer: () => null,
      findFeet: () => null,
    };
    const step = pointerStep(now, input, moment);
    effects.push(...step.effects);
    // Ties are synced after every step, so the next input already meets lines that sit on their
    // players. The list goes back in as the state of the next round.
    now = { ...step.state, elements: syncTacticalLinks(step.state.elements) };
  }
  const notices = effects.flatMap((effect) => (effect.do === 'say' ? [effect.notice] : []));
  return { state: now, last: now.elements.at(-1)!, notices, effects };
}

const player = (id: string, x: number, change: Partial<DrawingElement> = {}): DrawingElement => ({
  id,
  tool: 'tac-player',
  x,
  y: 500,
  startTime: START,
  endTime: START + 0.04,
  tactical: { kind: 'player' },
  ...change,
});
const having = (...elements: DrawingElement[]): CanvasState => ({ ...EMPTY_CANVAS, isReady: true, elements });
const TWO = having(player('a', 500), player('b', 900));

test('a player stands on the canvas once the user has said who he is', () => {
  // The player waits outside the elements until `placePlayer` names him. He then stands at 300,
  // where the press was, not at 320, where the drag ended.
  const { state } = play(having(), 'tac-player', drag(p(300), p(320)));
  expect(state.elements).toEqual([]);
  const omar = { playerId: 'omar', number: 7, name: 'Omar', teamId: 'home', color: '#ffffff' } as const;
  const named = placePlayer(state, omar, () => null);
  expect(named.live).toBeNull();
  expect(named.elements).toMatchObject([
    { x: 300, y: 500, radius: 30, color: '#ffffff', tactical: { kind: 'player', number: 7, name: 'Omar' } },
  ]);
});

test('a pass goes from player to player, and says where it has to begin', () => {
  // Both ends are a little off, by 10 and by 20, and are pulled onto the players at 500 and 900.
  const { last } = play(TWO, 'tac-pass', drag(p(510), p(880)));
  expect(last).toMatchObject({
    x: 500,
    endX: 900,
    tactical: { startId: 'a', endId: 'b', showDistance: true },
  });
  // The press at 100 is 400 away from the nearest player. Below, a drag of one pixel counts as a
  // click: the two players stay the only elements, and a notice is given.
  expect(play(TWO, 'tac-pass', drag(p(100), p(200))).notices).toEqual([NOTICES.notFromPlayer]);
  const click = play(TWO, 'tac-move', drag(p(500), p(501)));
  expect([click.state.elements.length, click.notices]).toEqual([2, [NOTICES.notDraggedFromPlayer]]);
});

test.each([
  [560, true],
  [570, undefined],
])('a run of a player with the ball at %i: %s', (x, withBall) => {
  // The ball is 60 or 70 away from the player at 500, so the limit for running with it lies
  // between these. It comes first in the list, yet the run has to start from the player.
  const ball = player('ball', x, { tool: 'tac-ball' });
  const { last } = play(having(ball, player('a', 500)), 'tac-move', drag(p(490), p(900)));
  expect(last.tactical).toMatchObject({ startId: 'a' });
  expect(last.tactical!.withBall).toBe(withBall);
});

test('a line takes the players that are clicked, each once, and needs two', () => {
  // The second press on the same player adds nothing, so `finish` finds one player and refuses.
  const one = play(TWO, 'tac-defline', [press(p(505)), press(p(505)), { do: 'finish' }]);
  expect(one.notices).toEqual([NOTICES.fewTacticalPlayers]);
  // Goes on from the refused state, where the first player is still in the chain. The press at 890
  // takes the player at 900, and the one at 1200 hits nobody: it stays a free point, with null at
  // its place in `nodeIds`, which runs parallel to `points`.
  const { last, state } = play(one.state, 'tac-defline', [press(p(890)), press(p(1200)), { do: 'finish' }]);
  expect(last).toMatchObject({
    points: [p(500), p(900), p(1200)],
    tactical: { nodeIds: ['a', 'b', null], label: 'خط الدفاع' },
  });
  expect(state.selectedIds).toEqual([last.id]);
});

test('a zone is named after its third corner', () => {
  const corners = [p(0, 0), p(100, 0), p(100, 100)].map(press);
  const { effects, last } = play(having(), 'tac-zone', [...corners, { do: 'finish' }]);
  expect(effects).toContainEqual({ do: 'askName', id: last.id });
  expect(last).toMatchObject({ filled: true, points: { length: 3 }, tactical: { label: 'المنطقة 14' } });
});

test('a line can be dragged off its player, and onto another', () => {
  const pass = play(TWO, 'tac-pass', drag(p(500), p(900)));
  const chosen = select(pass.state, [pass.last.id]);
  // The end is dropped 200 above the row of players, so `endId` goes while the start keeps its
  // tie.
  const off = play(chosen, 'select', drag(p(900), p(700, 300)));
  expect(off.last).toMatchObject({ x: 500, endX: 700, endY: 300 });
  expect(off.last.tactical).toEqual({ kind: 'pass-lane', showDistance: true, startId: 'a' });
  const back = play(select(off.state, [off.last.id]), 'select', drag(p(700, 300), p(880)));
  expect(back.last).toMatchObject({ endX: 900, endY: 500, tactical: { startId: 'a', endId: 'b' } });
});

/** Runs 200 pixels to the right in two seconds. */
const runner = (id: string, x: number) => {
  // At 100 pixels a second, a runner from 500 is at 600 after one second and at 700 after two,
  // where his track ends.
  const points = [0, 2].map((t) => ({ t: START + t, x: x + 100 * t, y: 500 }));
  const track = { startT: START, endT: START + 2, points };
  return player(id, x, { follow: { center: { seed: points[0]!, track } } });
};

test('lines are drawn where players are seen who have run on, and show as long as these are followed', () => {
  const running = having(runner('a', 500), runner('b', 900));
  // The drag aims at 610 and 990 because at START + 1 the runners are seen at 600 and 1000, not at
  // their stored 500 and 900.
  const { state, last } = play(running, 'tac-pass', drag(p(610), p(990)), START + 1);
  expect(last.tactical).toMatchObject({ startId: 'a', endId: 'b' });
  const seen = (time: number) => placeElements(state.elements, time).at(-1);
  expect([seen(START + 1), seen(START + 2)]).toMatchObject([
    { x: 600, endX: 1000 },
    { x: 700, endX: 1100 },
  ]);
  // The line begins at START + 1, when it was drawn, and is gone at 2.5 because the tracks end at
  // START + 2. `includes` compares by identity, so `visibleAt` has to hand back the element
  // itself.
  const isVisible = (time: number) => visibleAt(state.elements, time, newReveals(1.8), 0).includes(last);
  expect([0.5, 1, 1.9, 2.5].map((t) => isVisible(START + t))).toEqual([false, true, true, false]);

  // The end is grabbed where it is seen, at 1000. Dropping it must not shift the other end, which
  // is still seen at 600 on its runner.
  const dropped = play(select(state, [last.id]), 'select', drag(p(1000), p(1100, 200)), START + 1);
  expect(placeElements(dropped.state.elements, START + 1).at(-1)).toMatchObject({
    x: 600,
    endX: 1100,
    endY: 200,
  });
});

test('players of another moment hold no line', () => {
  const other = having(player('earlier', 500, { startTime: 3 }));
  expect(play(other, 'tac-move', drag(p(510), p(900))).last.tactical).toEqual({ kind: 'movement' });

  const lost = runner('lost', 500);
  // At the very moment he is lost he can still hold a line; two seconds later the same drag starts
  // from a free point.
  lost.follow!.center!.track!.lostAt = START + 2;
  const tieAt = (time: number) =>
    play(having(lost), 'tac-move', drag(p(700), p(900)), time).last.tactical!.startId;
  expect([START + 2, START + 4].map(tieAt)).toEqual(['lost', undefined]);
});

test('who was lost out of a link is dragged back to his place alone', () => {
  const columns = [100, 500, 900];
  const anchors = columns.map((x, i) => {
    // The middle player is lost at START + 2, the outer ones at START + 9, so at START + 3 he
    // alone has no track left.
    const endT = START + (i === 1 ? 2 : 9);
    const points = [START, endT].map((t) => ({ ...p(x), t }));
    return [`node-${i}`, { seed: points[0]!, track: { startT: START, endT, points, lostAt: endT } }] as const;
  });
  const follow = Object.fromEntries(anchors);
  const link = player('link', 0, { tool: 'connect-nodes', points: columns.map((x) => p(x)), follow });
  // Grabbed 40 beside his place, he moves by the length of the drag: from 500 to 600, not to 640.
  const { last } = play(having(link), 'select', drag(p(540), p(640)), START + 3);
  const seen = (time: number) => placeElements([last], time)[0]!.points!.map(({ x }) => x);
  expect([seen(START), seen(START + 3)]).toEqual([columns, [100, 600, 900]]);
  // Identity shows that the anchor of a neighbour was not even rebuilt.
  expect(last.follow!['node-2']).toBe(follow['node-2']);
});

test('copies are tied to copies', () => {
  const { state, last } = play(TWO, 'tac-pass', drag(p(500), p(900)));
  // The pass is copied with its first player but without the second. Its copy is tied to the
  // copied player, and its other end becomes free instead of holding on to the original.
  const copied = duplicateSelection(select(state, ['a', last.id]), 5000).elements;
  expect(copied.slice(3)).toMatchObject([{ x: 528 }, { x: 528, endX: 928 }]);
  expect(copied[4]!.tactical).toEqual({ kind: 'pass-lane', showDistance: true, startId: copied[3]!.id });
  // The same array comes back when no tie needs a change, so the copies are already in order.
  expect(syncTacticalLinks(copied)).toBe(copied);
});

test('one more player joins a link', () => {
  const link = { ...runner('link', 0), tool: 'connect-nodes', points: [p(100), p(200)] };
  const growing = { ...having(link), picking: { for: 'player', linkId: 'link' } as const };
  const { state, last, notices } = play(growing, 'select', [press(p(300))]);
  // Anchors count from zero, so the third point is `node-2`, and its seed carries the time of the
  // press.
  expect(last).toMatchObject({ points: { length: 3 }, follow: { 'node-2': { seed: { t: START, x: 300 } } } });
  expect([state.picking, notices]).toEqual([null, [NOTICES.playerAddedAtStart]]);
  expect(play(growing, 'select', [press(p(300))], START + 1).notices).toEqual([NOTICES.playerAdded]);
  // A secondary press ends the picking and leaves the link as it was.
  const left = play(growing, 'select', [{ ...press(p(300)), isSecondary: true } as PointerInput]).state;
  expect([left.elements, left.picking]).toEqual([growing.elements, null]);
});
