/*
 * Checks how one person's changes are merged into an order that somebody else has changed
 * meanwhile. Each row of the table runs withChanges and disputedLines on the same input, so the
 * merged lines and the reported conflicts are tested together. A last case covers a line that the
 * server has dropped at 0.
 */
import { disputedLines, withChanges } from './line-changes';
import type { EditedLine } from './order-editor';

type Lines = Record<string, number>;

/**
 * Keys of a record are unique, so these cases hold a product at most once per order. The lines
 * carry no ids.
 */
const linesOf = (lines: Lines): EditedLine[] =>
  Object.entries(lines).map(([productId, quantity]) => ({ productId, quantity, isGift: false }));

/** Both have read 24 of ale and 24 of beer. */
const read = { ale: 24, beer: 24 };

it.each<[string, wanted: Lines, now: Lines, expected: Lines, disputed: string[]]>([
  ['another line', { ale: 48, beer: 24 }, { ale: 24, beer: 96 }, { ale: 48, beer: 96 }, []],
  ['nothing but a product more', { ale: 48 }, { ...read, cola: 24 }, { ale: 48, cola: 24 }, []],
  ['the same line', { ale: 48, beer: 24 }, { ale: 72, beer: 24 }, { ale: 72, beer: 24 }, ['ale 72 48']],
  ['the same line in the same way', { ale: 48, beer: 24 }, { ale: 48, beer: 24 }, { ale: 48, beer: 24 }, []],
  [
    'the line that was taken out here',
    { beer: 24 },
    { ale: 72, beer: 24 },
    { ale: 72, beer: 24 },
    ['ale 72 0'],
  ],
  ['the line by taking it out', { ale: 48, beer: 24 }, { beer: 24 }, { beer: 24 }, ['ale 0 48']],
  [
    'the order by the same product',
    { ...read, cola: 24 },
    { ...read, cola: 48 },
    { ...read, cola: 48 },
    ['cola 48 24'],
  ],
])('repeats the changes to an order of which somebody else has changed %s', (...given) => {
  const [, wanted, now, expected, disputed] = given;
  const changes = { before: linesOf(read), after: linesOf(wanted) };
  const lines = withChanges(linesOf(now), changes);
  expect(Object.fromEntries(lines.map(({ productId, quantity }) => [productId, quantity]))).toEqual(expected);
  // Reads as product, theirs, yours: 'ale 72 48' means that 72 stands and 48 was wanted. A removed
  // line counts as 0.
  expect(
    disputedLines(linesOf(now), changes).map((line) => `${line.productId} ${line.theirs} ${line.yours}`),
  ).toEqual(disputed);
});

it('brings back a line that stood at 0, though the server has dropped it meanwhile', () => {
  // Beer was 0 before and is missing now, which counts as 0 too. So nobody else has touched it,
  // and 48 is applied.
  const changes = { before: linesOf({ ale: 24, beer: 0 }), after: linesOf({ ale: 24, beer: 48 }) };
  expect(withChanges(linesOf({ ale: 24 }), changes)).toMatchObject([{ quantity: 24 }, { quantity: 48 }]);
});
