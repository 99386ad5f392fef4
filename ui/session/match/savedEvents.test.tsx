// @vitest-environment happy-dom

import { toast } from 'sonner';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { replaceBackendClient } from '../../core/data/backendClient';
import { announce } from '../../core/page/windowEvents';
import { writeDrawingCopy } from '../drawings/drawingCopies';
import {
  add,
  type Device,
  data,
  deleteElsewhere,
  failWrites,
  MATCH,
  mendWrites,
  openMatch,
  refused,
  setUpTestMatch,
  stored,
  storeElsewhere,
  tag,
  USER,
  unreachable,
  wait,
} from '../testMatch';
import { replaceEventCache } from './eventCache';
import { sendLeftWork } from './leftWork';
import { readUnsavedEvents, type UnsavedEvent } from './unsavedEvents';

setUpTestMatch();
// The spies outlive a single test, so their calls are cleared. Otherwise the test that compares
// the whole list of notices would also count those of earlier tests.
beforeEach(() => {
  vi.spyOn(toast, 'info').mockClear();
  vi.spyOn(toast, 'error').mockClear();
});

interface Story {
  name: string;
  happens: (device: Device) => Promise<unknown>;
  /** Ids and notes, by time: on the screen, in the store, and on the screen after the next opening. */
  events: [string, string | null][];
}

/**
 * As in the store before a story begins, in the order of their times. A tag at 15 belongs between
 * A and B, one at 40 after C.
 */
const A: [string, null] = ['a', null];
const B: [string, null] = ['b', null];
const C: [string, null] = ['c', null];

