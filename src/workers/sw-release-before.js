// After a release that has arrived only in part, the cache has no version for new pages and leaves them to the network,
// which has that release. They get the one before, which is still there to its end.
{
  /** What pages ask for, in contrast to what the cache fetches for itself. */
  const asked = new WeakSet();
  self.addEventListener('fetch', ({ request }) => asked.add(request));

  /** As in ngsw-config.json. */
  const isFile = (url) => /^\/(storefrontapi|hubs)\/|\.[a-z][^/]*$/.test(new URL(url).pathname);
  let hasNoVersion = false;
  let isWhole = true;

  const { fetch } = self;
  self.fetch = async (request, options) => {
    if (!asked.has(request)) return fetch(request, options);
    const isPage = request.mode === 'navigate' && !isFile(request.url);
    hasNoVersion ||= isPage;
    const kept = hasNoVersion && isWhole && (await findKept(isPage ? '/index.html' : request));
    if (kept) return kept;
    const response = await fetch(request, options);
    // The rest of it was taken off the server.
    if (response.status === 404 && request.url.endsWith('.js')) isWhole = false;
    return response;
  };

  const findKept = async (request) => {
    const { latest } = (await (await caches.match('/latest'))?.json()) ?? {};
    for (const cacheName of await caches.keys()) {
      const isOfRelease = cacheName.includes(`:${latest}:assets:`);
      const kept = isOfRelease && (await caches.match(request, { cacheName, ignoreVary: true }));
      if (kept) return kept;
    }
  };

  const { respondWith } = FetchEvent.prototype;
  FetchEvent.prototype.respondWith = function (answer) {
    respondWith.call(this, orOld(answer, this.request));
  };

  /** Without a network they also get what the API has said last. */
  const orOld = async (answer, request) => {
    const response = await answer;
    // The worker's own word for a request that got no answer. What a server says has another type.
    if (response.status !== 504 || response.type !== 'default') return response;
    const old = await caches.match(request.mode === 'navigate' ? '/index.html' : request, {
      ignoreVary: true,
    });
    return old ?? response;
  };
}
