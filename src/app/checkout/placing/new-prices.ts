import { computed, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { filter } from 'rxjs';
import type { LineItem } from '#app/api/carts/types';
import { cartChangeFailed, cartDataUpdated, hasNewPrice, selectLinesToOrder } from '#app/cart/index';
import { ProductService } from '#app/catalog/index';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { selectOnline } from '#app/core/settings/selectors';

/** Opening the checkout takes over the prices that have changed; some countries do so as long as it is open. */
@Injectable()
export class NewPrices {
  private readonly productService = inject(ProductService);
  private readonly store = inject(Store);
  private readonly lines = this.store.selectSignal(selectLinesToOrder);
  private readonly isOnline = this.store.selectSignal(selectOnline);
  private readonly goesOn = injectCountryRules().acceptsNewPrices;

  /** What has another price by now, and cannot be ordered before somebody accepts that. */
  readonly names = computed(() =>
    this.lines()
      .filter(hasNewPrice)
      .flatMap(({ name }) => name ?? []),
  );

  /** Lines whose new price is on its way. */
  private asked: readonly string[] = [];
  private isOpening = true;

  constructor() {
    this.store
      .select(selectLinesToOrder)
      .pipe(
        filter((lines) => lines.length > 0),
        takeUntilDestroyed(),
      )
      .subscribe((lines) => {
        if (this.isOnline() && (this.isOpening || this.goesOn)) this.renew(lines);
        this.isOpening = false;
      });
    const actions$ = inject(Actions);
    actions$.pipe(ofType(cartChangeFailed), takeUntilDestroyed()).subscribe(() => (this.asked = []));
    // After a failure the next look at the cart tries again, though its lines are the same.
    actions$
      .pipe(ofType(cartDataUpdated), takeUntilDestroyed())
      .subscribe(() => this.goesOn && this.isOnline() && this.renew(this.lines()));
  }

  accept(): void {
    this.productService.updateItemPrices();
  }

  private renew(lines: readonly LineItem[]): void {
    const outdated = lines.filter(hasNewPrice).map(({ id }) => id);
    const isAsked = outdated.every((id) => this.asked.includes(id));
    this.asked = outdated;
    if (!isAsked) this.productService.updateItemPrices();
  }
}
