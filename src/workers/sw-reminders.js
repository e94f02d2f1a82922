{
  /** Each {Time: "HH:MM", Name: what the notification says}. */
  let reminders = [];
  let lastShown;

  self.addEventListener('message', ({ data, origin }) => {
    // The caching runtime is told what to do by messages too.
    if (origin && !data?.action) reminders = Array.isArray(data) ? data : [];
  });

  setInterval(() => {
    const now = new Date();
    const time = [now.getHours(), now.getMinutes()].map((part) => String(part).padStart(2, '0')).join(':');
    const due = reminders.find((reminder) => reminder?.Time === time);
    if (due && lastShown !== time) {
      void self.registration.showNotification(`It's ${time}!`, {
        body: due.Name,
        icon: './assets/alarm-icon.png',
      });
    }
    lastShown = due?.Time;
  }, 1000);
}
