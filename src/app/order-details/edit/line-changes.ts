import type { EditedLine } from './order-editor';
import { betweenOrders, findLines } from './which-line';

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
    const before = quantityOf(known);
    const isOurs = quantityOf(wanted) !== before && quantityOf(standing) === before;
    if (!isOurs) return standing ?? [];
    return wanted ? { ...wanted, id: standing?.id } : [];
  });
}

export const changesAny = (changes: LineChanges): boolean =>
  placesOf([], changes).some(({ known, wanted }) => quantityOf(known) !== quantityOf(wanted));

/** Where these changes gave way to somebody else's. Free products come and go by themselves. */
export function disputedLines(now: readonly EditedLine[], changes: LineChanges): DisputedLine[] {
  return placesOf(now, changes).flatMap(({ known, wanted, standing }) => {
    const [before, yours, theirs] = [quantityOf(known), quantityOf(wanted), quantityOf(standing)];
    const { isGift = false, productId } = wanted ?? standing ?? known ?? {};
    const isDisputed = yours !== before && theirs !== before && yours !== theirs && !isGift;
    return isDisputed && productId ? { productId, theirs, yours } : [];
  });
}

/** The server may leave out a line at 0. */
const quantityOf = (line?: EditedLine): number => line?.quantity ?? 0;

interface Place {
  known?: EditedLine;
  wanted?: EditedLine;
  standing?: EditedLine;
}

/** Each line before these changes, after them, and as it is now. The lines of now keep their order. */
function placesOf(now: readonly EditedLine[], { before, after }: LineChanges): Place[] {
  const wanted = findLines(before, after, betweenOrders);
  const standing = findLines(before, now, betweenOrders);
  const joined = without(after, wanted);
  // Both may have added the same product.
  const joinedThere = findLines(joined, without(now, standing), betweenOrders);
  const places = [
    ...before.map((line): Place => ({ known: line, wanted: wanted.get(line), standing: standing.get(line) })),
    ...joined.map((line): Place => ({ wanted: line, standing: joinedThere.get(line) })),
  ];
  const byStanding = new Map(places.map((place) => [place.standing, place]));
  return [
    ...now.map((line) => byStanding.get(line) ?? { standing: line }),
    ...places.filter((place) => !place.standing),
  ];
}

function without(lines: readonly EditedLine[], found: ReadonlyMap<EditedLine, EditedLine>): EditedLine[] {
  const known = new Set(found.values());
  return lines.filter((line) => !known.has(line));
}