const stories: Story[] = [
  {
    name: 'a tag while the store is away is stored when it answers again',
    async happens(device) {
      failWrites(unreachable);
      await add(device, 'new', 15);
      await wait(2000);
      mendWrites();
      // Nobody presses anything again, so the tag can only arrive if the match tries again by
      // itself within these 20 seconds.
      await wait(20_000);
    },
    events: [A, ['new', null], B, C],
  },
  {
    name: 'the process is killed while the store is away',
    async happens(device) {
      failWrites(unreachable);
      await add(device, 'new', 15);
      await device.do((match) => match.updateEvent('b', { notes: 'edited' }));
      await device.do((match) => match.removeEvent('c'));
      await wait(2000);
      // The store is still away at the kill and answers only afterwards. The added tag, the edit
      // and the removal must therefore come out of what the device had noted, and the next opening
      // has to send them.
      device.kill();
      mendWrites();
    },
    events: [A, ['new', null], ['b', 'edited']],
  },
  {
    name: 'killed at the press itself',
    async happens(device) {
      failWrites(unreachable);
      await add(device, 'new', 15);
      // No time passes between the press and the kill, unlike in the story before. The note of the
      // tag must be written with the press and not by a later timer.
      device.kill();
      mendWrites();
    },
    events: [A, ['new', null], B, C],
  },
  {
    name: 'one refused event does not hold up the others',
    async happens(device) {
      failWrites(unreachable);
      for (const [id, time] of [
        ['x', 11],
        ['bad', 12],
        ['y', 13],
      ] as const)
        await add(device, id, time);
      // The line is back, but any write that contains `bad` is refused as a whole. The three tags
      // have been waiting together, so `x` and `y` get through only when they are sent apart from
      // it.
      data.faults.onWrite = (_write, rows) => {
        if (rows.some(({ id }) => id === 'bad')) throw refused;
      };
      await wait(20_000);
      expect(stored().map(([id]) => id)).toEqual(['a', 'x', 'y', 'b', 'c']);
      mendWrites();
      // The refused tag must not be given up: once the store accepts it, a later attempt has to
      // bring it in.
      await wait(60_000);
    },
    events: [A, ['x', null], ['bad', null], ['y', null], B, C],
  },
  {
    name: 'deleted on another device',
    async happens(device) {
      await wait(2000);
      device.close();
      // The match is closed, so the next opening is the first to notice. No unsaved work is noted
      // for `b`, so its absence from the store means that it was deleted and not that it was never
      // sent.
      deleteElsewhere('b');
    },
    events: [A, C],
  },
  {
    name: 'deleted on another device while the match is open; an edit that is on its way brings one back',
    async happens(device) {
      for (const id of ['b', 'c']) deleteElsewhere(id);
      failWrites(unreachable);
      await device.do((match) => match.updateEvent('c', { notes: 'edited' }));
      // Both events are named as deleted, but `c` has an edit that is not sent yet. `b` goes from
      // the screen at once and `c` stays. When writes succeed again, `c` must be stored whole, as
      // the store has no row left to change.
      await device.do(() => announce('events-deleted-elsewhere', ['b', 'c']));
      expect(device.shown()).toEqual([A, ['c', 'edited']]);
      mendWrites();
      await wait(20_000);
    },
    events: [A, ['c', 'edited']],
  },
  {
    name: 'the last event was deleted on another device',
    async happens(device) {
      await wait(2000);
      // The match itself is still in the store, so an empty list of events is a true answer here.
      // When the match is missing too, nothing may be taken for deleted, as a later test checks.
      for (const id of ['a', 'b', 'c']) deleteElsewhere(id);
      await device.do((match) => match.reloadMatch());
    },
    events: [],
  },
  {
    name: 'two devices edit different fields of one event',
    async happens(device) {
      storeElsewhere(tag('b', 20, { notes: 'from the other device' }));
      // The device has not seen the new notes and still holds `b` without any. Only the changed
      // team may be written, because a write of the whole event would wipe out the notes.
      await device.do((match) => match.updateEvent('b', { teamId: 'away' }));
      await wait(100);
      expect(data.table('match_events').get('b')).toMatchObject({ team: 'away' });
      await device.do((match) => match.reloadMatch());
    },
    events: [A, ['b', 'from the other device'], C],
  },
  {
    name: 'undo takes back one event and leaves the work of other devices alone',
    async happens(device) {
      await add(device, 'new', 15);
      await wait(100);
      storeElsewhere(tag('b', 20, { notes: 'from the other device' }));
      storeElsewhere(tag('d', 40));
      // Undo has to take away the added event alone. Putting back an earlier list would lose `d`
      // and return `b` to its old notes, since both changed in the store without this device
      // knowing.
      await device.do((match) => match.undo());
      await wait(1000);
      await device.do((match) => match.reloadMatch());
    },
    events: [A, ['b', 'from the other device'], C, ['d', null]],
  },
  {
    name: 'an undone removal is back, also after the next opening',
    async happens(device) {
      await device.do((match) => match.removeEvent('b'));
      // Lets the removal reach the store first, so the undo has to store the event anew and cannot
      // merely cancel a write that is still waiting.
      await wait(100);
      await device.do((match) => match.undo());
      await wait(1000);
    },
    events: [A, B, C],
  },
  {
    name: 'one undo takes back what one press did to many events',
    async happens(device) {
      await device.do((match) => {
        match.updateEvents(new Map(['a', 'b', 'c'].map((id) => [id, { notes: 'bulk' }])));
      });
      await wait(100);
      expect(stored().map(([, notes]) => notes)).toEqual(['bulk', 'bulk', 'bulk']);
      await device.do((match) => match.removeEvents(['a', 'c']));
      await wait(100);
      expect(stored()).toEqual([['b', 'bulk']]);
      // The two bulk calls are one step each. The first undo brings back `a` and `c` with the
      // notes `bulk`, the second takes those notes from all three events.
      await device.do((match) => match.undo());
      await device.do((match) => match.undo());
    },
    events: [A, B, C],
  },
  {
    name: 'an event removed while its first write is on the way stays away',
    async happens(device) {
      // The first write of the tag is held for 500 ms and the removal is asked for meanwhile. If
      // the removal overtook that write, the row would arrive afterwards and the tag would be
      // back.
      data.faults.beforeWrite = new Promise((resolve) => setTimeout(resolve, 500));
      await add(device, 'new', 15);
      await device.do((match) => match.removeEvent('new'));
      await wait(2000);
    },
    events: [A, B, C],
  },
  {
    name: 'the newest of two edits wins, however slow the first is',
    async happens(device) {
      data.faults.beforeWrite = new Promise((resolve) => setTimeout(resolve, 500));
      await device.do((match) => match.updateEvent('b', { notes: 'first' }));
      // The second edit is not held back. Sent side by side, it would arrive first and the slow
      // `first` would then replace it, so the writes of one event have to go out in turn.
      data.faults.beforeWrite = Promise.resolve();
      await device.do((match) => match.updateEvent('b', { notes: 'second' }));
      await wait(2000);
    },
    events: [A, ['b', 'second'], C],
  },
];

