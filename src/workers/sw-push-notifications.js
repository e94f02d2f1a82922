/** Anybody may have sent the message. */
const isWebPage = (link) => {
  // A link such as '/orders' takes the protocol of the worker's own origin, while 'javascript:void
  // 0' is refused.
  const { protocol } = new URL(link, self.location.origin);
  return protocol === 'https:' || protocol === 'http:';
};

self.addEventListener('notificationclick', (event) => {
  const { data } = event.notification;
  event.notification.close();
  if (data?.link && isWebPage(data.link)) event.waitUntil(self.clients.openWindow(data.link));
});
