import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    include: ['{bridge,shell,ui,backend}/**/*.test.{ts,tsx}'],
    // Tests of components name their environment themselves: // @vitest-environment happy-dom
    environment: 'node',
    restoreMocks: true,
    setupFiles: 'vitest.setup.ts',
    // A busy machine may take several times as long as a free one.
    testTimeout: 20_000,
  },
});
