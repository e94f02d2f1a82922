import { defineConfig } from '@playwright/test';
import { configurationNames } from '#app/core/config/configuration-names';
import usual from '../playwright.config.ts';

export default defineConfig<object, { client: string }>({
  ...usual,
  testDir: '.',
  testMatch: 'country.walk.ts',
  projects: configurationNames.map((name) => ({ name, use: { client: `dist-countries/${name}` } })),
});
