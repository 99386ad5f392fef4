import { afterAll } from 'vitest';
import showDisplay from './display';

const endDisplay = await showDisplay();
// The windows of the tests are closed before.
if (endDisplay) afterAll(endDisplay);
