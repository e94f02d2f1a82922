import { defineConfig } from '@playwright/test';
import { findBrowser } from './tools/browser.ts';

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  forbidOnly: Boolean(process.env['CI']),
  reporter: 'list',
  timeout: 30_000,
  use: {
    launchOptions: { executablePath: findBrowser() },
    locale: 'en-US',
    testIdAttribute: 'data-test',
    trace: 'retain-on-failure',
    viewport: { width: 1280, height: 800 },
  },
});
