import type { EditedLine } from './order-editor';

/** What one person has made of the lines of an order. */
export interface LineChanges {
  before: readonly EditedLine[];
  after: readonly EditedLine[];
}

/**
 * Repeats these changes on the lines as others have left them. Of a line that somebody else has changed too, the
 * quantity chosen here stands: a second try, after a first one that has arrived, adds nothing twice.
 */
export function withChanges(now: readonly EditedLine[], { before, after }: LineChanges): EditedLine[] {
  const [known, chosen, found] = [byPlace(before), byPlace(after), byPlace(now)];
  return [...new Set([...found.keys(), ...chosen.keys()])].flatMap((place) => {
    const [wanted, standing] = [chosen.get(place), found.get(place)];
    if (wanted?.quantity === known.get(place)?.quantity) return standing ?? [];
    return wanted ? { ...wanted, id: standing?.id } : [];
  });
}

/** The server may number its lines anew, and an order may hold a product in several of them. */
const byPlace = (lines: readonly EditedLine[]): ReadonlyMap<string, EditedLine> =>
  new Map(
    lines.map((line, at) => {
      const { isGift, productId } = line;
      const earlier = lines
        .slice(0, at)
        .filter((other) => other.productId === productId && other.isGift === isGift);
      return [[productId, isGift, earlier.length].join(), line];
    }),
  );
