import { defineConfig } from '@playwright/test';
import { findBrowser } from './tools/browser.ts';

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  workers: '75%',
  forbidOnly: Boolean(process.env['CI']),
  reporter: 'list',
  // A machine that builds at the same time takes its time.
  timeout: 120_000,
  expect: { timeout: 30_000 },
  // The second try tells a fault that comes and goes from one that stays. Both fail a developer's run; the shared
  // machine, which others slow down, only names the first kind.
  retries: 1,
  failOnFlakyTests: !process.env['CI'],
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
