import { readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { ROOT } from './install.mjs';

const TYPES = { js: 'text/javascript', wasm: 'application/wasm', txt: 'text/plain', ttf: 'font/ttf' };
const packageFile = (...path) => join(ROOT, 'node_modules', ...path);

/**
 * Puts files of packages beside the interface, in a folder of their own and under these names.
 *
 * @returns {import('vite').Plugin}
 */
const shippedFiles = (folder, files) => ({
  name: `${folder}-files`,
  generateBundle() {
    for (const [name, file] of Object.entries(files))
      this.emitFile({ type: 'asset', fileName: `${folder}/${name}`, source: readFileSync(file) });
  },
  configureServer({ middlewares }) {
    middlewares.use(`/${folder}`, (request, response, next) => {
      const name = basename(request.url?.split('?')[0] ?? '');
      if (!Object.hasOwn(files, name)) return next();
      response.setHeader('Content-Type', TYPES[name.split('.').at(-1)]);
      response.end(readFileSync(files[name]));
    });
  },
});

/**
 * FFmpeg is no part of the interface's code: it has another licence, and is loaded only for files that nothing else
 * can read.
 */
export const ffmpegFiles = () =>
  shippedFiles('ffmpeg', {
    'ffmpeg-core.js': packageFile('@ffmpeg', 'core', 'dist', 'esm', 'ffmpeg-core.js'),
    'ffmpeg-core.wasm': packageFile('@ffmpeg', 'core', 'dist', 'esm', 'ffmpeg-core.wasm'),
    'LICENCE.txt': join(ROOT, 'licences', 'ffmpeg.txt'),
  });

const AMIRI = ['@expo-google-fonts', 'amiri'];
const NOTO = ['@expo-google-fonts', 'noto-sans'];

/** What PDF files need for letters that their own fonts lack. */
export const pdfFonts = () =>
  shippedFiles('fonts', {
    'Amiri-Regular.ttf': packageFile(...AMIRI, '400Regular', 'Amiri_400Regular.ttf'),
    'Amiri-Bold.ttf': packageFile(...AMIRI, '700Bold', 'Amiri_700Bold.ttf'),
    'LICENCE.txt': packageFile(...AMIRI, 'LICENSE_FONT'),
    'NotoSans-Regular.ttf': packageFile(...NOTO, '400Regular', 'NotoSans_400Regular.ttf'),
    'NotoSans-Bold.ttf': packageFile(...NOTO, '700Bold', 'NotoSans_700Bold.ttf'),
    'LICENCE-NotoSans.txt': packageFile(...NOTO, 'LICENSE_FONT'),
  });
