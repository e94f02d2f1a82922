/*
 * Tests CouponUse together with the real cart effects, so that using a coupon leads to HTTP
 * requests which the test answers one by one. Each answer is a whole cart, and the tests then read
 * the voucher dialog from the store or ask which coupon is redeemed.
 */
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import type { Cart, CartCoupon } from '#app/api/carts/types';
import { cartFetched } from '#app/cart/index';
import { CartChangeEffects } from '#app/cart/store/change-effects';
import { ModalId } from '#app/ui/modals/modal-id';
import { selectModalEntry } from '#app/ui/modals/store/index';
import { read, startStore } from '../../../testing/store-test-bed';
import { CouponUse } from './coupon-use';

const good: CartCoupon = { code: 'GOOD', appliedSuccessfully: true };
const bad: CartCoupon = { code: 'BAD', appliedSuccessfully: false };
const cartWith = (...coupons: CartCoupon[]) => ({ id: 'cart-1', items: [], coupons }) as unknown as Cart;

describe('CouponUse', () => {
  function start(...coupons: CartCoupon[]) {
    const { store, http } = startStore(CouponUse, provideEffects(CartChangeEffects));
    store.dispatch(cartFetched(cartWith(...coupons)));
    const use = TestBed.inject(CouponUse);
    TestBed.tick();
    // Takes a method and a code, such as 'PUT GOOD', and a null reply stands for a failure with
    // status 500.
    const answer = async (call: string, reply: Cart | null) => {
      const [method, code] = call.split(' ');
      // The request may not be out yet; expectOne throws until it is, and waitFor tries again.
      const request = await vi.waitFor(() =>
        http.expectOne((one) => one.method === method && one.url.endsWith(`/cart/coupons/${code}`)),
      );
      request.flush(reply, reply ? {} : { status: 500, statusText: 'Broken' });
      // Gives work that is still queued a turn before the effects run.
      await new Promise((done) => setTimeout(done));
      TestBed.tick();
    };
    const dialog = () => {
      // Null while the dialog is closed, otherwise the code it shows and whether it shows an
      // error.
      const entry = read(selectModalEntry(ModalId.voucherModal));
      return entry?.isOpened ? [entry.data.usedVoucherItem.code, Boolean(entry.data.isError)] : null;
    };
    return { answer, dialog, store, use };
  }

  it('marks the coupon that counts, in any letter case', async () => {
    const { answer, dialog, use } = start();
    use.use({ code: 'good' });
    await answer('PUT good', cartWith(good));
    expect([dialog(), use.isRedeemed({ code: 'good' }), use.isRedeemed({ code: '' })]).toEqual([
      ['GOOD', false],
      true,
      false,
    ]);
  });

  it('takes off a refused coupon alone, and sets the earlier one again where the server has dropped it', async () => {
    const { answer, dialog, use } = start(good);
    use.use(bad);
    await answer('PUT BAD', cartWith(bad));
    expect(dialog()).toEqual(['BAD', true]);
    // The answer has no coupon left, not even the earlier one, which is why a PUT for GOOD has to
    // follow.
    await answer('DELETE BAD', cartWith());
    await answer('PUT GOOD', cartWith(good));
    expect(use.isRedeemed(good)).toBe(true);
  });

  it('names the coupon whose place it takes', async () => {
    const { answer, use } = start(good);
    use.use({ code: 'BETTER' });
    await answer('PUT BETTER', cartWith({ code: 'BETTER', appliedSuccessfully: true }));
    expect(read(selectModalEntry(ModalId.voucherModal))?.data).toMatchObject({ replacedCode: 'GOOD' });
    use.use(good);
    // BETTER is still in the cart beside GOOD, so nothing was replaced and the name stays empty.
    await answer('PUT GOOD', cartWith({ code: 'BETTER', appliedSuccessfully: true }, good));
    expect(read(selectModalEntry(ModalId.voucherModal))?.data.replacedCode).toBe('');
  });

  it('says nothing about another coupon after a request that failed', async () => {
    const { answer, dialog, store, use } = start();
    use.use({ code: 'GOOD' });
    await answer('PUT GOOD', null);
    // An applied coupon with another code arrives after the failure; it must not be taken for the
    // answer to GOOD.
    store.dispatch(cartFetched(cartWith({ code: 'OTHER', appliedSuccessfully: true })));
    TestBed.tick();
    expect(dialog()).toBeNull();
  });
});
