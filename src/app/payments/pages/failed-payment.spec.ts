import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, Router } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { of } from 'rxjs';
import type { Order } from '#app/api/orders/types';
import { CartService } from '#app/cart/index';
import { startStore } from '../../../testing/store-test-bed';
import { PaymentRollbackService } from '../payment-rollback-service';
import { FailedPayment } from './failed-payment';

describe('the page that gives a payment up', () => {
  it.each([
    ['goes on with that when it is left', '/orders', 1],
    ['lets its order be paid after all', '/payment-process/CO1', 0],
  ])('%s', async (_, next, times) => {
    const giveUp = vi.fn().mockResolvedValue({ page: ['/'] });
    const order: Partial<Order> = { number: 'CO1', hasUnfinishedPayments: false };
    TestBed.overrideComponent(FailedPayment, { set: { imports: [], template: '' } });
    startStore(
      provideEffects(),
      {
        provide: ActivatedRoute,
        useValue: { snapshot: { paramMap: convertToParamMap({ orderNumber: 'CO1' }) } },
      },
      { provide: CartService, useValue: { getCart: () => of(null) } },
      { provide: PaymentRollbackService, useValue: { giveUp, readOrder: () => Promise.resolve(order) } },
    );
    TestBed.createComponent(FailedPayment).destroy();
    vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue(next);
    await new Promise((done) => setTimeout(done));
    expect(giveUp).toHaveBeenCalledTimes(times);
  });
});
