/*
 * Tests what surrounds the sign-in form: the choice of language, the legal texts, the questions
 * and the pictures. The visitor is not signed in, so the content comes from the sandbox's public
 * answers, which some tests replace before the page opens. Dialogs are opened from buttons of the
 * page and must survive a failed request or a script that did not arrive. The chosen language
 * lives in the browser's storage and decides which texts are asked for.
 */
import type { Page } from '@playwright/test';
import { cutScripts, expect, test } from './fixtures.ts';

/**
 * Narrow enough for the page to take its mobile picture, which the last test relies on.
 */
const phone = { width: 375, height: 740 };
const dialog = (page: Page) => page.getByRole('dialog');

/**
 * Languages are listed under their own names, so name is "Čeština" and not "Czech". The box is
 * sought without a name, because its label changes with the language; a second combobox on the
 * page would make the click fail.
 */
async function chooseLanguage(page: Page, name: string): Promise<void> {
  await page.getByRole('combobox').click();
  await page.getByRole('option', { name }).click();
}

test('a visitor changes the language, and a reload keeps it', async ({ page, noSeriousViolations }) => {
  await page.goto('/account/sign-in');
  await expect(page.getByRole('button', { name: 'Terms of use' })).toBeVisible();
  await noSeriousViolations();

  await chooseLanguage(page, 'العربية');
  await expect(page.getByRole('button', { name: 'شروط الاستخدام' })).toBeVisible();
  // Arabic runs from right to left, and the direction has to be set on the root element for the
  // whole page to turn.
  await expect(page.locator('html')).toHaveAttribute('dir', 'rtl');
  await page.setViewportSize(phone);
  await noSeriousViolations();
  await page.reload();
  await expect(page.getByRole('button', { name: 'شروط الاستخدام' })).toBeVisible();
  // The mark that the visitor chose the language himself; it has to outlast the reload.
  expect(await page.evaluate(() => localStorage['change_language'])).toBe('1');
});

test('a visitor reads the legal texts in the chosen language, without a live link', async ({
  page,
  sandbox,
}) => {
  const links: string[] = [];
  // Listens before the page opens, since a socket opened during loading would be missed otherwise.
  // The list is checked at the very end, after all the steps.
  page.on('websocket', (socket) => links.push(socket.url()));
  await page.goto('/account/sign-in');
  await page.getByRole('button', { name: 'Terms of use' }).click();
  await expect(dialog(page)).toContainText('Orders placed here are binding');
  await page.keyboard.press('Escape');
  await expect(dialog(page)).toHaveCount(0);

  // The dialog must not end what the page follows.
  await page.getByRole('button', { name: 'Privacy' }).click();
  await expect(dialog(page)).toContainText('We keep only what we need');
  await page.keyboard.press('Escape');
  await chooseLanguage(page, 'Čeština');
  // The dialog is closed by now, yet the change of language must cause a new request. It follows
  // after a moment, hence the poll for the latest path.
  await expect
    .poll(async () => (await sandbox.requests('legal-agreements/privacy-policy/*')).at(-1)?.path)
    .toContain('cs-CZ');
  expect(links).toEqual([]);
});

test('questions that did not arrive come on the next try', async ({ page, sandbox, noSeriousViolations }) => {
  await page.setViewportSize(phone);
  // Fails once, so the button in the dialog is enough to get the questions.
  await sandbox.answer('faq/items', { status: 500 });
  await page.goto('/account/sign-in');
  await page.getByRole('button', { name: 'FAQ' }).click();
  await expect(dialog(page)).toContainText('The questions could not be loaded');
  await noSeriousViolations();
  await dialog(page).getByRole('button', { name: 'Try again' }).click();
  // A list given to toHaveText checks number and order too: exactly these three questions, in this
  // order.
  await expect(dialog(page).locator('summary')).toHaveText([
    'When will my order arrive?',
    'Can I still change an order?',
    'How do I return empties?',
  ]);
  await dialog(page).getByText('How do I return empties?').click();
  await expect(dialog(page).getByText('The driver takes them along.')).toBeVisible();
  await noSeriousViolations();
});

test('questions stand there in another language rather than not at all, and without any there is no block', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH features', { FaqSection: true });
  // The only question is in French, which is not the page's language, and must be shown all the
  // same.
  await sandbox.answer('faq/items', {
    status: 200,
    body: [{ language: 'fr-RW', question: 'Quand ?', answer: 'Demain.' }],
  });
  await page.goto('/account/sign-in');
  await expect(page.locator('.login__faq')).toBeVisible();
  await expect(page.locator('.login__faq')).toContainText('Quand ?');

  await sandbox.answer('faq/items', { status: 200, body: [] });
  await page.goto('/account/sign-in');
  // Waits for the empty state in the document first. Without that, the check for a hidden block
  // would also pass while the answer is still on its way.
  await expect(page.locator('.login__faq .empty-state')).toBeAttached();
  await expect(page.locator('.login__faq')).toBeHidden();
});

test('a dialog whose code did not arrive opens once the network is back', async ({ page }) => {
  await page.goto('/account/sign-in');
  await expect(page.getByRole('button', { name: 'Terms of use' })).toBeVisible();
  const tryAgain = page.getByRole('alert').getByRole('button', { name: 'Try again' });
  const faq = page.getByRole('button', { name: 'FAQ' });
  // The first page has loaded by now, so only the code of the dialog is cut off.
  const reconnect = await cutScripts(page);
  await faq.click();
  await expect(tryAgain).toBeVisible();
  // The text of a question is part of the filter, so a dialog that opens without its content is
  // not enough. The click on FAQ is the step to repeat.
  await reconnect(dialog(page).filter({ hasText: 'When will my order arrive?' }), () => faq.click());
});

test('a country shows its own picture, and the usual one where it has none', async ({ page, sandbox }) => {
  const [wide, narrow] = ['/assets/static/images/keg-30.svg', '/assets/static/images/can-zero.svg'];
  const body = [
    { type: 'SignInPageBackgroundDesktop', url: wide },
    { type: 'SignInPageBackgroundMobile', url: narrow },
    { type: 'SignInPageLogoDesktop', url: '/assets/static/images/missing.svg' },
  ];
  // The page is loaded twice, by goto and by reload, and each load uses up one answer.
  await sandbox.answer('cms/images', { status: 200, body, times: 2 });
  await page.goto('/account/sign-in');
  await expect(page.locator('.auth-wrapper__image')).toHaveAttribute('src', wide);
  await expect(page.getByRole('img', { name: 'Brevanto' })).toHaveAttribute('src', /brevanto-wordmark/);
  await page.setViewportSize(phone);
  // The width is changed first, so that the page loads at phone size and picks the mobile entry.
  await page.reload();
  await expect(page.locator('.auth-wrapper__image')).toHaveAttribute('src', narrow);
});
