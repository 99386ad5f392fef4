// @vitest-environment happy-dom

import { expect, test, vi } from 'vitest';
import { announce } from '../../core/page/windowEvents';
import {
  add,
  type Device,
  data,
  deleteElsewhere,
  failWrites,
  MATCH,
  mendWrites,
  openMatch,
  setUpTestMatch,
  stored,
  storeElsewhere,
  tag,
  USER,
  unreachable,
  wait,
} from '../testMatch';

setUpTestMatch();

/**
 * Announces a synchronisation and lets 10 ms pass. That is enough for a read without a delay.
 * Where a story makes `afterRead` last 500 ms, the pull comes back while the read is still under
 * way, and the steps that follow it rely on that.
 */
async function pull(device: Device) {
  await device.do(() => announce('zv-data-pulled'));
  await wait(10);
}

/**
 * The stories place their events around these three by time: a tag at 12 or 15 comes between A and
 * B, and `b` moved to 40 comes after C.
 */
const A: [string, null] = ['a', null];
const B: [string, null] = ['b', null];
const C: [string, null] = ['c', null];

interface Story {
  name: string;
  happens: (device: Device) => Promise<unknown>;
  /** Ids and notes, by time, on the screen and at last in the store. */
  events: [string, string | null][];
}

const stories: Story[] = [
  {
    name: 'tags, edits and deletions of another computer',
    async happens(device) {
      storeElsewhere(tag('new', 15));
      storeElsewhere(tag('b', 40, { notes: 'moved' }));
      deleteElsewhere('a');
      await pull(device);
    },
    events: [['new', null], C, ['b', 'moved']],
  },
  {
    name: 'work that is not sent yet wins, field by field',
    async happens(device) {
      // Writes fail from here on, so the tag, both edits and the removal are still unsent when the
      // rows of the other computer are read.
      failWrites(unreachable);
      await add(device, 'own', 12);
      await device.do((match) => match.updateEvent('a', { notes: 'own' }));
      await device.do((match) => match.updateEvent('b', { teamId: 'away' }));
      await device.do((match) => match.removeEvent('c'));
      for (const [id, time] of Object.entries({ a: 10, b: 20, c: 30 }))
        storeElsewhere(tag(id, time, { notes: 'theirs' }));
      await pull(device);
      // The two computers changed different fields of `b`: the team set here and the notes set
      // there must both survive. The table of the story holds notes only, so the team is checked
      // here.
      expect(device.match().events.find(({ id }) => id === 'b')).toMatchObject({ teamId: 'away' });
      mendWrites();
    },
    events: [
      ['a', 'own'],
      ['own', null],
      ['b', 'theirs'],
    ],
  },
  {
    name: 'what is tagged and confirmed while the rows are read stays',
    async happens(device) {
      storeElsewhere(tag('new', 15));
      // The rows are read at once but handed over 500 ms later. In between the tag, the edit and
      // the removal are done and confirmed, yet the late rows still lack `own` and hold the old
      // `b` and `c`. The work done since the reading began must be laid over them.
      data.faults.afterRead = new Promise((resolve) => setTimeout(resolve, 500));
      await pull(device);
      await add(device, 'own', 12);
      await device.do((match) => match.updateEvent('b', { notes: 'own' }));
      await device.do((match) => match.removeEvent('c'));
      await wait(1000);
    },
    events: [A, ['own', null], ['new', null], ['b', 'own']],
  },
  {
    name: 'a synchronisation during a load that had read before it',
    async happens(device) {
      data.faults.afterRead = new Promise((resolve) => setTimeout(resolve, 500));
      await device.do((match) => void match.reloadMatch());
      await wait(100);
      // The load has done its reading by now and cannot contain this tag. The pull finds no
      // finished load to build on, so it is only remembered, and `loaded` has to catch up with it.
      storeElsewhere(tag('new', 15));
      await pull(device);
      await wait(1000);
    },
    events: [A, ['new', null], B, C],
  },
  {
    name: 'two synchronisations in a hurry',
    async happens(device) {
      data.faults.afterRead = new Promise((resolve) => setTimeout(resolve, 500));
      storeElsewhere(tag('one', 11));
      await pull(device);
      // The first read is still waiting, so the second pull starts none of its own. It marks the
      // match as behind, and the loop in `catchUp` reads once more when the first read is through.
      storeElsewhere(tag('two', 12));
      await pull(device);
      await wait(1000);
    },
    events: [A, ['one', null], ['two', null], B, C],
  },
  {
    name: 'undo takes back the own step only, and skips one whose event is gone',
    async happens(device) {
      await device.do((match) => match.updateEvent('b', { teamId: 'away' }));
      await add(device, 'own', 12);
      await wait(100);
      storeElsewhere(tag('b', 20, { teamId: 'away', notes: 'theirs' }));
      storeElsewhere(tag('new', 15));
      deleteElsewhere('own');
      await pull(device);
      // The newest step is the adding of `own`, but that event was deleted elsewhere. One undo
      // therefore passes over it and takes back the team of `b`, which leaves no step, while the
      // notes from the other device stay.
      await device.do((match) => match.undo());
      expect(device.match().events.find(({ id }) => id === 'b')).toMatchObject({ teamId: 'home' });
      expect(device.match().canUndo).toBe(false);
    },
    events: [A, ['new', null], ['b', 'theirs'], C],
  },
  {
    name: 'rows that the account may not see now are not taken for deleted',
    async happens(device) {
      // Copied before the tables are emptied, because the rows are put back after the pull: the
      // end of the test compares the store as well as the screen.
      const rows = [...data.table('match_events')];
      data.table('matches').clear();
      data.table('match_events').clear();
      await pull(device);
      for (const [id, row] of rows) data.table('match_events').set(id, row);
    },
    events: [A, B, C],
  },
];

