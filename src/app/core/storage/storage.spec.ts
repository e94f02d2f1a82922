import { TestBed } from '@angular/core/testing';
import type { Cart } from '#app/api/carts/types';
import { ClearCacheService } from '#app/api/cache/clear-cache-service';
import { CookiesService } from './cookies-service';
import { readJsonListOrCreate, readList, readRecord, StorageService } from './storage-service';
import { storedSignal } from './stored-signal';

describe('StorageService', () => {
  it('keeps one stream for each key, which follows writes and removals', () => {
    const storage = TestBed.inject(StorageService);
    const seen: unknown[] = [];
    // Asking before any write creates the stream from an empty storage, hence the leading null in
    // what is seen. The later write and removal go through that same stream, so one subscription
    // hears all three values.
    storage.getItem('offline_cart').subscribe((value) => seen.push(value));
    storage.setItem('offline_cart', { items: 1 });
    expect(localStorage.getItem('offline_cart')).toBe('{"items":1}');
    storage.removeItem('offline_cart');
    expect(seen).toEqual([null, { items: 1 }, null]);
    expect(localStorage.getItem('offline_cart')).toBeNull();
  });

  it('shows what other tabs write, and tells a moment earlier who asks', () => {
    const names = TestBed.runInInjectionContext(() => storedSignal<string[]>('kav-tutorials', []));
    names.set(['own']);
    expect(names()).toEqual(['own']);
    // A direct write raises no storage event in its own window, so the signal still holds its
    // former value while now() reads the new text.
    localStorage.setItem('kav-tutorials', '["theirs"]');
    expect([names(), names.now()]).toEqual([['own'], ['theirs']]);
    // The service takes only the key from the event and reads the value from localStorage again,
    // so the write above has to come first.
    dispatchEvent(new StorageEvent('storage', { key: 'kav-tutorials', newValue: '["theirs"]' }));
    expect(names()).toEqual(['theirs']);
    TestBed.inject(StorageService).removeItem('kav-tutorials');
    expect(names()).toEqual([]);
  });

  it.each(['{}', '"text"', '[null]', 'no JSON'])('takes %s in place of a list for none', (text) => {
    localStorage.setItem('kav-tutorials', text);
    const entries = TestBed.runInInjectionContext(() => storedSignal<{ id: string }[]>('kav-tutorials', []));
    expect([entries(), entries.now(), readList('kav-tutorials')]).toEqual([[], [], []]);
    // Reading must not repair the text: what another program keeps there stays as it was.
    expect(localStorage.getItem('kav-tutorials')).toBe(text);
  });

  it('leaves out entries and records without the field that their readers need', () => {
    // Null and {} have no orders and drop out. An empty array is still a value, so the third entry
    // stays.
    localStorage.setItem('offline_order_queue', '[null, {}, { "orders": [] }]');
    const queue = TestBed.runInInjectionContext(() =>
      storedSignal<{ orders: object[] }[]>('offline_order_queue', [], 'orders'),
    );
    expect(queue()).toEqual([{ orders: [] }]);
    for (const text of ['{}', '[]', '"text"', 'no JSON']) {
      localStorage.setItem('offline_cart', text);
      expect(readRecord<Cart>('offline_cart', 'items')).toBeNull();
    }
  });

  it('creates an empty list where there is none', () => {
    expect(readJsonListOrCreate('kav-tutorials')).toEqual([]);
    expect(localStorage.getItem('kav-tutorials')).toBe('[]');
  });
});

describe('CookiesService', () => {
  it('reads back what it wrote, whatever the value holds, and gives nothing for an unknown name', () => {
    let written = '';
    // Like a browser, the jar gives back only the name and value and drops the attributes after
    // the first semicolon. A value with a bare semicolon would therefore come back cut off.
    const jar = {
      get cookie() {
        return `KAV-Current-Store=42; ${written.split(';')[0]}`;
      },
      set cookie(text: string) {
        written = text;
      },
    };
    const cookies = TestBed.inject(CookiesService);
    Object.assign(cookies, { document: jar });
    cookies.setCookie('item_list_name', '[{"list_name":"50%; new"}]');
    expect(written).toContain(';path=/;secure;');
    expect(cookies.getCookie('item_list_name')).toBe('[{"list_name":"50%; new"}]');
    expect(cookies.getCookie('KAV-Current-Store')).toBe('42');
    // This is the end of a name that does exist, so a search for "Store=" anywhere in the text
    // would wrongly give 42.
    expect(cookies.getCookie('Store')).toBeUndefined();
  });
});

describe('ClearCacheService', () => {
  const user = 'http://localhost/storefrontapi/kav/security/user';
  const promotions = 'http://localhost/storefrontapi/kav/marketing/promotions?take=3';
  let cached: Record<string, string[]>;

  beforeEach(() => {
    const group = (name: string) => `ngsw:/:1:data:${name}:cache`;
    cached = { [group('performance')]: [user, promotions], [group('performance2')]: [user] };
    vi.stubGlobal('caches', {
      keys: async () => Object.keys(cached),
      open: async (name: string) => ({
        keys: async () => cached[name]?.map((url) => ({ url })) ?? [],
        delete: async ({ url }: Request) => {
          cached[name] = cached[name]?.filter((other) => other !== url) ?? [];
        },
      }),
    });
  });
  afterEach(() => vi.unstubAllGlobals());

  it('forgets the named addresses of the named group only', async () => {
    await TestBed.inject(ClearCacheService).deleteCacheByAPIUrl([
      { dataGroupName: 'performance', url: '/storefrontapi/kav/marketing/promotions' },
    ]);
    // The address was given without host or query, yet the entry with ?take=3 is gone. The other
    // address stays in both groups.
    expect(Object.values(cached)).toEqual([[user], [user]]);
  });

  it('counts as done when the browser refuses its cache storage', async () => {
    vi.spyOn(console, 'warn').mockReturnValue();
    // Takes the place of the stub from beforeEach. The refusal must not reach the caller, whose
    // promise still resolves.
    vi.stubGlobal('caches', { keys: () => Promise.reject(new Error('insecure')) });
    const deletion = TestBed.inject(ClearCacheService).deleteCacheByAPIUrl([
      { dataGroupName: 'performance' },
    ]);
    await expect(deletion).resolves.toBeUndefined();
  });
});
