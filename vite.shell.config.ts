/*
 * Bundles `shell/main.ts` for Node into `dist-shell`, keeping the page build's `page.js` there.
 */
import { defineConfig } from 'vite';

export default defineConfig({
  publicDir: false,
  build: {
    ssr: 'shell/main.ts',
    outDir: 'dist-shell',
    emptyOutDir: false,
    target: 'node20',
    minify: false,
    sourcemap: true,
  },
});
