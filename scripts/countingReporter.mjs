import { writeFileSync } from 'node:fs';

/**
 * Leaves the numbers of passed and failed tests in the file that ZV_TEST_COUNTS names, and tells which tests passed at
 * their second try only.
 */
export default class CountingReporter {
  /** The process that started the tests hears that they go on. */
  onTestCaseResult() {
    process.send?.('test finished');
  }

  onTestRunEnd(modules, errors) {
    const count = { passed: 0, failed: errors.length };
    for (const module of modules) {
      const tests = [...module.children.allTests()];
      count.passed += tests.filter((test) => test.result().state === 'passed').length;
      const failed = tests.filter((test) => test.result().state === 'failed').length;
      // A file that cannot even be loaded has no tests that could fail.
      count.failed += failed || (module.ok() ? 0 : 1);
      for (const test of tests.filter((test) => test.diagnostic()?.flaky)) {
        console.log(`\nPassed at the second try only: ${module.relativeModuleId} > ${test.fullName}`);
        for (const { stack, message } of test.result().errors ?? []) {
          const lines = (stack ?? message).split('\n');
          console.log(lines.filter((line) => !line.includes('node_modules')).join('\n'));
        }
      }
    }
    if (process.env.ZV_TEST_COUNTS) writeFileSync(process.env.ZV_TEST_COUNTS, JSON.stringify(count));
  }
}
