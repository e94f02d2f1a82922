// The page forgets replies when another user or outlet follows, or when they are out of date. One that is still
// on its way then would be kept after all.
{
  const begun = new WeakMap();
  /** Parts of addresses, with the moment when the replies from there were forgotten. */
  const forgotten = new Map();

  self.addEventListener('fetch', ({ request }) => begun.set(request, performance.now()));

  new BroadcastChannel('forgotten-replies').onmessage = ({ data }) => {
    for (const part of data) forgotten.set(part, performance.now());
  };

  const { put } = Cache.prototype;
  // Asked only when the reply is there to its end, which may take long.
  Cache.prototype.put = async function (request, response) {
    await put.call(this, request, response);
    const isLate = [...forgotten].some(
      ([part, at]) => begun.get(request) <= at && request.url.includes(part),
    );
    if (isLate) await this.delete(request);
  };
}
