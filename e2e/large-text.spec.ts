/*
 * With the root font size doubled on a narrow screen, each listed page is checked for content
 * wider than the window.
 */
import { expect, test } from './fixtures.ts';

const pages = ['/home', '/cart', '/checkout', '/orders', '/order-summary', '/promotions', '/trends'];

test('letters twice as large fit on a phone', async ({ page, signIn }) => {
  await page.setViewportSize({ width: 375, height: 740 });
  await signIn('customer');
  const cutOff: string[] = [];
  for (const path of pages) {
    await page.goto(path);
    // Every goto brings a new document, so the size is set again for each path.
    await page.evaluate(() => document.documentElement.style.setProperty('font-size', '200%'));
    await page.getByRole('main').getByRole('heading').first().waitFor();
    await page.waitForLoadState('networkidle');
    const isCutOff = await page.evaluate(() => {
      const { clientWidth, scrollWidth } = document.documentElement;
      return scrollWidth > clientWidth;
    });
    // Collecting the paths lets one run name all failing pages.
    if (isCutOff) cutOff.push(path);
  }
  expect(cutOff).toEqual([]);
});
