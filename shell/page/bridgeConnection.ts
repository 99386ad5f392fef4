import type { Listen } from '../../bridge/channels';
import { nextTurn } from '../../bridge/turns';
import { bufferBytes, createReceiver, sendMessage, type WireFrame } from '../../bridge/wire';
import type { AnyCall, EventMessage, PageSetup, Reply, Request } from './pageChannels';

interface Pending {
  resolve: (value: unknown) => void;
  reject: (error: Error) => void;
}

/** Requests with more bytes than this travel on a connection of their own, so that nothing waits behind them. */
const LARGE_BYTES = 1024 * 1024;

/**
 * Takes a large request in slices, with a turn for the page between them, and as `Blob`s, whose bytes the browser
 * sends beside the page: otherwise the picture would stand still until the last one is gone.
 */
async function sendInTurns(socket: WebSocket, request: Request) {
  const frames: WireFrame[] = [];
  sendMessage(request, (frame) => frames.push(frame));
  for (const frame of frames) {
    socket.send(typeof frame === 'string' ? frame : new Blob([frame]));
    await nextTurn();
  }
}

/** The page's end of the bridge. It keeps the browser's own functions from before any script of the page ran. */
export function connectBridge({ bridgeUrl, bridgeSecret }: PageSetup) {
  const Socket = WebSocket;
  const listeners = new Map<string, Set<(payload: never) => void>>();
  let lastId = 0;
  let unanswered = 0;
  let main: ReturnType<typeof open> | undefined;

  function open() {
    const socket = new Socket(bridgeUrl, bridgeSecret);
    socket.binaryType = 'arraybuffer';
    const pending = new Map<number, Pending>();
    const receive = createReceiver((message) => {
      if ('event' in (message as object)) return tell(message as EventMessage);
      const reply = message as Reply;
      const request = pending.get(reply.id);
      pending.delete(reply.id);
      if ('error' in reply) {
        const { message: text, ...details } = reply.error;
        request?.reject(Object.assign(new Error(text), details));
      } else request?.resolve(reply.value);
    });
    const ready = new Promise<void>((resolve) => socket.addEventListener('open', () => resolve()));
    socket.addEventListener('message', ({ data }) =>
      receive(typeof data === 'string' ? data : new Uint8Array(data)),
    );
    socket.addEventListener('close', () => {
      if (connection === main) main = undefined;
      for (const { reject } of pending.values())
        reject(new Error('The connection to the application is lost'));
      pending.clear();
    });
    const connection = {
      ask(request: Request, isLarge = false) {
        return new Promise<unknown>((resolve, reject) => {
          pending.set(request.id, { resolve, reject });
          const send = () => {
            if (isLarge) sendInTurns(socket, request).catch(reject);
            else sendMessage(request, (frame) => socket.send(frame));
          };
          // Sent at once when possible: a page that is closing gets no second turn.
          if (socket.readyState === Socket.OPEN) send();
          else ready.then(send);
        });
      },
      close: () => socket.close(),
    };
    return connection;
  }

  function tell({ event, payload }: EventMessage) {
    for (const callback of listeners.get(event) ?? []) callback(payload as never);
  }

  function ask(request: Request) {
    if (bufferBytes(request.args) > LARGE_BYTES) {
      const own = open();
      return own.ask(request, true).finally(own.close);
    }
    main ??= open();
    return main.ask(request);
  }

  const call = ((channel: string, ...args: unknown[]) => {
    lastId += 1;
    const request = { id: lastId, channel, args };
    unanswered += 1;
    return ask(request).finally(() => {
      unanswered -= 1;
    });
  }) as AnyCall;

  const listen: Listen = (event, callback) => {
    const callbacks = listeners.get(event) ?? new Set();
    listeners.set(event, callbacks.add(callback));
    return () => void callbacks.delete(callback);
  };

  main = open();
  return { call, listen, isIdle: () => unanswered === 0 };
}
