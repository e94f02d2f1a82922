import { CUSTOM_ELEMENTS_SCHEMA } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TranslatePipe } from '@ngx-translate/core';
import { EMPTY } from 'rxjs';
import type { Order } from '#app/api/orders/types';
import { RadioComponent } from '#app/ui/radio/radio';
import { startStore } from '../../../testing/store-test-bed';
import { type Received, ReceivedGoods } from './received-goods';

it('asks only about what was to arrive, and also tells of the empties that went back', async () => {
  const imports = [RadioComponent, TranslatePipe];
  TestBed.overrideComponent(ReceivedGoods, { set: { imports, schemas: [CUSTOM_ELEMENTS_SCHEMA] } });
  startStore();
  const fixture = TestBed.createComponent(ReceivedGoods);
  const items = [
    { productId: 'lager', quantity: 2 },
    { productId: 'crate', quantity: 5, isReturnableEmpty: true },
  ];
  fixture.componentRef.setInput('order', { number: 'CO1', items, itemsCount: 2 } as Order);
  fixture.componentRef.setInput('texts', 'ask.');
  fixture.componentRef.setInput('reasons', EMPTY);
  const given: Received[] = [];
  fixture.componentInstance.given.subscribe((received) => given.push(received));
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  element.querySelector('kav-button')?.dispatchEvent(new Event('kavClick'));
  await fixture.whenStable();
  const sent = items.map(({ productId, quantity }) => ({ productId, quantity, isGift: false }));
  expect(given).toEqual([{ isDeliveredInFull: true, items: sent }]);
});
