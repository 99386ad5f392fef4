import { defineConfig } from 'vite';

// The script that the shell runs in its page before the user interface.
export default defineConfig({
  publicDir: false,
  build: {
    lib: { entry: 'shell/page/start.ts', formats: ['iife'], name: 'zvPage', fileName: () => 'page.js' },
    outDir: 'dist-shell',
    emptyOutDir: false,
    target: 'chrome120',
  },
});
