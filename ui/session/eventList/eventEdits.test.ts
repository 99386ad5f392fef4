import { expect, test } from 'vitest';
import type { MatchEvent, Player } from '../../core/data/records';
import {
  type EditedEvent,
  eventEditsPatch,
  onSide,
  openedEvent,
  typedNotes,
  withReceiverNote,
} from './eventEdits';

const player = (id: string, number: number, name: string): Player => ({
  id,
  number,
  name,
  position: 'CM',
  teamId: 'home',
});
const omar = player('p9', 9, 'Omar');
const said = player('p10', 9, 'Omar  Said');
const ali = player('p7', 7, 'Ali');
const guest = player('p0', 0, 'Guest');
const players = [omar, said, ali, guest];

test.each([
  ['→ 9 Omar • @ (10,20) → (30,40)', ali, '→ 7 Ali • @ (10,20) → (30,40)'],
  ['→ 9 Omar • @ (10,20) → (30,40)', undefined, '@ (10,20) → (30,40)'],
  ['good press → lost ball', ali, 'good press → lost ball → 7 Ali'],
  ['good press → lost ball', undefined, 'good press → lost ball'],
  ['late → 9 Omar Said\nagain', omar, 'late → 9 Omar\nagain'],
  ['→ 9 Omarion ran', undefined, '→ 9 Omarion ran'],
  ['', omar, '→ 9 Omar'],
  ['→ 0 Guest • @ (10,20)', ali, '→ 7 Ali • @ (10,20)'],
  ['→ 7 Ali • @ (10,20)', guest, '→ Guest • @ (10,20)'],
])('notes "%s" with another receiver', (notes, receiver, expected) => {
  expect(withReceiverNote(notes, players, receiver)).toBe(expected);
});

const event: MatchEvent = {
  id: 'e',
  type: 'pass',
  eventLabel: 'Pass',
  timestamp: 100,
  playerId: 'p7',
  teamId: 'home',
  notes: '→ 9 Omar',
  receiverId: 'p9',
  subTags: [
    { category: 'Outcome', value: 'Successful' },
    { category: '__receiver', value: 'p9' },
  ],
};
const choice = { key: 'pass', eventType: 'pass', label: 'Pass' };

const saved = (change: Partial<EditedEvent>, current = event) => {
  const opened = openedEvent(event, 'pass');
  const edits = { opened, edited: { ...opened, ...change }, choice, board: undefined, players };
  const { type, eventLabel, ...patch } = eventEditsPatch(current, edits);
  return patch;
};

test('only what was changed in the editor is written', () => {
  expect(saved({})).toEqual({});
  expect(saved({ timestamp: 101 })).toEqual({ timestamp: 101 });
  expect(saved({ start: 108 })).toEqual({ startClip: 105, endClip: 108 });
  expect(saved({ notes: ' ' })).toEqual({ notes: undefined });
  expect(saved({ subTags: [] })).toEqual({ subTags: [{ category: '__receiver', value: 'p9' }] });
});

test('the place on the pitch and in the goal is not shown, and stays', () => {
  const shot: MatchEvent = {
    ...event,
    notes: '→ 9 Omar • @ (84,44) → (99,50)',
    subTags: [...event.subTags!, { category: 'Goal-X', value: '64' }, { category: 'Goal-Y', value: '48' }],
  };
  const opened = openedEvent(shot, 'pass');
  expect([opened.notes, opened.subTags]).toEqual([
    '→ 9 Omar',
    [{ category: 'Outcome', value: 'Successful' }],
  ]);
  const save = (change: Partial<EditedEvent>) =>
    eventEditsPatch(shot, { opened, edited: { ...opened, ...change }, choice, board: undefined, players });
  expect(save({ notes: 'late', subTags: [] })).toMatchObject({
    notes: 'late • @ (84,44) → (99,50)',
    subTags: [{ category: 'Goal-X' }, { category: 'Goal-Y' }, { category: '__receiver' }],
  });
  expect(save({ choiceKey: 'other', subTags: [] }).subTags).toEqual([
    { category: '__receiver', value: 'p9' },
  ]);
});

test('a new receiver goes into the newest notes and sub-tags', () => {
  const newer = { ...event, notes: 'fast → 9 Omar', subTags: [{ category: 'Zone', value: 'Left' }] };
  expect(saved({ receiverId: 'p7' }, newer)).toEqual({
    receiverId: 'p7',
    notes: 'fast → 7 Ali',
    subTags: [
      { category: 'Zone', value: 'Left' },
      { category: '__receiver', value: 'p7' },
    ],
  });
  expect(saved({ receiverId: '', subTags: [] }, newer)).toEqual({
    receiverId: undefined,
    notes: 'fast',
    subTags: undefined,
  });
});

test('an event that goes to the other team takes none of its old players along', () => {
  const opened = openedEvent(event, 'pass');
  const away = [player('a1', 1, 'Jon')];
  expect(onSide(opened, 'away', away)).toMatchObject({ playerId: 'a1', receiverId: '' });
  expect(onSide({ ...opened, playerId: '' }, 'away', away)).toMatchObject({ playerId: '' });
  expect(onSide(opened, 'away', [])).toMatchObject({ playerId: '' });
});

test.each<[string, Partial<MatchEvent>, Partial<EditedEvent>, Partial<MatchEvent>]>([
  ['that nobody cut stays around the event', {}, { timestamp: 60 }, {}],
  ['goes along', { startClip: 90, endClip: 120 }, { timestamp: 60 }, { startClip: 50, endClip: 80 }],
  [
    'never begins before its video',
    { startClip: 90, endClip: 120 },
    { timestamp: 5 },
    { startClip: 0, endClip: 25 },
  ],
  ['that was cut in the editor goes along', {}, { timestamp: 60, start: 80 }, { startClip: 40, endClip: 65 }],
])('the clip of an event that gets another time %s', (_, clip, change, expected) => {
  const own = { ...event, ...clip };
  const opened = openedEvent(own, 'pass');
  const edits = { opened, edited: { ...opened, ...change }, choice, board: undefined, players };
  const { startClip, endClip } = eventEditsPatch(own, edits);
  expect({ startClip, endClip }).toEqual({ startClip: undefined, endClip: undefined, ...expected });
});

const substitution = [
  { category: 'PlayerOff', value: 'p7' },
  { category: 'PlayerOn', value: 'p9' },
];
test.each<[Partial<MatchEvent>, string]>([
  [{ notes: 'Duration: 12s [auto] late' }, 'late'],
  [{ type: 'match-start', notes: 'Half started: 1st Half' }, ''],
  [{ type: 'stoppage', notes: "Law-Based · Throw-in @ 60' (30s)" }, ''],
  [{ type: 'substitution', notes: "OFF 7 Ali → ON 9 Omar @ 60' (Tactical)", subTags: substitution }, ''],
  [
    { type: 'substitution', notes: "OFF 7 Ali → ON 9 Omar @ 60' (Tactical) limps", subTags: substitution },
    'limps',
  ],
  // One of them has left the squad: only the notes still name him.
  [
    { type: 'substitution', notes: "OFF 8 Jon → ON 9 Omar @ 60' (Injury)", subTags: substitution.slice(1) },
    "OFF 8 Jon → ON 9 Omar @ 60' (Injury)",
  ],
])('of the notes of %j somebody typed "%s"', (noted, typed) => {
  expect(typedNotes({ type: 'pass', ...noted }, players)).toBe(typed);
});
