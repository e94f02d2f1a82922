/*
 * Turns changes of the cart into ecommerce records for the tag manager. The public methods
 * describe the items and pass them to `sendAdded` or `sendRemoved`, or straight to
 * `sendEcommerce`, and all of these end in the data layer's `set`, which writes the record and
 * fires its event. Recommender keys link the calls: adding a recommended product stores its key by
 * SKU, and a removal clears it. While the layer is off, nothing is written.
 */
import { inject } from '@angular/core';
import { AnalyticsDataLayer, eventEntry } from './data-layer';
import { AnalyticsItem, AnalyticsProduct, AnalyticsProducts } from './analytics-products';
import { ItemLocationService } from './item-location-service';
import { recommenderKeys } from './recommender-keys';

const ecommerce = 'ecommerce';

/** What goes into the cart and leaves it. */
export abstract class CartAnalytics {
  protected readonly layer = inject(AnalyticsDataLayer);
  protected readonly products = inject(AnalyticsProducts);
  protected readonly locations = inject(ItemLocationService);

  sendAddCartEventInfo(
    items: readonly AnalyticsItem[],
    location: string,
    isCartUpdate = false,
    addMethod?: string,
    listName?: string,
  ): void {
    if (!this.layer.isOn) return;
    // Only the reorder modal gets a label. For other places it stays undefined, and `eventEntry`
    // then leaves the field out altogether.
    const label = location === 'reorder modal' ? 'reorder' : undefined;
    const locationOf = this.locations.getItemLocationsFromStorage();
    // A list name from the caller wins over the stored location. One validation error is enough
    // for `NoStock`, whatever the stock status says.
    this.sendAdded(
      items.map((item) =>
        this.products.describe(item, {
          item_location: location,
          addMethod,
          price: this.products.price(item.salePrice),
          quantity: item.quantity,
          item_list_name: listName ?? locationOf(item.sku)?.location,
          cartUpdate: isCartUpdate ? 1 : undefined,
          availability: item.validationErrors?.length ? 'NoStock' : item.stockStatus,
        }),
      ),
      eventEntry(ecommerce, 'add-to-cart', label),
    );
  }

  sendRemoveCartEventInfo(item: AnalyticsItem, location: string, addMethod?: string): void {
    if (!this.layer.isOn) return;
    // The recommender key is read here, while the arguments are built, because `sendRemoved`
    // clears it. The list name comes from `removedFromPage`, so it is there only if the removal
    // was noted in the item locations beforehand.
    this.sendRemoved(item, {
      item_location: location,
      addMethod,
      pr_recommender_key: recommenderKeys.get(item.sku),
      item_list_name: this.locations.getItemLocationsFromStorage()(item.sku)?.removedFromPage,
    });
  }

  /**
   * Needs no check of its own, as `sendEcommerce` does nothing while the layer is off.
   */
  sendDeleteAllFromCartEventInfo(items: readonly AnalyticsItem[]): void {
    const products = items.map((item) => this.products.describe(item));
    this.sendEcommerce('eecDeleteAllFromCart', { deleteAll: { products } }, 'delete-all-from-cart');
  }

  sendAddCartCaroucel(
    interaction: { addMethod?: string },
    product: AnalyticsItem,
    position: number,
    listName: string,
  ): void {
    if (!this.layer.isOn) return;
    const key = product.kavRecommendedProductId;
    // Kept for a later removal, which may know only the SKU. A product without a key leaves an
    // earlier one untouched.
    if (key) recommenderKeys.set(product.sku, key);
    const added = this.products.describe(product, {
      brand: product.brand,
      variant: '',
      availability: product.stockStatus ?? '',
      item_location: 'recommendations modal',
      cartUpdate: 1,
      addMethod: interaction.addMethod,
      unitLoad: '',
      placement: 'carousel-basketpage',
      price: this.products.price(product.salePrice),
      quantity: product.quantity,
      alternative_product: '',
      recommendation_position: position,
      recommendedProductId: key,
      pr_recommender_key: key,
      item_list_name: listName,
      pr_recommended_material_key: product.sku,
    });
    // Written out by hand because `eventEntry` would turn the empty label into null.
    this.sendAdded([added], { category: ecommerce, action: 'add-to-cart', label: '' });
  }

  sendRemoveCartCarousel(
    product: AnalyticsItem,
    location: string,
    addMethod: string | undefined,
    listName: string,
  ): void {
    if (!this.layer.isOn) return;
    // The key comes from the product itself here, not from the stored ones.
    this.sendRemoved(product, {
      item_location: location,
      addMethod,
      pr_recommended_material_key: product.sku,
      pr_recommender_key: product.kavRecommendedProductId,
      item_list_name: listName,
    });
  }

  sendAddAllProductsEventInfo(products: readonly AnalyticsItem[], label: string, listName: string): void {
    if (!this.layer.isOn) return;
    // Besides describing the products, this stores their recommender keys and notes the label as
    // their location, so neither happens while the layer is off.
    const entries = products.map((product) => {
      const key = product.kavRecommendedProductId;
      if (key) recommenderKeys.set(product.sku, key);
      this.locations.addItemLocation(product.sku, label);
      return this.products.describe(product, {
        brand: product.brand,
        item_list_name: listName,
        item_location: 'fast-order',
        pr_recommended_material_key: product.sku,
        pr_recommender_key: key,
        price: this.products.price(product.salePrice),
        quantity: product.quantity,
      });
    });
    this.sendAdded(entries, eventEntry(ecommerce, 'add-to-cart', label));
  }

  /**
   * Does not check whether the layer is on, so a caller has to do that first.
   */
  protected sendAdded(products: AnalyticsProduct[], events: object): void {
    const event = 'eecAddToCart';
    // `set` assigns the top-level key, so this record replaces the `ecommerce` part of the event
    // before it instead of merging with it.
    this.layer.set(event, { ecommerce: { add: { products }, events, event } });
  }

  /**
   * A label left out is omitted from the entry, while an empty one is sent as null.
   */
  protected sendEcommerce(event: string, content: object, action: string, label?: string | null): void {
    if (!this.layer.isOn) return;
    this.layer.set(event, { ecommerce: { ...content, events: eventEntry(ecommerce, action, label), event } });
  }

  private sendRemoved(item: AnalyticsItem, more: Record<string, unknown>): void {
    // `more` is spread last, so a caller's values win over the price and quantity given here.
    const removed = this.products.describe(item, {
      price: this.products.price(item.salePrice),
      quantity: item.quantity,
      ...more,
    });
    // The product is out of the cart, so its key must not be credited to a later addition. Callers
    // that need the key have read it by now.
    recommenderKeys.clear(item.sku);
    this.sendEcommerce('eecRemoveFromCart', { remove: { products: [removed] } }, 'remove-from-cart');
  }
}
