import { defineConfig } from 'vite';

export default defineConfig({
  publicDir: false,
  build: {
    ssr: 'backend/main.ts',
    outDir: 'dist-backend',
    emptyOutDir: false,
    target: 'node20',
    minify: false,
    sourcemap: true,
  },
});
