import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, Router } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { of } from 'rxjs';
import type { Order } from '#app/api/orders/types';
import type { CurrentUser } from '#app/api/security/types';
import { CartService } from '#app/cart/index';
import { authUserEdit } from '#app/core/auth-state/actions';
import { startStore } from '../../../testing/store-test-bed';
import { PaymentRollbackService } from '../payment-rollback-service';
import { FailedPaymentPage } from './failed-payment-page';

describe('the page that gives a payment up', () => {
  it.each([
    ['goes on with that when it is left', '/orders', 'u-1', 1],
    ['lets its order be paid after all', '/payment-process/CO1', 'u-1', 0],
    ['leaves the order alone where somebody else has signed in meanwhile', '/home', 'u-2', 0],
  ])('%s', async (_, next, nextUser, times) => {
    const giveUp = vi.fn().mockResolvedValue({ page: ['/'] });
    const order: Partial<Order> = { number: 'CO1', hasUnfinishedPayments: false };
    TestBed.overrideComponent(FailedPaymentPage, { set: { imports: [], template: '' } });
    const { store } = startStore(
      provideEffects(),
      {
        provide: ActivatedRoute,
        useValue: { snapshot: { paramMap: convertToParamMap({ orderNumber: 'CO1' }) } },
      },
      { provide: CartService, useValue: { getCart: () => of(null) } },
      { provide: PaymentRollbackService, useValue: { giveUp, readOrder: () => Promise.resolve(order) } },
    );
    store.dispatch(authUserEdit({ id: 'u-1' } as CurrentUser));
    TestBed.createComponent(FailedPaymentPage).destroy();
    store.dispatch(authUserEdit({ id: nextUser } as CurrentUser));
    vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue(next);
    await new Promise((done) => setTimeout(done));
    expect(giveUp).toHaveBeenCalledTimes(times);
  });
});
