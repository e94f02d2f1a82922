/*
 * Drives TemplateOrdering against a store and a server played by hand, and checks which cart
 * requests it makes, when it asks the user and when it leads to the checkout. The helper start
 * selects a template and hands out the parts a test needs; answer then plays the server for one
 * reading of the cart at a time. Ordering into an empty cart reads it twice, once in order and
 * once before the lines are posted, so the tests call answer twice and change its content in
 * between to stand for a colleague.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { vi } from 'vitest';
import type { Cart, LineItem } from '#app/api/carts/types';
import type { OrderTemplate } from '#app/api/order-templates/types';
import { cartFetched } from '#app/cart/index';
import { ItemLocationService } from '#app/core/analytics/index';
import { LoaderService } from '#app/core/loader/loader-service';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { selectModalEntry } from '#app/ui/modals/store/index';
import { read, startStore } from '../../../testing/store-test-bed';
import { ordersTemplateSelect } from './actions';
import { TemplateOrdering } from './template-ordering';

const cartOf = (...items: Partial<LineItem>[]) => ({ id: 'c', items }) as Cart;
const beer = { productId: 'beer', sku: 'beer', quantity: 24, isInStock: true } as LineItem;
/**
 * PUT puts lines in place of the cart and POST adds them to it, so the method alone shows whether
 * something could be lost.
 */
const put = { method: 'PUT', url: '/storefrontapi/kav/cart/items' };
const post = { method: 'POST', url: `${put.url}?isConsignment=false` };

function start(...lines: LineItem[]) {
  const { http, store } = startStore(provideEffects());
  store.dispatch(ordersTemplateSelect({ id: 't', items: lines } as OrderTemplate));
  // The stub keeps the router where it is and records where it would have gone.
  const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
  const isAsking = () => read(selectModalEntry(ModalId.orderTemplates))?.isOpened;
  /** What the cart holds by now. */
  const answer = async (...items: Partial<LineItem>[]) => {
    // Fails unless exactly one reading is open, so a needless second one is noticed as well.
    http.expectOne({ method: 'GET' }).flush(cartOf(...items));
    // A turn of the event loop lets the steps that follow the answer run, such as the next
    // request.
    await new Promise((done) => setTimeout(done));
  };
  return { http, store, navigate, answer, isAsking, ordering: TestBed.inject(TemplateOrdering) };
}

describe('ordering from a template', () => {
  it('fills an empty cart once, however often it is pressed, and leads to the checkout', async () => {
    const { answer, http, store, navigate, ordering } = start(beer);
    store.dispatch(cartFetched(cartOf()));
    ordering.order();
    // Returns at once, because the first run is still under way; otherwise two readings would be
    // open and answer would fail.
    ordering.order();
    await answer();
    // A colleague begins to fill it in the same moment.
    const ale = { productId: 'ale', sku: 'ale', quantity: 1 };
    await answer(ale);
    const request = http.expectOne(post);
    // Only the 24 beers of the template are sent. The ale needs no mention, since a POST leaves it
    // in the cart.
    expect(request.request.body).toMatchObject([{ productId: 'beer', quantity: 24 }]);
    request.flush(cartOf(ale, beer));
    expect(navigate).toHaveBeenCalledWith('/checkout');
    expect(TestBed.inject(ItemLocationService).itemLocation$.value).toEqual([
      { itemId: 'beer', location: 'order templates add to cart' },
    ]);
  });

  it('orders the same once where a colleague has just put it into the empty cart', async () => {
    const { answer, http, store, navigate, ordering } = start(beer);
    store.dispatch(cartFetched(cartOf()));
    ordering.order();
    await answer();
    await answer(beer);
    // The second reading already shows the 24 beers, so posting them would double the order to 48.
    http.expectNone(post);
    expect(navigate).toHaveBeenCalledWith('/checkout');
  });

  it('leads nobody to the checkout who has left the page meanwhile', async () => {
    const { answer, http, store, navigate, ordering } = start(beer);
    store.dispatch(cartFetched(cartOf()));
    ordering.order();
    await answer();
    await answer();
    // From here on the router must really move, because leaving the page is what is tested.
    navigate.mockRestore();
    const router = TestBed.inject(Router);
    router.resetConfig([{ path: 'orders', children: [] }]);
    await router.navigateByUrl('/orders');
    http.expectOne(post).flush(cartOf(beer));
    // The null shows that no way to the checkout has even been started.
    expect([router.url, router.currentNavigation()]).toEqual(['/orders', null]);
  });

  it.each([
    ['is known to hold something', cartOf(beer)],
    ['a colleague has filled since it looked empty', cartOf()],
    ['has not been read', null],
  ])('asks before it replaces a cart that %s', async (_, cart) => {
    const { answer, http, store, ordering, isAsking } = start(beer);
    if (cart) store.dispatch(cartFetched(cart));
    ordering.order();
    // A cart known to be filled brings up the question without a reading; the other two cases need
    // one first.
    if (!cart?.items.length) await answer(beer);
    await vi.waitFor(() => expect(isAsking()).toBe(true));
    http.expectNone(({ method }) => method !== 'GET');
  });

  it('asks again before it replaces what a colleague has added since', async () => {
    const { answer, http, store, ordering } = start(beer);
    const ale = { productId: 'ale', sku: 'ale', quantity: 1 };
    store.dispatch(cartFetched(cartOf(beer)));
    for (const isAgreed of [false, true]) {
      ordering.send(true);
      await answer(beer, ale);
      http.expectNone(put);
      TestBed.inject(ModalService).toggleModal(ModalId.confirmationModelCommon, false, { isAgreed });
      // A refusal ends the run, while agreement keeps it under way until the PUT is answered.
      await vi.waitFor(() => expect(ordering.isUnderWay()).toBe(isAgreed));
      // As it was when he opened the page.
      if (!isAgreed) store.dispatch(cartFetched(cartOf(beer)));
    }
    await vi.waitFor(() => http.expectOne(put));
  });

  it('never replaces a cart by nothing', () => {
    // The only line is out of stock, so nothing orderable is left and send returns before it asks
    // or writes anything.
    const { http, store, ordering } = start({ ...beer, isInStock: false });
    store.dispatch(cartFetched(cartOf(beer)));
    ordering.send(true);
    http.expectNone(put);
  });

  it('covers the page until the answer comes, stays there after a failure, and can be pressed again', async () => {
    const { answer, http, store, navigate, ordering } = start(beer);
    store.dispatch(cartFetched(cartOf()));
    const { isLoading } = TestBed.inject(LoaderService);
    ordering.order();
    expect(isLoading()).toBe(true);
    await answer();
    expect(isLoading()).toBe(true);
    await answer();
    http.expectOne(post).flush(null, { status: 400, statusText: 'No' });
    // Nobody was led away, and the flag is down again, so another press is not turned away.
    expect([navigate.mock.calls.length, ordering.isUnderWay(), isLoading()]).toEqual([0, false, false]);
  });
});
