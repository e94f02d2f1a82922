import type { EditedLine } from './order-editor';

/** What one person has made of the lines of an order. */
export interface LineChanges {
  before: readonly EditedLine[];
  after: readonly EditedLine[];
}

/** A line that two people have changed, each to a quantity of his own. */
export interface DisputedLine {
  productId: string;
  theirs: number;
  yours: number;
}

/**
 * Repeats these changes on the lines as others have left them. Of a line that somebody else has changed too, his
 * quantity stands, so a second try, after a first one that has arrived, adds nothing twice.
 */
export function withChanges(now: readonly EditedLine[], changes: LineChanges): EditedLine[] {
  return placesOf(now, changes).flatMap(({ known, wanted, standing }) => {
    const isOurs = wanted?.quantity !== known?.quantity && standing?.quantity === known?.quantity;
    if (!isOurs) return standing ?? [];
    return wanted ? { ...wanted, id: standing?.id } : [];
  });
}

export const changesAny = (changes: LineChanges): boolean =>
  placesOf([], changes).some(({ known, wanted }) => known?.quantity !== wanted?.quantity);

/** Where these changes gave way to somebody else's. */
export function disputedLines(now: readonly EditedLine[], changes: LineChanges): DisputedLine[] {
  return placesOf(now, changes).flatMap(({ known, wanted, standing }) => {
    const [before, yours, theirs] = [quantityOf(known), quantityOf(wanted), quantityOf(standing)];
    const productId = (wanted ?? standing ?? known)?.productId;
    const isDisputed = yours !== before && theirs !== before && yours !== theirs;
    return isDisputed && productId ? { productId, theirs, yours } : [];
  });
}

const quantityOf = (line?: EditedLine): number => line?.quantity ?? 0;

/** Each line before these changes, after them, and as it is now. */
function placesOf(now: readonly EditedLine[], { before, after }: LineChanges) {
  const known = byPlace(before);
  const [wanted, standing] = [byPlace(after, known), byPlace(now, known)];
  return [...new Set([...standing.keys(), ...wanted.keys(), ...known.keys()])].map((place) => ({
    known: known.get(place),
    wanted: wanted.get(place),
    standing: standing.get(place),
  }));
}

type Places = ReadonlyMap<string, EditedLine>;

/**
 * The server may number its lines anew, and an order may hold a product in several of them. What is left of the known
 * lines stays in its place, also where one before it was taken out.
 */
function byPlace(lines: readonly EditedLine[], known: Places = new Map()): Places {
  const isSame = (one: EditedLine, other: EditedLine) =>
    one.id === other.id && one.productId === other.productId && one.isGift === other.isGift;
  const places = new Map(
    [...known].flatMap(([place, before]) =>
      lines.filter((line) => isSame(line, before)).map((line) => [place, line] as const),
    ),
  );
  const left = new Set(places.values());
  for (const line of lines.filter((other) => !left.has(other))) {
    let earlier = 0;
    const place = () => [line.productId, line.isGift, earlier].join();
    while (places.has(place())) earlier++;
    places.set(place(), line);
  }
  return places;
}
