/*
 * Checks that the sign-in page links a theme, that dist holds a theme file for each configuration,
 * and that the build task turns down an unknown country.
 */
import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { configurationNames } from '#app/core/config/configuration-names';
import { expect, test } from './fixtures.ts';

test('a build is made for a country that there is, and wears its theme', async ({ page }) => {
  await page.goto('/account/sign-in');
  await expect(page.locator('link[href="/theme.cz.css"]')).toBeAttached();
  const themes = configurationNames.map((name) => `dist/theme.${name.toLowerCase()}.css`);
  expect(themes.filter((theme) => !existsSync(theme))).toEqual([]);

  // spawnSync returns after the task has ended, so status and stderr are complete.
  const { status, stderr } = spawnSync('node', ['tools/tasks.ts', 'build', '--country', 'XX']);
  expect(status).toBe(1);
  expect(String(stderr)).toContain('There is no country "XX". There are: QEL, VN,');
});
