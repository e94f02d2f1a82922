/*
 * Shows the template or suggestion that is selected in the store, with a count of its lines, its
 * totals and the way to order it. One combined selector feeds the `shown` signal, and the count
 * and the visibility of the totals are computed from it. A changed quantity leaves as an action
 * and comes back through the selectors, so the component keeps no lines of its own.
 */
import { Component, computed, inject, input } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { ProductRecord } from '#app/api/catalog/types';
import { CartTotals } from '#app/cart-pages/index';
import { FeaturesService } from '#app/core/features/features-service';
import { selectOnline, selectStoreSettings } from '#app/core/settings/selectors';
import { Permissions } from '#app/core/session/permissions';
import { ProductList } from '#app/products/index';
import { ButtonComponent } from '#app/ui/button/button';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { writeQuantity } from '#app/ui/pipes/quantity-format';
import { ordersTemplateChangeLine } from '../templates/actions';
import { selectOrderableTemplateLines, selectSelectedTemplateView } from '../templates/selectors';
import { TemplateOrdering } from '../templates/template-ordering';

/**
 * While the store has no settings, an empty object stands in for them, so the flags read further
 * down are undefined and raise no error.
 */
const selectShown = createSelector(
  selectSelectedTemplateView,
  selectOrderableTemplateLines,
  selectStoreSettings,
  selectOnline,
  (template, orderable, settings = {}, isOnline) => ({ template, orderable, settings, isOnline }),
);

/** The selected template or suggestion: its lines, which can be changed for once, and the way to the checkout. */
@Component({
  selector: 'kav-template-details',
  imports: [ButtonComponent, CartTotals, CurrencyFormatPipe, ProductList, TranslatePipe],
  templateUrl: './template-details.html',
  styleUrl: './template-details.css',
})
export class TemplateDetails {
  private readonly store = inject(Store);

  readonly pageName = input.required<'OrderTemplates' | 'OrderSuggestions'>();

  protected readonly maySeePrices = inject(Permissions).maySeePrices;
  protected readonly mayOrder = inject(Permissions).mayOrder;
  protected readonly ordering = inject(TemplateOrdering);
  protected readonly splitsBySupplier = inject(FeaturesService).SplitOrdersBySuppliersWhenCheckout;
  protected readonly shown = this.store.selectSignal(selectShown);
  protected readonly writeQuantity = writeQuantity;
  /**
   * Lines of 3, 0 and 2, of which the last is sold out, count as 2 lines, or as a quantity of 3
   * where the setting asks for the sum. With nothing selected it is 0.
   */
  protected readonly count = computed(() => {
    const { settings, template } = this.shown();
    // What was taken out stays in the list, to be put back.
    const lines = (template?.items ?? []).filter(({ quantity }) => quantity > 0);
    if (!settings.showLineItemsQuantitySum) return lines.length;
    return lines.filter(({ isInStock }) => isInStock).reduce((sum, { quantity }) => sum + quantity, 0);
  });
  /**
   * One amount that is not hidden is enough to show the totals; they go only when all six settings
   * hide theirs.
   */
  protected readonly showsTotals = computed(() => {
    const { settings } = this.shown();
    return !(
      settings.hideSubtotal &&
      settings.hideCartExtendedPriceTotal &&
      settings.hideEmptiesDeposit &&
      settings.hideTax &&
      settings.hideCartDiscountTotal &&
      settings.hideTotal
    );
  });

  /**
   * The reducer notes the quantity under the key of the line and leaves the template's items
   * alone, which is why a line set to 0 can be put back.
   */
  protected change(line: ProductRecord, quantity: number): void {
    this.store.dispatch(ordersTemplateChangeLine({ line, quantity }));
  }
}
