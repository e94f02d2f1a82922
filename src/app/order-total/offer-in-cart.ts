import { createSelector } from '@ngrx/store';
import { selectCart } from '#app/cart/index';
import { selectCenterPromotions, selectInsights } from '#app/marketing/index';

/** Says of a page whether something that it offers is in the cart. The catalogue offers everything. */
export const selectIsOfferInCart = createSelector(
  selectCart,
  selectInsights,
  selectCenterPromotions,
  ({ items }, insights, promotions) =>
    (url: string) => {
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
