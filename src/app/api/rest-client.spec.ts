/*
 * Tests the clients that restClient builds, using a small table of made-up operations and
 * Angular's HTTP testing backend. The cases cover how arguments become a URL and a body, how text
 * replies are read, and which successful answers count as failures. Others replace the browser's
 * cache storage to see what is deleted and that the caller is told only afterwards.
 */
import { HttpResponse, provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Service } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { del, get, post, put } from './operation';
import { restClient } from './rest-client';

/**
 * Each entry exercises another mix of options: query values of several types, a bare path value, a
 * path value together with a body, text replies, outdated addresses and a needed field.
 */
const operations = {
  list: get<string[], { take?: number; name?: string; ids?: number[]; on?: boolean }>('/api/items', {
    query: ['take', 'name', 'ids', 'on'],
  }),
  remove: del<void, string>('/api/items/{itemId}'),
  update: put<void, { itemId: string; dry?: boolean; body: { quantity: number } }>('/api/items/{itemId}', {
    query: ['dry'],
    body: true,
  }),
  isKnown: post<boolean, string[]>('/api/known', { body: true, reply: 'truth' }),
  count: get<number>('/api/count', { reply: 'number', isLive: true }),
  rename: put<void, string>('/api/items/{itemId}/name', { outdates: ['/api/items'] }),
  person: get<{ name: string }>('/api/person', { needs: ['name'] }),
};

@Service()
class ItemClient extends restClient(operations) {}

describe('restClient', () => {
  let client: ItemClient;
  let http: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    client = TestBed.inject(ItemClient);
    http = TestBed.inject(HttpTestingController);
  });
  // Fails a test that has sent a request it did not expect. Requests already matched by expectOne
  // or match no longer count, so they need no reply.
  afterEach(() => http.verify());

  // Zero, the empty text and false are real values and must be sent; only undefined and an empty
  // list leave no trace. The last row needs the app's own encoder, since Angular's default one
  // leaves the comma and the @ as they are.
  it.each([
    [{ take: 0, name: '', on: false }, '/api/items?take=0&name=&on=false'],
    [{ ids: [7, 9] }, '/api/items?ids=7&ids=9'],
    [{ ids: [], take: undefined }, '/api/items'],
    [{ name: 'a+b c,d@e' }, '/api/items?name=a%2Bb%20c%2Cd%40e'],
  ])('writes the query of %j', (args, url) => {
    client.list(args).subscribe();
    http.expectOne((request) => request.urlWithParams === url).flush([]);
  });

  it('passes by the background worker where an old answer would do harm', () => {
    client.count().subscribe();
    expect(http.expectOne('/api/count').request.headers.has('ngsw-bypass')).toBe(true);
  });

  /** What the background worker has kept, and how it is told to forget it. */
  function keep(...urls: string[]) {
    // Only the url of a kept request is filled in; the same objects are returned so that a test
    // can tell which one was deleted.
    const requests = urls.map((url) => ({ url }));
    const remove = vi.fn(async () => true);
    vi.spyOn(caches, 'keys').mockResolvedValue(['ngsw:/:1:data:performance:cache']);
    caches.open = async () => ({ keys: async () => requests, delete: remove }) as unknown as Cache;
    return { requests, remove };
  }

  // The two rows are a reply and a network failure: the server may have done the work in either
  // case, so both must delete.
  it.each([null, new ProgressEvent('error')])(
    'forgets kept replies that it makes stale; failure: %s',
    async (failure) => {
      const { requests, remove } = keep('/api/items?take=2', '/api/prices');
      const done = vi.fn();
      client.rename('1').subscribe({ next: done, error: done });
      const request = http.expectOne('/api/items/1/name');
      if (failure) request.error(failure);
      else request.flush(null);
      // The reply has arrived, but the deletion is asynchronous, so nobody may have been told yet.
      // This line would fail if the caller were answered first.
      expect(done).not.toHaveBeenCalled();
      await vi.waitFor(() => expect(done).toHaveBeenCalled());
      // Exactly one deletion: the address with a query matches /api/items, while the prices stay.
      expect(remove.mock.calls).toEqual([[requests[0]]]);
    },
  );

  // The refusal carries a name, so it cannot fail merely for lack of the needed field. The empty
  // answer and the proxy's page do fail for that lack, and the last row stands for a body that
  // could not be parsed, which Angular reports as an error with status 200.
  it.each([
    ['a refusal', { succeeded: false, name: 'Ann' }],
    ['nothing', null],
    ['a page of a proxy', '<html></html>'],
    ['a text that cannot be read', new ProgressEvent('error')],
  ])('fails at %s in place of an answer, once the kept one is forgotten', async (_, answer) => {
    const { requests, remove } = keep('/api/person', '/api/prices');
    const failed = vi.fn();
    client.person().subscribe({ error: failed });
    const request = http.expectOne('/api/person');
    if (answer instanceof ProgressEvent) request.error(answer, { status: 200 });
    else request.flush(answer);
    await vi.waitFor(() => expect(failed).toHaveBeenCalledOnce());
    expect(remove.mock.calls).toEqual([[requests[0]]]);
  });

  it('keeps a path value in one segment and sends the record’s body', () => {
    // An unescaped slash would make two segments and so address something else.
    client.remove('a/b').subscribe();
    http.expectOne('/api/items/a%2Fb').flush(null);
    client.update({ itemId: '1', body: { quantity: 2 } }).subscribe();
    expect(http.expectOne('/api/items/1').request.body).toEqual({ quantity: 2 });
  });

  // Only the bare lower-case text counts as true; quotes or a capital make it false.
  it.each([
    ['true', true],
    ['True', false],
    ['"true"', false],
  ])('reads the text %s as %s', (text, expected) => {
    let answer: boolean | undefined;
    client.isKnown(['x']).subscribe((value) => (answer = value));
    http.expectOne('/api/known').flush(text);
    expect(answer).toBe(expected);
  });

  it('offers the whole response, the path, and a new request for each subscription', () => {
    const responses: HttpResponse<number>[] = [];
    const call = client.countResponse();
    call.subscribe((response) => responses.push(response));
    call.subscribe((response) => responses.push(response));
    // Both subscriptions have sent a request, so match finds two. The text ' 12 items' is read as
    // 12, because parseFloat skips leading blanks and stops at the first character that is not
    // part of a number.
    for (const request of http.match(ItemClient.countPath)) request.flush(' 12 items');
    expect(responses.map((response) => [response.status, response.body])).toEqual([
      [200, 12],
      [200, 12],
    ]);
  });
});
