import { onTestFinished } from 'vitest';
import { type App, launchApp, type StartOptions } from './launchApp';

export type { App } from './launchApp';

/** Starts the built application, and ends it with the test. Several tests of a file `share` one from `launchApp`. */
export async function startApp(options?: StartOptions) {
  const app = await launchApp(options);
  onTestFinished(app.close);
  return app;
}

/** Another computer: it has a store of its own, and the backend of the first. */
export async function startSecondApp(first: App, env: StartOptions['env'] = {}) {
  const { backendUrl = '', backendKey = '' } = await first.page.evaluate(() => window.zvSettings!);
  return startApp({
    env: {
      ZV_BACKEND_URL: backendUrl,
      ZV_BACKEND_KEY: backendKey,
      ZV_WEB_ORIGIN: backendUrl,
      DESKTOP_AUTH_SECRET: 'unknown to the first',
      ...env,
    },
  });
}
