/*
 * Covers the way of an order from the checkout to the server and back, and the check that finds
 * what stands in its way. The first group uses the real effects with a faked backend, so requests
 * have to be answered in the order in which the code sends them: the latest orders, the cart, then
 * the order itself. The second group calls findObstacle directly, with a situation and rules that
 * differ from a harmless default in a few fields.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { Cart, CreateOrderRequest, CreateOrderResponse, LineItem } from '#app/api/carts/types';
import type { Order } from '#app/api/orders/types';
import type { CurrentUser, Outlet } from '#app/api/security/types';
import type { StoreSettings } from '#app/api/settings/types';
import { cartError, cartFetched, selectCart, selectSeenCart } from '#app/cart/index';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { OPCO_CONFIGURATION, opcoConfiguration } from '#app/core/config/opco-configuration';
import { settingsFetched } from '#app/core/settings/actions';
import { PaymentChoice } from '#app/payments/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { settingsWith } from '../../../testing/settings-with';
import { shownAlert } from '../../../testing/shown-alert';
import { read, startStore } from '../../../testing/store-test-bed';
import { OrderRemarks } from '../remarks/order-remarks';
import { findObstacle, Obstacle, OrderSituation } from './obstacles';
import { CheckoutOrder } from './checkout-order';
import { PlacingEffects } from './placing-effects';

/**
 * Several orders go to the same path with an "s" at the end.
 */
const orderPath = '/storefrontapi/kav/cart/order';
const lager = { id: 'l-1', productId: 'lager', quantity: 24, validationErrors: [] } as unknown as LineItem;