describe('no tag is missing, doubled or back from the dead', () => {
  test.each(stories)('$name', async ({ happens, events }) => {
    const device = await openMatch();
    await happens(device);
    await wait(5000);
    // Some stories have killed or closed the device already, so closing has to work a second time.
    // What counts is the next opening: its screen at once, the store shortly after, and that no
    // unsaved work is left over.
    device.close();
    const next = await openMatch();
    expect(next.shown()).toEqual(events);
    await wait(100);
    expect(stored()).toEqual(events);
    expect(next.match().hasUnsavedEvents).toBe(false);
  });

  test('a match that could not be read is read again, until its events are there', async () => {
    data.faults.onRead = () => {
      throw new Error('no line');
    };
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const device = await openMatch();
    expect(device.shown()).toEqual([]);
    await wait(12_000);
    data.faults.onRead = () => {};
    // After 12 seconds of failures the next attempt must still come within about 5 seconds, so the
    // pause between attempts may not grow far beyond that.
    await wait(5100);
    expect(device.shown()).toEqual([A, B, C]);
  });

  test('what happens during a slow load outlives it', async () => {
    data.faults.afterRead = new Promise((resolve) => setTimeout(resolve, 3000));
    const device = await openMatch();
    // The list of videos comes just as late, so the press names its video itself.
    data.faults.afterRead = Promise.resolve();
    await wait(3000);
    data.faults.afterRead = new Promise((resolve) => setTimeout(resolve, 3000));
    // Not awaited: the load has to be still running while the three changes below are made. Its
    // rows are handed over 3 seconds after the reading.
    await device.do((match) => void match.reloadMatch());
    await add(device, 'new', 15);
    await device.do((match) => match.updateEvent('b', { notes: 'edited' }));
    await device.do((match) => match.removeEvent('c'));
    // All three are confirmed, yet the load under way has read before them.
    await wait(1000);
    expect(device.match().hasUnsavedEvents).toBe(false);
    // With the second before it this makes 4 seconds, past the end of the 3-second load. Its rows
    // lack `new` and hold the old `b` and `c`, and must not undo the confirmed work.
    await wait(3000);
    expect(device.shown()).toEqual([A, ['new', null], ['b', 'edited']]);
    // The steps that can be undone outlive the load as well: the latest one, the removal of `c`,
    // is taken back.
    await device.do((match) => match.undo());
    expect(device.shown()).toEqual([A, ['new', null], ['b', 'edited'], C]);
  });

  test('a cache without a record: what was never stored is stored now, the stored version wins', async () => {
    // `a` is in the store without notes, so the cached `old copy` loses. `offline` is in the cache
    // only, and without a record nothing tells whether it was deleted or never sent. It is kept
    // and stored, so that no tag is lost.
    const cached = [tag('a', 10, { notes: 'old copy' }), tag('offline', 12)];
    localStorage.setItem('zv_events_cache_m1', JSON.stringify(cached));
    const device = await openMatch();
    expect(device.shown()).toEqual([A, ['offline', null], B, C]);
    await wait(100);
    expect(stored()).toEqual([A, ['offline', null], B, C]);
  });

  test('an import replaces the events of the open match, unsaved ones too', async () => {
    const device = await openMatch();
    failWrites(unreachable);
    await add(device, 'new', 15);
    mendWrites();
    for (const id of ['a', 'b', 'c']) deleteElsewhere(id);
    storeElsewhere(tag('i1', 1));
    // The import has brought `i1` into the store, while the replaced cache holds `i2` as well. The
    // reload has to store `i2` and to drop `new`, which was still unsent and belonged to the
    // events that were replaced.
    replaceEventCache(MATCH, [tag('i1', 1), tag('i2', 2)]);
    await device.do((match) => match.reloadMatch());
    await wait(100);
    expect(device.shown()).toEqual([
      ['i1', null],
      ['i2', null],
    ]);
    expect(stored()).toEqual(device.shown());
  });

  test('rows that the account may not see now are not taken for deleted', async () => {
    const device = await openMatch();
    await wait(2000);
    // Unlike the story of the last deleted event, the match is gone from the answer too. That may
    // be a matter of access, so the shown events have to stay.
    data.table('matches').clear();
    data.table('match_events').clear();
    await device.do((match) => match.reloadMatch());
    expect(device.shown()).toEqual([A, B, C]);
  });
});

