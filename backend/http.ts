import { createReadStream } from 'node:fs';
import { createServer, type IncomingHttpHeaders, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { type Duplex, pipeline } from 'node:stream';
import { gzipSync } from 'node:zlib';

export interface Request {
  method: string;
  path: string;
  query: URLSearchParams;
  headers: IncomingHttpHeaders;
  /** The body as text. */
  readonly body: string;
  bytes: Buffer;
  /** Ends when the client goes before it has its answer. */
  signal?: AbortSignal;
}

export interface Reply {
  status: number;
  headers?: Record<string, string>;
  /** Text and bytes go out as they are, anything else as JSON. */
  body?: unknown;
  /** In place of a body: these bytes of a file, both ends included. */
  file?: { path: string; start: number; end: number };
}

/** An answer thrown from deep inside a handler. */
export const refusal = (reply: Reply) => Object.assign(new Error(`HTTP ${reply.status}`), { reply });

/** A push carries many rows at once, and a match row up to two logos of 2 MB. */
const LARGEST_BODY_BYTES = 256 * 1024 * 1024;
/** Whoever finds a public server can send to it. */
const LARGEST_PUBLIC_BODY_BYTES = 1024 * 1024;

const ALLOWED_HEADERS = [
  'Authorization',
  'Content-Type',
  'Accept',
  'Accept-Profile',
  'Content-Profile',
  'Prefer',
  'Range',
  'Range-Unit',
  'apikey',
  'X-Client',
  'X-Client-Info',
  'X-Upsert',
  'X-Supabase-Api-Version',
  'X-Retry-Count',
  'X-Brellik-Desktop',
].join(', ');

const isLoopbackHost = (hostname: string) =>
  hostname === '127.0.0.1' || hostname === 'localhost' || hostname === '[::1]';

export function isLoopbackOrigin(origin: string): boolean {
  const url = URL.canParse(origin) ? new URL(origin) : null;
  return url?.protocol === 'http:' && isLoopbackHost(url.hostname);
}

interface Server {
  port: number;
  answer: (request: Request) => Promise<Reply>;
  /** Without it there are no web sockets. */
  openSocket?: (request: IncomingMessage, url: URL, socket: Duplex, head: Buffer) => void;
  /** True: a proxy on this computer leads the internet to this very port, under whatever name. */
  isPublic?: boolean;
}

/** Serves on 127.0.0.1. A port that is taken gives way to a free one, unless others rely on it. */
export async function listen({ port, answer, openSocket, isPublic = false }: Server) {
  const server = createServer((incoming, outgoing) => {
    respond(incoming, outgoing, answer, isPublic).catch((error) => {
      // Only the stack: an error of the database also carries the statement's values, passwords among them.
      console.error('[backend]', incoming.method, incoming.url?.split('?')[0], error.stack);
      send(outgoing, { status: 500, body: { code: 'XX000', message: 'The server failed to answer' } });
    });
  });
  server.on('upgrade', (incoming, socket: Duplex, head) => {
    socket.on('error', () => {});
    const { origin } = incoming.headers;
    const url = requestUrl(incoming, isPublic);
    if (!openSocket || !url || (origin && !isLoopbackOrigin(origin))) return socket.end(FORBIDDEN_UPGRADE);
    openSocket(incoming, url, socket, head);
  });
  // A client that was busy for the usual 5 s would send its next request into a connection that has just
  // been closed. Clients close theirs themselves.
  server.keepAliveTimeout = 10 * 60_000;
  const open = (on: number) =>
    new Promise<void>((resolve, reject) => {
      server.once('error', reject);
      server.listen(on, '127.0.0.1', () => {
        server.off('error', reject);
        resolve();
      });
    });
  await open(port).catch((error) => {
    if (error.code !== 'EADDRINUSE' || port === 0 || isPublic) throw error;
    return open(0);
  });
  return {
    port: (server.address() as AddressInfo).port,
    close: () =>
      new Promise<void>((resolve) => {
        server.close(() => resolve());
        server.closeAllConnections();
      }),
  };
}

export const FORBIDDEN_UPGRADE = 'HTTP/1.1 403 Forbidden\r\nConnection: close\r\nContent-Length: 0\r\n\r\n';

/**
 * Null for any host but this computer, unless the server is public: a foreign site can point its own name at 127.0.0.1
 * and would then count as the same origin.
 */
function requestUrl({ headers, url = '' }: IncomingMessage, isPublic: boolean): URL | null {
  if (!isPublic && !isLoopbackOrigin(`http://${headers.host ?? ''}`)) return null;
  // Put together by hand: as a relative address, a path that begins with "//" would name another host.
  return new URL(`http://127.0.0.1${url.startsWith('/') ? url : '/'}`);
}

async function respond(
  incoming: IncomingMessage,
  outgoing: ServerResponse,
  answer: (request: Request) => Promise<Reply>,
  isPublic: boolean,
) {
  const url = requestUrl(incoming, isPublic);
  if (!url) return send(outgoing, { status: 403, body: 'Unknown host' });

  const origin = incoming.headers.origin;
  if (origin && isLoopbackOrigin(origin)) {
    outgoing.setHeader('Access-Control-Allow-Origin', origin);
    outgoing.setHeader('Vary', 'Origin');
    outgoing.setHeader('Access-Control-Expose-Headers', 'Content-Range, X-Supabase-Api-Version');
  }
  if (incoming.method === 'OPTIONS') {
    const headers = {
      'Access-Control-Allow-Methods': 'GET, HEAD, POST, PUT, PATCH, DELETE',
      'Access-Control-Allow-Headers': ALLOWED_HEADERS,
      'Access-Control-Max-Age': '7200',
    };
    return send(outgoing, { status: 204, headers });
  }

  const gone = new AbortController();
  outgoing.once('close', () => outgoing.writableEnded || gone.abort());
  try {
    const bytes = await readBody(incoming, isPublic ? LARGEST_PUBLIC_BODY_BYTES : LARGEST_BODY_BYTES);
    const { method = 'GET', headers } = incoming;
    const reply = await answer({
      method,
      path: url.pathname,
      query: url.searchParams,
      headers,
      bytes,
      signal: gone.signal,
      get body() {
        return bytes.toString('utf8');
      },
    });
    send(outgoing, /\bgzip\b/.test(String(headers['accept-encoding'])) ? packed(reply) : reply);
  } catch (error) {
    if (!(error instanceof Error && 'reply' in error)) throw error;
    send(outgoing, error.reply as Reply);
  }
}

async function readBody(incoming: IncomingMessage, largest: number): Promise<Buffer> {
  const chunks: Buffer[] = [];
  let size = 0;
  for await (const chunk of incoming) {
    size += chunk.length;
    if (size > largest) throw refusal({ status: 413, body: { message: 'The request is too large' } });
    chunks.push(chunk);
  }
  return Buffer.concat(chunks);
}

/** Boards and lists of events are mostly repetition. Larger answers would hold up the others. */
const PACKED_BYTES = { least: 2000, most: 300_000 };

function packed(reply: Reply): Reply {
  const { body, headers } = reply;
  if (body === undefined || Buffer.isBuffer(body)) return reply;
  const text = typeof body === 'string' ? body : JSON.stringify(body);
  if (text.length < PACKED_BYTES.least || text.length > PACKED_BYTES.most) return { ...reply, body: text };
  return {
    ...reply,
    headers: { ...headers, 'Content-Encoding': 'gzip' },
    body: gzipSync(text, { level: 1 }),
  };
}

const hasUnreadBody = ({ headers, readableEnded }: IncomingMessage) =>
  !readableEnded && (Number(headers['content-length']) > 0 || 'transfer-encoding' in headers);

function send(outgoing: ServerResponse, { status, headers = {}, body, file }: Reply) {
  if (outgoing.headersSent) return void outgoing.destroy();
  // A proxy would send its next request behind the rest, which nobody reads.
  if (hasUnreadBody(outgoing.req)) outgoing.setHeader('Connection', 'close');
  if (file) {
    const { path, start, end } = file;
    outgoing.writeHead(status, { ...headers, 'Content-Length': end - start + 1 });
    return pipeline(createReadStream(path, { start, end }), outgoing, () => {});
  }
  const raw = body === undefined || typeof body === 'string' || Buffer.isBuffer(body);
  const content = raw ? (body ?? '') : JSON.stringify(body);
  const type = body === undefined ? {} : { 'Content-Type': 'application/json; charset=utf-8' };
  const length = status === 304 ? {} : { 'Content-Length': Buffer.byteLength(content) };
  outgoing.writeHead(status, { ...type, ...length, ...headers });
  outgoing.end(content);
}
