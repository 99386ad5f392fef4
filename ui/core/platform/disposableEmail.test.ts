/*
 * Checks how an address is judged disposable: by built-in domains, by a fetched list, and by the
 * backend when that list is late. Each test starts with fresh modules and a replaced backend
 * client, and imports the tested module only afterwards, so that no list is carried over from the
 * test before.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';

const rpc = vi.fn();

beforeEach(async () => {
  vi.resetModules(); // the list lives as long as the page
  // Has to follow the reset: a client replaced earlier would belong to the discarded modules.
  (await import('../data/backendClient')).replaceBackendClient({ rpc });
  rpc.mockReset().mockResolvedValue({ data: false, error: null });
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

/**
 * Builds a new `Response` for each call, since a body can be read only once.
 */
const answerList = (text: string, status = 200) => vi.fn(async () => new Response(text, { status }));

async function check(email: string, fetchList: () => Promise<Response>) {
  vi.stubGlobal('fetch', fetchList);
  const { isDisposableEmail } = await import('./disposableEmail');
  return isDisposableEmail(email);
}

test.each([
  { name: 'an address without @', email: 'ana', refused: true },
  { name: 'a built-in domain', email: 'ana@mailinator.com', refused: true },
  { name: 'a listed domain, in any case and with blanks', email: ' Ana@Throw.Example ', refused: true },
  { name: 'only the part after the last @ counts', email: '"a@throw.example"@club.org', refused: false },
  { name: 'an ordinary domain', email: 'ana@club.org', refused: false },
])('disposable address: $name', async ({ email, refused }) => {
  // The list has Windows line ends, blanks around a domain and empty lines, none of which may
  // spoil the match.
  expect(await check(email, answerList('one.example\r\n throw.example \r\n\r\n'))).toBe(refused);
});

test('a built-in domain needs neither the list nor the backend', async () => {
  const fetchList = answerList('');
  await check('ana@yopmail.com', fetchList);
  expect(fetchList).not.toHaveBeenCalled();
  expect(rpc).not.toHaveBeenCalled();
});

test.each([
  { name: 'says yes', answer: async () => ({ data: true, error: null }), refused: true },
  { name: 'answers an error', answer: async () => ({ data: true, error: { message: 'x' } }), refused: false },
  { name: 'cannot be reached', answer: () => Promise.reject(new Error('offline')), refused: false },
])('when the list is late the backend decides: it $name', async ({ answer, refused }) => {
  // The fake clock must run before the check starts its time limit. The list's promise never
  // settles, so only the 2500 ms passed below lead on to the backend.
  vi.useFakeTimers();
  rpc.mockImplementation(answer);
  const result = check('ana@club.org', () => new Promise(() => {}));
  await vi.advanceTimersByTimeAsync(2500);
  // In the row with an error, `data` is true and the address still passes: the error outweighs it.
  expect(await result).toBe(refused);
  expect(rpc).toHaveBeenCalledWith('email_is_disposable', { p_email: 'ana@club.org' });
});

test('a failed load is not repeated, and a load under way is shared', async () => {
  const fetchList = answerList('', 500);
  vi.stubGlobal('fetch', fetchList);
  const { loadDisposableDomains } = await import('./disposableEmail');
  const [first, second] = await Promise.all([loadDisposableDomains(), loadDisposableDomains()]);
  // The very same set for both calls shows that they waited for one load.
  expect(first).toBe(second);
  expect(first.has('mailinator.com')).toBe(true);
  await loadDisposableDomains();
  // The third call came after the failure and still made no second request.
  expect(fetchList).toHaveBeenCalledTimes(1);
});
