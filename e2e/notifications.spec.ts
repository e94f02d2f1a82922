/*
 * Checks how news reaches a signed-in customer by three ways: the notification list, the page of a
 * pushed message, and the hub sockets. The list is fed from two scripted unread messages, while
 * the hubs are played by a socket handler that counts connections and hangs up. Sign-in comes
 * before the page under test is opened.
 */
import { expect, test } from './fixtures.ts';

const news = (id: string, messageType: string, more: object) => ({
  id,
  messageType,
  isRead: false,
  createdDate: new Date().toISOString(),
  ...more,
});
const unread = [
  news('n-1', 'OrderStatusChangedEventNotification', { orderNumber: 'CO3', orderStatus: 'On the way' }),
  news('n-2', 'PromotionAddEventNotification', { notificationData: 'promotion-1', body: 'A new offer' }),
];

test('the latest message shows after the sign-in, all of them follow, and one leads to its order', async ({
  page,
  sandbox,
  signIn,
  noSeriousViolations,
}) => {
  await sandbox.answer('notifications/latest', { status: 200, body: unread });
  await signIn('customer');
  await page.goto('/');
  const list = page.getByRole('region', { name: 'Notifications' });
  await expect(list).toContainText('Order CO3 is on the way.');
  await expect(list).not.toContainText('A new offer');
  await list.getByRole('button', { name: 'See all notifications' }).click();
  await expect(list).toContainText('A new offer');
  await noSeriousViolations();
  // Starts listening before the click, since a request sent during the click would otherwise be
  // missed.
  const marked = page.waitForRequest('**/notifications/read');
  await list.getByRole('link', { name: 'Order CO3 is on the way.' }).click();
  // Following one link marks both messages as read, including the one that was not opened.
  expect((await marked).postDataJSON()).toEqual(['n-1', 'n-2']);
  await expect(page).toHaveURL(/\/orders\/CO3$/);
  await expect(list).toBeHidden();
});

test('a pushed message opens at its full length, and an unknown one leads home', async ({ page, signIn }) => {
  await signIn('customer');
  await page.goto('/notifications/summer');
  await expect(page.getByRole('heading', { name: 'Order your barrels for the summer now' })).toBeVisible();
  await page.goto('/notifications/winter');
  await expect(page).toHaveURL(/\/(home)?$/);
});

test('a hub that drops every link at once is asked less and less often', async ({ page, signIn }) => {
  let links = 0;
  await page.routeWebSocket(/\/hubs\//, (socket) => {
    links++;
    // The hub answers the client's first message and then closes, so a link is dropped after it
    // was made, not refused.
    socket.onMessage(() => {
      socket.send('{}\x1e');
      void socket.close();
    });
  });
  await signIn('customer');
  await page.goto('/');
  await expect.poll(() => links).toBeGreaterThan(2);
  // Counting starts after at least three links, so the first attempts do not use up the limit for
  // the three seconds.
  const before = links;
  await page.waitForTimeout(3000);
  // Two hubs, each after 0.5, 1 and 2 seconds.
  expect(links - before).toBeLessThan(8);
});
