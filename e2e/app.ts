import { expect, onTestFinished } from 'vitest';
import { launchApp, type StartOptions } from './launchApp';

export type { App } from './launchApp';

/**
 * Starts the built application, and ends it with the test. Several tests can share one: start it in `beforeAll`,
 * which then has to return `app.close`.
 */
export async function startApp(options?: StartOptions) {
  const app = await launchApp(options);
  if (expect.getState().currentTestName) onTestFinished(app.close);
  return app;
}
