import tailwindcss from '@tailwindcss/vite';
import { defineConfig } from 'vite';

// A page for looking at the shared controls: npx vite --config ui/gallery/vite.config.ts
export default defineConfig({
  root: import.meta.dirname,
  plugins: [tailwindcss()],
  cacheDir: '../../node_modules/.vite-gallery',
});
