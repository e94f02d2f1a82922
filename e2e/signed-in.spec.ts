import { expect, test } from './fixtures.ts';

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