describe('inside the shell, whose database reaches the disk seconds after a change', () => {
  const flush = vi.fn();
  const settings = new Map<string, string>();
  // The fake database ignores the SQL text. A write passes key and value, a read passes the key,
  // and a key that is not there gives an empty list of rows.
  const run = async (_sql: string, [key, value]: [string, string]) => void settings.set(key, value);
  const all = async (_sql: string, [key]: [string]) =>
    settings.has(key) ? [{ value: settings.get(key) }] : [];
  beforeEach(() => {
    flush.mockResolvedValue(true);
    settings.clear();
    Object.assign(window, { zvDesktop: { isDesktop: true, db: { flush, run, all } } });
  });
  // Taken away again, because the tests after this group run as in a plain browser.
  afterEach(() => void Reflect.deleteProperty(window, 'zvDesktop'));

  const onDisk = () => new Map(data.table('match_events'));
  // Puts the database back to what had reached the disk: the settings are emptied and the event
  // rows replaced by the copy. `localStorage` is left as it is, so notes kept there outlive the
  // restart.
  const restart = (disk: ReturnType<typeof onDisk>) => {
    settings.clear();
    data.table('match_events').clear();
    for (const [id, row] of disk) data.table('match_events').set(id, row);
  };

  test('a kill two seconds after a change does not undo it', async () => {
    const device = await openMatch();
    await wait(10_000);
    const disk = onDisk();
    await add(device, 'new', 15);
    await device.do((match) => match.updateEvent('b', { notes: 'edited' }));
    await device.do((match) => match.removeEvent('c'));
    await wait(2000);
    // The store has confirmed all three changes, yet the copy of the disk was made before them. A
    // confirmed write is therefore no reason to drop its record, from which the next opening has
    // to repeat the work.
    expect(stored()).toEqual([A, ['new', null], ['b', 'edited']]);
    device.kill();
    restart(disk);
    const next = await openMatch();
    await wait(100);
    expect(next.shown()).toEqual([A, ['new', null], ['b', 'edited']]);
    expect(stored()).toEqual(next.shown());
  });

  test('nor does a kill right after the match was opened again', async () => {
    // Copied before the tag exists, so both the closing and the second opening happen while the
    // tag is missing on the disk. Neither may clear its record, although the store already has the
    // row.
    const disk = onDisk();
    const device = await openMatch();
    await add(device, 'new', 15);
    await wait(1000);
    device.close();
    const again = await openMatch();
    await wait(1000);
    again.kill();
    restart(disk);
    const next = await openMatch();
    await wait(100);
    expect(next.shown()).toEqual([A, ['new', null], B, C]);
    expect(stored()).toEqual(next.shown());
  });

  test('what was removed does not come back out of a record that the browser had written down before', async () => {
    const device = await openMatch();
    await add(device, 'slip', 15);
    await wait(1000);
    // The state of `localStorage` in which `slip` still counts as added. After the kill it is put
    // back over the newer one, while the database keeps what it learned of the removal, and that
    // has to win.
    const written = { ...localStorage };
    await device.do((match) => match.removeEvent('slip'));
    await wait(2000);
    device.kill();
    localStorage.clear();
    Object.assign(localStorage, written);
    const next = await openMatch();
    await wait(100);
    expect(next.shown()).toEqual([A, B, C]);
    expect(stored()).toEqual(next.shown());
  });

  test('the record stays until the database is really on the disk', async () => {
    // The flush answers, but with false: the database is not on the disk. The record must survive
    // such an answer and go only after a flush that gives true.
    flush.mockResolvedValue(false);
    const device = await openMatch();
    await add(device, 'new', 15);
    await wait(6000);
    expect(JSON.stringify(readUnsavedEvents(MATCH))).toContain('new');
    flush.mockResolvedValue(true);
    await wait(6000);
    expect(JSON.stringify(readUnsavedEvents(MATCH))).not.toContain('new');
  });

  test('what has reached the disk is not written over the later work of another device', async () => {
    const device = await openMatch();
    await device.do((match) => match.updateEvent('b', { notes: 'edited' }));
    await wait(2000);
    // Two seconds after an edit its record is still there, as the first test of this group relies
    // on. No restart follows here, so the database has kept the edit, and repeating it at the next
    // opening would overwrite the notes of the other device.
    device.kill();
    await wait(60_000);
    storeElsewhere(tag('b', 20, { notes: 'from the other device' }));
    const next = await openMatch();
    await wait(100);
    expect(next.shown()).toEqual([A, ['b', 'from the other device'], C]);
    expect(stored()).toEqual(next.shown());
  });
});