describe('placing an order from the checkout', () => {
  let store: Store;
  let http: HttpTestingController;
  let placing: CheckoutOrder;
  const cart = { id: 'cart-1', isValid: true, items: [lager] } as unknown as Cart;
  const cartPath = '/storefrontapi/kav/cart';
  // Each answer releases the next request, so the order can't be expected before the latest orders
  // and the cart have been flushed. The order itself is returned unanswered.
  const expectOrder = () => {
    http.expectOne(({ url }) => url.endsWith('/orders/latest')).flush([]);
    http.expectOne(cartPath).flush(cart);
    return http.expectOne(orderPath);
  };
  // Hands back the body that was sent, so that a test can answer and check the request in one
  // step.
  const answer = (response: Partial<CreateOrderResponse>) => {
    const request = expectOrder();
    request.flush(response);
    return request.request.body as CreateOrderRequest;
  };

  // Settings and cart are in the store before CheckoutOrder is created, and every test starts with
  // one orderable line.
  beforeEach(() => {
    ({ store, http } = startStore(provideEffects(PlacingEffects)));
    store.dispatch(settingsFetched(settingsWith()));
    store.dispatch(cartFetched(cart));
    placing = TestBed.inject(CheckoutOrder);
  });

  it.each([false, true])('asks in Cambodia for the chosen invoice, with several orders: %s', (isSeveral) => {
    // The shared setup has already created its injector with the default country, so the test bed
    // is reset and store, backend and service are replaced by new ones.
    TestBed.resetTestingModule();
    const useValue = { ...opcoConfiguration, currentConfigurationName: 'KH' };
    ({ store, http } = startStore(provideEffects(PlacingEffects), { provide: OPCO_CONFIGURATION, useValue }));
    store.dispatch(settingsFetched(settingsWith()));
    store.dispatch(cartFetched(cart));
    placing = TestBed.inject(CheckoutOrder);
    placing.isSeparateOrder.set(isSeveral);
    // The remark is written before ordering, since the body spreads the remarks into the request
    // for one order as well as for several.
    TestBed.inject(OrderRemarks).write('invoiceType', 'tax');
    placing.createOrder(read(selectSeenCart));
    http.expectOne(({ url }) => url.endsWith('/orders/latest')).flush([]);
    http.expectOne(cartPath).flush(cart);
    const { request } = http.expectOne(isSeveral ? `${orderPath}s` : orderPath);
    expect(request.body).toMatchObject({ invoiceType: 'tax' });
  });

  it('leads on once the cart is empty', async () => {
    // Replaced by a stub, so that no route is needed and the call itself can be checked.
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigate').mockResolvedValue(true);
    placing.createOrder(read(selectSeenCart));
    const order = { number: '5001', items: [] as Order['items'] } as Order;
    answer({ succeeded: true, order });
    // After the order the cart is read once more and then emptied. The page must not change before
    // the emptying is answered, or the next page could still show the ordered lines.
    http.expectOne(cartPath).flush(cart);
    expect(navigate).not.toHaveBeenCalled();
    http.expectOne(`${cartPath}/items`).flush({ ...cart, items: [] });
    // The follow-up runs through promises, and the order counts as under way until its stream has
    // ended.
    await vi.waitFor(() => expect(placing.isUnderWay()).toBe(false));
    expect(navigate).toHaveBeenCalledExactlyOnceWith(['/thank-you', '5001'], undefined);
    expect(read(selectCart).items).toEqual([]);
  });

  // The third case has its reason among the errors and not the codes, as both are searched. In the
  // last two, an unknown code gives way to the server's own text, and without any text to a
  // general message.
  it.each([
    [['PromoExpired'], ['Summer'], ModalId.promotionRefreshAlert, undefined],
    [['CartHasChangedError'], ['Changed'], ModalId.cartHasChangedModal, undefined],
    [[], ['KavQuantityError'], ModalId.cartHasUnavailableProductsModal, undefined],
    [['StockLevelHasBeenChanged'], [], undefined, { key: 'checkout.refused.StockLevelHasBeenChanged' }],
    [['Other'], ['No truck on Friday'], undefined, { text: 'No truck on Friday' }],
    [['Other'], [], undefined, { key: 'checkout.refused.unknown' }],
  ])('says why %s %s refuses it, keeps the cart and can try again', (errorCodes, errors, dialog, message) => {
    placing.createOrder(read(selectSeenCart));
    answer({ succeeded: false, errorCodes, errors });
    expect(TestBed.inject(ModalService).modalState$.value?.id).toBe(dialog);
    // Cases with a dialog expect no message here, because the dialog explains the refusal.
    if (message) expect(shownAlert()).toMatchObject(message);
    expect(read(selectCart).items).toHaveLength(1);
    // A second attempt gets as far as the request only if the first one was properly ended.
    placing.createOrder(read(selectSeenCart));
    expectOrder();
  });

  it('says that the account may not order, and reads its user again', async () => {
    const user = { id: 'u-1', kavPermissions: [] } as Partial<CurrentUser> as CurrentUser;
    placing.createOrder(read(selectSeenCart));
    expectOrder().flush(null, { status: 403, statusText: 'No' });
    // After a failed request the latest orders are read again, and the message comes only once
    // they are answered.
    http.expectOne(({ url }) => url.endsWith('/orders/latest')).flush([]);
    expect(shownAlert()?.key).toBe('checkout.obstacle.not-allowed');
    // This request follows from the forbidden code alone; other refusals leave the user as he is.
    http.expectOne(({ url }) => url.endsWith('/security/user')).flush({ user });
    await vi.waitFor(() => expect(read(selectAuthUser)).toMatchObject(user));
  });

  it('says how the customer has chosen to pay, whatever the cart was paid with before', () => {
    // The cart still names '02', but the code of the selected method goes before it in the
    // request.
    store.dispatch(cartFetched({ ...cart, paymentMethod: '02' }));
    TestBed.inject(PaymentChoice).choose({ code: 'ONLINE' });
    placing.createOrder(read(selectSeenCart));
    expect(answer({ succeeded: false }).paymentMethod).toBe('ONLINE');
  });

  it('carries the warnings that the user has accepted, and no older ones', () => {
    const warn = () => store.dispatch(cartError([{ description: 'Low stock' }]));
    warn();
    placing.createOrder(read(selectSeenCart), true);
    expect(answer({ succeeded: false }).cartValidationMessages).toEqual(['Low stock']);
    // Set again on purpose: the refusal has just replaced the errors in the store, and the empty
    // list below would otherwise prove nothing. Without the flag for accepted warnings, even a
    // present one isn't sent.
    warn();
    placing.createOrder(read(selectSeenCart));
    expect(answer({ succeeded: false }).cartValidationMessages).toEqual([]);
  });

  it('orders after a warning nothing that has come into the cart under it', () => {
    // Taken before the stout arrives, so it stands for what the user saw when the warning was
    // shown.
    const seen = read(selectSeenCart);
    const stout = { ...lager, id: 'l-2', productId: 'p-2' };
    const changed = { ...cart, items: [lager, stout] };
    store.dispatch(cartFetched(changed));
    placing.createOrder(seen, true);
    http.expectOne(({ url }) => url.endsWith('/orders/latest')).flush([]);
    http.expectOne(cartPath).flush(changed);
    // The fetched cart has two lines and the seen one has one, so the order stops after the cart
    // has been read.
    http.expectNone(orderPath);
    expect(shownAlert()?.text).toBe('cart.changed-by-others');
  });
});

