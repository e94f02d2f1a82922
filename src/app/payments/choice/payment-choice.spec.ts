/*
 * Exercises PaymentChoice on a store that is fed by actions, and checks which methods it offers,
 * proposes and lets an order go with. The tests go through start, which sets up configuration,
 * features, settings and user before it hands out the service; whatever they dispatch afterwards
 * goes to the same store. Replies to requests, answers of the dialog and translations are supplied
 * where a test depends on them.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ROUTER_NAVIGATION } from '@ngrx/router-store';
import { type Action, Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import type { Cart, LineItem } from '#app/api/carts/types';
import type { CurrentUser } from '#app/api/security/types';
import type { PaymentMethod, StoreSettings } from '#app/api/settings/types';
import { cartFetched, cartSetPaymentMethod } from '#app/cart/index';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { OPCO_CONFIGURATION, opcoConfiguration } from '#app/core/config/opco-configuration';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { warehousesFetched } from '#app/depots/index';
import { ModalService } from '#app/ui/modals/modal-service';
import { depotInForce } from '../../../testing/depot-in-force';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { PaymentChoice } from './payment-choice';

/**
 * cash and byCash are not interchangeable: waitingText lists the products for 'CASH ORDER', not
 * for '02'.
 */
const cash: PaymentMethod = { code: '02' };
const byCash: PaymentMethod = { code: 'CASH ORDER' };
const credit: PaymentMethod = { code: '01' };
/**
 * The order phase makes it count as paid while ordering, which is why testers and restricted
 * channels lose it and keep cash.
 */
const online: PaymentMethod = { code: 'ONLINE', paymentHandlingOrderPhase: 'Checkout' };

