/** Before all tests: the application is built. */
export { buildWhatChanged as default } from '../scripts/build.mjs';
