let openPage = { isOpen: false };

/** The browser's locks, which the simulated browser lacks. */
export function startLocks(): void {
  const page = { isOpen: true };
  openPage = page;
  const ends = new Map<string, Promise<unknown>>();
  const locks = {
    async request(
      name: string,
      { ifAvailable = false, signal }: LockOptions,
      work: (lock: object | null) => Promise<void>,
    ): Promise<void> {
      const before = ends.get(name);
      if (before && ifAvailable) return work(null);
      let release = () => undefined as void;
      const end = new Promise<void>((resolve) => (release = resolve));
      ends.set(name, end);
      await before;
      if (!signal?.aborted && page.isOpen) await work({ name });
      if (ends.get(name) === end) ends.delete(name);
      release();
    },
  };
  Object.defineProperty(navigator, 'locks', { configurable: true, value: locks });
}

/** Whatever still waits for one belongs to a page that is closed now. */
export function endLocks(): void {
  openPage.isOpen = false;
  Reflect.deleteProperty(navigator, 'locks');
}
