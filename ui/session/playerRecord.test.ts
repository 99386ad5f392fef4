// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest';
import { changePlayerRecord, MOST_PHOTO_CHARACTERS, storedPlayerPhoto } from './playerRecord';

/**
 * The fixed beginning adds 23 characters to the count given.
 */
const photo = (characters: number) => `data:image/jpeg;base64,${'A'.repeat(characters)}`;
const stored = (id: string) => JSON.parse(localStorage.getItem(`playerReport:${id}`) ?? 'null');

afterEach(() => {
  // The stub goes first, because it has no clear method.
  vi.unstubAllGlobals();
  localStorage.clear();
});

test('photos keep within their share of the store; one too many lasts for the visit', () => {
  // With its beginning and the JSON around it, each record takes 1,249,857 characters. Two leave
  // 286 of the 2,500,000, too few for the third photo.
  const half = photo(MOST_PHOTO_CHARACTERS / 2 - 200);
  expect(changePlayerRecord('a', { photoUrl: half })).toBe('kept');
  expect(changePlayerRecord('b', { photoUrl: half })).toBe('kept');
  expect(changePlayerRecord('c', { photoUrl: photo(1000) })).toBe('too many photos');
  expect(storedPlayerPhoto('c')).toBe(photo(1000));
  // The photo of c lives only in memory and is still too much, so the store gets the minutes with
  // the empty photo it had before.
  changePlayerRecord('c', { minutesPlayed: '30' });
  expect(stored('c')).toEqual({ photoUrl: '', minutesPlayed: '30' });

  changePlayerRecord('a', { photoUrl: '' });
  // The photo of a has made room, and the minutes come along from the record of c.
  expect(changePlayerRecord('c', { photoUrl: photo(1000) })).toBe('kept');
  expect(stored('c')).toEqual({ photoUrl: photo(1000), minutesPlayed: '30' });
});

test('a full store takes no photo, and nothing else is lost by it', () => {
  changePlayerRecord('d', { minutesPlayed: '75' });
  const { localStorage: store } = window;
  const full = () => {
    throw new DOMException('full', 'QuotaExceededError');
  };
  // Reading still reaches the real store; only writing throws.
  vi.stubGlobal('localStorage', { getItem: (key: string) => store.getItem(key), setItem: full });
  expect(changePlayerRecord('d', { photoUrl: photo(10) })).toBe('refused');
  expect(storedPlayerPhoto('d')).toBe(photo(10));
  expect(stored('d').minutesPlayed).toBe('75');
});
