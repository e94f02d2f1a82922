/*
 * Shows an order that is still to be paid, with its delivery facts, and pays it by the method that
 * the customer confirms. `open` runs once at construction and fills `order` for a payable order
 * and a user with `isPopPilotUser`; others are sent to another page. `lines` and `delivery` follow
 * from that signal and are empty until then. `pay` confirms the method, settles the amount, makes
 * sure that the order has not changed and then hands over, while `isWaiting` keeps a second press
 * out.
 */
import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import type { Order, Shipment } from '#app/api/orders/types';
import { CartTotals } from '#app/cart-pages/index';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { FeaturesService } from '#app/core/features/features-service';
import { writeAddress } from '#app/core/language/names-and-places';
import { selectCurrencyFormat, selectStoreSettings } from '#app/core/settings/selectors';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import { getPickup, OrderDates, OrderService, outletOf, PaymentRights } from '#app/order-history/index';
import { AlertService } from '#app/core/messages/alert-service';
import { Permissions } from '#app/core/session/permissions';
import { BackButton } from '#app/ui/back-button/back-button';
import { ButtonComponent } from '#app/ui/button/button';
import { type Fact, FactList, type PossibleFact } from '#app/ui/fact-list/fact-list';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { timeToRead } from '#app/ui/reading-time';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { PaymentChoice } from '../choice/payment-choice';
import { PaymentStep } from '../choice/payment-step';
import { PaymentHandOff } from '../hand-off/payment-hand-off';
import { PayableAmount } from '../payable-amount';
import { PaymentRollbackService } from '../payment-rollback-service';

/** Pays an order whose payment has failed, in the same way or in another. */
@Component({
  selector: 'kav-theme-nx-retry-payments',
  imports: [
    BackButton,
    BasePage,
    ButtonComponent,
    CartTotals,
    CurrencyFormatPipe,
    FactList,
    PageContent,
    PageSidebar,
    PaymentStep,
    TranslatePipe,
  ],
  templateUrl: './retry-payment.html',
  styleUrl: './retry-payment.css',
})
export class RetryPayment {
  private readonly alertService = inject(AlertService);
  private readonly choice = inject(PaymentChoice);
  private readonly destroyRef = inject(DestroyRef);
  private readonly handOff = inject(PaymentHandOff);
  private readonly features = inject(FeaturesService);
  private readonly modalService = inject(ModalService);
  private readonly orderDates = inject(OrderDates);
  private readonly orderService = inject(OrderService);
  protected readonly payable = inject(PayableAmount);
  private readonly paymentRights = inject(PaymentRights);
  private readonly rollback = inject(PaymentRollbackService);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly settings = this.store.selectSignal(selectStoreSettings);
  private readonly user = this.store.selectSignal(selectAuthUser);

  protected readonly isWide = inject(ScreenDimensionService).upLg;
  protected readonly maySeePrices = inject(Permissions).maySeePrices;
  protected readonly format = this.store.selectSignal(selectCurrencyFormat);
  protected readonly order = signal<Order | null>(null);
  protected readonly lines = computed(() => this.order()?.items ?? []);
  protected readonly isWaiting = signal(false);
  /** As far as the distributor wants it told on the checkout. */
  protected readonly delivery = computed((): PossibleFact[] => {
    const order = this.order();
    if (!order) return [];
    const { EstimatedDeliveryDate, StoreIsRequiredForOutlet } = this.features;
    const day = this.orderDates.comingOn(order);
    // A fact that does not apply stays in the list as a falsy value, which `PossibleFact` allows
    // for. The place comes first and has no condition here; `placeOf` itself decides how much of
    // it is told.
    return [
      this.placeOf(order),
      !StoreIsRequiredForOutlet && {
        icon: 'supplier',
        title: 'shared.delivery.warehouse-name',
        lines: [order.fulfillmentCenterName],
      },
      EstimatedDeliveryDate &&
        !this.orderDates.hidesExpectedDay() &&
        day && {
          icon: 'calendar',
          title: this.pickupOf(order)
            ? 'shared.modals.order.date-of-pickup'
            : 'shared.delivery.estimated-date-title',
          lines: [day],
        },
    ];
  });

