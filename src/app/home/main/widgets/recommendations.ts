/*
 * Asks for recommended products as soon as the cart has been read, and shows them under the name
 * of the current depot. Two effects in the constructor do one-time work: one sends the request,
 * the other reports the first products that arrive. The skeleton covers the time from creation to
 * the end of the first load.
 */
import { Component, computed, effect, inject, linkedSignal, untracked } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import {
  cartRecommendedProducts,
  selectCartFetched,
  selectCartRecommendationsLoading,
  selectCartRecommendedProducts,
} from '#app/cart/index';
import { AnalyticService } from '#app/core/analytics/index';
import { depotName, selectDepot } from '#app/depots/index';
import { RecommendedStrip } from '#app/products/index';
import { TooltipComponent } from '#app/ui/tooltip/tooltip';

/** What the brewer recommends to this outlet, from the distributor that its next order comes from. */
@Component({
  selector: 'kav-home-recommendations',
  imports: [RecommendedStrip, TooltipComponent, TranslatePipe],
  template: `
    @if (isFirstLoad() && !products().length) {
      <div class="skeleton"></div>
    }
    <kav-recommended-strip listName="Home" [heading]="'home.recommended-product-title' | translate">
      <p class="distributor">
        {{ 'home.recommended-distributer-text' | translate: { name: distributor() } }}
        <kav-tooltip infoModifier="bottom" pageName="home-pr">{{
          'home.recommended-tooltip' | translate
        }}</kav-tooltip>
      </p>
    </kav-recommended-strip>
  `,
  styles: `
    .skeleton {
      block-size: 20rem;
    }
    .distributor {
      color: var(--color-text-quiet);
    }
  `,
})
export class Recommendations {
  private readonly analyticService = inject(AnalyticService);
  private readonly store = inject(Store);
  private readonly cartIsRead = this.store.selectSignal(selectCartFetched);
  /**
   * The call reaches the imported function, not this field. The field holds a signal whose value
   * is a function, hence the two calls in `distributor`.
   */
  private readonly depotName = depotName();
  private readonly depot = this.store.selectSignal(selectDepot);

  /** Later loads follow the cart, and the last recommendations stay meanwhile. */
  protected readonly isFirstLoad = linkedSignal<boolean, boolean>({
    source: this.store.selectSignal(selectCartRecommendationsLoading),
    // True at first, even before loading starts, so the skeleton bridges the wait for the cart.
    // Loading that goes false, true, false gives true, true, false; from then on `before.value` is
    // false and a later load cannot bring the skeleton back.
    computation: (isLoading, before) => !before || (before.value && isLoading),
  });
  protected readonly products = this.store.selectSignal(selectCartRecommendedProducts);
  protected readonly distributor = computed(() => {
    const depot = this.depot();
    return depot ? this.depotName()(depot) : '';
  });

  /**
   * Effects run after the constructor, so `start` and `firstOnes` are assigned by the time their
   * callbacks destroy them.
   */
  constructor() {
    const start = effect(() => {
      // Reading the signal here makes the effect run again when the cart arrives.
      if (!this.cartIsRead()) return;
      start.destroy();
      // Keeps signals that are read during the dispatch from becoming dependencies of this effect.
      untracked(() => this.store.dispatch(cartRecommendedProducts()));
    });
    const firstOnes = effect(() => {
      const products = this.products();
      // An empty list does not count as a load: the effect stays alive until there is something to
      // report, then reports once.
      if (!products.length) return;
      firstOnes.destroy();
      this.analyticService.sendPRLoadEvent(products);
    });
  }
}
