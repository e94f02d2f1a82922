/*
 * Works out what the confirmation page shows from the signals of PlacedOrders, the settings, the
 * user and the country rules. One record, confirmation, collects the facts of the arrival, and the
 * sentence, the badge and the list of numbers are all chosen from it, so they rest on the same
 * state. The page is covered until PlacedOrders knows how the orders stand. From there the
 * customer can open an order, go to the list or go on to order for the empties.
 */
import { Component, computed, effect, inject } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { coverPage } from '#app/core/loader/cover-page';
import { selectSettingsData } from '#app/core/settings/selectors';
import { WarehouseService } from '#app/depots/index';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import { getPickup, isAccepted, isOver, OrderStatusBadge } from '#app/order-history/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { trackingData } from '#app/ui/bem';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { SvgPathPipe } from '#app/ui/pipes/asset-paths';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { CancellationNote } from './cancellation-note';
import { type Confirmation, listsNumbers, sentenceFor, showsBadge } from './confirmation';
import { PlacedOrders } from './placed-orders';
import { ThankYouDelivery } from './thank-you-delivery';
import { UnconfirmedOrder } from './unconfirmed-order';

const selectRules = createSelector(
  selectSettingsData,
  selectAuthUser,
  ({ splitOrderByPOSM, rpmDistributorName }, user) => ({
    splitOrderByPOSM,
    rpmDistributorName,
    isPilot: user?.isPopPilotUser,
  }),
);

/** Confirms what has been ordered, tells whether it is paid, and leads on. */
@Component({
  selector: 'app-thank-you-page',
  imports: [
    BackButton,
    BasePage,
    CancellationNote,
    FailedLoad,
    MarkedText,
    OrderStatusBadge,
    PageContent,
    PageSidebar,
    RouterLink,
    SvgPathPipe,
    ThankYouDelivery,
    TranslatePipe,
    UnconfirmedOrder,
  ],
  templateUrl: './thank-you-page.html',
  styleUrl: './thank-you-page.css',
  providers: [PlacedOrders],
})
export class ThankYouPage {
  private readonly country = injectCountryRules();
  private readonly features = inject(FeaturesService);
  private readonly modalService = inject(ModalService);
  private readonly router = inject(Router);
  private readonly screen = inject(ScreenDimensionService);
  private readonly warehouseService = inject(WarehouseService);
  private readonly rules = inject(Store).selectSignal(selectRules);
  /**
   * Provided by this component, so each page has its own orders and standing.
   */
  protected readonly placed = inject(PlacedOrders);

  protected readonly viewTracking = trackingData('link_click', 'View Order Details', 'Thank You Page');
  protected readonly homeTracking = trackingData('link_click', 'Back to Home page', 'Thank you page');

  /**
   * Undefined while no order has arrived, which its readers have to allow for.
   */
  protected readonly order = computed(() => this.placed.orders()[0]);
  /** The trail would take the address at its word, and say that the payment is there. */
  protected readonly pageName = computed(() => {
    // A payment result with the standing unpaid gives the number as the name; once the standing is
    // placed, the name is undefined.
    const { number, paymentResult } = this.placed.address();
    return paymentResult && this.placed.standing() !== 'placed' ? number : undefined;
  });
  protected readonly isPickup = computed(() => {
    const order = this.order();
    return this.features.EnableCustomerPickup && order !== undefined && Boolean(getPickup(order));
  });
  /** Where one press may make several orders, each number opens its order right here. */
  protected readonly opensOrders = computed(
    () =>
      this.placed.address().isDivided ||
      this.features.SplitOrdersBySuppliersWhenCheckout ||
      Boolean(this.rules().splitOrderByPOSM),
  );
  /**
   * One order is enough for some: a single one that is over ends the wording for pickup, and a
   * single accepted one counts for all. lacksPurchaseOrder stays false without an order, so one
   * that did not load is not taken for one that lacks the number.
   */
  private readonly confirmation = computed((): Confirmation => ({
    country: this.country,
    isPilot: Boolean(this.rules().isPilot),
    isSingle: this.placed.isSingle(),
    isDivided: this.placed.address().isDivided,
    opensOrders: this.opensOrders(),
    isPickup: this.isPickup() && !this.placed.orders().some(isOver),
    isAccepted: this.placed.orders().some(isAccepted),
    lacksPurchaseOrder: this.order() !== undefined && !this.order()?.purchaseOrderNumber,
  }));
  protected readonly showsBadge = computed(() => showsBadge(this.confirmation()));
  protected readonly listsNumbers = computed(() => listsNumbers(this.confirmation()));
  protected readonly status = computed(() => {
    const sentence = sentenceFor(this.confirmation());
    const orderNumber = this.placed.address().number;
    const poNumber = this.order()?.purchaseOrderNumber;
    // Still needed beside lacksPurchaseOrder, which is false while no order is there, though
    // poNumber is then undefined too.
    if (!sentence || (sentence === 'order-status-info-qel' && !poNumber)) return null;
    // Where upLg is false the key becomes order-status-pickup-info-sm; the other sentences keep
    // one form.
    const isShort = sentence === 'order-status-pickup-info' && !this.screen.upLg();
    return { text: isShort ? `${sentence}-sm` : sentence, values: { orderNumber, poNumber } };
  });
  protected readonly listTitle = computed(() => {
    // A mass order keeps a title even when its numbers are not listed.
    if (!this.listsNumbers()) return this.placed.isMassOrder() ? 'cart.thank-you-page.multi-title' : null;
    return `cart.thank-you-page.${this.opensOrders() ? 'order-status-info-new' : 'multi-title'}`;
  });
  /** Rows with a link of their own need no other. */
  protected readonly wayToOrders = computed(() => {
    const [number, ...others] = this.placed.numbers();
    if (this.placed.isSingle()) return this.opensOrders() ? ['/orders'] : ['/orders', number];
    if (!this.listsNumbers() || !this.opensOrders()) return null;
    // CO1 and CO2 lead to the whole list, CO1 alone to its own page, unless isDivided says that
    // one press may have made more orders than are known here.
    return others.length || this.placed.address().isDivided ? ['/orders'] : ['/orders', number];
  });
  /**
   * If North Depot has delivered the order and also takes the empties, nothing is offered. An
   * order that names no depot differs from any distributor and does get the offer.
   */
  protected readonly offersEmpties = computed(() => {
    const order = this.order();
    const { rpmDistributorName } = this.rules();
    return (
      this.country.hasDistributorForEmpties &&
      order !== undefined &&
      Boolean(rpmDistributorName) &&
      order.fulfillmentCenterName !== rpmDistributorName
    );
  });

  constructor() {
    // With the standing known at creation there is nothing to wait for, and no cover is laid.
    if (this.placed.standing()) return;
    const uncover = coverPage({ mayGoOn: true });
    // The effect runs again when the standing changes, so uncover may be called more than once and
    // has to bear that. It must be created in the constructor or another injection context.
    effect(() => this.placed.standing() && uncover());
  }

  /** One that did not arrive on this page is looked for in the list. */
  protected open(number: string): void {
    const order = this.placed.orders().find((placed) => placed.number === number);
    if (order) this.modalService.toggleModal(ModalId.order, true, { order });
    else void this.router.navigate(['/orders', number]);
  }

  protected orderEmpties(): void {
    // Set before navigating, so that the mark is there when the next page starts. The target comes
    // from askForOrders, which may answer with another address than the one it is given.
    sessionStorage.setItem(StorageKey.RPMDistributor, 'true');
    // The catalogue itself may go on with whoever has delivered this order.
    void this.router.navigateByUrl(this.warehouseService.askForOrders('/brands'));
  }
}
