import { defineConfig } from 'vitest/config';

/** Tests that drive the built application in its real window. */
export default defineConfig({
  test: {
    include: ['e2e/**/*.e2e.ts'],
    globalSetup: 'e2e/build.ts',
    setupFiles: 'e2e/ownDisplay.ts',
    // Each test file runs its own windows; more at once than this make the browsers wait for each other.
    maxWorkers: 4,
    testTimeout: 120_000,
    hookTimeout: 120_000,
    // A busy machine may take several times as long as a free one.
    expect: { poll: { timeout: 30_000 } },
  },
});
