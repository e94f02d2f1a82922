// The background worker: caching, reminders and clicks on notifications share one script and one event loop.
// Whoever answers a request ends its event, so what watches the cache comes before it.
importScripts(
  './sw-kept-replies.js',
  './sw-release-before.js',
  './sw-newest-list.js',
  './ngsw-worker.js',
  './sw-reminders.js',
  './sw-push-notifications.js',
);