test.each(stories)('the open match takes in what was pulled: $name', async ({ happens, events }) => {
  const device = await openMatch();
  await wait(100);
  await happens(device);
  expect(device.match().loadingMatch).toBe(false);
  expect(device.shown()).toEqual(events);
  // Time for failed writes to be tried again and for late reads to arrive. Neither may change what
  // was already right on the screen, and the store must have reached the same state.
  await wait(20_000);
  expect(device.shown()).toEqual(events);
  expect(stored()).toEqual(events);
});

test('names and players follow; the loading screen never shows', async () => {
  const device = await openMatch();
  await wait(100);
  const match = data.table('matches').get(MATCH)!;
  data.table('matches').set(MATCH, { ...match, home_team_name: 'Greens' });
  data.table('players').set('p', {
    ...{ id: 'p', match_id: MATCH, user_id: USER },
    ...{ name: 'Omar', number: 9, team: 'home' },
  });
  // With the answer held back, the first check below falls into the middle of the read. A pull has
  // to refresh the match in place, without the state of a load.
  data.faults.afterRead = new Promise((resolve) => setTimeout(resolve, 500));
  await pull(device);
  expect(device.match().loadingMatch).toBe(false);
  await wait(1000);
  expect(device.match()).toMatchObject({
    match: { homeTeam: { name: 'Greens' } },
    homePlayers: [{ name: 'Omar' }],
  });
});

test('nothing is drawn anew for what is the same, nor is it read again', async () => {
  const device = await openMatch();
  await add(device, 'own', 12, '');
  await device.do((match) => match.updateEvent('own', { subTags: [{ category: 'Outcome', value: 'Goal' }] }));
  await wait(100);
  const before = device.match();
  // The own tag comes back with the backend's time, and with its order of keys.
  const row = data.table('match_events').get('own')!;
  const subTags = [{ value: 'Goal', category: 'Outcome' }];
  data.table('match_events').set('own', { ...row, sub_tags: subTags, updated_at: Date.now() + 1 });
  const read = vi.spyOn(data.adapter, 'selectByIds');
  await pull(device);
  expect(read).toHaveBeenLastCalledWith('match_events', ['own']);
  // The same object, not just an equal one. The row was read again because of its newer time, but
  // its content is the same once the sub-tags are compared by category and value, so no change may
  // be shown.
  expect(device.match()).toBe(before);

  await wait(10);
  storeElsewhere(tag('new', 15));
  await pull(device);
  expect(read).toHaveBeenLastCalledWith('match_events', ['new']);
  const { events, match, homePlayers } = device.match();
  // `new` at 15 lands between `own` at 12 and `b` at 20. With it filtered out the positions match
  // the earlier list again, and the untouched events must still be the same objects.
  expect(events.filter(({ id }) => id !== 'new').every((event, at) => event === before.events[at])).toBe(
    true,
  );
  expect([match, homePlayers]).toEqual([before.match, before.homePlayers]);
  expect(match).toBe(before.match);
});