test('a closed match that still tries to save does not undo what is done after its next opening', async () => {
  const device = await openMatch();
  failWrites(unreachable);
  data.faults.beforeWrite = new Promise((resolve) => setTimeout(resolve, 500));
  await device.do((match) => match.updateEvent('b', { notes: 'first' }));
  // The closed match still has `first` to send and keeps failing. The second opening takes over
  // the same work, so two savers may hold it at once.
  device.close();
  const again = await openMatch();
  await wait(1000);
  mendWrites();
  await again.do((match) => match.updateEvent('b', { notes: 'second' }));
  // Long enough for late attempts of the closed match. Had it gone on with its old edit, `first`
  // would now stand in the store over `second`.
  await wait(60_000);
  expect(stored()).toEqual([A, ['b', 'second'], C]);
});

test('without a user events stay on the device and are stored at the next sign-in', async () => {
  const device = await openMatch({ userId: null });
  await add(device, 'new', 15);
  await wait(2000);
  // Nothing may be sent without a user. The tag is noted on the device, and the next opening,
  // which has a user, stores it.
  expect(stored()).toEqual([A, B, C]);
  device.close();
  await openMatch();
  await wait(100);
  expect(stored()).toEqual([A, ['new', null], B, C]);
});

describe('several tabs of a browser, which share what it stores', () => {
  const living = new Set<string>();
  // Imitates the browser's locks for a request that does not wait: the callback, the last
  // argument, gets null when the name is held. A page counts as open when its lock name is in
  // `living`.
  const request = async (name: string, ...rest: unknown[]) => {
    const run = rest.at(-1) as (lock: object | null) => unknown;
    return run(living.has(name) ? null : {});
  };
  beforeEach(() => {
    living.clear();
    // `configurable` is needed so that the property can be deleted again after the test.
    Object.defineProperty(navigator, 'locks', { configurable: true, value: { request } });
  });
  afterEach(() => void Reflect.deleteProperty(navigator, 'locks'));

  /** What another tab has noted of its unsent work. */
  function noteInTab(page: string, changed: UnsavedEvent[], removed: UnsavedEvent[] = []) {
    localStorage.setItem(
      `zv_events_unsaved_${MATCH}${page && `@${page}`}`,
      JSON.stringify({ changed, removed }),
    );
  }
  // `fields: 'all'` marks an event as new. One that is missing in the store is kept by the merge
  // only with this mark, while an edit of single fields would not bring it in.
  const added = (id: string, timestamp: number): UnsavedEvent => ({
    id,
    event: tag(id, timestamp),
    fields: 'all',
  });

  test('a match takes over what tabs that are gone had not sent, and leaves the others theirs', async () => {
    // The page `open` still runs and will send its own work, so `theirs` must not be stored by
    // this match. The records of `killed` and of no tab are taken over, and with them the removal
    // of `b`.
    living.add('zv-page-open');
    noteInTab('open', [added('theirs', 11)]);
    noteInTab('killed', [added('killed', 12)], [{ id: 'b', event: null, fields: 'all' }]);
    noteInTab('', [added('older version', 13)]);
    const device = await openMatch();
    await wait(100);
    expect(stored()).toEqual([A, ['killed', null], ['older version', null], C]);
    expect(device.shown()).toEqual(stored());
    // The edit makes this match write its own record again. That must not replace the record of
    // the open tab, so `theirs` has to be found afterwards.
    await device.do((match) => match.updateEvent('a', { notes: 'edited' }));
    expect(readUnsavedEvents(MATCH)?.map(({ id }) => id)).toContain('theirs');
  });

  test('without the match being opened, unsent tags go out once the line is back', async () => {
    const device = await openMatch();
    failWrites(unreachable);
    await add(device, 'left', 15);
    device.close();
    noteInTab('killed', [added('killed', 12)]);
    // The call must reject while work is left, so that its caller learns that it has not gone out.
    await expect(sendLeftWork(USER)).rejects.toThrow();
    mendWrites();
    // The work belongs to another user. The call ends without an error but sends nothing, and the
    // work stays for the right account.
    await sendLeftWork('another account');
    expect(stored()).toEqual([A, B, C]);
    await sendLeftWork(USER);
    expect(stored()).toEqual([A, ['killed', null], ['left', null], B, C]);
    // Empties the list of requests so that just the next call is counted: with no work left it
    // must not ask the backend for anything.
    data.requests.length = 0;
    await sendLeftWork(USER);
    expect(data.requests).toEqual([]);
  });

  test('a tab that was killed beside the open match', async () => {
    const device = await openMatch();
    noteInTab('killed', [added('killed', 12)]);
    // The match is open on this page, so storing the tag of the killed tab is not enough. It must
    // also appear on the screen without a reload.
    await device.do(() => sendLeftWork(USER));
    await wait(100);
    expect(device.shown()).toEqual([A, ['killed', null], B, C]);
    expect(stored()).toEqual(device.shown());
  });
});

