// The cache decides by the status alone which replies of the API it keeps, and for how long by their address.
{
  const begun = new WeakMap();
  /** Parts of addresses, with the moment when the replies from there were forgotten. */
  const forgotten = new Map();

  self.addEventListener('fetch', ({ request }) => begun.set(request, performance.now()));

  new BroadcastChannel('forgotten-replies').onmessage = ({ data }) => {
    for (const part of data) forgotten.set(part, performance.now());
  };

  /**
   * The page forgets replies when another user or outlet follows, or when they are out of date. One that was still on
   * its way then would be kept after all.
   */
  const isLate = (request) =>
    [...forgotten].some(([part, at]) => begun.get(request) <= at && request.url.includes(part));

  /** A maintenance page, nothing at all or a refusal would go on answering once the server is well again. */
  const isAnswer = async (request, response) => {
    if (!new URL(request.url).pathname.startsWith('/storefrontapi/')) return true;
    try {
      return (await response.json())?.succeeded !== false;
    } catch {
      return false;
    }
  };

  const { put } = Cache.prototype;
  Cache.prototype.put = async function (request, response) {
    if (!(await isAnswer(request, response.clone()))) return;
    try {
      await put.call(this, request, response);
    } catch (error) {
      // On a full device the worker does without its own notes, or it would fail before it has answered a page.
      if (response.type !== 'default') throw error;
    }
    // Asked only when the reply is there to its end, which may take long.
    if (isLate(request)) await this.delete(request);
  };
}
