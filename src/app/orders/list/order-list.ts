/*
 * Shows the orders of a customer in parts of a long list, with the facts, payment texts and
 * buttons that belong to each row. What a row shows depends on four things: country rules,
 * features, permissions and the settings joined in the shown signal. Screen width decides whether
 * downloads, tracking and the distributor count as columns or tools. The component loads nothing:
 * it receives the orders, emits the one to open, and opens only the tracking modal itself.
 */
import { Component, computed, inject, input, output, viewChild } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import type { Order } from '#app/api/orders/types';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { Permissions } from '#app/core/session/permissions';
import { selectWarehouses } from '#app/depots/index';
import {
  getPickup,
  OrderAmount,
  OrderDates,
  OrderStatusBadge,
  type PaymentText,
  PaymentRights,
  PaymentTexts,
} from '#app/order-history/index';
import { OrderPayment } from '#app/payments/index';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { UnansweredOrders } from '#app/order-details/index';
import { keepPlace } from '#app/ui/long-list/list-place';
import { ListPart, LongList, partsOf } from '#app/ui/long-list/long-list';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { opensRow } from '#app/ui/table/row-press';

/**
 * The store settings are spread first, so that appSettings and warehouses win over a field of the
 * same name. If the store settings are undefined, the spread adds nothing.
 */
const selectShown = createSelector(
  selectSettingsData,
  selectStoreSettings,
  selectWarehouses,
  (appSettings, settings, warehouses) => ({
    ...settings,
    appSettings,
    warehouses,
  }),
);

/** The orders of a customer, one below the other. A touch anywhere on a row opens the order. */
@Component({
  selector: 'kav-order-list',
  imports: [ButtonComponent, Icon, ListPart, LongList, OrderStatusBadge, TranslatePipe],
  templateUrl: './order-list.html',
  styleUrl: './order-list.css',
})
export class OrderList {
  private readonly rules = injectCountryRules();
  private readonly features = inject(FeaturesService);
  private readonly permissions = inject(Permissions);
  /**
   * Worked out once, when the component is created. ConfigurationService is injected only if the
   * feature is on, which is allowed here because field initializers run in the injection context.
   */
  private readonly listsInvoices =
    this.features.DoderIvizeCheckout &&
    inject(ConfigurationService).getPreviousOrdersColumn().desktop.includes('invoiceStatus');
  private readonly isWide = inject(ScreenDimensionService).upLg;
  private readonly modalService = inject(ModalService);
  protected readonly orderAmount = inject(OrderAmount);
  private readonly paymentRights = inject(PaymentRights);
  private readonly paymentTexts = inject(PaymentTexts);
  private readonly translateService = inject(TranslateService);
  protected readonly dates = inject(OrderDates);
  protected readonly orderPayment = inject(OrderPayment);
  protected readonly unanswered = inject(UnansweredOrders);
  protected readonly shown = inject(Store).selectSignal(selectShown);

  readonly orders = input.required<readonly Order[]>();
  readonly isNarrowed = input(false);
  readonly openModal = output<{ order: Order; showsDocuments?: boolean }>();

  protected readonly parts = computed(() => partsOf(this.orders()));
  private readonly list = viewChild(LongList);
  /** Phones find both in the order itself. */
  protected readonly hasDownloads = computed(
    () =>
      this.isWide() &&
      Boolean(this.shown().appSettings.allowToDownloadInvoicesDocument) &&
      this.permissions.maySeePrices(),
  );
  protected readonly hasTracking = computed(
    () => this.isWide() && Boolean(this.shown().appSettings.enableTrackAndTraceOrderView),
  );
  /**
   * Each tool counts as 0 or 1, so the result is 0, 1 or 2. Narrow screens give 0, since both
   * conditions need a wide one.
   */
  protected readonly toolCount = computed(() => Number(this.hasDownloads()) + Number(this.hasTracking()));

  constructor() {
    // Receives the signals themselves and not their values, because the inputs and the list are
    // not there yet in the constructor.
    keepPlace(this.orders, this.list, this.isNarrowed);
  }

  /** The other buttons of a row do what they say. */
  protected isMeant(press: MouseEvent): boolean {
    // A press inside .pay or .tool must not open the order as well. closest also looks at the
    // ancestors, so an icon within such a button counts as the button.
    return opensRow(press) && !(press.target as Element).closest('.pay, .tool');
  }

  /** What some countries and distributors want to see beside the date. */
  protected factsOf(order: Order): string[] {
    // Reads the texts that are loaded at the time of the call, as instant does not wait for a
    // translation.
    const text = (key: string, values?: object) =>
      this.translateService.instant(`shared.order-list.${key}`, values) as string;
    // A fact that does not apply is left as a falsy value and filtered out at the end. An order
    // with an outerId of 815, in a country that shows that number, starts with the column title
    // followed by 815. If no condition holds, the list is empty.
    return [
      this.rules.showsNumberOfBackOffice &&
        order.outerId &&
        `${text('table.sap-number-column')} ${order.outerId}`,
      this.shown().appSettings.showOrderCreatorName &&
        order.customerFullName &&
        text('ordered-by', { name: order.customerFullName }),
      this.features.EnableCustomerPickup && getPickup(order) && text('pickup-title'),
      // Wide screens have a column for it.
      !this.isWide() && this.shown().appSettings.showOrderTypeInMyOrdersPage && this.distributorOf(order),
    ].filter((fact): fact is string => Boolean(fact));
  }

  /** An order that came another way is known by the store that took it. */
  protected distributorOf({ isOfflineOrder, fulfillmentCenterName, storeId }: Order): string | undefined {
    // The store is looked up only for an offline order and with the setting on. Otherwise the name
    // of the fulfillment center is used, for offline orders too. A storeId that no warehouse has
    // gives undefined, which factsOf drops.
    const { appSettings, warehouses } = this.shown();
    return isOfflineOrder && appSettings.showOrderTypeInMyOrdersPage
      ? warehouses.find((depot) => depot.storeId === storeId)?.storeName
      : fulfillmentCenterName;
  }

  protected canPay(order: Order): boolean {
    // Both must hold: the user may order at all, and payment is offered for this order.
    return this.permissions.mayOrder() && this.paymentRights.isOffered(order);
  }

  protected paymentTextsOf(order: Order): PaymentText[] {
    // The flag to hide the amount lies in the store settings, the one to hide the paid label in
    // the app settings, so they are read from different levels of shown.
    const { appSettings, hideTotalAmountFromOrdersList: hidesAmount } = this.shown();
    return this.paymentTexts.of(order, { hidesAmount, hidesPaid: appSettings.orderHiddenLabelPaid });
  }

  /** Where invoices are paid through an outside system, it also says whether they are. */
  protected invoiceTextOf({ invoiceStatus = '' }: Order): string | null {
    // Null means that there is no invoice status to show, unlike 'open', which is a status of its
    // own.
    if (!this.listsInvoices) return null;
    // Case does not matter: 'Paid' ends in payment-status.paid. Any status other than cancelled or
    // paid, and also a missing one, ends in payment-status.open, so that only keys from these
    // three are asked for.
    const status = invoiceStatus.toLowerCase();
    return `shared.order-list.payment-status.${['cancelled', 'paid'].includes(status) ? status : 'open'}`;
  }

  protected track(order: Order): void {
    this.modalService.toggleModal(ModalId.trackAndTraceModal, true, { order });
  }
}
