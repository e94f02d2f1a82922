/*
 * Works out, from the promotions in the store and a given set of lines, which products lack how
 * much for a reward. The calculation itself is left to suggestionFor; this code runs it over all
 * promotions and can print the result to the console for the current cart.
 */
import { inject, Service } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { first, Observable } from 'rxjs';
import type { LineItem } from '#app/api/carts/types';
import { selectCart } from '#app/cart/index';
import { selectCenterPromotions, type SuggestedPromotion, suggestionFor } from '#app/marketing/index';

/** Finds the promotions that these lines nearly complete, also those of several products. */
@Service()
export class PromotionSuggestionsService {
  private readonly store = inject(Store);
  private readonly cart = this.store.selectSignal(selectCart);

  /**
   * The lines are fixed at the call, while the promotions are followed: the stream emits again
   * when they change and does not complete by itself. Promotions without a suggestion drop out
   * through the empty array.
   */
  getSuggestedPromotions(lines: readonly LineItem[]): Observable<SuggestedPromotion[]> {
    return this.store.select(
      createSelector(selectCenterPromotions, (promotions) =>
        promotions.flatMap((promotion) => suggestionFor(promotion, lines) ?? []),
      ),
    );
  }

  /** For whoever looks into why a promotion is not offered. */
  printApplicablePromotionsToConsole(): void {
    const { items } = this.cart();
    // Takes one result and ends the subscription, so later changes do not print again.
    this.getSuggestedPromotions(items)
      .pipe(first())
      .subscribe((suggestions) => console.log(describe(suggestions)));
  }
}

function describe(suggestions: readonly SuggestedPromotion[]): string {
  if (!suggestions.length) return 'Promotion suggestions: no suitable promotions found.';
  return suggestions
    .map(({ promotion, products }) => {
      const additions = products.map(
        ({ product: { productId, sku }, suggestedQuantity }) =>
          `- Add ${suggestedQuantity} more items of product '${sku || productId}' to cart to trigger this promotion\n`,
      );
      return `${promotion.name}:\n${additions.join('')}`;
    })
    .join('');
}
