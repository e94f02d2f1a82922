import { computed, effect, inject, linkedSignal, Signal, untracked } from '@angular/core';
import type { Product } from '#app/api/catalog/types';
import { ListingPlace } from './listing-place';
import { ListingSearch } from './listing-search';

/** As many as a phone's window shows. */
const firstRows = 8;

/**
 * What is drawn of the products that were found: the first ones a frame before the rest, which keeps a cheap phone busy
 * for a second. Whoever comes back needs all of them to find his place.
 */
export function firstRowsFirst(): Signal<readonly Product[]> {
  const { choice, products } = inject(ListingSearch);
  const place = inject(ListingPlace);
  const areAllDrawn = linkedSignal({
    source: choice,
    computation: () => untracked(() => Boolean(place.left)),
  });
  effect(() => {
    if (products().length && !areAllDrawn()) requestAnimationFrame(() => areAllDrawn.set(true));
  });
  return computed(() => (areAllDrawn() ? products() : products().slice(0, firstRows)));
}
