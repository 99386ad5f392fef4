import { availableParallelism } from 'node:os';
import { defineConfig, type TestProjectInlineConfiguration } from 'vitest/config';
import { BaseSequencer, type TestSpecification } from 'vitest/node';

/** Tests that depend on real time, such as those with a camera: other windows beside them would make them wait. */
const REAL_TIME = ['handballLive', 'live', 'sharing', 'tagging', 'timeline'].map(
  (name) => `e2e/${name}.e2e.ts`,
);

/** Vitest begins with the largest files. These are small, and would keep everybody waiting at the end. */
const SLOW = /\/(powerCut|projectFiles|reports|sizes)\.e2e\.ts$/;

class SlowFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]) {
    const sorted = await super.sort(files);
    const isSlow = ({ moduleId }: TestSpecification) => SLOW.test(moduleId);
    return [...sorted.filter(isSlow), ...sorted.filter((file) => !isSlow(file))];
  }
}

/** More windows at a time are no faster, and each test among them takes longer. */
const MOST_WINDOWS = 4;

/** The groups run one after the other. Each test file opens its own windows, which keep about a core busy. */
const group = (
  name: string,
  test: TestProjectInlineConfiguration['test'] & { groupOrder: number; coresPerFile: number },
): TestProjectInlineConfiguration => {
  const { groupOrder, coresPerFile, ...own } = test;
  return {
    test: {
      name,
      setupFiles: 'e2e/ownDisplay.ts',
      testTimeout: 240_000,
      hookTimeout: 120_000,
      // A busy machine may take several times as long as a free one.
      expect: { poll: { timeout: 60_000 } },
      maxWorkers: Math.max(1, Math.min(MOST_WINDOWS, Math.floor(availableParallelism() / coresPerFile))),
      sequence: { groupOrder },
      ...own,
    },
  };
};

/** Tests that drive the built application in its real window. */
export default defineConfig({
  test: {
    globalSetup: 'e2e/build.ts',
    sequence: { sequencer: SlowFirst },
    projects: [
      group('real time', { include: REAL_TIME, groupOrder: 0, coresPerFile: 2 }),
      group('windows', {
        include: ['e2e/**/*.e2e.ts'],
        exclude: REAL_TIME,
        groupOrder: 1,
        coresPerFile: 1,
      }),
    ],
  },
});
