/*
 * Pairs requests with answers over two one-way pipes. `send` gives each request a number and parks
 * its promise in a map. `receive` takes the promise out by that number, or passes a message
 * without one to the listeners of its method. A page session adds its session id to calls and
 * drops events that carry another.
 */
import type { Readable, Writable } from 'node:stream';

type Params = Record<string, unknown>;
// biome-ignore lint/suspicious/noExplicitAny: the protocol has hundreds of answers; each caller names the fields it reads.
type Result = any;
type Listener = (params: Result, sessionId?: string) => void;

/** The browser's debugging protocol over a pair of pipes: JSON messages, each ended by a zero byte. */
export function connectDevtools(input: Writable, output: Readable) {
  const pending = new Map<number, { resolve: (result: Result) => void; reject: (error: Error) => void }>();
  const listeners = new Map<string, Set<Listener>>();
  let lastId = 0;
  // The start of a message whose zero byte has not come yet. It stays as bytes, because a chunk
  // can end in the middle of a character.
  let rest: Buffer[] = [];
  let isClosed = false;

  function receive(text: string) {
    const { id, result, error, method, params, sessionId } = JSON.parse(text);
    if (id === undefined) {
      // The loop runs over a copy, so a listener may remove itself or add another meanwhile.
      for (const listener of [...(listeners.get(method) ?? [])]) listener(params, sessionId);
      return;
    }
    const request = pending.get(id);
    pending.delete(id);
    if (error) request?.reject(new Error(error.message));
    else request?.resolve(result);
  }

  output.on('data', (chunk: Buffer) => {
    let start = 0;
    // A chunk "A\0B" completes A, together with what `rest` held, and leaves B in `rest` for the
    // next chunk.
    for (let end = chunk.indexOf(0); end >= 0; end = chunk.indexOf(0, start)) {
      const text = Buffer.concat([...rest, chunk.subarray(start, end)]).toString('utf8');
      rest = [];
      start = end + 1;
      receive(text);
    }
    if (start < chunk.length) rest.push(chunk.subarray(start));
  });

  function close() {
    isClosed = true;
    for (const { reject } of pending.values()) reject(new Error('The browser has ended'));
    pending.clear();
  }
  output.on('close', close);
  input.on('error', close);

  return {
    send(method: string, params: Params = {}, sessionId?: string): Promise<Result> {
      // `close` has already emptied the map, so a promise added now would never settle.
      if (isClosed) return Promise.reject(new Error('The browser has ended'));
      lastId += 1;
      const id = lastId;
      return new Promise((resolve, reject) => {
        pending.set(id, { resolve, reject });
        input.write(`${JSON.stringify({ id, method, params, sessionId })}\0`);
      });
    },
    on(method: string, listener: Listener) {
      const set = listeners.get(method) ?? new Set();
      listeners.set(method, set.add(listener));
      // A set holds the same function once, so stopping it ends every registration of it under
      // this method.
      return () => void set.delete(listener);
    },
  };
}

export type Devtools = ReturnType<typeof connectDevtools>;

/** The protocol as one page sees it. */
export function pageSession(devtools: Devtools, sessionId: string) {
  return {
    send: (method: string, params?: Params) => devtools.send(method, params, sessionId),
    on: (method: string, listener: (params: Result) => void) =>
      devtools.on(method, (params, from) => from === sessionId && listener(params)),
  };
}

export type PageSession = ReturnType<typeof pageSession>;
