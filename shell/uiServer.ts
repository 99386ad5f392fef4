import { createReadStream, statSync } from 'node:fs';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { extname, join, normalize, resolve, sep } from 'node:path';
import { pipeline } from 'node:stream';
import { byteRange } from '../bridge/byteRange';
import { fileType } from '../bridge/fileTypes';
import { videoPath, videoType } from './videoFiles';

/**
 * Answers to media elements end early; the element asks for more when it needs it. It reads each of them to the
 * end, on the page's main thread, even when the playhead has gone on: long answers make a drag through the video
 * stutter. And one that is left half read holds on to one of the six connections that a page gets to a server.
 */
const MEDIA_ANSWER_BYTES = 512 * 1024;

/** Where the window opens. The answer, which leads on to the page, waits until the shell is ready for it. */
export const START_PATH = '/zv-start';

const VIDEO_PREFIX = '/zv-video/';

interface UiServerOptions {
  /** The port of the last start: the page's storage belongs to it. */
  port: number;
  /** Part of each video's address, so that no other web site can read the user's videos. */
  videoSecret: string;
  /** The origin of a development server whose page may read videos across origins. */
  devOrigin?: string;
}

/** Serves the user interface and the user's videos to this machine. */
export async function startUiServer({ port, videoSecret, devOrigin }: UiServerOptions) {
  let root = '';
  let showPage = (_address: string) => {};
  const page = new Promise<string>((resolve) => {
    showPage = resolve;
  });

  const server = createServer((request, response) => {
    const path = request.url?.split('?', 1)[0] ?? '/';
    try {
      if (path === START_PATH) {
        return void page.then((address) =>
          response.writeHead(302, { Location: address, 'Cache-Control': 'no-store' }).end(),
        );
      }
      if (path.startsWith(VIDEO_PREFIX)) {
        const [secret, ...rest] = path.slice(VIDEO_PREFIX.length).split('/');
        if (secret !== videoSecret) return answerText(response, 403, 'Forbidden');
        if (devOrigin) response.setHeader('Access-Control-Allow-Origin', devOrigin);
        return answerVideo(request, response, rest.join('/'));
      }
      answerUiFile(response, root, decodeURIComponent(path));
    } catch (error) {
      if (path.startsWith(VIDEO_PREFIX)) console.error('zv-video protocol error', error);
      answerText(response, 500, (error as Error).message);
    }
  });
  // A video that stays paused for an hour must still find its connection's answer going on.
  server.requestTimeout = 0;

  await listen(server, port).catch((error: NodeJS.ErrnoException) => {
    if (error.code !== 'EADDRINUSE' && error.code !== 'EACCES') throw error;
    return listen(server, 0);
  });
  const address = server.address() as AddressInfo | null;
  if (!address?.port) throw new Error('UI server has no port');

  return {
    server,
    port: address.port,
    origin: `http://127.0.0.1:${address.port}`,
    /** Changing the folder keeps the address, and with it the page's storage. */
    serve(distDir: string) {
      root = resolve(distDir);
    },
    /** The folder of the interface that is served now. */
    folder: () => root,
    /** Lets the window go on to the page. */
    showPage,
    close() {
      server.close();
      server.closeAllConnections();
    },
  };
}

export type UiServer = Awaited<ReturnType<typeof startUiServer>>;

const listen = (server: ReturnType<typeof createServer>, port: number) =>
  new Promise<void>((done, fail) => {
    server.once('error', fail);
    server.listen(port, '127.0.0.1', () => {
      server.off('error', fail);
      done();
    });
  });

function answerText(response: ServerResponse, status: number, text: string, type = 'text/plain') {
  response.writeHead(status, { 'Content-Type': type, 'Cache-Control': 'no-cache' }).end(text);
}

/** A path without a file gets the single-page interface. */
function answerUiFile(response: ServerResponse, root: string, path: string) {
  const wanted = normalize(join(root, path));
  if (wanted !== root && !wanted.startsWith(root + sep)) return answerText(response, 403, 'Forbidden');
  const file = statSync(wanted, { throwIfNoEntry: false })?.isFile() ? wanted : join(root, 'index.html');
  // Only these change their name with their content; an update replaces the others under the same name.
  const isNamedByContent = file.startsWith(join(root, 'assets') + sep);
  const stream = createReadStream(file);
  stream.once('error', (error) => response.headersSent || answerText(response, 500, error.message));
  stream.once('open', () => {
    response.writeHead(200, {
      'Content-Type': fileType(extname(file)),
      'Cache-Control': isNamedByContent ? 'public, max-age=86400' : 'no-cache',
      'Permissions-Policy': 'usb=(), serial=(), hid=()',
    });
    pipeline(stream, response, () => {});
  });
}

function answerVideo(request: IncomingMessage, response: ServerResponse, encodedPath: string) {
  const path = videoPath(encodedPath);
  const type = videoType(path);
  const stat = type ? statSync(path, { throwIfNoEntry: false }) : undefined;
  if (!stat?.isFile()) return answerText(response, 404, 'Not found');

  const headers = { 'Content-Type': type, 'Accept-Ranges': 'bytes', 'Cache-Control': 'no-store' };
  const range = byteRange(request.headers.range, stat.size);
  if (range === 'none') {
    return void response.writeHead(416, { ...headers, 'Content-Range': `bytes */${stat.size}` }).end();
  }
  const { start, end } = range ?? { start: 0, end: stat.size - 1 };
  const isMedia = range && request.headers['sec-fetch-dest'] === 'video';
  const last = isMedia ? Math.min(end, start + MEDIA_ANSWER_BYTES - 1) : end;
  response.writeHead(range ? 206 : 200, {
    ...headers,
    'Content-Length': last - start + 1,
    ...(range && { 'Content-Range': `bytes ${start}-${last}/${stat.size}` }),
  });
  if (request.method === 'HEAD' || stat.size === 0) return void response.end();
  pipeline(createReadStream(path, { start, end: last, highWaterMark: 256 * 1024 }), response, () => {});
}
