import { defineConfig } from '@playwright/test';
import { join } from 'node:path';
import { findBrowser } from './tools/browser.ts';

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  forbidOnly: Boolean(process.env['CI']),
  reporter: [['list'], [join(import.meta.dirname, 'e2e/faults.ts')]],
  // A machine that builds at the same time takes its time.
  timeout: 90_000,
  expect: { timeout: 15_000 },
  retries: 1,
  use: {
    // Nobody waits for what only moves.
    contextOptions: { reducedMotion: 'reduce' },
    launchOptions: { executablePath: findBrowser() },
    locale: 'en-US',
    testIdAttribute: 'data-test',
    trace: 'on-first-retry',
    viewport: { width: 1280, height: 800 },
  },
});