  constructor() {
    // `inject` works only while the constructor runs, so the route is read here and `open`, which
    // goes on after an await, gets just the number.
    void this.open(inject(ActivatedRoute).snapshot.paramMap.get('orderNumber') ?? '');
  }

  protected async pay(order: Order): Promise<void> {
    if (this.isWaiting()) return;
    // Set before the first await, so that a second press finds it true while the first is still
    // asking or sending.
    this.isWaiting.set(true);
    try {
      // A confirmation that fails and a choice that is missing both end as a falsy `method`, and
      // nothing is paid.
      const method = (await this.choice.confirm(true)) && this.choice.chosen();
      if (!method) return;
      // Where a part is paid and nobody knows how much, only the customer can say what is left.
      const part = this.payable.covers(order, null)
        ? undefined
        : await this.modalService.ask(ModalId.addAmount, { order });
      // Null can come only from the dialog and stops the payment. `undefined` means that nobody
      // had to be asked, and goes on as no chosen part.
      if (part === null) return;
      // The customer agreed to the order as it was shown. If it has changed, the new one takes its
      // place on the page and has to be paid with another press.
      const changed = await this.payable.changed(order, part?.amount);
      if (changed) {
        this.order.set(changed);
        this.alertService.say('error', 'order-history.changed-since-read');
        // `finally` frees the button only after this wait, so that a quick second press does not
        // pay the new order before the message can be read.
        await timeToRead();
        return;
      }
      const way = await this.handOff.payAgain(order, method, part?.amount);
      // The hand-off may take a while, and whoever has left the page by then must not be pulled
      // away from the next one.
      if (way && !this.destroyRef.destroyed) await this.router.navigate(way.page, way.extras);
    } finally {
      // Runs after each early return and after an error too, or the button would stay blocked. The
      // error itself is not caught here.
      this.isWaiting.set(false);
    }
  }

  /**
   * False where the feature is off, so that a pick-up in the order is then treated as a delivery.
   * Callers test just for a truthy value.
   */
  private pickupOf(order: Order): Shipment | false | undefined {
    return this.features.EnableCustomerPickup && getPickup(order);
  }

  private placeOf(order: Order): Fact {
    const pickup = this.pickupOf(order);
    // A pick-up returns before `hideAddressOnCheckoutPage` is looked at: the customer has to know
    // where to go. The depot's `firstName` is the first line, such as 'North Depot'.
    if (pickup) {
      const { deliveryAddress: depot } = pickup;
      const title = 'cart.thank-you-page.pickup-location';
      return { icon: 'pickup_address', title, lines: [depot?.firstName, writeAddress(depot)] };
    }
    // The first address of the outlet counts. Without an outlet or addresses the empty list leaves
    // `address` undefined.
    const [address] = outletOf(order, this.user())?.addresses ?? [];
    // Hides the address alone; the outlet's name is still told.
    const isHidden = this.settings()?.hideAddressOnCheckoutPage;
    return {
      icon: 'location',
      title: 'shared.delivery.address-title',
      lines: [order.outletName, isHidden ? '' : writeAddress(address)],
    };
  }

  private async open(orderNumber: string): Promise<void> {
    // A failed read becomes null and takes the last branch below, like an order that this user may
    // not pay here.
    const order = await firstValueFrom(this.orderService.getOrderNow(orderNumber)).catch(() => null);
    // Asked before the user is looked at, so an order that cannot be paid leads everybody the same
    // way. The address is replaced in both branches that leave, or the way back would open this
    // page and be led off again.
    if (order && !this.paymentRights.of(order).canPay) {
      await this.router.navigate(this.rollback.wayWithoutPayment(order).page, { replaceUrl: true });
    } else if (order && this.user()?.isPopPilotUser) {
      this.order.set(order);
    } else {
      // There the user reads how the order stands, or that it is gone, and others pay from there.
      await this.router.navigate(['/orders', orderNumber], { replaceUrl: true });
    }
  }
}
