import { TestBed } from '@angular/core/testing';
import { setDefaultOptions } from 'date-fns';

// A busy machine is slow, not wrong.
vi.setConfig({ hookTimeout: 30_000, testTimeout: 30_000 });
const { waitFor } = vi;
vi.waitFor = (isThere, options) =>
  waitFor(isThere, { timeout: 20_000, ...(typeof options === 'number' ? { timeout: options } : options) });

/** What the simulated browser of the unit tests lacks. */
globalThis.ResizeObserver ??= class {
  observe = () => undefined;
  unobserve = () => undefined;
  disconnect = () => undefined;
};
globalThis.IntersectionObserver ??= class {
  readonly root = null;
  readonly rootMargin = '';
  readonly scrollMargin = '';
  readonly thresholds = [];
  observe = () => undefined;
  unobserve = () => undefined;
  disconnect = () => undefined;
  takeRecords(): IntersectionObserverEntry[] {
    return [];
  }
};
globalThis.matchMedia ??= (media) => {
  const change = { onchange: null, addListener: () => undefined, removeListener: () => undefined };
  return Object.assign(new EventTarget(), { matches: false, media, ...change });
};
Element.prototype.scrollIntoView ??= () => undefined;
globalThis.caches ??= { keys: () => Promise.resolve([]) } as unknown as CacheStorage;

/** The tests of a run share one browser; each begins as a new visitor. */
beforeEach(() => {
  // A test that fails leaves its module and its clock behind, and others would fail after it.
  TestBed.resetTestingModule();
  vi.useRealTimers();
  vi.unstubAllGlobals();
  setDefaultOptions({ locale: undefined });
  localStorage.clear();
  sessionStorage.clear();
  for (const cookie of document.cookie.split('; ')) {
    document.cookie = `${cookie.split('=')[0]}=; path=/; expires=${new Date(0).toUTCString()}`;
  }
});

// Parts of a page may still load when its test is over, and would miss their browser.
afterAll(() => vi.dynamicImportSettled());
