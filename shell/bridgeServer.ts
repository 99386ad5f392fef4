import type { Server } from 'node:http';
import type { Duplex } from 'node:stream';
import type { WebSocket } from 'ws';
import type { Handlers, ShellEvents } from '../bridge/channels';
import { createReceiver, sendMessage } from '../bridge/wire';
import { isAppUrl } from './appAddress';
import type { PageHandlers, Reply, Request } from './page/pageChannels';

interface BridgeServerOptions {
  server: Server;
  appOrigin: string;
  secret: string;
  handlers: Handlers & PageHandlers;
}

const LARGEST_FRAME_BYTES = 512 * 1024 * 1024;

/** These may wait minutes for a dead line, and lose nothing when the application ends meanwhile. */
const MAY_BE_CUT_SHORT = /^(app|auth|pdf|sync):/;

/**
 * Answers the page's requests over a web socket. One connection carries them all: paused videos can use up the
 * few plain connections that a page gets, and then no request would come through.
 */
export async function serveBridge({ server, appOrigin, secret, handlers }: BridgeServerOptions) {
  // Loaded here, when the browser is already starting: a static import would hold the start up by 40 ms.
  const { WebSocketServer } = await import('ws');
  const sockets = new WebSocketServer({
    noServer: true,
    maxPayload: LARGEST_FRAME_BYTES,
    perMessageDeflate: false,
  });
  const running = new Set<Promise<void>>();

  // A page cannot forge its origin, and a program outside the browser does not know the secret.
  server.on('upgrade', (request, socket: Duplex, head) => {
    const isTrusted =
      isAppUrl(request.headers.origin ?? '', appOrigin) &&
      request.headers['sec-websocket-protocol'] === secret;
    if (!isTrusted) return refuse(socket);
    sockets.handleUpgrade(request, socket, head, (client) => accept(client));
  });

  function accept(client: WebSocket) {
    const receive = createReceiver((message) => {
      const request = message as Request;
      const work = answer(handlers, request).then((reply) => send(client, reply));
      if (MAY_BE_CUT_SHORT.test(request.channel)) return;
      running.add(work);
      work.finally(() => running.delete(work));
    });
    client.on('error', (error) => console.warn('bridge connection failed:', error.message));
    client.on('message', (data, isBinary) => {
      try {
        receive(isBinary ? (data as Buffer<ArrayBuffer>) : String(data));
      } catch (error) {
        console.warn('bridge message refused:', (error as Error).message);
        client.close(1003);
      }
    });
  }

  return {
    broadcast<E extends keyof ShellEvents>(event: E, payload: ShellEvents[E]) {
      for (const client of sockets.clients) send(client, { event, payload });
    },
    /** Completes when the page's last requests, sent while it closed, are done. */
    async finish() {
      await Promise.all([...sockets.clients].map((client) => closed(client)));
      await Promise.all(running);
    },
  };
}

function refuse(socket: Duplex) {
  const text = 'Blocked IPC from untrusted frame';
  socket.on('error', () => {});
  socket.end(`HTTP/1.1 403 Forbidden\r\nConnection: close\r\nContent-Length: ${text.length}\r\n\r\n${text}`);
}

async function answer(handlers: Handlers & PageHandlers, { id, channel, args }: Request): Promise<Reply> {
  try {
    if (!Object.hasOwn(handlers, channel)) throw new Error(`Unknown channel: ${channel}`);
    const handler = handlers[channel as keyof typeof handlers] as (...args: unknown[]) => unknown;
    return { id, value: await handler(...args) };
  } catch (error) {
    const { message, code, status } = error as Error & { code?: unknown; status?: unknown };
    return { id, error: { message: message ?? String(error), code, status } };
  }
}

function send(client: WebSocket, message: unknown) {
  if (client.readyState === client.OPEN) sendMessage(message, (frame) => client.send(frame));
}

const LAST_WORDS_MS = 1000;

const closed = (client: WebSocket) =>
  new Promise<void>((done) => {
    if (client.readyState === client.CLOSED) return done();
    const timer = setTimeout(() => client.terminate(), LAST_WORDS_MS);
    client.once('close', () => {
      clearTimeout(timer);
      done();
    });
  });
