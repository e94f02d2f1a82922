import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Product, ProductRecord } from '#app/api/catalog/types';
import { type ProductPageName, ProductService } from '#app/catalog/index';
import { ModalService } from '#app/ui/modals/modal-service';
import { startStore } from '../../../testing/store-test-bed';
import { OrderingFromPage } from '../ordering-from-page';
import { LineRemoval, RemovableLine } from '../remove-line/line-removal';
import { ProductTile } from './product-tile';

const lager = { id: 'l-1', productId: 'lager', sku: '100001', name: 'Lager', quantity: 2 } as ProductRecord;

function start(pageName: ProductPageName, isOrderTemplate: boolean) {
  startStore();
  const questions: { innerHtmlContent: string; line: RemovableLine }[] = [];
  vi.spyOn(ModalService.prototype, 'toggleModal').mockImplementation((...[, , data]) => {
    questions.push(data as never);
  });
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
  return { questions, removed, fromCart };
}

describe('the delete icon of a line', () => {
  it('takes it out of an order that is being edited, which asks once, when it is saved', () => {
    const { questions, removed, fromCart } = start('OrderModal', false);
    expect([removed, questions, fromCart.mock.calls]).toEqual([['lager'], [], []]);
  });

  it.each<[string, ProductPageName, boolean, string, string[], number]>([
    ['cart', 'CartSidebar', false, 'single.content', [], 1],
    ['template', 'OrderTemplates', true, 'delete-product-text', ['lager'], 0],
    ['suggestion', 'OrderSuggestions', true, 'delete-product-text', ['lager'], 0],
  ])(
    'asks before it leaves a %s, and then leaves only that',
    (_, page, isTemplate, text, leaves, fromCarts) => {
      const { questions, removed, fromCart } = start(page, isTemplate);
      expect([questions.length, removed]).toEqual([1, []]);
      const [{ innerHtmlContent, line }] = questions as [(typeof questions)[number]];
      expect(innerHtmlContent).toContain(text);
      TestBed.inject(LineRemoval).remove(line);
      expect([removed, fromCart.mock.calls.length]).toEqual([leaves, fromCarts]);
    },
  );
});
