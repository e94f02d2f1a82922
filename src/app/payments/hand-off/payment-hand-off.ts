import { inject, Service } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { KavApiOrdersService } from '#app/api/orders/client';
import type { Order } from '#app/api/orders/types';
import type { PaymentMethod } from '#app/api/settings/types';
import { OrderCreationService, selectCartSelectedPaymentMethod } from '#app/cart/index';
import { AnalyticService, ItemLocationService, noUpdate } from '#app/core/analytics/index';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { StorageKey } from '#app/core/config/storage-key';
import { FeaturesService } from '#app/core/features/features-service';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { isPaidWhileOrdering, lastUsedMethod, PaymentCode } from '../payment-methods';
import { isPaid, PaymentRollbackService } from '../payment-rollback-service';
import type { WayOn } from '../way-on';
import { CardCharge } from './card-charge';
import { choosePaymentRoad } from './road';

const numbersOf = (orders: readonly Order[]): string => orders.map(({ number }) => number).join(',');

/** Leads from a placed order to its payment. Who has placed it goes where the answer says. */
@Service()
export class PaymentHandOff {
  private readonly analyticService = inject(AnalyticService);
  private readonly cardCharge = inject(CardCharge);
  private readonly configuration = inject(ConfigurationService).getCurrentConfiguration();
  private readonly features = inject(FeaturesService);
  private readonly itemLocationService = inject(ItemLocationService);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly modalService = inject(ModalService);
  private readonly orderCreationService = inject(OrderCreationService);
  private readonly rollback = inject(PaymentRollbackService);
  private readonly storeService = inject(StoreService);

  /** For the orders that one press has placed. */
  async start(orders: readonly Order[]): Promise<WayOn> {
    const [order] = orders;
    if (!order) return { page: ['/orders'] };
    const chosen = this.storeService.getSelector(selectCartSelectedPaymentMethod) ?? null;
    return orders.length > 1 ? this.startAll(orders, order, chosen) : this.pay(order, chosen);
  }

  /** For orders that were found again. Their payment may have begun, so only the customer starts it anew. */
  resume(orders: readonly Order[]): WayOn {
    const [order] = orders;
    if (!order) return { page: ['/orders'] };
    if (orders.length > 1) {
      return { page: ['/thank-you', order.number], extras: { fragment: numbersOf(orders) } };
    }
    const isToBePaid = order.paymentHandlingOrderPhase === 'Checkout' && !isPaid(order);
    return { page: [isToBePaid ? '/retry-payment' : '/thank-you', order.number] };
  }

  /** For an order that is there already and whose payment is tried again. Its cart is long gone. */
  async payAgain(order: Order, chosen: PaymentMethod): Promise<WayOn> {
    const current = await firstValueFrom(this.kavApiOrdersService.getOrderNow(order.number)).catch(
      () => null,
    );
    // Another tab has paid it meanwhile.
    if (current && isPaid(current)) return { page: ['/thank-you', order.number] };
    return this.pay(order, chosen, true);
  }

  private startAll(orders: readonly Order[], first: Order, chosen: PaymentMethod | null): WayOn {
    this.recordPurchase(first);
    const { DoderIvizeCheckout, OrderPaymentsProcessing } = this.features;
    // Elsewhere a payment is for one order, so these are paid one by one from the list.
    return DoderIvizeCheckout && OrderPaymentsProcessing && isPaidWhileOrdering(chosen)
      ? { page: ['/payment-process', numbersOf(orders)] }
      : { page: ['/thank-you', first.number], extras: { fragment: numbersOf(orders) } };
  }

  private async pay(order: Order, chosen: PaymentMethod | null, isRetry = false): Promise<WayOn> {
    const { features } = this;
    const isSplit = features.SplitOrdersByPromotionWhenCheckout;
    // The server may have divided the order; then all its parts are known by the number of the first.
    const number = (isSplit && order.originalNumber) || order.number;
    const lastUsed = lastUsedMethod();
    const method = chosen ?? lastUsed;
    const isPilot = Boolean(this.storeService.getSelector(selectAuthUser)?.isPopPilotUser);
    const road = choosePaymentRoad({
      configuration: this.configuration,
      isPilot,
      takesPayments: features.OrderPaymentsProcessing,
      paysAllAtOnce: features.DoderIvizeCheckout,
      chosen,
      lastUsed,
    });
    switch (road) {
      case 'card':
        return this.payByCard(order, number, method?.name, isRetry);
      case 'gateway':
        localStorage.setItem(StorageKey.APMGateWayCode, method?.gatewayName ?? '');
        return { page: ['/apm-redirector', number, 'process-apm'] };
      case 'card-fields':
        return { page: ['/smart-field'], extras: { state: { orderNumber: number } } };
      case 'payment-page':
        return { page: ['/payment-process', number] };
      case 'later': {
        const isCash = isPilot && order.paymentMethod === PaymentCode.Cash;
        const label = this.configuration === 'MZUB' ? (isCash ? 'Pay with Cash' : 'default') : method?.name;
        this.recordPurchase(order, label ?? '');
        return { page: [isSplit ? '/thank-you-page' : '/thank-you', number] };
      }
    }
  }

  private async payByCard(order: Order, number: string, label = '', isRetry = false): Promise<WayOn> {
    const hasPaid = await this.cardCharge.charge(order.id, number);
    this.orderCreationService.paymentFailedErrorFlag.next(!hasPaid);
    if (hasPaid) {
      this.recordPurchase(order, label);
      return { page: ['/thank-you', number] };
    }
    return this.takeBack(number, isRetry);
  }

  /** Where an unpaid order may not be taken back, it can still be paid in another way. */
  private async takeBack(number: string, isRetry: boolean): Promise<WayOn> {
    if (this.storeService.getSelector(selectStoreSettings)?.allowUnfinishedPaymentsProcessing) {
      const order = await firstValueFrom(this.kavApiOrdersService.getOrderNow(number)).catch(() => null);
      const isCartFull = !isRetry && !this.features.SplitOrdersBySuppliersWhenCheckout;
      if (order) return this.rollback.rollBackOrder(order, isCartFull);
    }
    this.modalService.toggleModal(ModalId.paymentFailed, true);
    return { page: ['/retry-payment', number] };
  }

  private recordPurchase(order: Order, label?: string): void {
    this.itemLocationService.addItemListLocation(order.items, noUpdate);
    this.analyticService.sendPurchaseEventInfo(order, label);
    this.itemLocationService.deleteProductUsingOutletId();
  }
}
