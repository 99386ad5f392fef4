import tailwindcss from '@tailwindcss/vite';
import { defineConfig } from 'vite';
import { appManifest } from './scripts/appManifest.mjs';
import { ffmpegFiles, pdfFonts } from './scripts/shippedFiles.mjs';

// The user interface. `npx vite` serves it with live changes; see ZV_DEV_URL in the README.
export default defineConfig({
  root: 'ui',
  publicDir: '../assets',
  plugins: [tailwindcss(), ffmpegFiles(), pdfFonts(), appManifest()],
  // Its worker is found beside it only where it lies.
  optimizeDeps: { exclude: ['@ffmpeg/ffmpeg'] },
  build: {
    outDir: '../dist',
    // A window that is open during a build still loads its old parts, whose names carry a hash.
    emptyOutDir: false,
    target: 'chrome120',
    chunkSizeWarningLimit: 2000,
    // jsPDF loads them for drawing HTML and SVG, which nobody asks of it here.
    rolldownOptions: { external: ['canvg', 'dompurify', 'html2canvas'] },
  },
});
