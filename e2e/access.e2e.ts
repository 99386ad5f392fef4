import { mkdtempSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { WebSocket as OutsideSocket } from 'ws';
import { startApp } from './app';

test('only pages of the application reach the bridge and the videos', async () => {
  const { page } = await startApp();
  const origin = new URL(page.url()).origin;
  const video = join(mkdtempSync(join(tmpdir(), 'zv-access-')), 'match.mp4');
  writeFileSync(video, 'a video');

  const foreign = createServer((_, response) =>
    response.setHeader('Content-Type', 'text/html').end('<p>foreign'),
  );
  await new Promise<void>((done) => foreign.listen(0, '127.0.0.1', done));
  onTestFinished(() => void foreign.close());
  const foreignUrl = `http://127.0.0.1:${(foreign.address() as AddressInfo).port}/`;

  await page.evaluate(async (foreignUrl) => {
    const frames = [
      { name: 'foreign', src: foreignUrl },
      { name: 'written', srcdoc: '<p>written' },
      { name: 'sandboxed', srcdoc: '<p>sandboxed', sandbox: 'allow-scripts' },
    ];
    for (const frame of frames) {
      const element = document.createElement('iframe');
      for (const [name, value] of Object.entries(frame)) element.setAttribute(name, value);
      const loaded = new Promise((done) => {
        element.onload = done;
      });
      document.body.append(element);
      await loaded;
    }
  }, foreignUrl);

  for (const name of ['foreign', 'written', 'sandboxed']) {
    const frame = page.frame({ name });
    const seen = await frame!.evaluate(
      async ({ origin, video }) => {
        const opens = (secret?: string) =>
          new Promise((done) => {
            const socket = new WebSocket(origin.replace('http', 'ws'), secret);
            socket.onopen = () => done(true);
            socket.onerror = () => done(false);
          });
        const readsVideo = await fetch(`${origin}/zv-video/guess/${encodeURIComponent(video)}`).then(
          (answer) => answer.ok,
          () => false,
        );
        return { bridge: 'zvDesktop' in window, opens: [await opens(), await opens('guess')], readsVideo };
      },
      { origin, video },
    );
    expect(seen, name).toEqual({ bridge: false, opens: [false, false], readsVideo: false });
  }

  const refusal = await new Promise((done) => {
    const socket = new OutsideSocket(origin.replace('http', 'ws'), 'guess', { origin });
    socket.on('unexpected-response', (_, response) => {
      response.on('data', (body) => done(`${response.statusCode} ${body}`));
    });
    socket.on('open', () => done('open'));
    socket.on('error', () => {});
  });
  expect(refusal).toBe('403 Blocked IPC from untrusted frame');
});
