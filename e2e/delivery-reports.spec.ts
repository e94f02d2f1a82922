/*
 * Follows a customer who reports problems with a delivery or comments on it, and checks what
 * becomes of unfinished text. Leaving a half-written report brings up a question first, while a
 * comment closes without one and is there again on reopening. Features are set before the order is
 * opened, as they decide what its dialog offers.
 */
import { expect, lookAround, test } from './fixtures.ts';

test.beforeEach(({ signIn }) => signIn('customer'));

test('a half-written report about a delivery asks before it goes', async ({ page, sandbox }) => {
  await sandbox.control('PATCH features', { EnableRating: false });
  await page.goto('/orders/CO1097');
  // The order and the question are both dialogs, so one is told by its number and the other by its
  // name.
  const order = page.getByRole('dialog').filter({ hasText: 'CO1097' });
  const question = page.getByRole('dialog', { name: 'Leave without sending?' });
  await order.getByRole('button', { name: 'Report a problem' }).click();
  await order.getByText('Report this item').first().click();
  await order.getByPlaceholder('What was wrong?').first().fill('Two bottles are bro');
  await expect(order).toContainText('Give a reason first.');
  await page.keyboard.press('Escape');
  await question.getByRole('button', { name: 'Go on writing' }).click();
  await expect(order.getByPlaceholder('What was wrong?').first()).toHaveValue('Two bottles are bro');
  // Having chosen to go on writing once does not silence the question: the second Escape asks
  // again.
  await page.keyboard.press('Escape');
  await question.getByRole('button', { name: 'Leave' }).click();
  await expect(order).toBeHidden();
});

test('a comment on a delivery outlives its dialog, and a half-written report the answer', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH features', {
    ConfirmDelivery: true,
    ExtendedOrderDeliveryConfirmationFlow: false,
  });
  await page.goto('/orders/CO1099');
  const order = page.getByRole('dialog').filter({ hasText: 'CO1099' });
  const comment = order.getByRole('textbox');
  await comment.fill('two hours late', { timeout: 20_000 });
  await page.keyboard.press('Escape');
  // No question comes up here, since the comment is kept and shown again below.
  await expect(order).toBeHidden();
  await page.getByText('Order CO1099').click();
  await expect(comment).toHaveValue('two hours late');

  await lookAround(page);
  await order.getByRole('button', { name: 'Report a problem' }).click();
  await order.getByText('Report this item').first().click();
  const report = order.getByPlaceholder('What was wrong?').first();
  await report.fill('Two bottles are bro');
  await order.getByRole('button', { name: 'Go back' }).click();
  await order.getByText('No, late').click();
  await order.getByText('Yes, everything').click();
  await order.getByRole('button', { name: 'Confirm the delivery' }).click();
  await expect(order).toContainText('This delivery is confirmed.');
  await order.getByRole('button', { name: 'Report a problem' }).click();
  // Confirming the delivery changes what the dialog shows, yet the unsent report must still be
  // there.
  await expect(report).toHaveValue('Two bottles are bro');
});
