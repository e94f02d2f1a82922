import { computed, inject, Injectable, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { cartValidateShipmentMethod, selectSeenCart, SmsOrder } from '#app/cart/index';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { selectOnline } from '#app/core/settings/selectors';
import { ConnectionService, ModeChange, SmsQuestion } from '#app/offline/index';
import { PaymentChoice, PaymentHandOff } from '#app/payments/index';
import { timeToRead } from '#app/ui/reading-time';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { CheckoutReports } from './checkout-reports';
import { CheckoutState } from './checkout-state';
import { CheckoutOrder } from '../placing/checkout-order';
import { OrderSimulation } from '../placing/order-simulation';

/** Phones and wide windows take the same road to an order, but for these. */
const differences = {
  phone: {
    /** Where the back office simulates the order, phones ask for no payment. */
    paysSimulatedOrders: false,
    /** A refused order can be sent again without another simulation. */
    keepsSimulation: true,
    /** Reports count the press as the second step of the checkout. */
    reportsPress: false,
  },
  wide: { paysSimulatedOrders: true, keepsSimulation: false, reportsPress: true },
};

/** What happens between the press on the button and the order, as country and distributor want it. */
@Injectable()
export class OrderRoad {
  private readonly checkoutOrder = inject(CheckoutOrder);
  private readonly hasNetwork = inject(ConnectionService).hasNetwork;
  private readonly modeChange = inject(ModeChange);
  private readonly modalService = inject(ModalService);
  private readonly paymentHandOff = inject(PaymentHandOff);
  private readonly smsOrder = inject(SmsOrder);
  private readonly smsQuestion = inject(SmsQuestion);
  private readonly paymentChoice = inject(PaymentChoice);
  private readonly reports = inject(CheckoutReports);
  private readonly simulation = inject(OrderSimulation);
  private readonly state = inject(CheckoutState);
  private readonly store = inject(Store);
  private readonly isOnline = this.store.selectSignal(selectOnline);
  private readonly isWide = inject(ScreenDimensionService).upLg;
  private readonly country = injectCountryRules();
  private readonly maySimulate = this.country.simulatesTaxes || this.country.maySimulatePrices;
  private readonly rules = computed(() => differences[this.isWide() ? 'wide' : 'phone']);
  private readonly seen = this.store.selectSignal(selectSeenCart);
  /** From the first question to the order, or until what has kept it back could be read. */
  private readonly isGoingOn = signal(false);

  readonly asksForPayment = computed(
    () => this.paymentChoice.isOffered() && (!this.maySimulate || this.rules().paysSimulatedOrders),
  );
  /** No press counts now. */
  readonly isBusy = computed(() => this.isGoingOn() || this.checkoutOrder.isUnderWay());

  async goOn(): Promise<void> {
    if (this.isBusy()) return;
    if (this.isOnline() && !this.hasNetwork()) return this.modeChange.offerToLeave();
    if (!this.state.showsDelivery()) {
      this.store.dispatch(cartValidateShipmentMethod(true));
      document.querySelector('kav-shipment-choice')?.scrollIntoView({ behavior: 'smooth', block: 'center' });
      return;
    }
    if (this.smsOrder.unanswered()) return this.smsQuestion.ask();
    this.isGoingOn.set(true);
    await (this.isOnline() ? this.order() : this.offerOfflineOrder()).finally(() =>
      this.isGoingOn.set(false),
    );
  }

  private async order(): Promise<void> {
    // Colleagues may change the cart behind the questions that follow.
    const seen = this.seen();
    if (this.rules().reportsPress) this.reports.report(2);
    if (!(await this.isPaymentSettled())) return;
    // A press that goes on must not order at a price that has only just come.
    if (this.simulation.isDue() && !(await this.simulation.start())) return timeToRead();
    this.checkoutOrder.createOrder(seen);
    if (!this.rules().keepsSimulation) this.simulation.reset();
  }

  private async offerOfflineOrder(): Promise<void> {
    if (this.state.isMassOrder())
      return this.modalService.toggleModal(ModalId.unavailableInOffline, true, { itemUrl: '' });
    if (this.checkoutOrder.obstacle() || !(await this.isPaymentSettled())) return;
    const request = this.paymentHandOff.needsNetwork() ? null : this.checkoutOrder.offlineRequest();
    this.modalService.toggleModal(ModalId.offlineNotification, true, { request });
  }

  private async isPaymentSettled(): Promise<boolean> {
    return !this.asksForPayment() || this.paymentChoice.confirm();
  }
}
