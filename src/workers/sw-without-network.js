// After a release that has arrived only in part, the cache has no version for new pages and leaves them to the network.
// Without one they get the release before, which is still there to its end.
{
  const { respondWith } = FetchEvent.prototype;
  FetchEvent.prototype.respondWith = function (answer) {
    respondWith.call(this, orKept(answer, this.request));
  };

  const orKept = async (answer, request) => {
    const response = await answer;
    // The worker's own word for a request that got no answer. What a server says has another type.
    if (response.status !== 504 || response.type !== 'default') return response;
    const kept = await caches.match(request.mode === 'navigate' ? '/index.html' : request, {
      ignoreVary: true,
    });
    return kept ?? response;
  };
}
