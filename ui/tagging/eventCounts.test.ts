import { expect, test } from 'vitest';
import type { ButtonCounters } from '../boards/buttonCounters';
import type { MatchEvent, SubTag } from '../core/data/records';
import type { TagPanel } from '../model/tagPanel';
import { createEventCounter, withoutButtonCount, withoutCounts } from './eventCounts';
import { boardOf } from './press/testPresses';

const board = boardOf([
  { id: 'shot', label: 'Shot', eventType: 'shot' },
  { id: 'pass', label: 'Pass', eventType: 'pass' },
  { id: 'long', label: 'Long pass', eventType: 'pass' },
  { id: 'home', label: 'Corners', eventType: 'corner', teamOverride: 'home' },
  { id: 'away', label: 'Corners', eventType: 'corner', teamOverride: 'away' },
  { id: 'wing', label: 'Left', mode: 'label', subCategory: 'Wing' },
  { id: 'good', label: 'Success', mode: 'label', subCategory: 'Outcome', labelTargets: ['shot'] },
  { id: 'fine', label: 'Success', mode: 'label', subCategory: 'Outcome', labelTargets: ['pass'] },
]);

let ids = 0;
function event(eventLabel: string, type: string, change: Partial<MatchEvent> = {}): MatchEvent {
  ids += 1;
  return {
    id: `e${ids}`,
    type,
    eventLabel,
    timestamp: ids,
    teamId: 'home',
    panelId: 'board',
    ...change,
  } as MatchEvent;
}
const tag = (category: string, value: string): SubTag => ({ category, value });

function counted(events: MatchEvent[], boards: TagPanel[] = [board], resets: ButtonCounters = {}) {
  const { counters, tagCount } = createEventCounter()(events, boards, resets);
  const counts = Object.entries(counters).filter(([, { clickCount }]) => clickCount !== 0);
  return { ...Object.fromEntries(counts.map(([id, { clickCount }]) => [id, clickCount])), tagCount };
}

test.each<[string, MatchEvent[], Record<string, number>]>([
  [
    'its own events, whoever tagged them',
    [event('Shot', 'shot'), event('Shot', 'shot')],
    { shot: 2, tagCount: 2 },
  ],
  ['those of its team', [event('Corners', 'corner', { teamId: 'away' })], { away: 1, tagCount: 1 }],
  ['after a new name those of its type', [event('Attempt', 'shot')], { shot: 1, tagCount: 1 }],
  ['not where two have the type', [event('Short pass', 'pass')], { tagCount: 0 }],
  [
    'none of live handball, which are counted by themselves',
    [event('Shot', 'hb-live-miss')],
    { tagCount: 0 },
  ],
  ['none of another board', [event('Shot', 'shot', { panelId: 'other' })], { tagCount: 0 }],
  [
    'as a label the events that carry it',
    [event('Long pass', 'pass', { subTags: [tag('Wing', 'Left')] })],
    { long: 1, wing: 1, tagCount: 1 },
  ],
  [
    'as a label of one button those of that button',
    [event('Pass', 'pass', { subTags: [tag('Outcome', 'Success')] })],
    { pass: 1, fine: 1, tagCount: 1 },
  ],
])('a button counts %s', (_, events, counts) => expect(counted(events)).toEqual(counts));

test('recorded seconds count for the button', () => {
  const clip = (id: string, mode: 'manual' | 'auto') => ({ id, label: id, mode, postDuration: 0 });
  const boards = [boardOf([clip('recorded', 'manual'), clip('fixed', 'auto')])];
  const events = [
    event('recorded', '', { startClip: 3, endClip: 15, notes: '@ (10,20)' }),
    event('fixed', '', { startClip: 3, endClip: 15, notes: 'Duration: 5s [auto]' }),
  ];
  const { counters } = createEventCounter()(events, boards, {});
  expect([counters.recorded?.totalDuration, counters.fixed?.totalDuration]).toEqual([12, 5]);
});

test('the numbers follow each change of the list as if all were counted anew', () => {
  const count = createEventCounter();
  const boards = [board];
  const resets = {};
  const shots = Array.from({ length: 20 }, () =>
    event('Shot', 'shot', { subTags: [tag('Outcome', 'Success')] }),
  );
  const lists = [
    shots,
    shots.slice(0, 8),
    [event('Pass', 'pass'), ...shots.slice(0, 4), event('Pass', 'pass'), ...shots.slice(4)],
    [],
    shots.map((shot, index) => (index === 7 ? { ...shot, subTags: [] } : shot)),
  ];
  for (const list of lists) {
    const { counters, tagCount } = count(list, boards, resets);
    const { tagCount: all, ...fresh } = counted(list) as Record<string, number>;
    expect(tagCount).toBe(all);
    for (const id of ['shot', 'pass', 'good']) expect(counters[id]?.clickCount ?? 0).toBe(fresh[id] ?? 0);
  }
});

test('a reset sets aside what was there: later events count, and deleting older ones takes nothing off', () => {
  const [old, older, pass, next] = [
    event('Shot', 'shot'),
    event('Shot', 'shot'),
    event('Pass', 'pass'),
    event('Shot', 'shot'),
  ];
  const resets = withoutButtonCount({}, 'shot', [old, older, pass], [board]);
  expect(counted([old, older, pass], [board], resets)).toEqual({ pass: 1, tagCount: 1 });
  expect(counted([old, pass, next], [board], resets)).toEqual({ shot: 1, pass: 1, tagCount: 2 });
  expect(counted([old, pass, next], [board], withoutCounts([old, pass]))).toEqual({ shot: 1, tagCount: 1 });
});
