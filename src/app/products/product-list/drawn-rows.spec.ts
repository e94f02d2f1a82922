import { drawnRows } from './drawn-rows';
import type { ListedItem } from './line-quantity';

const items = Array.from({ length: 110 }, (_, place) => ({ id: `l-${place}` }) as ListedItem);

it.each<[string, ListedItem[], string[], boolean, [number, number[]]]>([
  ['draws a short list whole', items.slice(0, 100), [], false, [100, []]],
  ['begins a long one and keeps room for the rest', items, [], false, [25, [25, 25, 25, 10]]],
  ['draws what somebody has come near', items, ['a from 50', 'b from 25'], false, [50, [25, 25, 10]]],
  ['leaves a list whole that has to be', items, [], true, [110, []]],
])('%s', (_, list, seen, isWhole, expected) => {
  const rows = drawnRows(list, new Set(seen), 'a', isWhole);
  const room = rows.flatMap(({ count = 0 }) => count || []);
  expect([rows.filter(({ item }) => item).length, room]).toEqual(expected);
  expect(rows.every(({ item, place }) => !item || item === list[place])).toBe(true);
});
