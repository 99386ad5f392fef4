// The limits first: the reader takes them for the browser's own.
import './pdfWorkerLimits';
import 'pdfjs-dist/build/pdf.worker.min.mjs';
