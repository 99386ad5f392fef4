/*
 * Runs serveBridge behind a real HTTP server on a loopback port and speaks to it through the ws
 * client, as a page would. Each test gets a server of its own from bridge() and opens a socket
 * with connect. It then watches whether the upgrade succeeds, or sends raw JSON requests and looks
 * at the replies or at what the handlers did.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout as wait } from 'node:timers/promises';
import { expect, onTestFinished, test } from 'vitest';
import { WebSocket } from 'ws';
import { serveBridge } from './bridgeServer';

const ORIGIN = 'http://127.0.0.1:4000';

async function bridge(more = {}) {
  const server = createServer();
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  onTestFinished(() => void server.close());
  const handlers = {
    'db:flush': () => true,
    'auth:desktop': () => {
      throw Object.assign(new Error('Wrong password'), { code: 'auth_failed', status: 401 });
    },
    ...more,
  };
  const { finish } = await serveBridge({
    server,
    appOrigin: ORIGIN,
    secret: 'secret',
    handlers: handlers as never,
  });
  // The secret goes out as the WebSocket subprotocol, the header that serveBridge compares. The
  // origin is only a header too, so ORIGIN need not name the port that is listened on.
  const connect = (secret: string, origin?: string) =>
    new WebSocket(`ws://127.0.0.1:${(server.address() as AddressInfo).port}`, secret, { origin });
  return { connect, finish };
}

test.each([
  { name: 'the application', secret: 'secret', origin: ORIGIN, opens: true },
  {
    name: 'another page that has the secret',
    secret: 'secret',
    origin: 'http://127.0.0.1:4001',
    opens: false,
  },
  { name: 'a frame without an address', secret: 'secret', origin: 'null', opens: false },
  { name: 'a program outside the browser', secret: 'guess', origin: ORIGIN, opens: false },
])('$name: connection opens $opens', async ({ secret, origin, opens }) => {
  const socket = (await bridge()).connect(secret, origin);
  const opened = await new Promise((done) => {
    socket.on('open', () => done(true));
    socket.on('error', () => done(false));
  });
  expect(opened).toBe(opens);
  socket.close();
});

test('a failure crosses with its code and status, and only named channels exist', async () => {
  const socket = (await bridge()).connect('secret', ORIGIN);
  await new Promise((done) => socket.on('open', done));
  const ask = (channel: string) =>
    new Promise((done) => {
      // Takes the next message whatever its id, so one answer must be in before the next question
      // is asked.
      socket.once('message', (text) => done(JSON.parse(String(text)).message));
      socket.send(JSON.stringify({ message: { id: 1, channel, args: [] } }));
    });
  expect(await ask('db:flush')).toEqual({ id: 1, value: true });
  expect(await ask('auth:desktop')).toEqual({
    id: 1,
    error: { message: 'Wrong password', code: 'auth_failed', status: 401 },
  });
  // Every plain object inherits "constructor", so a simple lookup would find a function. Only the
  // check for own keys refuses it.
  expect(await ask('constructor')).toEqual({ id: 1, error: { message: 'Unknown channel: constructor' } });
  socket.close();
});

test('the end waits for the last writes, not for a dead line', async () => {
  let written = false;
  const { connect, finish } = await bridge({
    'sync:now': () => new Promise(() => {}),
    'fs:saveFile': async () => {
      await wait(100);
      written = true;
    },
  });
  const socket = connect('secret', ORIGIN);
  await new Promise((done) => socket.on('open', done));
  for (const channel of ['sync:now', 'fs:saveFile']) {
    socket.send(JSON.stringify({ message: { id: 1, channel, args: [] } }));
  }
  // The close follows both requests on the wire. finish first waits for the socket to close, by
  // which time both have arrived, and then for fs:saveFile. sync:now never settles, and would hold
  // finish for ever if it were counted among the running work.
  socket.close();
  await finish();
  expect(written).toBe(true);
});
