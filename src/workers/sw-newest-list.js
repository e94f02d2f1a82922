// The cache passes over a list of files that it still knows, so a release that is put back would reach nobody. Each list
// that differs from the one before therefore counts as younger than that.
{
  const { fetch } = self;
  self.fetch = async (request, options) => {
    const response = await fetch(request, options);
    const isList = new URL(request.url ?? request, self.location).pathname === '/ngsw.json';
    return isList && response.ok ? asYounger(await response.text()) : response;
  };

  const asYounger = async (text) => {
    const store = await caches.open('newest-list');
    const key = new Request('/ngsw.json');
    const last = await (await store.match(key))?.json();
    const list = JSON.parse(text);
    if (last?.text === text) list.timestamp = last.timestamp;
    else if (last) list.timestamp = Math.max(list.timestamp, last.timestamp + 1);
    await store.put(key, Response.json({ text, timestamp: list.timestamp }));
    return Response.json(list);
  };
}
