import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { vi } from 'vitest';
import type { Cart, LineItem } from '#app/api/carts/types';
import type { OrderTemplate } from '#app/api/order-templates/types';
import { cartFetched } from '#app/cart/index';
import { ItemLocationService } from '#app/core/analytics/index';
import { PageLoader } from '#app/core/loader/loader-service';
import { ModalId } from '#app/ui/modals/modal-id';
import { selectModalEntry } from '#app/ui/modals/store/index';
import { read, startStore } from '../../../testing/store-test-bed';
import { ordersTemplateSelect } from './actions';
import { TemplateOrdering } from './template-ordering';

const cartOf = (...items: Partial<LineItem>[]) => ({ id: 'c', items }) as Cart;
const beer = { productId: 'beer', sku: 'beer', quantity: 24, isInStock: true } as LineItem;
const put = { method: 'PUT', url: '/storefrontapi/kav/cart/items' };
const post = { method: 'POST', url: `${put.url}?isConsignment=false` };

function start(...lines: LineItem[]) {
  const { http, store } = startStore(provideEffects());
  store.dispatch(ordersTemplateSelect({ id: 't', items: lines } as OrderTemplate));
  const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
  const isAsking = () => read(selectModalEntry(ModalId.orderTemplates))?.isOpened;
  return { http, store, navigate, isAsking, ordering: TestBed.inject(TemplateOrdering) };
}

describe('ordering from a template', () => {
  it('fills an empty cart once, however often it is pressed, and leads to the checkout', () => {
    const { http, store, navigate, ordering } = start(beer);
    store.dispatch(cartFetched(cartOf()));
    ordering.order();
    ordering.order();
    // A colleague has begun to fill it meanwhile.
    const ale = { productId: 'ale', sku: 'ale', quantity: 1 };
    http.expectOne({ method: 'GET' }).flush(cartOf(ale));
    const request = http.expectOne(post);
    expect(request.request.body).toMatchObject([{ productId: 'beer', quantity: 24 }]);
    request.flush(cartOf(ale, beer));
    expect(navigate).toHaveBeenCalledWith('/checkout');
    expect(TestBed.inject(ItemLocationService).itemLocation$.value).toEqual([
      { itemId: 'beer', location: 'order templates add to cart' },
    ]);
  });

  it('leads nobody to the checkout who has left the page meanwhile', async () => {
    const { http, store, navigate, ordering } = start(beer);
    store.dispatch(cartFetched(cartOf()));
    ordering.order();
    http.expectOne({ method: 'GET' }).flush(cartOf());
    navigate.mockRestore();
    const router = TestBed.inject(Router);
    router.resetConfig([{ path: 'orders', children: [] }]);
    await router.navigateByUrl('/orders');
    http.expectOne(post).flush(cartOf(beer));
    expect([router.url, router.currentNavigation()]).toEqual(['/orders', null]);
  });

  it.each([
    ['holds something', cartOf(beer)],
    ['has not been read', null],
  ])('asks before it replaces a cart that %s', (_, cart) => {
    const { http, store, ordering, isAsking } = start(beer);
    if (cart) store.dispatch(cartFetched(cart));
    ordering.order();
    http.expectNone(put);
    expect(isAsking()).toBe(true);
  });

  it('never replaces a cart by nothing', () => {
    const { http, store, ordering } = start({ ...beer, isInStock: false });
    store.dispatch(cartFetched(cartOf(beer)));
    ordering.send(true);
    http.expectNone(put);
  });

  it('covers the page until the answer comes, stays there after a failure, and can be pressed again', () => {
    const { http, store, navigate, ordering } = start(beer);
    store.dispatch(cartFetched(cartOf()));
    let isCovered = false;
    TestBed.inject(PageLoader).isLoading.subscribe((isLoading) => (isCovered = isLoading));
    ordering.order();
    expect(isCovered).toBe(true);
    http.expectOne({ method: 'GET' }).flush(cartOf());
    http.expectOne(post).flush(null, { status: 400, statusText: 'No' });
    expect([navigate.mock.calls.length, ordering.isUnderWay(), isCovered]).toEqual([0, false, false]);
  });
});
