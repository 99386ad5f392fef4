/*
 * Checks which pages count as links from outside, and which command passes each on. A null means
 * the page is not handed on.
 */
import { expect, test } from 'vitest';
import { outsideLinkCall } from './externalLinks';

const CHROME = '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome';
/**
 * The program's path is cut back to its ".app" bundle, which is what `open -a` takes.
 */
const opened = (address: string) => [
  'open',
  '-n',
  '-a',
  '/Applications/Google Chrome.app',
  '--args',
  address,
];

// Rows leave out what is ordinary: `browser` falls back to Chrome and `type` to "page". A browser
// outside a bundle is started directly.
test.each([
  { url: 'https://example.com/live?a=1&b=%20', call: opened('https://example.com/live?a=1&b=%20') },
  { url: 'http://127.0.0.1:4000/share', call: opened('http://127.0.0.1:4000/share') },
  { url: 'https://example.com/', browser: '/opt/chromium', call: ['/opt/chromium', 'https://example.com/'] },
  { url: 'https://example.com/', openerId: 'a page of ours', call: null },
  { url: 'https://example.com/', type: 'service_worker', call: null },
  { url: 'chrome://newtab/', call: null },
  { url: 'file:///etc/passwd', call: null },
  { url: '', call: null },
])('a link from outside: $url $openerId $type', ({ browser = CHROME, type = 'page', call, ...target }) => {
  expect(outsideLinkCall(browser, { type, ...target })).toEqual(call);
});
