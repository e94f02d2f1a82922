import { expect, test } from './fixtures.ts';

interface CartLine {
  productId: string;
  quantity: number;
}

test('cart changes that an earlier page has left reach the server once, beside the lines that are there', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn('customer');
  await sandbox.answer('cart', { method: 'GET', delay: 2000 });
  await page.addInitScript(() => {
    if (sessionStorage['isLeft']) return;
    sessionStorage['isLeft'] = 'once';
    localStorage['products_buffer'] = JSON.stringify({
      processing: [{ productId: 'p-2', quantity: 40 }],
      pending: [
        { productId: 'p-3', quantity: 1 },
        { productId: 'p-2', quantity: 60 },
      ],
      changedItems: [],
    });
  });
  await page.goto('/orders');
  await expect.poll(() => sandbox.requests('cart/items'), { timeout: 10_000 }).toHaveLength(1);
  const [request] = await sandbox.requests('cart/items');
  const lines = (request?.body as CartLine[]).map(({ productId, quantity }) => [productId, quantity]);
  expect(lines.toSorted()).toEqual([
    ['p-1', 48],
    ['p-2', 60],
    ['p-3', 1],
  ]);
  await expect
    .poll(() => page.evaluate(() => JSON.parse(localStorage['products_buffer'])))
    .toEqual({ processing: [], pending: [], changedItems: [] });
});

test('the loads of a customer run once each', async ({ page, sandbox, signIn }) => {
  await signIn('customer');
  await page.goto('/orders');
  await expect.poll(() => sandbox.requests('marketing/insights*')).not.toHaveLength(0);
  await page.waitForLoadState('networkidle');
  const asked = (await sandbox.requests('*')).map(({ method, path, query }) =>
    [method, path, JSON.stringify(query)].join(' '),
  );
  expect(asked.filter((request, index) => asked.indexOf(request) !== index)).toEqual([]);
});
