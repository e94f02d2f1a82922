self.addEventListener('notificationclick', (event) => {
  const { data } = event.notification;
  if (data?.link) event.waitUntil(self.clients.openWindow(data.link));
  event.notification.close();
});
