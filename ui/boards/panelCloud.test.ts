// @vitest-environment happy-dom
import { beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import type { DataAdapter, Filter, TableName } from '../core/data/dataAdapter';
import { replaceDataAdapter } from '../core/data/getDataAdapter';
import type { TagPanel } from '../model/tagPanel';
import { boardsOfBothSports } from './ownBoards';
import { tagPanelCloudModule } from './panelCloud';
import {
  hasStoredTagPanels,
  keepEditedFrom,
  persistPanelsLocal,
  readLocalTagPanelsOwner,
} from './panelStorage';
import { parseUpdatedAt } from './userPanels';

const {
  fetchUserTagPanelsRow,
  persistTagPanelsForUser,
  pickPreferredTagPanels,
  pullAndApplyAdminConfig,
  saveGlobalTagPanelDefaults,
} = tagPanelCloudModule;

type StoredRow = Record<string, unknown>;

/** One place that keeps rows: the account in the backend, or the local database of the shell. */
function createPlace() {
  const rows: Partial<Record<TableName, StoredRow[]>> = {};
  // An operation put in here fails from then on; `beforeEach` ends that by making a new place.
  const failures = new Set<'select' | 'upsert'>();
  const check = (operation: 'select' | 'upsert') => {
    if (failures.has(operation)) throw new Error(`no ${operation}`);
  };
  // Hands out the stored rows themselves, not copies, and every row of the table when there is no
  // filter.
  const matching = (table: TableName, filter: Filter = {}) =>
    (rows[table] ?? []).filter((row) => Object.entries(filter).every(([key, value]) => row[key] === value));
  const adapter = {
    select: async (table: TableName, filter?: Filter) => {
      check('select');
      return matching(table, filter);
    },
    upsert: async (table: TableName, row: StoredRow) => {
      check('upsert');
      // Adds a row even if one for the same sport is there, so a test that looks for a replaced
      // row can't get it from here.
      rows[table] = [...(rows[table] ?? []), row];
      return row;
    },
    update: async (table: TableName, filter: Filter, patch: object) => {
      // Changes the stored rows in place. It asks for no failure, so it still works in a place
      // whose upserts fail.
      for (const row of matching(table, filter)) Object.assign(row, patch);
    },
    flush: async () => {},
  } as unknown as DataAdapter;
  return { rows, failures, adapter };
}

/**
 * Filled before each test. The mocks below look up `places` at each call, so they reach the places
 * of the running test.
 */
const places = vi.hoisted(() => ({}) as Record<'local' | 'account', ReturnType<typeof createPlace>>);
const backend = vi.hoisted(() => ({ defaults: null as StoredRow | null, refusesUpdates: false }));
const toasts = vi.hoisted(() => ({ error: vi.fn() }));

vi.mock('sonner', () => ({ toast: toasts }));
// The code runs as in the desktop shell, where the local database and the account are two separate
// places.
vi.mock('../core/page/desktop', () => ({ isDesktop: () => true, desktopBridge: () => undefined }));
replaceDataAdapter(() => places.local.adapter);
vi.mock('../core/data/webAdapter', () => ({
  webAdapter: {
    select: (table: TableName, filter: Filter) => places.account.adapter.select(table, filter),
    // An insert goes through the upsert of the account's place, so a failure set for `upsert`
    // there hits it as well.
    insert: (table: TableName, row: StoredRow) => places.account.adapter.upsert(table, row),
  },
}));

/**
 * Plays the backend for `fetch`. A read of the defaults gives a list of one row or none, and other
 * addresses get a plain 0. A PATCH merges only the outermost fields: `extra` is replaced as a
 * whole, so whoever saves one sport's boards has to send the rest of `extra` along.
 */
async function answer(address: string | URL | Request, init?: RequestInit): Promise<Response> {
  if (!String(address).includes('/app_defaults')) return Response.json(0);
  if (init?.method !== 'PATCH') return Response.json(backend.defaults ? [backend.defaults] : []);
  // A success status with no row in it: the update was accepted, but it changed nothing.
  if (backend.refusesUpdates) return Response.json([]);
  backend.defaults = { ...backend.defaults, ...JSON.parse(String(init.body)) };
  return Response.json([backend.defaults]);
}

const panel = (id: string): TagPanel => ({
  id,
  name: id,
  buttons: [],
  groups: [],
  passwordProtected: false,
  layout: 'grid',
  canvasWidth: 1,
  canvasHeight: 1,
});
const boardRow = (sport: string, fields: StoredRow = {}) => ({
  id: `row-${sport}`,
  user_id: 'u1',
  sport,
  panels: [panel('old')],
  ...fields,
});
/**
 * Undefined when the sport has no row, which is different from a row with an empty list.
 */
const savedPanelIds = (sport: string) => {
  const row = places.local.rows.user_tag_panels?.find((saved) => saved.sport === sport);
  return (row?.panels as TagPanel[] | undefined)?.map(({ id }) => id);
};

beforeEach(() => {
  localStorage.clear();
  toasts.error.mockClear();
  places.local = createPlace();
  places.account = createPlace();
  // `other` and `theme` are there to show whether a save of boards leaves the remaining defaults
  // alone.
  backend.defaults = { extra: { tagPanels: [panel('default')], other: 1 }, theme: 'light' };
  backend.refusesUpdates = false;
  // Stubbed anew each time, because one test puts a `fetch` in its place that never answers.
  vi.stubGlobal('fetch', answer);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
});

test('before its first sync a new computer finds the boards in the account itself', async () => {
  // Only the account has a row; the local database is empty, as it is before a first sync.
  places.account.rows.user_tag_panels = [boardRow('football')];
  const found = await fetchUserTagPanelsRow('u1', 'football');
  expect(found?.panels.map(({ id }) => id)).toContain('old');
  // Unknown is not the same as none: whoever hears "none" writes new ones.
  places.account.failures.add('select');
  await expect(fetchUserTagPanelsRow('u1', 'football', { strict: true })).rejects.toThrow('no select');
});

describe('saving a user’s boards', () => {
  test('an upsert that fails is made good in the row that is there', async () => {
    places.local.rows.user_tag_panels = [boardRow('handball')];
    // Selecting and updating still work, so the existing row can be found and patched although the
    // upsert throws.
    places.local.failures.add('upsert');
    const heard = vi.fn();
    // `once` takes the listener off after the first event, so it does not hear the later tests.
    window.addEventListener('tag-panels-updated', heard, { once: true });
    await persistTagPanelsForUser('u1', [panel('new')], { sport: 'handball' });
    expect(savedPanelIds('handball')).toEqual(['new']);
    expect(toasts.error).not.toHaveBeenCalled();
    expect(heard.mock.calls[0]?.[0].detail).toMatchObject({ sport: 'handball', panels: [{ id: 'new' }] });
  });

  test('a save that fails says so, and the boards stay on this device', async () => {
    places.local.failures.add('upsert');
    const saving = persistTagPanelsForUser('u1', [panel('new')]);
    await expect(saving).rejects.toThrow('no upsert');
    expect(toasts.error).toHaveBeenCalledOnce();
    // The owner is on record although the write failed, so the boards were stored here
    // independently of the account.
    expect(readLocalTagPanelsOwner()).toBe('u1');
  });
});

// The account wins only with a later time than a known local one, 6 against 5. Equal times go to
// this device, and so does a local time of 0, even against 9.
test.each([
  { local: 5, cloud: 5, source: 'local' },
  { local: 0, cloud: 9, source: 'local' },
  { local: 5, cloud: 6, source: 'cloud' },
])('boards of $local here and $cloud in the account: $source', ({ local, cloud, source }) => {
  const panels = [panel('a')];
  // Both sides hold the same boards, so nothing but the times can decide.
  const sources = { cloud: { panels, updatedAt: cloud }, local: panels, localUpdatedAt: local };
  expect(pickPreferredTagPanels(sources).source).toBe(source);
});

// Milliseconds as text and ISO dates are both understood, while a number as small as 12 is not
// taken for a time. `Date.UTC` counts months from 0, so its 0 is the January of the text.
test.each([
  ['1700000000000', 1_700_000_000_000],
  ['2026-01-02T03:04:05+00:00', Date.UTC(2026, 0, 2, 3, 4, 5)],
  ['12', 0],
  ['', 0],
  [null, 0],
])('row time %j', (value, time) => expect(parseUpdatedAt(value)).toBe(time));

describe('the platform’s defaults on a new device', () => {
  test('fill an account without boards or preferences', async () => {
    await pullAndApplyAdminConfig('u1');
    // The boards arrive in the local database, but the preferences go straight to the account.
    expect(savedPanelIds('football')).toContain('default');
    expect(places.account.rows.user_preferences).toMatchObject([{ theme: 'light', playback_speed: 1 }]);
    // A copy in the local database would be pushed later, over what the user chose meanwhile.
    expect(places.local.rows.user_preferences).toBeUndefined();
  });

  test('leave what the account has, though the local database is still empty', async () => {
    places.account.rows.user_tag_panels = [boardRow('football')];
    places.account.rows.user_preferences = [{ user_id: 'u1' }];
    await pullAndApplyAdminConfig('u1');
    // The rows in the account have to be enough to stop the defaults; judged by the local database
    // alone, this user would seem to have nothing.
    expect(places.local.rows).toEqual({});
    expect(hasStoredTagPanels()).toBe(false);
  });

  test('change nothing when the account can’t be asked', async () => {
    // Whether the account has boards is now unknown, and that must not be treated like having
    // none.
    places.account.failures.add('select');
    await pullAndApplyAdminConfig('u1');
    expect(places.local.rows).toEqual({});
  });

  test('replace boards when told to, with the factory’s where the platform has none', async () => {
    // A text where an object is expected, so no boards can be read from it and the factory's three
    // have to step in.
    backend.defaults = { extra: 'unreadable' };
    places.local.rows.user_tag_panels = [];
    await pullAndApplyAdminConfig('u1', { tagPanelsMode: 'overwrite' });
    expect(savedPanelIds('football')).toHaveLength(3);
  });
});

test('a file takes the boards of this device along, though the account does not answer for the others', async () => {
  vi.useFakeTimers();
  // Runs even when the test fails, so the fake clock does not leak into the next one.
  onTestFinished(() => void vi.useRealTimers());
  persistPanelsLocal([panel('own')], 'football', { userId: 'u1' });
  // Neither an answer nor an error ever comes, so only the time limit of 8000 ms can end the wait.
  vi.spyOn(places.account.adapter, 'select').mockReturnValue(new Promise(() => {}));
  const reading = boardsOfBothSports('u1');
  // Both sports are read at the same time, so moving the clock once by 8000 ms ends both waits.
  await vi.advanceTimersByTimeAsync(8000);
  const { football, handball } = (await reading)!;
  // Football falls back on the boards stored here. Handball has none here, so its error stands and
  // it comes out as null instead of failing the whole file.
  expect([football?.some(({ id }) => id === 'own'), handball]).toEqual([true, null]);
});

// The account's row has the time 10. A local copy of 5 loses and one of 20 wins, unless it belongs
// to u2. With unsent edits the times don't matter: both lists are joined.
test.each([
  ['changed elsewhere later', { updatedAt: 5, userId: 'u1' }, false, ['old']],
  ['edited here later', { updatedAt: 20, userId: 'u1' }, false, ['here']],
  ['edited here first, which the account lacks', { updatedAt: 5, userId: 'u1' }, true, ['old', 'here']],
  ['left here by somebody else', { updatedAt: 20, userId: 'u2' }, false, ['old']],
])('files and reports know the boards that were %s', async (_, meta, isUnsent, expected) => {
  places.local.rows.user_tag_panels = [boardRow('football', { updated_at: 10 })];
  persistPanelsLocal([panel('here')], 'football', meta);
  // 'before' is missing from the list here, so it counts as deleted, while 'here' counts as added.
  // Laid over 'old', that gives 'old' and 'here'.
  if (isUnsent) keepEditedFrom([panel('before')], 'football');
  const boards = (await boardsOfBothSports('u1'))?.football?.map(({ id }) => id);
  // Leaves out boards with ids that start with `panel-`, which none of the cases puts in, so that
  // only the named ones are compared.
  expect(boards?.filter((id) => !id.startsWith('panel-'))).toEqual(expected);
});

test('the platform’s defaults that this device knows do not wait for a backend that never answers', async () => {
  const { cacheGlobalTagPanels, fetchGlobalTagPanelDefaults } = tagPanelCloudModule;
  cacheGlobalTagPanels([panel('known')]);
  const ids = async () => (await fetchGlobalTagPanelDefaults())?.map(({ id }) => id);
  // The first call gets the backend's answer although 'known' is cached. That answer is remembered
  // in turn, so the second call returns it while `fetch` hangs.
  expect(await ids()).toContain('default');
  vi.stubGlobal('fetch', () => new Promise(() => {}));
  expect(await ids()).toContain('default');
});

describe('an administrator’s boards as defaults', () => {
  test('keep the other defaults', async () => {
    await saveGlobalTagPanelDefaults([panel('mine')], 'admin', 'handball');
    // A PATCH replaces `extra` whole, so these fields survive only if the save sent them along.
    // Handball has a key of its own beside football's `tagPanels`.
    expect(backend.defaults?.extra).toMatchObject({ other: 1, tagPanels: [{ id: 'default' }] });
    expect(backend.defaults?.extra).toHaveProperty('tagPanelsHandball');
  });

  test('a save that changed nothing is a failure', async () => {
    backend.refusesUpdates = true;
    const saving = saveGlobalTagPanelDefaults([panel('mine')], 'admin');
    // The backend reports success with an empty list, so the save has to look at the rows that
    // came back and not just at the status.
    await expect(saving).rejects.toThrow('No app defaults on server');
    expect(places.local.rows).toEqual({});
  });

  test('at sign-in they only fill what is missing', async () => {
    places.account.rows.user_tag_panels = [boardRow('football', { user_id: 'admin' })];
    // Defaults are already there, so the administrator's 'old' must not replace them. Only after
    // `extra` is emptied below does the second call put it in.
    await tagPanelCloudModule.fillMissingFootballDefaults('admin');
    expect(backend.defaults?.extra).toMatchObject({ tagPanels: [{ id: 'default' }] });
    backend.defaults = { extra: {} };
    await tagPanelCloudModule.fillMissingFootballDefaults('admin');
    const { tagPanels } = backend.defaults.extra as { tagPanels: TagPanel[] };
    expect(tagPanels.map(({ id }) => id)).toContain('old');
  });
});
