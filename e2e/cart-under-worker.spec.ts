/*
 * Loads a page under a service worker with an unsent change in storage while reads of the cart
 * fail, and checks what is sent once the cart can be read again. The reload after the worker is
 * ready matters, since a worker normally controls only pages loaded after it became active.
 */
import type { CartLineUpdate } from '#app/api/carts/types';
import { expect, test } from './fixtures.ts';

test.use({ serviceWorkers: 'allow' });

test('a cart that cannot be read never comes from the cache, and loses no line', async ({
  page,
  sandbox,
  signIn,
}) => {
  const call = await sandbox.signIn('customer');
  const put = (lines: Record<string, number>) =>
    call('cart/items', {
      method: 'PUT',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(Object.entries(lines).map(([productId, quantity]) => ({ productId, quantity }))),
    });
  await put({ 'p-1': 48 });
  await signIn('customer');
  await page.goto('/orders');
  await page.evaluate(() => navigator.serviceWorker.ready);
  await page.reload();
  await expect(page.getByRole('link', { name: 'Basket' })).toBeVisible();

  // A colleague adds two lines; then the network drops the next reads.
  await put({ 'p-1': 48, 'p-2': 20, 'p-3': 1 });
  await sandbox.control('DELETE requests');
  await sandbox.answer('cart', { method: 'GET', drop: true, times: 4 });
  // Plays a change left unsent by an earlier visit, with only p-1 in it. Merged with a cached cart
  // it would send p-1:72 alone, and the colleague's p-2 and p-3 would be lost.
  await page.evaluate(() => {
    const pending = [{ productId: 'p-1', quantity: 72 }];
    localStorage['products_buffer'] = JSON.stringify({ pending, processing: [], changedItems: [] });
  });
  await page.reload();
  const sent = async () =>
    (await sandbox.requests('cart/items')).map(({ body }) =>
      (body as CartLineUpdate[]).map(({ productId, quantity }) => `${productId}:${quantity}`).sort(),
    );
  await expect.poll(sent, { timeout: 20_000 }).toEqual([['p-1:72', 'p-2:20', 'p-3:1']]);
});
