/*
 * Turns what happens in the shop, from promotion and product views to checkout and purchase, into
 * records for the data layer. Banner, product, checkout and purchase events end in sendEcommerce
 * with an event name, a body and an action, while the recommender load writes to the layer itself
 * and suggested products go through sendAdded. The products helper describes items and formats
 * prices, so the shape of an item is not decided here. A purchase also changes state outside the
 * layer: it ends the life of the stored recommender keys.
 */
import type { Cart } from '#app/api/carts/types';
import type { CarouselBanner, Promotion, PromotionProduct } from '#app/api/marketing/types';
import type { Order } from '#app/api/orders/types';
import { StorageKey } from '#app/core/config/storage-key';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { AnalyticsItem } from './analytics-products';
import { CartAnalytics } from './cart-analytics';
import { eventEntry } from './data-layer';
import { recommenderKeys } from './recommender-keys';

/** A promotion that a few more products would complete. */
interface SuggestedPromotionRecord {
  promotion: Pick<Promotion, 'id' | 'code' | 'name'>;
  products: { product: PromotionProduct; suggestedQuantity: number }[];
}

type PromotionMoment = 'promo impressions' | 'promo click';

/** What is looked at, offered, ordered and paid. */
export abstract class ShopAnalytics extends CartAnalytics {
  /**
   * Read once, when the instance is built. It chooses which of the order's two sums is sent as
   * revenue.
   */
  private readonly countsTotal = injectCountryRules().reportsTotalAsRevenue;

  sendCheckoutEventInfo(lines: Cart['items'], step: 1 | 2, subtotal: number, cartQuantity: number): void {
    const products = this.products.describeOrdered(lines, ({ salePrice }) => salePrice);
    // Where money may not be seen, the subtotal key is missing from the record altogether, not
    // sent as zero or undefined.
    const sum = this.products.maySeeMoney() ? { subtotal } : {};
    const checkout = { actionField: { step, ...sum, cartQuantity }, products };
    this.sendEcommerce('eecCheckout', { checkout }, `checkout step ${step}`);
  }

  /** A payment that has just failed is no purchase. */
  sendPurchaseEventInfo(order: Order, paymentMethod?: string | null): void {
    // Leaving here also skips the clearing at the end, so the recommender keys stay stored for a
    // later purchase.
    if (!this.layer.isOn || this.layer.data['event'] === 'error_message') return;
    const { items, fulfillmentCenterId } = order;
    // With a total of 121 and an extended price total of 100, revenue is 121 where the country's
    // rules report the total, and 100 elsewhere.
    const revenue = this.countsTotal ? order.total : order.extendedPriceTotal;
    // A missing or empty coupon list becomes null, and so does a missing or empty list of reward
    // types. The mix counts different SKUs, not lines: lines for A, A and B give 2. A browser that
    // has stored no last distributor yields null, which matches no real id, so the answer is "no".
    const actionField = {
      id: order.number,
      affiliation: order.outletName,
      revenue: this.products.price(revenue),
      coupon: order.coupons?.length ? order.coupons : null,
      discountType: order.rewardTypes?.join(', ') || null,
      tax: this.products.price(order.taxTotal),
      paymentMethod,
      // They name people and their phones.
      distributorRemarks: order.comment ? 'yes' : 'no',
      skuMix: new Set(items.map(({ sku }) => sku)).size,
      last_ordered_from_distributor:
        fulfillmentCenterId === localStorage.getItem(StorageKey.lastOrderedDistributor) ? 'yes' : 'no',
    };
    const products = this.products.describeOrdered(items, ({ placedPrice = 0 }) => placedPrice);
    this.sendEcommerce('eecPurchase', { purchase: { actionField, products } }, 'purchase');
    // Stays last: anything that reads the keys while the record is built still finds them, and the
    // next cart starts without them.
    recommenderKeys.clearAll();
  }

  sendProductDetailInfo(product: AnalyticsItem): void {
    const products = [this.products.describe(product)];
    this.sendEcommerce('eecProductDetailView', { detail: { products } }, 'product detail view');
  }

  sendProductClick(product: AnalyticsItem, listName: string): void {
    const products = [this.products.describe(product, { item_list_name: listName })];
    const click = { actionField: { list: 'Product catalog' }, products };
    this.sendEcommerce('eecProductClick', { click }, 'product click');
  }

  sendPRLoadEvent(products: readonly AnalyticsItem[]): void {
    if (!this.layer.isOn) return;
    const event = 'pr_recommender_modal_load';
    const shown = products.map(({ sku, kavRecommendedProductId }) => ({
      item_id: sku,
      pr_recommender_key: kavRecommendedProductId,
    }));
    const events = { event, category: 'ecommerce', action: event };
    this.layer.set(event, { ecommerce: { events, products: shown } });
  }

  sendPromoViewEventInfo(banner: CarouselBanner): void {
    this.sendBanner('eecPromoView', banner, 'promo impressions');
  }

  sendPromoClickEventInfo(banner: CarouselBanner): void {
    this.sendBanner('eecPromoClick', banner, 'promo click');
  }

  sendSuggestionPromoViewEventInfo(suggestions: readonly SuggestedPromotionRecord[]): void {
    const promotions = suggestions.map(({ promotion: { name, id } }) => ({
      name,
      id,
      creative: 'notification popup',
      position: 'plp',
    }));
    // Promotions A and B give the label "A,B". An empty list gives an empty label, and nothing in
    // this method stops the event then.
    const names = promotions.map(({ name }) => name).join(',');
    this.sendEcommerce('eecPromoView', { promoView: { promotions } }, 'promo impressions', names);
  }

  sendAddCartSuggestionEventInfo(suggestions: readonly SuggestedPromotionRecord[]): void {
    if (!this.layer.isOn) return;
    this.layer.clear();
    // Only the first product of each promotion is taken. A promotion without products, or whose
    // first one has no condition product, returns an empty array, which flatMap drops: three
    // suggestions with one such among them make two entries.
    const entries = suggestions.flatMap(({ promotion, products: [suggested] }) => {
      const product = suggested?.product.conditionProduct;
      if (!product) return [];
      return this.products.describe(product, {
        brand: product.brand,
        variant: 'suggested promotion products',
        index: 0,
        availability: product.stockStatus ?? '',
        item_location: 'promotion',
        cartUpdate: 1,
        addMethod: 'inserted amount',
        unitLoad: product.packageSize,
        price: this.products.price(product.salePrice),
        quantity: suggested.suggestedQuantity,
        // The reports know the list by this name, blank included.
        item_list_name: 'plp ',
        promotion_name: promotion.name,
        promotion_type: promotion.code,
        promotion_id: promotion.id,
      });
    });
    this.sendAdded(entries, eventEntry('ecommerce', 'add-to-cart', 'promotion'));
  }

  /**
   * Shared by views and clicks, which differ here only in the event name and the moment. A banner
   * with an object id counts as a promo banner; an empty or missing id makes it a content banner.
   */
  private sendBanner(event: string, { id, name, objectId }: CarouselBanner, moment: PromotionMoment): void {
    const creative = objectId ? 'promo banner' : 'content banner';
    const promotions = [{ name, id, creative, position: 'Home Page' }];
    this.sendEcommerce(event, { promoView: { promotions } }, moment, name);
  }
}
