/*
 * Checks the undo history as pure functions: a step is recorded, undone and redone against small
 * event lists, and the lists and histories that come back are compared. The cases also cover lists
 * that changed between a step and its undoing, and the order of events at the same moment.
 */
import { expect, test } from 'vitest';
import type { MatchEvent } from '../../core/data/records';
import {
  completed,
  EMPTY_HISTORY,
  forgotten,
  type HistoryStep,
  recorded,
  redone,
  undone,
} from './eventHistory';
import { withChanges } from './eventList';

const tag = (id: string, timestamp: number, more: Partial<MatchEvent> = {}): MatchEvent => ({
  id,
  type: 'shot',
  timestamp,
  playerId: '',
  teamId: 'home',
  ...more,
});
const [a, b, c] = [tag('a', 1), tag('b', 2), tag('c', 3)];
const edited = { ...b, notes: 'edited' };

/**
 * Each row is checked in both directions. In the last one a moves from 1 to 5 and meets the new d
 * there; both land behind c, in the order of the step.
 */
const steps: { name: string; step: HistoryStep; before: MatchEvent[]; after: MatchEvent[] }[] = [
  { name: 'an added event', step: [{ before: null, after: b }], before: [a, c], after: [a, b, c] },
  { name: 'a removed event', step: [{ before: b, after: null }], before: [a, b, c], after: [a, c] },
  { name: 'an edited event', step: [{ before: b, after: edited }], before: [a, b, c], after: [a, edited, c] },
  {
    name: 'an event moved in time',
    step: [{ before: b, after: tag('b', 9) }],
    before: [a, b, c],
    after: [a, c, tag('b', 9)],
  },
  {
    name: 'many changes of one press',
    step: [
      { before: a, after: tag('a', 5) },
      { before: b, after: null },
      { before: null, after: tag('d', 5) },
    ],
    before: [a, b, c],
    after: [c, tag('a', 5), tag('d', 5)],
  },
];

test.each(steps)('undo and redo of $name', ({ step, before, after }) => {
  const back = undone(after, recorded(EMPTY_HISTORY, step));
  expect(back.events).toEqual(before);
  const forth = redone(back.events, back.history);
  expect(forth.events).toEqual(after);
  // The second undo uses the history that redo gave back, which proves that redo records a step
  // that can be undone again.
  expect(undone(forth.events, forth.history).events).toEqual(before);
});

test('undoing an edit keeps what others did to the event, and to the list, since then', () => {
  const history = recorded(EMPTY_HISTORY, [{ before: b, after: edited }]);
  const now = [a, { ...edited, teamId: 'away' as const }, c, tag('d', 4)];
  // Only the notes were edited, so only they go back, to undefined as b had none. The team set
  // since then and the added d stay.
  expect(undone(now, history).events).toEqual([
    a,
    { ...b, notes: undefined, teamId: 'away' },
    c,
    tag('d', 4),
  ]);
});

test('an answer to the question about an event goes back with the event', () => {
  const added = recorded(recorded(EMPTY_HISTORY, [{ before: null, after: b }]), [{ before: null, after: c }]);
  // The answer goes into the step that added b, although the step for c is newer. So the first
  // undo takes c, the second takes b with its answer, and redo brings b back answered.
  const back = undone([a, edited, c], completed(added, edited));
  expect(back.events).toEqual([a, edited]);
  const further = undone(back.events, back.history);
  expect(further.events).toEqual([a]);
  expect(redone(further.events, further.history).events).toEqual([a, edited]);
});

test('an event that was taken away by Cancel comes back with no step', () => {
  const added = recorded(recorded(EMPTY_HISTORY, [{ before: null, after: a }]), [{ before: null, after: b }]);
  // Forgetting b empties its step, which is dropped, so a single press already reaches a.
  expect(undone([a], forgotten(added, 'b')).events).toEqual([]);
});

test('a step whose event was deleted elsewhere is passed over', () => {
  const history = recorded(recorded(EMPTY_HISTORY, [{ before: null, after: a }]), [
    { before: b, after: edited },
  ]);
  // The edit of b finds no event and changes nothing, so the same press goes on to the step that
  // added a. Both steps leave the undo list.
  expect(undone([a, c], history)).toMatchObject({ events: [c], history: { undo: [] } });
});

test('the last twelve changes can be undone', () => {
  let events: MatchEvent[] = [];
  let history = EMPTY_HISTORY;
  for (let time = 0; time < 20; time += 1) {
    const step = [{ before: null, after: tag(`e${time}`, time) }];
    events = withChanges(events, step);
    history = recorded(history, step);
  }
  for (let press = 0; press < 20; press += 1) ({ events, history } = undone(events, history));
  // Of 20 tags the first 8 have fallen out of the history. Twelve presses take back the rest, and
  // the last eight change nothing.
  expect(events).toHaveLength(8);
  expect(undone(events, history).changes).toEqual([]);
});

test('of two events at one moment the later tag stands later', () => {
  const twin = tag('twin', 2);
  expect(withChanges([a, b, c], [{ before: null, after: twin }])).toEqual([a, b, twin, c]);
  // An edit that keeps its time is replaced in place; sorted in anew, it would land behind its
  // twin.
  expect(withChanges([a, b, twin, c], [{ before: b, after: edited }])).toEqual([a, edited, twin, c]);
});
