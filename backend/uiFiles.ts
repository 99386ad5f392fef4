import { readFile } from 'node:fs/promises';
import path from 'node:path';
import type { Reply } from './http';

const CONTENT_TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.mjs': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.txt': 'text/plain; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.webp': 'image/webp',
  '.ico': 'image/x-icon',
  '.woff2': 'font/woff2',
  '.ttf': 'font/ttf',
  '.wasm': 'application/wasm',
};

/**
 * Serves the built UI from `folder`: as update files, byte for byte, and as a web page. Only the page
 * itself, at any address without a file name, gets `settings` written into it.
 */
export async function answerUiFile(folder: string, requestPath: string, settings: object): Promise<Reply> {
  const relative = decodePath(requestPath);
  const extension = path.extname(relative);
  const file = path.resolve(folder, `.${path.posix.normalize(`/${extension ? relative : 'index.html'}`)}`);
  const content = await readFile(file).catch(() => null);
  if (!content || relative.includes('\0')) return { status: 404, body: { error: 'Not found' } };

  const headers = {
    'Content-Type': CONTENT_TYPES[extension || '.html'] ?? 'application/octet-stream',
    'Cache-Control': 'no-cache',
  };
  if (extension) return { status: 200, headers, body: content };
  const script = `<script>window.zvSettings=${JSON.stringify(settings).replaceAll('<', '\\u003c')}</script>`;
  return { status: 200, headers, body: content.toString('utf8').replace('<head>', () => `<head>${script}`) };
}

function decodePath(requestPath: string): string {
  try {
    return decodeURIComponent(requestPath);
  } catch {
    return requestPath;
  }
}
