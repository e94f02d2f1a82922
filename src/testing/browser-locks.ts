/** The browser's locks, which the simulated browser lacks. */
export function startLocks(): void {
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
      if (!signal?.aborted) await work({ name });
      if (ends.get(name) === end) ends.delete(name);
      release();
    },
  };
  Object.defineProperty(navigator, 'locks', { configurable: true, value: locks });
}

export const endLocks = () => void Reflect.deleteProperty(navigator, 'locks');
