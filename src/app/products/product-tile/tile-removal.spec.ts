import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Product, ProductRecord } from '#app/api/catalog/types';
import { type ProductPageName, ProductService } from '#app/catalog/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { selectModalEntry } from '#app/ui/modals/store/index';
import { read, startStore } from '../../../testing/store-test-bed';
import { OrderingFromPage } from '../ordering-from-page';
import { ProductTile } from './product-tile';

const lager = { id: 'l-1', productId: 'lager', sku: '100001', name: 'Lager', quantity: 2 } as ProductRecord;

function start(pageName: ProductPageName, isOrderTemplate: boolean) {
  startStore();
  const question = () => read(selectModalEntry(ModalId.clearCartConfirmationSingle));
  const removed: unknown[] = [];
  TestBed.inject(ProductService).removedProduct.subscribe((line) => removed.push(line?.productId));
  const fromCart = vi.spyOn(OrderingFromPage.prototype, 'remove').mockReturnValue();
  const fixture = TestBed.createComponent(ProductTile, {
    bindings: [
      inputBinding('product', () => lager as Product),
      inputBinding('pageName', () => pageName),
      inputBinding('isCartSidebarItem', () => true),
      inputBinding('isOrderTemplate', () => isOrderTemplate),
    ],
  });
  fixture.detectChanges();
  (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('.product__delete')?.click();
  return { question, removed, fromCart };
}

describe('the delete icon of a line', () => {
  it('takes it out of an order that is being edited, which asks once, when it is saved', () => {
    const { question, removed, fromCart } = start('OrderModal', false);
    expect([removed, question(), fromCart.mock.calls]).toEqual([['lager'], undefined, []]);
  });

  it.each<[string, ProductPageName, boolean, string, string[], number]>([
    ['cart', 'CartSidebar', false, 'single.content', [], 1],
    ['template', 'OrderTemplates', true, 'delete-product-text', ['lager'], 0],
    ['suggestion', 'OrderSuggestions', true, 'delete-product-text', ['lager'], 0],
    ['ready-made order', 'FastOrderModal', false, 'delete-product-text', ['lager'], 0],
  ])(
    'asks before it leaves a %s, and then leaves only that',
    async (_, page, isTemplate, text, leaves, fromCarts) => {
      const { question, removed, fromCart } = start(page, isTemplate);
      expect([question()?.isOpened, removed]).toEqual([true, []]);
      expect(question()?.data).toMatchObject({ content: expect.stringContaining(text) as unknown });
      const { clearCartConfirmationSingle } = ModalId;
      TestBed.inject(ModalService).toggleModal(clearCartConfirmationSingle, false, { isAgreed: true });
      await vi.waitFor(() => expect([removed, fromCart.mock.calls.length]).toEqual([leaves, fromCarts]));
    },
  );
});
