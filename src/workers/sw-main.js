// The background worker: caching, reminders and clicks on notifications share one script and one event loop.
importScripts('./ngsw-worker.js', './sw-reminders.js', './sw-push-notifications.js');
