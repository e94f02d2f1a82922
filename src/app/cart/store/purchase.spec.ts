/*
 * Follows what a customer writes for an order and checks when it stays and when it is dropped.
 * Most of this is decided as a fetched cart reaches the reducer, which compares outlet, depot and
 * products with the purchase noted beside the remarks. Some tests add RemarksEffects, which bring
 * the remarks back from browser storage after a reload. The last one covers a placed order, where
 * the action itself says whether the remarks go.
 */
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { type Cart, remarkFields } from '#app/api/carts/types';
import type { CurrentUser } from '#app/api/security/types';
import { authUserEdit } from '#app/core/auth-state/actions';
import { read, startStore } from '../../../testing/store-test-bed';
import { cartFetched, cartOrdered } from './actions';
import {
  cartRemarksEdit,
  cartRemarksRestored,
  cartRemarksReturned,
  cartSetDeliveryDate,
} from './checkout-actions';
import { RemarksEffects } from './remarks-effects';
import { selectCartRemarks, selectCartState } from './selectors';

/**
 * Each letter becomes one product, so 'ab' has two lines and '' is an empty cart. The id is the
 * same for all, so it cannot be what tells two purchases apart.
 */
const basket = (products: string, place: Partial<Cart> = {}) =>
  ({
    id: 'cart',
    outletId: 'bar-one',
    storeId: 'north',
    items: [...products].map((productId) => ({ productId, quantity: 24 })),
    ...place,
  }) as Cart;

describe('what was written for an order', () => {
  // Gives the real clock back even where a test with a fake one fails halfway.
  afterEach(() => vi.useRealTimers());

  // Each cart is compared with the one just before, not with the first. From ab to bc the product
  // b remains, and from bc to c the product c, so the remarks stay although ab and c share
  // nothing. Where a cart has once ended them, a later ab does not bring them back.
  it.each([
    ['stays while the cart keeps something of it', [basket('bc'), basket('c')], 'Ring twice'],
    ['is gone with its last product', [basket('c')], ''],
    ['is gone with the cart that a colleague has emptied', [basket(''), basket('ab')], ''],
    ['is gone for another outlet', [basket('ab', { outletId: 'bar-two' })], ''],
    ['is gone for another depot', [basket('ab', { storeId: 'south' }), basket('ab')], ''],
  ])('%s', (_, later, expected) => {
    const { store } = startStore();
    const written = () => read(selectCartRemarks).comment;
    store.dispatch(cartFetched(basket('ab')));
    store.dispatch(cartRemarksEdit({ field: 'comment', value: 'Ring twice' }));
    // Taken before the later carts arrive, as a reload would find them.
    const { purchase, remarks } = read(selectCartState).data;
    for (const cart of later) store.dispatch(cartFetched(cart));
    expect(written()).toBe(expected);

    // The same holds over a reload.
    store.dispatch(cartFetched(basket('')));
    // The purchase has to come back with the remarks. Without it the next cart would count as the
    // first look, and any cart with products would keep them.
    store.dispatch(cartRemarksRestored({ purchase, remarks }));
    for (const cart of later) store.dispatch(cartFetched(cart));
    expect(written()).toBe(expected);
  });

  it('stays when an order joins the cart, whose remarks fill the rest', () => {
    const { store } = startStore();
    store.dispatch(cartFetched(basket('ab')));
    // A value for every remark field, so that one which is not carried over is noticed.
    const ofOrder = Object.fromEntries(remarkFields.map((field) => [field, `${field} of the order`]));
    store.dispatch(cartRemarksReturned(ofOrder));
    expect(read(selectCartRemarks)).toMatchObject(ofOrder);

    store.dispatch(cartRemarksEdit({ field: 'comment', value: 'Ring twice' }));
    // An empty text counts as missing, so the date of the second order fills it. The comment is
    // the customer's own by then and stays.
    store.dispatch(cartSetDeliveryDate(''));
    const later = { comment: 'Ring once', preferredDeliveryDate: '2027-12-30', purchaseOrderNumber: 'PO-77' };
    store.dispatch(cartRemarksReturned(later));
    const { preferredDeliveryDate } = later;
    expect(read(selectCartRemarks)).toMatchObject({
      ...ofOrder,
      comment: 'Ring twice',
      preferredDeliveryDate,
    });
  });

  it('waits while its customer orders for another outlet, and not where the client was closed for long', () => {
    vi.useFakeTimers();
    localStorage.setItem('userId', 'u-1');
    // Stands for a fresh page of the same customer at one outlet. It returns the comment after the
    // cart has come and, if one is given, after it has been written.
    const open = (outletId: string, comment?: string) => {
      TestBed.resetTestingModule();
      const { store } = startStore(provideEffects(RemarksEffects));
      store.dispatch(authUserEdit({ id: 'u-1', contact: { outlet: { id: outletId } } } as CurrentUser));
      store.dispatch(cartFetched(basket('ab', { outletId })));
      if (comment) store.dispatch(cartRemarksEdit({ field: 'comment', value: comment }));
      return read(selectCartRemarks).comment;
    };
    // The minutes pass while the page is open, and only then is it left.
    const leaveAfter = (minutes: number) => {
      vi.advanceTimersByTime(minutes * 60_000);
      window.dispatchEvent(new Event('pagehide'));
    };
    open('bar-one', 'Ring twice');
    leaveAfter(1);
    expect(open('bar-two')).toBe('');
    leaveAfter(30);
    expect(open('bar-two', 'Use the back door')).toBe('Use the back door');
    leaveAfter(30);
    // This comment is 61 minutes old, but the pages were open all that time. Only the 11 minutes
    // after the last leaving, at the end of the test, make both comments expire.
    expect(open('bar-one')).toBe('Ring twice');
    leaveAfter(1);
    expect(open('bar-two')).toBe('Use the back door');
    leaveAfter(1);
    vi.advanceTimersByTime(11 * 60_000);
    expect([open('bar-one'), open('bar-two')]).toEqual(['', '']);
  });

  it.each([
    ['comes back where an older release has kept it', 'bar-one', 'Ring twice'],
    ['stays away from another outlet, also as an older release has kept it', 'bar-two', ''],
  ])('%s', (_, outletId, expected) => {
    const remarks = { comment: 'Ring twice' };
    // This form has an outlet but no products, so the outlet alone decides. It is still valid for
    // a minute.
    const kept = { userId: 'u-1', outletId: 'bar-one', remarks, until: Date.now() + 60_000 };
    localStorage.setItem('userId', 'u-1');
    sessionStorage.setItem('checkout-remarks', JSON.stringify(kept));
    const { store } = startStore(provideEffects(RemarksEffects));
    store.dispatch(authUserEdit({ id: 'u-1', contact: { outlet: { id: outletId } } } as CurrentUser));
    store.dispatch(cartFetched(basket('ab', { outletId })));
    expect(read(selectCartRemarks).comment).toBe(expected);
  });

  it.each([
    [false, ''],
    [true, 'Ring twice'],
  ])('goes with the order, unless that leaves a rest to be ordered: %s', (leavesRest, expected) => {
    const { store } = startStore();
    store.dispatch(cartFetched(basket('ab')));
    store.dispatch(cartRemarksEdit({ field: 'comment', value: 'Ring twice' }));
    const { changesBuffer } = read(selectCartState).data;
    // Both rows leave the same cart, which shares b with the purchase. Only leavesRest can make
    // the difference.
    store.dispatch(cartOrdered({ cart: basket('b'), changesBuffer, leavesRest }));
    store.dispatch(cartFetched(basket('b')));
    expect(read(selectCartRemarks).comment).toBe(expected);
  });
});
