import { inject, Service } from '@angular/core';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { UserType } from '#app/api/security/types';
import { selectUserType } from '#app/core/auth-state/selectors';
import { toLocalIsoString } from '#app/core/dates/month-range-helpers';
import { FeaturesService } from '#app/core/features/features-service';
import { selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';
import { isDateSet, OrderDates } from '#app/order-history/index';
import type { Fact, PossibleFact } from '#app/ui/fact-list/fact-list';
import type { PortalOrder } from './portal-order';

const text = 'distributor.distributor-order-modal.';

/** Where an order goes, and when. */
@Service()
export class PortalFacts {
  private readonly dates = inject(OrderDates);
  private readonly features = inject(FeaturesService);
  private readonly storeService = inject(StoreService);

  /** A new order goes out on the agreed day. */
  of(order: Order, opened: PortalOrder, agreed: Date | null): PossibleFact[] {
    const settings = this.storeService.getSelector(selectStoreSettings);
    // Cancelled orders look like new ones, wherever they are listed.
    const isAsNew = opened.useNewOrders || order.status === OrderStatus.Cancelled;
    return [
      {
        icon: 'customer-portal',
        title: 'distributor.order-dialog.outlet',
        lines: [order.outletName, order.outletAddress],
        phone: order.customerPhone,
      },
      this.day('date-received', this.dates.placedOn(order.createdDate)),
      ...(opened.isOpcoDistributorMode ? [] : this.delivery(order, isAsNew, agreed)),
      !isAsNew && this.actualDelivery(order),
      settings?.allowFilteringOrdersByFulfillmentCentersOnDistributorPortal && {
        icon: 'supplier',
        title: `${text}fulfillment-center-name`,
        lines: [order.fulfillmentCenterName],
      },
      !isAsNew &&
        order.hasInvoice && {
          icon: 'orders',
          title: `${text}invoice-number`,
          lines: [order.invoiceNumber],
        },
    ];
  }

  private delivery(order: Order, isAsNew: boolean, agreed: Date | null): PossibleFact[] {
    const { deliveryDate, estimatedDeliveryDate, preferredDeliveryDate } = order;
    const { EstimatedDeliveryDate, SelectDeliveryDate, ShowAndCalculateExpectedDeliveryTime } = this.features;
    const isPlanned = !isDateSet(deliveryDate) && isAsNew && !ShowAndCalculateExpectedDeliveryTime;
    const isNew = order.status === OrderStatus.NewOrder;
    const value = isNew && agreed ? toLocalIsoString(agreed) : deliveryDate?.value;
    return [
      this.showsDelivery(order) && this.day('delivery-date', this.dates.deliveredOn(value)),
      isPlanned &&
        EstimatedDeliveryDate &&
        isDateSet(estimatedDeliveryDate) &&
        this.day('estimated-delivery-date', this.dates.deliveredOn(estimatedDeliveryDate.value)),
      isPlanned &&
        SelectDeliveryDate &&
        isDateSet(preferredDeliveryDate) &&
        this.day('preferred-delivery-date', this.dates.deliveredOn(preferredDeliveryDate.value)),
    ];
  }

  private showsDelivery({ deliveryDate, status }: Order): boolean {
    const {
      distributorPortalOrderStatusesForDisplayingDeliveryDate: statuses = [],
      distributorPortalSelectDeliveryDate: asksForDay,
    } = this.storeService.getSelector(selectStoreSettings) ?? {};
    const isNew = status === OrderStatus.NewOrder;
    const isDistributor = this.storeService.getSelector(selectUserType) === UserType.Distributor;
    const leavesItToOthers =
      isDistributor && asksForDay && !this.features.ManageOrdersOnDistributorPortalByDistributor;
    const waitsForDelivery = statuses.includes(OrderStatus.Delivered) && status !== OrderStatus.Delivered;
    return (
      status !== OrderStatus.Cancelled &&
      (isNew ? !asksForDay : isDateSet(deliveryDate)) &&
      !leavesItToOthers &&
      !waitsForDelivery
    );
  }

  private actualDelivery({ deliveredDate, status }: Order): PossibleFact {
    const isShown = this.storeService.getSelector(selectSettingsData).showDeliveriedDateInOrderDetail;
    return (
      isShown &&
      status === OrderStatus.Delivered &&
      isDateSet(deliveredDate) &&
      this.day('actual-delivery-date', this.dates.placedOn(deliveredDate.value))
    );
  }

  private day(title: string, date: string): Fact {
    return { icon: 'calendar', title: text + title, lines: [date] };
  }
}
