import type { TestProject } from 'vitest/node';
import { buildWhatChanged } from '../scripts/build.mjs';
import { startUiServer } from './uiServer';

declare module 'vitest' {
  interface ProvidedContext {
    uiAddress: string;
  }
}

/** Before all tests: the application is built, and the gallery is there for all of them. */
export default async function prepare(project: TestProject) {
  await buildWhatChanged();
  const { address, close } = await startUiServer();
  project.provide('uiAddress', address);
  return close;
}