test('a line that is away gives one notice and a lasting mark; a refusal names the event', async () => {
  const device = await openMatch();
  failWrites(unreachable);
  for (const id of ['x', 'y', 'z']) await add(device, id, 15);
  // Three tags fail here and are tried again and again, yet the user is told once. The lasting
  // sign is `isCutOff`, which has to go by itself when writes succeed again.
  await wait(20_000);
  expect(vi.mocked(toast.info).mock.calls).toEqual([
    ['No connection: tags are kept on this device and sent later', expect.anything()],
  ]);
  expect(toast.error).not.toHaveBeenCalled();
  expect(device.match().isCutOff).toBe(true);
  mendWrites();
  await wait(60_000);
  expect(device.match().isCutOff).toBe(false);
  // A refusal is no matter of the line. The user is told of it at once, as an error about this
  // event.
  failWrites(refused);
  await add(device, 'bad', 16);
  expect(toast.error).toHaveBeenCalledWith('Event was not saved', expect.anything());
});

/** The backend's notes of projects that an operator has moved to another account. */
const notesOfMoves = (notes: object[]) =>
  replaceBackendClient({
    // The same notes are returned for any table and any filter. An empty list means that no move
    // is known.
    from: () => ({ select: () => ({ match: async () => ({ data: notes, error: null }) }) }),
    rpc: async () => ({ data: null, error: null }),
  });

test('a match that was deleted elsewhere is stored again with all it had, once somebody tags', async () => {
  notesOfMoves([]);
  data.table('players').set('p', { id: 'p', match_id: MATCH, team: 'home', name: 'Omar', number: 9 });
  const device = await openMatch();
  await wait(10_000);
  // The drawing is put into the device's copy only. The row expected in `event_drawings` below can
  // therefore come from nowhere else.
  writeDrawingCopy(A[0]!, { elements: [{ id: 'arrow' } as never], canvasWidth: 960, canvasHeight: 540 });
  for (const table of ['matches', 'players', 'match_videos', 'match_events'] as const)
    data.table(table).clear();
  // Until now the match was only looked at. This tag finds no match to belong to, so the match,
  // its player, its video and the older events have to be stored again from what the device holds.
  await add(device, 'new', 15);
  await wait(10_000);
  expect(stored()).toEqual([A, ['new', null], B, C]);
  expect(data.table('matches').get(MATCH)).toMatchObject({ home_team_name: 'Reds' });
  expect([data.table('players').size, data.table('match_videos').size]).toEqual([1, 1]);
  expect([...data.table('event_drawings').values()]).toMatchObject([
    { event_id: A[0], match_id: MATCH, canvas_width: 960, elements: [{ id: 'arrow' }] },
  ]);
});

test('a match that was moved to another account is not stored a second time; what is tagged still goes out', async () => {
  notesOfMoves([{ id: 1 }]);
  const device = await openMatch();
  data.table('matches').clear();
  data.table('match_events').clear();
  await add(device, 'new', 15);
  await device.do((match) => match.updateEvent('a', { notes: 'corrected' }));
  await wait(10_000);
  // Only the two events touched after the move go out. `b` and `c` are not stored again, and
  // `matches` stays empty, since a second copy of the match would otherwise stand beside the moved
  // one.
  expect(stored()).toEqual([
    ['a', 'corrected'],
    ['new', null],
  ]);
  expect(data.table('matches').size).toBe(0);
});
