import { inject, Service } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
import type { PurchaseOrderValidationResult } from '#app/api/carts/types';
import type { Order } from '#app/api/orders/types';
import { DeliveryWeekExchange } from '#app/ui/week-calendar/delivery-week-exchange';

class Item<Value> {
  private readonly value = new BehaviorSubject<Value | null>(null);
  readonly stream = this.value.asObservable();
  readonly set = (value: Value | null): void => this.value.next(value);
}

/** Hands small values between screens that don't hold each other. New readers get the last value at once. */
@Service()
export class SharedDataService {
  private readonly deliveryWeek = inject(DeliveryWeekExchange);
  private readonly placedOrders = new Item<Pick<Order, 'number' | 'purchaseOrderNumber'>[]>();
  private readonly afterOrdersPlaced = new Item<never[]>();
  private readonly validationMessages = new Item<PurchaseOrderValidationResult[]>();
  private readonly changedOrderNumber = new Item<string>();
  private readonly deletedOrderNumber = new Item<string>();
  private readonly callFrom = new Item<'update' | 'delete'>();
  private readonly update = new Item<boolean>();
  private readonly preferredDate = new Item<string>();
  private readonly page = new Item<'web-click' | 'mobile-click' | '-1'>();
  private readonly mobileNumber = new Item<string>();

  /** The purchase orders of an uploaded cart that have become orders. */
  readonly data$ = this.placedOrders.stream;
  readonly setData = this.placedOrders.set;
  /** An order number was edited, so the results of the last placement are out of date. */
  readonly dataAfterOrderPlace$ = this.afterOrdersPlaced.stream;
  readonly setAfterOrdersPlaceData = this.afterOrdersPlaced.set;
  readonly dataMsg$ = this.validationMessages.stream;
  readonly setDataMsg = this.validationMessages.set;

  /** To which purchase order the line belongs that was changed last, and the one that was removed last. */
  readonly dataPoNumber$ = this.changedOrderNumber.stream;
  readonly setPoNumberData = this.changedOrderNumber.set;
  readonly dataPoNumberFordelete$ = this.deletedOrderNumber.stream;
  readonly setPoNumberForDelete = this.deletedOrderNumber.set;
  readonly dataCalFrom$ = this.callFrom.stream;
  readonly setDataCallFrom = this.callFrom.set;

  readonly dataDate$ = this.deliveryWeek.dataDate$;
  readonly setDataDate = this.deliveryWeek.setDataDate;
  readonly dataDateUpdate$ = this.deliveryWeek.dataDateUpdate$;
  readonly setDataDateUpdate = this.deliveryWeek.setDataDateUpdate;
  readonly dataUpdate$ = this.update.stream;
  readonly setDataUpdate = this.update.set;

  /** The delivery date that an order simulation proposes, and the button that asked for the simulation. */
  readonly dataPreferredDate$ = this.preferredDate.stream;
  readonly setDataPreferredDate = this.preferredDate.set;
  readonly dataPage$ = this.page.stream;
  readonly setDataPage = this.page.set;

  /** Where the one-time code for the sign-in goes. */
  readonly dataMobileNumber$ = this.mobileNumber.stream;
  readonly setMobileNumberData = this.mobileNumber.set;

  /** The next cart has nothing to do with the purchase orders of this one. */
  forgetPurchaseOrders(): void {
    for (const item of [this.placedOrders, this.changedOrderNumber, this.deletedOrderNumber, this.callFrom]) {
      item.set(null);
    }
  }
}
