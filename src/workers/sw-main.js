// The background worker: caching, reminders and clicks on notifications share one script and one event loop.
// Whoever answers a request ends its event, so what only watches them comes before the cache.
importScripts('./sw-late-replies.js', './ngsw-worker.js', './sw-reminders.js', './sw-push-notifications.js');
