import { createSelector } from '@ngrx/store';
import { selectCart } from '#app/cart/index';
import { routerUrlSelector } from '#app/core/router-state/router-state';
import { selectCenterPromotions, selectInsights } from '#app/marketing/index';

/** Something of what the page offers is in the cart. The catalogue offers everything. */
export const selectIsOfferInCart = createSelector(
  routerUrlSelector,
  selectCart,
  selectInsights,
  selectCenterPromotions,
  (url, { items }, insights, promotions) => {
    const [, page, code] = url.split(/[/?#]/);
    const offered =
      page === 'trends'
        ? insights.find((insight) => insight.code === code)?.products?.map(({ id }) => id)
        : page === 'promotions'
          ? promotions.flatMap(({ products }) => products.map(({ productId }) => productId))
          : null;
    if (offered === null) return page === 'brands' && items.length > 0;
    return items.some(({ productId }) => offered?.includes(productId));
  },
);
