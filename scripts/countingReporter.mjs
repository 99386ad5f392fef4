import { writeFileSync } from 'node:fs';

/** Leaves the numbers of passed and failed tests in the file that ZV_TEST_COUNTS names. */
export default class CountingReporter {
  onTestRunEnd(modules, errors) {
    const count = { passed: 0, failed: errors.length };
    for (const module of modules) {
      const tests = [...module.children.allTests()];
      count.passed += tests.filter((test) => test.result().state === 'passed').length;
      const failed = tests.filter((test) => test.result().state === 'failed').length;
      // A file that cannot even be loaded has no tests that could fail.
      count.failed += failed || (module.ok() ? 0 : 1);
    }
    if (process.env.ZV_TEST_COUNTS) writeFileSync(process.env.ZV_TEST_COUNTS, JSON.stringify(count));
  }
}
