import { createHash } from 'node:crypto';
import { readFile, stat } from 'node:fs/promises';
import path from 'node:path';
import { promisify } from 'node:util';
import { gzip } from 'node:zlib';
import { fileType } from '../bridge/fileTypes';
import type { Reply, Request } from './http';

/**
 * Serves the built UI from `folder`: as update files, byte for byte, and as a web page. Only the page
 * itself, at any address without a file name, gets `settings` written into it.
 */
export async function answerUiFile(
  folder: string,
  { path: requestPath, headers: asked }: Pick<Request, 'path' | 'headers'>,
  settings: object,
): Promise<Reply> {
  // On Windows a backslash leads to another folder as well.
  const relative = decodePath(requestPath).replaceAll('\\', '/');
  const extension = path.extname(relative);
  const file = path.resolve(folder, `.${path.posix.normalize(`/${extension ? relative : 'index.html'}`)}`);
  const content = await contentOf(file).catch(() => null);
  if (!content || relative.includes('\0')) return { status: 404, body: { error: 'Not found' } };

  const { body, mark, packed } = extension ? content : toContent(withSettings(content.body, settings));
  const type = fileType(extension || '.html');
  // The names of code files carry a hash of their content, so what is behind them never changes.
  const isForEver = path.relative(folder, file).startsWith(`assets${path.sep}`);
  const headers: Record<string, string> = {
    'Content-Type': type,
    'Cache-Control': isForEver ? 'public, max-age=31536000, immutable' : 'no-cache',
    ETag: mark,
    Vary: 'Accept-Encoding, Origin',
  };
  if (asked['if-none-match'] === mark) return { status: 304, headers };
  const isPacked = PACKABLE.test(type) && /\bgzip\b/.test(String(asked['accept-encoding']));
  if (!isPacked) return { status: 200, headers, body };
  return { status: 200, headers: { ...headers, 'Content-Encoding': 'gzip' }, body: await packed() };
}

const pack = promisify<Buffer, Buffer>(gzip);

function toContent(body: Buffer) {
  let packing: Promise<Buffer> | undefined;
  const mark = `W/"${createHash('sha256').update(body).digest('base64url').slice(0, 22)}"`;
  return { body, mark, packed: () => (packing ??= pack(body)) };
}

/** Anybody can ask for a file of 32 MB many times at once: all requests share one copy, until the file changes. */
const contents = new Map<string, { version: string; content: Promise<ReturnType<typeof toContent>> }>();

async function contentOf(file: string) {
  const { size, mtimeMs, ctimeMs } = await stat(file);
  const version = `${size} ${mtimeMs} ${ctimeMs}`;
  const known = contents.get(file);
  if (known?.version === version) return known.content;
  const content = readFile(file).then(toContent);
  contents.set(file, { version, content });
  content.catch(() => contents.delete(file));
  return content;
}

/** Pictures and fonts are packed already. */
const PACKABLE = /^text\/|json|svg|wasm|ttf/;

function withSettings(page: Buffer, settings: object): Buffer {
  const script = `<script>window.zvSettings=${JSON.stringify(settings).replaceAll('<', '\\u003c')}</script>`;
  return Buffer.from(page.toString('utf8').replace('<head>', () => `<head>${script}`));
}

function decodePath(requestPath: string): string {
  try {
    return decodeURIComponent(requestPath);
  } catch {
    return requestPath;
  }
}
