/*
 * Shows the strip of recommendations and asks the store to load them once the cart holds
 * something. The strip itself is told only its list name and heading.
 */
import { Component, effect, inject, untracked } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { cartRecommendedProducts, selectCartHasItems } from '#app/cart/index';
import { RecommendedStrip } from '#app/products/index';

/** What goes well with the cart, ready to be added. */
@Component({
  selector: 'kav-recommended-products',
  imports: [RecommendedStrip, TranslatePipe],
  template: `
    <kav-recommended-strip listName="cart" [heading]="'shared.nav.recommended-product-title' | translate" />
  `,
  styles: `
    :host {
      display: block;
      margin-block-start: var(--space-8);
    }
  `,
})
export class RecommendedProducts {
  private readonly store = inject(Store);
  private readonly hasItems = this.store.selectSignal(selectCartHasItems);

  constructor() {
    // The signal is a boolean, so going from 1 to 2 pieces does not run this again, while emptying
    // and refilling the cart does. Without untracked, signals read during the dispatch would
    // become triggers too.
    effect(() => {
      if (this.hasItems()) untracked(() => this.store.dispatch(cartRecommendedProducts()));
    });
  }
}
