import { Component, computed, inject, input, output, untracked } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { Product } from '#app/api/catalog/types';
import type { Promotion } from '#app/api/marketing/types';
import {
  selectPromotionProductsWithCart,
  selectPromotionSetProducts,
  selectPromotionSetQuantity,
} from '#app/catalog/index';
import { FeaturesService } from '#app/core/features/features-service';
import { linesInPackages } from '#app/core/quantity/lines-in-packages';
import { selectOnline } from '#app/core/settings/selectors';
import { type ListedItem, OrderingFromPage, ProductList, QuantityInput } from '#app/products/index';
import { PromotionInfo } from './promotion-info';
import { SetOrders } from './set-orders';

/** One offer with its products, which can be ordered from here: one by one, or as whole sets. */
@Component({
  selector: 'kav-promotion-card',
  imports: [ProductList, PromotionInfo, QuantityInput, TranslatePipe],
  templateUrl: './promotion-card.html',
  styleUrl: './promotion-card.css',
})
export class PromotionCard {
  private readonly features = inject(FeaturesService);
  private readonly store = inject(Store);

  readonly promotion = input.required<Promotion>();
  readonly openProduct = output<Product>();

  protected readonly isOnline = this.store.selectSignal(selectOnline);
  protected readonly location = 'promotion page';
  protected readonly ordering = inject(OrderingFromPage);
  protected readonly sets = inject(SetOrders);
  protected readonly products = computed((): readonly ListedItem[] => {
    const promotion = this.promotion();
    if (!promotion.isSet) return this.read(selectPromotionProductsWithCart(promotion));
    const ofSet = this.read(selectPromotionSetProducts(promotion));
    return linesInPackages(ofSet as ListedItem[], this.features.UsePackagesWithCartsAndOrders);
  });
  protected readonly setLimit = computed(() => this.promotion().productSetLimit || 99_999);
  protected readonly setCount = computed(() =>
    Math.min(this.read(selectPromotionSetQuantity(this.promotion())), this.setLimit()),
  );
  private readonly promotionId = computed(() => this.promotion().id);
  /** The field shows what the cart holds again, once, when the cart is kept; also where the offer is read anew. */
  protected readonly resetCount = computed(() => {
    const refused = this.sets.refused();
    return refused?.promotion.id === this.promotionId()
      ? { quantity: refused.newSetQuantity - untracked(this.setCount) }
      : undefined;
  });
  /** A set is sold whole, so each of its products must be there. */
  protected readonly hasSets = computed(
    () =>
      Boolean(this.promotion().isSet) &&
      !(
        this.features.SplitOrdersBySuppliersWhenCheckout &&
        this.promotion().products.some(({ conditionProduct, rewardProductId }) =>
          conditionProduct ? conditionProduct.isUnavailableForCustomers : !rewardProductId,
        )
      ),
  );

  /** Whoever reads it reads it again with the next cart. */
  private read<Value>(selector: (state: object) => Value): Value {
    return this.store.selectSignal(selector)();
  }
}
