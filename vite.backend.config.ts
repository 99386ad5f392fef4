import { defineConfig } from 'vite';

// Two programs: the local backend, and the web origin of a hosted one.
export default defineConfig({
  publicDir: false,
  build: {
    ssr: true,
    rolldownOptions: { input: { main: 'backend/main.ts', webOrigin: 'backend/webOrigin.ts' } },
    outDir: 'dist-backend',
    emptyOutDir: false,
    target: 'node20',
    minify: false,
    sourcemap: true,
  },
});
