// Opens the application. On a fresh machine it first installs and builds what is missing.
import { buildAndRun } from './buildAndRun.mjs';

await buildAndRun('dist-shell/main.js', ['browser', 'dialogs', 'links']);
