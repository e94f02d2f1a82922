import { endLocks, startLocks } from '../browser-locks';

/** Numbers from 0 up to 1 that are the same in each run. */
export function randomFrom(seed: number): () => number {
  const next = () => (seed = (seed * 16_807) % 2_147_483_647) / 2_147_483_647;
  // The first one is nearly 0 for all small seeds.
  next();
  return next;
}

/** Tells all tabs of changes in the storage, as the browser tells those that did not write. */
function shareStorage(): void {
  const { setItem } = Storage.prototype;
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(function (this: Storage, key, newValue) {
    setItem.call(this, key, newValue);
    window.dispatchEvent(new StorageEvent('storage', { key, newValue }));
  });
}

/** For each test: the time, locks and storage that its tabs have in common. */
export function simulateBrowser(): void {
  beforeEach(() => {
    vi.useFakeTimers();
    startLocks();
    shareStorage();
  });
  afterEach(() => {
    endLocks();
    vi.restoreAllMocks();
    vi.useRealTimers();
  });
}
