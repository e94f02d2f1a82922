/*
 * Plays the dialog through its buttons on an uploaded cart where one product stands on two
 * purchase orders. The store gets real cart and promotion data, while setting quantities and
 * navigating are mocked, so only the choice of line is judged.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import type { Cart, LineItem } from '#app/api/carts/types';
import type { Promotion, PromotionProduct } from '#app/api/marketing/types';
import { cartFetched } from '#app/cart/index';
import { ProductService } from '#app/catalog/index';
import { promotionsFetched } from '#app/marketing/index';
import { startStore } from '../../../testing/store-test-bed';
import { PromoModal } from './promo-modal';

it('completes the purchase order that lacks something, not the first with the product', async () => {
  const { store } = startStore();
  const line = (purchaseOrderNumber: string, quantity: number) =>
    ({ id: purchaseOrderNumber, productId: 'ale', purchaseOrderNumber, quantity }) as LineItem;
  // Together 16 of a step of 6, so 2 are lacking for 18. On PO1 they would make 14, on PO2 they
  // make a full 6.
  store.dispatch(cartFetched({ id: 'cart-1', items: [line('PO1', 12), line('PO2', 4)] } as Cart));
  const product = { productId: 'ale', quantity: 6, rewardProductId: 'gift', rewardProductQuantity: 1 };
  const promotion = { id: 'promotion', products: [product as PromotionProduct] } as Promotion;
  store.dispatch(promotionsFetched([{ id: '', promotions: [promotion] }]));
  const setQuantity = vi.spyOn(TestBed.inject(ProductService), 'setQuantity').mockReturnValue();
  vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);

  const fixture = TestBed.createComponent(PromoModal);
  fixture.componentRef.setInput('redirectUrl', '/checkout');
  // The order matters: confirming first would apply an empty selection. Each round waits for
  // rendering, as picking changes what is shown.
  for (const name of ['add-all', 'confirm']) {
    await fixture.whenStable();
    const buttons = [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')];
    buttons.find(({ textContent }) => textContent.includes(`buttons.${name}`))?.click();
  }
  // The quantity is the line's new total, 4 + 2, not the 2 that were added.
  expect(
    setQuantity.mock.calls.map(([{ purchaseOrderNumber }, quantity]) => [purchaseOrderNumber, quantity]),
  ).toEqual([['PO2', 6]]);
});
