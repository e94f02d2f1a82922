/*
 * Checks how a page of a list is split into items that are drawn and blocks of empty room for the
 * others. Each case gives the items, the marks already seen and the place of the page, and expects
 * the number drawn and the sizes of the rooms.
 */
import { drawnRows, type PagePlace } from './drawn-rows';
import type { ListedItem } from './line-quantity';

const items = Array.from({ length: 110 }, (_, place) => ({ id: `l-${place}` }) as ListedItem);

// The numbers add up to the list: 16 drawn plus eleven rooms of 8 and one of 6 make 110. In the
// third case only 'a from 24' counts, because the test asks for 'a'.
it.each<[string, ListedItem[], string[], PagePlace, [number, number[]]]>([
  ['draws a short page whole', items.slice(0, 100), [], { before: 0, total: 100 }, [100, []]],
  [
    'begins a long one, with room for the rest',
    items,
    [],
    { before: 0, total: 110 },
    [16, [...Array<number>(11).fill(8), 6]],
  ],
  [
    'draws what somebody has come near',
    items.slice(0, 35),
    ['a from 24', 'b from 16'],
    { before: 0, total: 110 },
    [24, [8, 3]],
  ],
  [
    'begins a short list near the top of a long page',
    items.slice(0, 20),
    [],
    { before: 9, total: 200 },
    [8, [8, 4]],
  ],
  [
    'draws the first line that needs a change, to which the cart leads',
    items.with(60, { ...items[60], validationErrors: [{ errorCode: 'PriceError' }] } as ListedItem),
    [],
    { before: 0, total: 110 },
    [24, [...Array<number>(10).fill(8), 6]],
  ],
  ['leaves room for one further down', items.slice(0, 10), [], { before: 40, total: 200 }, [0, [8, 2]]],
])('%s', (_, list, seen, place, expected) => {
  const rows = drawnRows(list, new Set(seen), 'a', place);
  // Rows without a count, or with 0, vanish here, which leaves only real room.
  const room = rows.flatMap(({ count = 0 }) => count || []);
  expect([rows.filter(({ item }) => item).length, room]).toEqual(expected);
  // Each drawn row must also point to its item's own index in the list.
  expect(rows.every(({ item, place }) => !item || item === list[place])).toBe(true);
});
