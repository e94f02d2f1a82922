import { relative } from 'node:path';
import type { Reporter, TestCase } from '@playwright/test/reporter';

/** Names what passed only when it was tried again: the run goes on, but the test or the client has a fault. */
export default class Faults implements Reporter {
  private readonly tests: TestCase[] = [];

  onTestEnd(test: TestCase): void {
    if (test.outcome() === 'flaky') this.tests.push(test);
  }

  onEnd(): void {
    if (!this.tests.length) return;
    console.log(`\nFaults to mend, in the test or in the client. These passed only at the second try:`);
    for (const { location, results, title } of this.tests) {
      const reason = results[0]?.error?.message?.split('\n', 1)[0] ?? '';
      console.log(`  ${relative('', location.file)}:${location.line} ${title}\n    ${reason}`);
    }
  }

  printsToStdio(): boolean {
    return false;
  }
}
