/*
 * Starts a real UI server on a loopback port, over a temporary folder, and checks its answers to
 * plain HTTP requests. The hook before the tests writes the files and starts the server; each
 * table row then goes through `get`, which collects status, body and headers. The last test starts
 * further servers while the shared one still listens, because it needs a port that is taken.
 */
import { mkdirSync, mkdtempSync, writeFileSync } from 'node:fs';
import { request } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startUiServer, type UiServer } from './uiServer';

/**
 * Made while the module loads, not in the hook: the tables below build paths from it before any
 * hook runs.
 */
const folder = mkdtempSync(join(tmpdir(), 'zv-ui-'));
/**
 * The literal "%20" would become a space if the path were decoded twice, and the upper-case ending
 * fails a comparison that minds case.
 */
const video = join(folder, 'first half %20 ا.MP4');
let server: UiServer;

beforeAll(async () => {
  // "dist-other" begins like "dist", so a check for the bare prefix, without the separator after
  // it, would let its page out.
  for (const name of ['dist/assets', 'dist-other']) mkdirSync(join(folder, name), { recursive: true });
  writeFileSync(join(folder, 'dist/index.html'), 'page');
  writeFileSync(join(folder, 'dist/assets/app.js'), 'script');
  writeFileSync(join(folder, 'dist/logo.png'), 'logo');
  writeFileSync(join(folder, 'dist-other/index.html'), 'private');
  writeFileSync(join(folder, 'notes.txt'), 'private');
  writeFileSync(video, '0123456789');
  server = await startUiServer({ port: 0, videoSecret: 'secret' });
  server.serve(join(folder, 'dist'));
});
afterAll(() => server.close());

/** `fetch` would tidy the path before it is sent. */
const get = (path: string, headers = {}) =>
  new Promise<{ status?: number; body: string; headers: Record<string, unknown> }>((done) => {
    request({ host: '127.0.0.1', port: server.port, path, headers }, (response) => {
      let body = '';
      response.on('data', (chunk) => {
        body += chunk;
      });
      response.on('end', () => done({ status: response.statusCode, body, headers: response.headers }));
    }).end();
  });

// "/assets" is a folder, not a file, and so gets the page. "/%zz" makes decodeURIComponent throw,
// which the server turns into a 500.
test.each([
  { path: '/', status: 200, body: 'page', type: 'text/html; charset=utf-8', cache: 'no-cache' },
  { path: '/terms?lang=ar', status: 200, body: 'page', type: 'text/html; charset=utf-8', cache: 'no-cache' },
  { path: '/assets', status: 200, body: 'page', type: 'text/html; charset=utf-8', cache: 'no-cache' },
  {
    path: '/assets/app.js',
    status: 200,
    body: 'script',
    type: 'text/javascript; charset=utf-8',
    cache: 'public, max-age=86400',
  },
  { path: '/logo.png?v=8', status: 200, body: 'logo', type: 'image/png', cache: 'no-cache' },
  { path: '/../dist-other/index.html', status: 403, body: 'Forbidden' },
  { path: '/%2e%2e/notes.txt', status: 403, body: 'Forbidden' },
  { path: '/%zz', status: 500, body: 'URI malformed' },
])('$path is answered with $status', async ({ path, status, body, type, cache }) => {
  const answer = await get(path);
  expect(answer).toMatchObject({ status, body });
  if (type) expect(answer.headers).toMatchObject({ 'content-type': type, 'cache-control': cache });
});

/**
 * Encoding turns the slashes of the path into %2F, so it stays one segment behind the secret.
 */
const videoPath = (path: string, secret = 'secret') => `/zv-video/${secret}/${encodeURIComponent(path)}`;

// The file has ten bytes, numbered 0 to 9: "bytes=-3" starts at 10 - 3 = 7, and "bytes=10-" starts
// just past the last one.
test.each([
  { name: 'the whole file', path: videoPath(video), status: 200, body: '0123456789' },
  {
    name: 'a range',
    path: videoPath(video),
    range: 'bytes=2-4',
    status: 206,
    body: '234',
    part: 'bytes 2-4/10',
  },
  {
    name: 'from a point on',
    path: videoPath(video),
    range: 'bytes=8-',
    status: 206,
    body: '89',
    part: 'bytes 8-9/10',
  },
  {
    name: 'the last bytes',
    path: videoPath(video),
    range: 'bytes=-3',
    status: 206,
    body: '789',
    part: 'bytes 7-9/10',
  },
  {
    name: 'beyond the end',
    path: videoPath(video),
    range: 'bytes=10-',
    status: 416,
    body: '',
    part: 'bytes */10',
  },
  { name: 'a wrong secret', path: videoPath(video, 'guess'), status: 403, body: 'Forbidden' },
  {
    name: 'a file that is no video',
    path: videoPath(join(folder, 'notes.txt')),
    status: 404,
    body: 'Not found',
  },
  { name: 'a file that is gone', path: videoPath(join(folder, 'gone.mp4')), status: 404, body: 'Not found' },
])('a video is streamed: $name', async ({ path, range, status, body, part }) => {
  const answer = await get(path, range ? { Range: range } : {});
  expect(answer).toMatchObject({ status, body });
  // Rows without `part` expect undefined here, which means that the header must be absent.
  expect(answer.headers['content-range']).toBe(part);
});

test('the port of the last start is kept, and given up only when it is taken', async () => {
  // The shared server holds this port, so listening fails with EADDRINUSE and falls back to port
  // 0, where the system picks a free one.
  const other = await startUiServer({ port: server.port, videoSecret: 'x' });
  expect(other.port).not.toBe(server.port);
  other.close();
  const again = await startUiServer({ port: other.port, videoSecret: 'x' });
  expect(again.port).toBe(other.port);
  again.close();
});
