/*
 * Prepares the latest order for display on the home page. Everything derives from the first entry
 * of the latest orders in the store, together with the store settings, the widget set and the
 * country rules. Nothing is fetched here, so each value must also hold while there is no order.
 * The item lists build on one another: goods without returned empties, then lines without gifts,
 * then the few that get a picture.
 */
import { Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { HomePageWidgetType } from '#app/api/cms/types';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { countPackages } from '#app/core/quantity/lines-in-packages';
import { selectOnline, selectStoreSettings } from '#app/core/settings/selectors';
import { selectWidgetSet } from '#app/marketing/index';
import { OrderDetailsService } from '#app/order-details/index';
import {
  getPickup,
  OrderAmount,
  OrderDates,
  OrderStatusBadge,
  selectLatestOrder,
  selectLatestOrdersFetchStatus,
} from '#app/order-history/index';
import { ProductImage } from '#app/products/index';
import { trackingData } from '#app/ui/bem';
import { ButtonComponent } from '#app/ui/button/button';
import { OrderLink } from './order-link';

/**
 * Upper limit for product pictures; lines beyond it are only counted.
 */
const shownPictures = 4;

/** The latest order, to look at or to order again. */
@Component({
  selector: 'kav-last-order',
  imports: [ButtonComponent, OrderLink, OrderStatusBadge, ProductImage, TranslatePipe],
  templateUrl: './last-order.html',
  styleUrl: './last-order.css',
})
export class LastOrder {
  private readonly store = inject(Store);
  private readonly latestOrder = this.store.selectSignal(selectLatestOrder);
  private readonly widgetSet = this.store.selectSignal(selectWidgetSet);
  /**
   * Read once at creation, unlike the signals around it.
   */
  private readonly hasPurchaseNumbers = injectCountryRules().hasPurchaseNumbers;

  private readonly orderAmount = inject(OrderAmount);
  protected readonly orderDates = inject(OrderDates);
  protected readonly orderDetailsService = inject(OrderDetailsService);
  /**
   * Tells "no orders" apart from "not answered yet", which an empty list alone cannot.
   */
  protected readonly isFetched = this.store.selectSignal(selectLatestOrdersFetchStatus);
  protected readonly isOnline = this.store.selectSignal(selectOnline);
  protected readonly settings = this.store.selectSignal(selectStoreSettings);
  /**
   * Undefined as long as the list is empty, which is why the values below use optional access or a
   * fallback.
   */
  protected readonly order = computed(() => this.latestOrder()[0]);
  /**
   * Falsy where the country has no purchase numbers, and also where the order's own number is
   * missing or empty.
   */
  protected readonly purchaseNumber = computed(
    () => this.hasPurchaseNumbers && this.order()?.purchaseOrderNumber,
  );
  /** The brewer may have named this part of the page. */
  protected readonly title = computed(
    () =>
      this.widgetSet()?.widgets.find(({ type }) => type === HomePageWidgetType.InsightAndLatestOrder)
        ?.latestOrderTitle,
  );
  /** Who looks here in the morning wants to know when the truck comes. */
  protected readonly comingOn = computed(() => {
    const order = this.order();
    return order ? this.orderDates.comingOn(order) : null;
  });
  protected readonly isPickUp = computed(() => {
    const order = this.order();
    // Boolean turns both a missing order and a missing pickup into false.
    return Boolean(order && getPickup(order));
  });
  /**
   * Returned empties are no goods the customer receives, so they count neither as lines nor as
   * packages.
   */
  private readonly goods = computed(() =>
    (this.order()?.items ?? []).filter(({ isReturnableEmpty }) => !isReturnableEmpty),
  );
  /**
   * Gifts get no picture and are not counted in "more", but they stay in the goods and so in the
   * packages.
   */
  private readonly lines = computed(() => this.goods().filter(({ isGift }) => !isGift));
  protected readonly pictures = computed(() => this.lines().slice(0, shownPictures));
  /**
   * With six ordinary lines, one gift and two returned empties there are seven goods and six
   * lines: four are pictured and this gives 2, while the packages are counted over all seven
   * goods. With four lines or fewer it is 0.
   */
  protected readonly more = computed(() => this.lines().length - this.pictures().length);
  protected readonly packages = computed(() => countPackages(this.goods()));
  /** Orders hold its code; one that the store does not name stays unsaid. */
  protected readonly paymentMethod = computed(
    () => this.settings()?.paymentMethods?.find(({ code }) => code === this.order()?.paymentMethod)?.name,
  );
  /** In points where it was paid with them. */
  protected readonly total = computed(() => {
    const order = this.order();
    // Two rules can hide the amount: the order's own visibility and a store setting. Either one is
    // enough to give null, as is a missing order.
    const isShown =
      order && this.orderAmount.isVisible(order) && !this.settings()?.hideTotalAmountFromOrdersList;
    return isShown ? this.orderAmount.write(order) : null;
  });
  protected readonly tracking = trackingData('link_click', 'Latest Order', 'Home');
}
