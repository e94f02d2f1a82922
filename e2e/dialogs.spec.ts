/*
 * Checks how dialogs and the phone menu open, close and take the focus for a signed-in customer.
 * Timing matters here: one test pauses so that a late closing would show, one cuts off scripts
 * before a dialog is opened, and one looks at a sheet just as it gets the focus.
 */
import { cutScripts, expect, stepBack, test } from './fixtures.ts';

test.beforeEach(async ({ page, signIn }) => {
  await signIn('customer');
  await page.goto('/home');
});

test('a dialog closes by Escape and by a click beside it, not by one on its content', async ({
  page,
  noSeriousViolations,
}) => {
  const opener = page.getByRole('button', { name: 'Terms of use' });
  const dialog = page.getByRole('dialog');
  const text = page.getByText('Orders placed here are binding');

  await opener.click();
  await text.click();
  // A closing that comes late would slip past an immediate check, so the text has to outlast this
  // pause.
  await page.waitForTimeout(400);
  await expect(text).toBeVisible();
  await noSeriousViolations();
  await page.keyboard.press('Escape');
  await expect(dialog).toHaveCount(0);
  await expect(opener).toBeFocused();

  await opener.click();
  await expect(text).toBeVisible();
  // The second half of the double click that opens a dialog does not close it.
  await page.waitForTimeout(400);
  await page.mouse.click(5, 5);
  await expect(dialog).toHaveCount(0);
});

test('a dialog whose code did not arrive opens once the network is back', async ({ page }) => {
  const opener = page.getByRole('button', { name: 'Terms of use' });
  await expect(opener).toBeVisible();
  // The button is on the page by now. Cut off earlier, the page itself might not have come up.
  const reconnect = await cutScripts(page);
  await opener.click();
  const retry = page.getByRole('button', { name: 'Try again' });
  await expect(retry).toBeInViewport();
  await reconnect(page.getByText('Orders placed here are binding'), () => opener.click());
  await expect(retry).toBeHidden();
});

test('the way back closes what lies over a page, and costs no step more', async ({ page }) => {
  const dialog = page.getByRole('dialog');
  const menu = page.getByRole('button', { name: 'Menu' });
  await page.setViewportSize({ width: 375, height: 740 });
  await menu.click();
  await page.getByRole('link', { name: 'My orders' }).click();
  await expect(page).toHaveURL('/orders');
  await menu.click();
  await expect(menu).toHaveAttribute('aria-expanded', 'true');
  await stepBack(page);
  await expect(menu).toHaveAttribute('aria-expanded', 'false');
  await page.getByRole('button', { name: 'Terms of use' }).click();
  await expect(dialog).toBeVisible();
  await stepBack(page);
  await expect(dialog).toHaveCount(0);
  await expect(page).toHaveURL('/orders');
  // The menu and the dialog have used up one step back each. Had either left a step behind, this
  // one would still end on /orders instead of /home.
  await stepBack(page);
  await expect(page).toHaveURL('/home');
});

test('the focus does not pull up a sheet that is still on its way from below', async ({ page }) => {
  await page.setViewportSize({ width: 375, height: 740 });
  const scrolled = await page
    .getByRole('button', { name: 'Terms of use' })
    .evaluate(async (opener: HTMLElement) => {
      opener.click();
      const sheet = () => document.querySelector('.modal');
      // Loops inside the page, frame by frame, because a check from the test could come too late
      // to catch the scroll position at the moment of focus.
      while (!sheet()?.contains(document.activeElement)) await new Promise(requestAnimationFrame);
      return sheet()?.scrollTop;
    });
  expect(scrolled).toBe(0);
});
