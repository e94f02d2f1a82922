import { drawnRows, type PagePlace } from './drawn-rows';
import type { ListedItem } from './line-quantity';

const items = Array.from({ length: 110 }, (_, place) => ({ id: `l-${place}` }) as ListedItem);

it.each<[string, ListedItem[], string[], PagePlace, [number, number[]]]>([
  ['draws a short page whole', items.slice(0, 100), [], { before: 0, total: 100 }, [100, []]],
  ['begins a long one, with room for the rest', items, [], { before: 0, total: 110 }, [25, [25, 25, 25, 10]]],
  [
    'draws what somebody has come near',
    items,
    ['a from 50', 'b from 25'],
    { before: 0, total: 110 },
    [50, [25, 25, 10]],
  ],
  [
    'begins a short list near the top of a long page',
    items.slice(0, 30),
    [],
    { before: 9, total: 200 },
    [25, [5]],
  ],
  ['leaves room for one further down', items.slice(0, 30), [], { before: 40, total: 200 }, [0, [25, 5]]],
])('%s', (_, list, seen, place, expected) => {
  const rows = drawnRows(list, new Set(seen), 'a', place);
  const room = rows.flatMap(({ count = 0 }) => count || []);
  expect([rows.filter(({ item }) => item).length, room]).toEqual(expected);
  expect(rows.every(({ item, place }) => !item || item === list[place])).toBe(true);
});
