/*
 * Posts reminders to the page's service worker until one shows as a notification, then goes on
 * inside the worker itself. There it fakes clicks on the notifications and records which links the
 * click handler would open.
 */
import { findWholeBrowser } from '../tools/browser.ts';
import { expect, test } from './fixtures.ts';

test.use({
  backgroundWorker: true,
  permissions: ['notifications'],
  // A browser without a window shows no notifications.
  launchOptions: { executablePath: findWholeBrowser() },
});

test('reminders show once in their minute, and a click on a notification opens its link', async ({
  page,
  context,
}) => {
  await page.goto('/account/sign-in');
  // The browser may stop a worker that has nothing to do, and the next one knows of no reminders.
  const shown = () =>
    page.evaluate(async () => {
      // Local time as HH:MM. With the next minute in the list as well, a reminder is still due if
      // the clock turns over between posting and showing.
      const minute = (ahead: number) => new Date(Date.now() + ahead * 60_000).toTimeString().slice(0, 5);
      const reminders = [0, 1].map((ahead) => ({ Time: minute(ahead), Name: 'Order before noon' }));
      const registration = await navigator.serviceWorker.ready;
      registration.active?.postMessage(reminders);
      return (await registration.getNotifications()).map(({ title, body }) => `${title} ${body}`);
    });
  // Every poll posts the list anew, and the match demands exactly one notification.
  await expect.poll(shown).toEqual([expect.stringMatching(/^It's \d\d:\d\d! Order before noon$/)]);

  const [worker] = context.serviceWorkers();
  const opened = await worker?.evaluate(async () => {
    const scope = self as unknown as {
      registration: ServiceWorkerRegistration;
      clients: { openWindow: (url: string) => Promise<void> };
    };
    const urls: string[] = [];
    // The replacement notes the address and opens no window.
    scope.clients.openWindow = async (url) => void urls.push(url);
    for (const link of ['/orders/CO1', 'javascript:alert(1)']) {
      await scope.registration.showNotification('Delivered', { data: { link } });
    }
    for (const notification of await scope.registration.getNotifications()) {
      const click = new Event('notificationclick');
      self.dispatchEvent(Object.assign(click, { notification, waitUntil: () => undefined }));
    }
    return { urls, left: (await scope.registration.getNotifications()).length };
  });
  // The loop also clicks the reminder, which is still there. So one address means that neither it
  // nor the script link opened anything, and each click closed its notification.
  expect(opened).toEqual({ urls: ['/orders/CO1'], left: 0 });
});
