/*
 * Makes one Playwright project per configuration name, so that the same walk runs against each
 * country's own build, with the browser set to that country's time zone.
 */
import { defineConfig } from '@playwright/test';
import { type ConfigurationName, configurationNames } from '#app/core/config/configuration-names';
import usual from '../playwright.config.ts';
import { countries } from '../sandbox/countries/index.ts';

interface Played {
  client: string;
  country: ConfigurationName;
}

export default defineConfig<object, Played>({
  ...usual,
  testDir: '.',
  testMatch: 'country.walk.ts',
  projects: configurationNames.map((country) => ({
    name: country,
    use: { client: `dist-countries/${country}`, country, timezoneId: countries[country].timeZoneId },
  })),
});
