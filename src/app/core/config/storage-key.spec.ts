import { globSync, readFileSync } from 'node:fs';

/** `StorageKey` itself, or one of the lists whose types hold them to the same names. */
const isNamed = (key: string) => /\bStorageKey\.|(^|\.|\w)(limits|Limits|keys)\.\w+$/.test(key);

/** Files that take their key from `StorageKey` a line earlier. */
const picking = [
  'storage-service.ts',
  'stored-signal.ts',
  'kept-work.ts',
  'last-reply.ts',
  'handled-order.ts',
  'ready-order-offers.ts',
  'warehouse-service.ts',
];

it('names all that the client keeps in the browser; the rest would reach the next user', () => {
  const files = globSync('src/app/**/*.ts', { exclude: ['**/*.spec.ts'] });
  const writes = files
    .filter((file) => !picking.some((name) => file.endsWith(`/${name}`)))
    .flatMap((file) => {
      const keys = readFileSync(file, 'utf8').matchAll(
        /(?:torage(?:Service)?\.setItem|storedSignal(?:<[^;]+?>)?)\(\s*([^,]+),/g,
      );
      return [...keys].map(([, key = '']) => ({ file, key }));
    });
  expect(writes.length).toBeGreaterThan(50);
  expect(writes.filter(({ key }) => !isNamed(key))).toEqual([]);
});
