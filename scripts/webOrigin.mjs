// Serves the web application of a hosted backend, and the server API of its desktop applications.
import { buildAndRun } from './buildAndRun.mjs';

await buildAndRun('dist-backend/webOrigin.js');
