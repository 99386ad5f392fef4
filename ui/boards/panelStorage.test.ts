// @vitest-environment happy-dom
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { createTagButton, type TagPanel } from '../model/tagPanel';
import { buttonCountersModule } from './buttonCounters';
import { tagPanelStorageModule } from './panelStorage';

const {
  hasStoredTagPanels,
  loadPanelsFromLocalStorage,
  persistPanelsLocal,
  persistTagPanelsBySport,
  readLocalTagPanelsOwner,
  readLocalTagPanelsUpdatedAt,
  readStoredTagPanels,
} = tagPanelStorageModule;

/**
 * Spelled out rather than derived, so a changed football key makes these tests fail instead of
 * moving along with it.
 */
const KEY = 'tag-template-v15';
const META = `${KEY}:meta`;

/**
 * Only button a is given counters, so a test can tell counters that were cleared from those that
 * were never there. The board has no sport, which leaves the stamping to the code under test.
 */
const board: TagPanel = {
  id: 'own',
  name: 'Mine',
  buttons: [createTagButton({ id: 'a', clickCount: 3, totalDuration: 12 }), createTagButton({ id: 'b' })],
  groups: [],
  passwordProtected: false,
  layout: 'grid',
  canvasWidth: 1,
  canvasHeight: 1,
};
/**
 * Looks for the id instead of comparing whole boards, because reading passes them through
 * migrateTagPanels.
 */
const hasOwn = (panels: TagPanel[] | null) => Boolean(panels?.some(({ id }) => id === 'own'));

const refuse = () => {
  throw new DOMException('full', 'QuotaExceededError');
};

beforeEach(() => localStorage.clear());

describe('reading boards', () => {
  // An empty list, broken JSON and a bare number each parse to no boards, so the loop over the
  // keys goes on instead of stopping at the newest one.
  test.each(['[]', '{broken', '7'])('football goes on to earlier keys after %s', (text) => {
    localStorage.setItem(KEY, text);
    // Presence is judged by the raw text alone, so unusable text still counts as stored although
    // reading it gives null.
    expect(hasStoredTagPanels()).toBe(true);
    expect(readStoredTagPanels()).toBeNull();
    localStorage.setItem('tag-template-v9', JSON.stringify([board]));
    expect(hasOwn(readStoredTagPanels())).toBe(true);
    // The football boards under tag-template-v9 must not turn up as handball boards.
    expect(readStoredTagPanels('handball')).toBeNull();
  });

  test('the factory boards stand in where nothing is stored', () => {
    const names = loadPanelsFromLocalStorage('handball').map(({ name }) => name);
    expect(names).toEqual(['Handball Individual', 'Handball Phases', 'Handball Live Tag']);
    expect(hasStoredTagPanels('handball')).toBe(false);
  });

  // Meta that isn't an object, a time stored as text and an empty user id fall back to 0 and null.
  test.each([
    { meta: '5', updatedAt: 0, owner: null },
    { meta: '{"updatedAt":"9","userId":""}', updatedAt: 0, owner: null },
    { meta: '{"updatedAt":9,"userId":"u1"}', updatedAt: 9, owner: 'u1' },
  ])('meta $meta', ({ meta, updatedAt, owner }) => {
    localStorage.setItem(META, meta);
    expect([readLocalTagPanelsUpdatedAt(), readLocalTagPanelsOwner()]).toEqual([updatedAt, owner]);
  });
});

describe('writing boards', () => {
  test('counters are left out, the sport is stamped and the earlier keys go', () => {
    localStorage.setItem('tag-template', 'x');
    localStorage.setItem('tag-template-v14', 'x');
    expect(persistPanelsLocal([board], 'handball')).toBe(true);
    // A handball write leaves football's earlier keys alone; the football write after it removes
    // them.
    expect(localStorage.getItem('tag-template')).toBe('x');
    expect(persistPanelsLocal([board])).toBe(true);
    expect(localStorage.getItem('tag-template')).toBeNull();
    expect(localStorage.getItem('tag-template-v14')).toBeNull();
    const [stored] = JSON.parse(localStorage.getItem(KEY) ?? '');
    expect(stored).toMatchObject({ sport: 'football', buttons: [{ clickCount: 0, totalDuration: 0 }, {}] });
  });

  test('the owner stays until another one is named', () => {
    persistPanelsLocal([board], 'football', { userId: 'u1', updatedAt: 7 });
    expect(readLocalTagPanelsUpdatedAt()).toBe(7);
    // No userId is given here, so u1 is read back from the old meta; the explicit null below
    // clears it.
    persistPanelsLocal([board]);
    expect(readLocalTagPanelsOwner()).toBe('u1');
    persistPanelsLocal([board], 'football', { userId: null });
    expect(readLocalTagPanelsOwner()).toBeNull();
  });

  test('a refused write answers false and keeps the earlier boards', () => {
    localStorage.setItem('tag-template-v3', 'x');
    const full = new Proxy(localStorage, {
      get: (target, member) => (member === 'setItem' ? refuse : Reflect.get(target, member)),
    });
    vi.stubGlobal('localStorage', full);
    expect(persistPanelsLocal([board])).toBe(false);
    vi.unstubAllGlobals();
    // Earlier keys go only after a successful write, so this one must survive.
    expect(localStorage.getItem('tag-template-v3')).toBe('x');
  });

  test('an imported bundle writes the sports that it has', () => {
    persistTagPanelsBySport({ football: [board], handball: [] });
    expect(hasOwn(readStoredTagPanels('football'))).toBe(true);
    expect(hasStoredTagPanels('handball')).toBe(false);
  });
});

describe('button counters', () => {
  const { extractCountersFromPanels, applyCountersToPanels, loadButtonCounters, saveButtonCounters } =
    buttonCountersModule;

  test('they travel with the match, not with the boards', () => {
    const counters = extractCountersFromPanels([board]);
    expect(counters).toEqual({ a: { clickCount: 3, totalDuration: 12 } });
    saveButtonCounters('p1', 'm1', counters);
    const [panel] = applyCountersToPanels([board], loadButtonCounters('p1', 'm1'));
    expect(panel?.buttons.map(({ clickCount }) => clickCount)).toEqual([3, 0]);
    // Buttons without an entry go back to zero: a loses its 3, and zero counters aren't extracted.
    expect(extractCountersFromPanels(applyCountersToPanels([board], {}))).toEqual({});
  });

  test('a deleted project takes all its counters with it, and no other’s', () => {
    // Several matches, because removing keys while walking storage by index would skip some.
    for (const match of ['m1', 'm2', 'm3']) saveButtonCounters('p1', match, {});
    // p10 begins with p1, so matching on the bare id would delete this one too.
    saveButtonCounters('p10', 'm1', {});
    buttonCountersModule.clearProjectButtonCounters('p1');
    expect(Object.keys(localStorage)).toEqual(['zv_tag_btn_counts_v1:p10:m1']);
  });
});