describe('findObstacle', () => {
  // The default has no obstacle, so a case names only what it changes, and its result can be
  // traced to that.
  const situation = (changes: Partial<OrderSituation>): OrderSituation => ({
    isOnline: true,
    isValid: true,
    lines: [lager],
    unavailable: [],
    remarks: {},
    settings: {},
    outlet: null,
    isStoreStale: false,
    ...changes,
  });
  const blocked = { isBlocked: true } as Outlet;
  const needsNumber: StoreSettings = { purchaseOrderNumberRequired: true };

  const dearer = { ...lager, validationErrors: [{ errorCode: 'KavPriceError' }] };

  // Several cases settle which obstacle wins. A new price goes before an invalid cart, but not
  // offline, where it can't be accepted and the cart counts as invalid. Where prices are accepted
  // anyway, a new price is no obstacle by itself, yet an invalid cart still is. The cash outlet is
  // just as blocked as the one before it, and passes only for paying cash.
  it.each<[string, Partial<OrderSituation>, Obstacle | null, isGreece?: boolean]>([
    ['nothing', {}, null],
    ['an empty cart', { lines: [] }, 'nothing-to-order'],
    ['a free product alone', { lines: [{ ...lager, isGift: true }] }, 'nothing-to-order'],
    ['an invalid cart', { isValid: false }, 'cart-invalid'],
    ['an invalid cart beside a new price', { isValid: false, lines: [dearer] }, 'cart-invalid', true],
    ['a new price before what it does to the cart', { isValid: false, lines: [dearer] }, 'new-prices'],
    ['a new price that nobody can accept now', { isOnline: false, lines: [dearer] }, 'cart-invalid'],
    ['no new price in Greece', { lines: [dearer] }, null, true],
    ['what has sold out while the page stood open', { unavailable: [lager] }, 'unavailable-lines'],
    ['a blocked outlet', { outlet: blocked, settings: { isOwnedByBrevanto: true } }, 'outlet-blocked'],
    [
      'no credit for who pays cash',
      { outlet: { ...blocked, isCashOutlet: true }, settings: { isOwnedByBrevanto: true } },
      null,
    ],
    ['a missing day', { settings: { preferredDeliveryDateIsRequired: true } }, 'date-missing'],
    ['the rules of the depot that was left', { isStoreStale: true }, 'rules-missing'],
    ['a missing number', { settings: needsNumber }, 'order-number-missing'],
    [
      'no number where the lines have theirs',
      { settings: needsNumber, lines: [{ ...lager, purchaseOrderNumber: 'A' }] },
      null,
    ],
  ])('finds %s', (_, changes, obstacle, isGreece = false) => {
    // Only acceptsPrices varies. The others are set so that they raise no obstacle themselves,
    // while asksForDay stays on because the case of the missing day depends on it.
    const rules = {
      mayOrder: true,
      isPhoneWrong: false,
      checksOrganizationCredit: false,
      acceptsPrices: isGreece,
      asksForDay: true,
      isDayGone: false,
      hasTooManyOrders: false,
    };
    expect(findObstacle(situation(changes), rules)).toBe(obstacle);
  });
});