describe('PaymentChoice', () => {
  let store: Store;
  // The configuration has to be provided before PaymentChoice is injected, since the country's
  // rules are read while it is built. Both features are on unless a test dispatches others later.
  const start = (
    settings: StoreSettings,
    user: Partial<CurrentUser> = {},
    currentConfigurationName = opcoConfiguration.currentConfigurationName,
  ): PaymentChoice => {
    const useValue = { ...opcoConfiguration, currentConfigurationName };
    ({ store } = startStore({ provide: OPCO_CONFIGURATION, useValue }));
    const features = settingsWith('ShowCreditValidationWhenCheckout', 'RestrictOrderPaymentsbyChannel');
    store.dispatch(settingsFetched(features));
    store.dispatch(settingsStoreFetched([{ id: '', settings }]));
    store.dispatch(authUserLoginSuccess({ user: { id: 'u-1', ...user } as CurrentUser, homePageUrl: '/' }));
    return TestBed.inject(PaymentChoice);
  };
  // Without the switch isOffered would be false, and confirm would let an order pass with no
  // method at all.
  const offers = (...paymentMethods: PaymentMethod[]): StoreSettings => ({
    paymentMethods,
    paymentMethodSelectionEnabled: true,
  });

  // CHEQUE stays in the cart, but findMethod doesn't find it among '02' and 'ONLINE', so chosen is
  // null and confirm refuses. Choosing cash clears the complaint at once, before confirm is asked
  // again.
  it('lets no order go with a method that only another distributor takes', async () => {
    const choice = start(offers(cash, online));
    store.dispatch(cartSetPaymentMethod({ code: 'CHEQUE' }));
    expect(await choice.confirm()).toBe(false);
    expect(choice.isMissing()).toBe(true);
    choice.choose(cash);
    expect(choice.isMissing()).toBe(false);
    expect(await choice.confirm()).toBe(true);
  });

  // isMissing is owned by the router's URL, so going to /home brings back its initial false
  // without any choice.
  it('complains of a missing method on the page of the press alone', async () => {
    const choice = start(offers(cash));
    await choice.confirm();
    const payload = { event: { id: 1 }, routerState: { url: '/home' } };
    store.dispatch({ type: ROUTER_NAVIGATION, payload } as Action);
    expect(choice.isMissing()).toBe(false);
  });

  // Nothing is chosen here either, but the selection isn't switched on, so confirm returns before
  // it looks for a method.
  it('asks nothing where the distributor leaves no choice', async () => {
    expect(await start({ paymentMethods: [cash] }).confirm()).toBe(true);
  });

  // For the tester the remembered method carries an obstacle: findMethod gives null and propose
  // dispatches nothing.
  it('proposes what the customer used the last time, unless he may not pay that way', () => {
    localStorage.setItem('last_used_payment_method', JSON.stringify(online));
    const tester = start(offers(cash, online), { userGroups: ['BETATESTERS'] });
    tester.propose();
    expect(tester.chosen()).toBeNull();
    // The second start needs a fresh test bed. localStorage is no part of it, so the remembered
    // method is still there for the customer.
    TestBed.resetTestingModule();
    const customer = start(offers(cash, online));
    customer.propose();
    expect(customer.chosen()).toEqual(online);
  });

  // Three things must meet before a method is dropped: the country's rule, the feature that start
  // switches on, and the outlet's channel in the distributor's list.
  it('leaves no payment at the checkout to outlets of the channels that pay otherwise', () => {
    const settings = { ...offers(cash, online), restrictOrderPaymentsByChannel: ['HORECA'] };
    const bar = { id: 'o-1', channel: 'HORECA' };
    const choice = start(settings, { outlet: bar, contact: { outlet: { id: bar.id } } }, 'EG');
    expect(choice.options().map(({ method }) => method)).toEqual([cash]);
  });

  it('offers what all depots take that get a part of the order, whichever is in force', async () => {
    const choice = start(offers(cash, online));
    store.dispatch(settingsFetched(settingsWith('SplitOrdersBySuppliersWhenCheckout')));
    store.dispatch(
      warehousesFetched(['north', 'south', 'east'].map((id) => ({ id, storeId: id, name: id }))),
    );
    store.dispatch(depotInForce('north', 'north'));
    const http = TestBed.inject(HttpTestingController);
    // Puts one line per depot into the cart, answers the request for each depot's settings and
    // returns the codes that are left.
    const order = (settings: Record<string, StoreSettings>) => {
      const items = Object.keys(settings).map(
        (storeId) => ({ id: storeId, storeId, isSelected: true }) as LineItem,
      );
      store.dispatch(cartFetched({ id: 'c', items, checkoutCart: { items } } as Cart));
      // Runs the effects, so that the new suppliers reach toObservable and the requests go out.
      // Without it expectOne would find none.
      TestBed.tick();
      // The replies are still awaited, so there are no options yet and not even a method that a
      // depot takes can be chosen.
      choice.choose(online);
      expect(choice.chosen()).toBeNull();
      for (const [id, reply] of Object.entries(settings))
        http.expectOne(`/storefrontapi/kav/store-settings?fulfillmentCenterId=${id}`).flush(reply);
      return choice.options().map(({ method }) => method.code);
    };
    // North is in force but delivers nothing of this order, so its settings have no say.
    expect(order({ south: offers(credit) })).toEqual(['01']);
    // North takes '02' and 'ONLINE', south '02' alone, which leaves '02'.
    expect(order({ north: offers(cash, online), south: offers(cash) })).toEqual(['02']);
    // The array is filled from left to right, so haveNothingInCommon is read after the replies.
    // '02' and '01' share nothing, yet isOffered stays true, and that makes confirm refuse below.
    expect([order({ north: offers(cash), east: offers(credit) }), choice.haveNothingInCommon()]).toEqual([
      [],
      true,
    ]);
    expect(await choice.confirm()).toBe(false);
  });

  it('names the outlet and the packages while an order is placed that is paid in cash', () => {
    const choice = start(offers(byCash));
    TestBed.inject(TranslateService).setTranslation('en', {
      'payments.placing-for-cash': 'For {{ outlet }}',
      'products.quantity.crate': '{{ count }} crates',
      'ui.labelled': '{{ label }}: {{ value }}',
    });
    // A quantity of 48 in packages of 24 gives the 2 crates of the expected text.
    const lager = { productId: 'p-1', name: 'Lager', packageType: 'Crate', packageSize: 24, quantity: 48 };
    // What is not chosen in a cart with several distributors stays there.
    const items = [
      { ...lager, isSelected: true },
      { ...lager, productId: 'p-2' },
    ];
    store.dispatch(cartFetched({ outletName: 'Bar One', items, checkoutCart: {} } as Cart));
    choice.choose(byCash);
    expect(choice.waitingText()).toBe('For Bar One\nLager: 2 crates');
  });

  // findMethod returns the method from the list, not the one it was given, so the code is the
  // offered one.
  it('knows the card by either of its codes', () => {
    const choice = start(offers(cash, { code: 'POP.Card' }));
    choice.choose({ code: 'Zar.Card' });
    expect(choice.chosen()?.code).toBe('POP.Card');
  });

  // The dialog opens because the method is '01' and its feature is on. With null there is no
  // isAgreed to read, and confirm falls back to false.
  it.each([[{ isAgreed: true }], [{ isAgreed: false }], [null]])(
    'lets a check of the credit go ahead only when the customer agrees: %j',
    async (answer) => {
      const choice = start(offers(credit));
      choice.choose(credit);
      vi.spyOn(TestBed.inject(ModalService), 'ask').mockResolvedValue(answer as never);
      expect(await choice.confirm()).toBe(answer?.isAgreed ?? false);
    },
  );
});
