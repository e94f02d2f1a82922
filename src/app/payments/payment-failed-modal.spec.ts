import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { startStore } from '../../testing/store-test-bed';
import { PaymentFailedModal } from './payment-failed-modal';

describe('another way to pay than the one that has failed', () => {
  it.each([
    ['is chosen at the checkout, wherever the customer has gone since', '/cart', true, [[['/checkout']]]],
    ['is chosen where he stands, once he is there', '/checkout', true, []],
    ['is chosen on its own page for an order that stays', '/retry-payment/CO1', false, []],
  ])('%s', (_, url, isBackInCart, ways) => {
    startStore();
    const router = TestBed.inject(Router);
    vi.spyOn(router, 'url', 'get').mockReturnValue(url);
    const navigate = vi.spyOn(router, 'navigate').mockResolvedValue(true);
    const dialog = TestBed.createComponent(PaymentFailedModal);
    dialog.componentRef.setInput('isBackInCart', isBackInCart);
    dialog.detectChanges();
    (dialog.nativeElement as HTMLElement).querySelector('button')?.click();
    expect(navigate.mock.calls).toEqual(ways);
  });
});
