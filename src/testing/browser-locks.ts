/** The browser's locks, which the simulated browser lacks. */
export function startLocks(): void {
  const ends = new Map<string, Promise<unknown>>();
  const locks = {
    async request(
      name: string,
      { signal }: { signal: AbortSignal },
      work: () => Promise<void>,
    ): Promise<void> {
      const before = ends.get(name);
      let release = () => undefined as void;
      ends.set(name, new Promise<void>((resolve) => (release = resolve)));
      await before;
      if (!signal.aborted) await work();
      release();
    },
  };
  Object.defineProperty(navigator, 'locks', { configurable: true, value: locks });
}

export const endLocks = () => void Reflect.deleteProperty(navigator, 'locks');
