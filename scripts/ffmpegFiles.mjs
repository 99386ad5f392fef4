import { readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { ROOT } from './install.mjs';

const CORE = join(ROOT, 'node_modules', '@ffmpeg', 'core', 'dist', 'esm');
/** In the folder "ffmpeg" of the interface, under their own names. */
const FILES = {
  'ffmpeg-core.js': join(CORE, 'ffmpeg-core.js'),
  'ffmpeg-core.wasm': join(CORE, 'ffmpeg-core.wasm'),
  'LICENCE.txt': join(ROOT, 'licences', 'ffmpeg.txt'),
};
const TYPES = { js: 'text/javascript', wasm: 'application/wasm', txt: 'text/plain' };

/**
 * Puts FFmpeg beside the interface. It is no part of its code: it has another licence, and is loaded only for files
 * that nothing else can read.
 *
 * @returns {import('vite').Plugin}
 */
export function ffmpegFiles() {
  return {
    name: 'ffmpeg-files',
    generateBundle() {
      for (const [name, file] of Object.entries(FILES))
        this.emitFile({ type: 'asset', fileName: `ffmpeg/${name}`, source: readFileSync(file) });
    },
    configureServer({ middlewares }) {
      middlewares.use('/ffmpeg', (request, response, next) => {
        const name = basename(request.url?.split('?')[0] ?? '');
        if (!Object.hasOwn(FILES, name)) return next();
        response.setHeader('Content-Type', TYPES[name.split('.').at(-1)]);
        response.end(readFileSync(FILES[name]));
      });
    },
  };
}
