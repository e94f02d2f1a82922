/*
 * Checks when the strip names a placed order, in which words, and how long a notice about several
 * like orders lasts. The table sends an order through `OrderNews` and a navigation before
 * rendering. The last test goes on to end orders one by one in `OrderNotices`, the store behind
 * both.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import type { Order } from '#app/api/orders/types';
import { startStore } from '../../../testing/store-test-bed';
import { OrderNews } from './order-news';
import { OrderNotices } from './order-notices';
import { OrderNoticesStrip } from './order-notices-strip';
import { OrderSender } from './order-sender';

const order = { number: 'CO1' } as Order;
/**
 * The phase alone changes the wording: at `/checkout` without a press, `order` gives
 * `cart.order-arrived` and this one `cart.order-maybe-paid`.
 */
const paidOnline = { ...order, paymentHandlingOrderPhase: 'Checkout' };

describe('an order whose page its customer may miss', () => {
  beforeEach(() => {
    localStorage.clear();
    startStore();
    TestBed.inject(Router).resetConfig([{ path: '**', children: [] }]);
  });

  // Page and press count together: `/checkout` names nothing while pressed, but does without a
  // press, whereas `/cart` names the order even while pressed.
  it.each<[string, string, isPressed: boolean, Order, string[]]>([
    ['not named while he is led on', '/checkout', true, paidOnline, []],
    ['not named on the way to a payment page', '/payment-process/CO1', false, paidOnline, []],
    ['not named on the way to a wallet', '/apm-redirector/CO1/process-apm', false, paidOnline, []],
    ['not named beside the fields for his card', '/smart-field', false, paidOnline, []],
    ['not named on its own page', '/thank-you/CO1', false, paidOnline, []],
    ['named where he has turned back', '/checkout', false, order, ['cart.order-arrived']],
    ['named as one that may be paid or not', '/checkout', false, paidOnline, ['cart.order-maybe-paid']],
    [
      'named where he has gone while his card is charged',
      '/cart',
      true,
      paidOnline,
      ['cart.order-maybe-paid'],
    ],
  ])('is %s', async (_, page, isPressed, placed, named) => {
    const news = TestBed.inject(OrderNews);
    if (isPressed) TestBed.inject(OrderSender).press();
    // Expected first in each row, so an otherwise silent strip is known to have rendered. It is
    // told before the placed order, and the expected order of the keys relies on that.
    news.tellTwins([order], [{ ...order, number: 'CO2' }]);
    news.expectPage([placed]);
    // Comes after `expectPage`, because the notice has to exist already when the end of the
    // navigation is reported to `OrderNotices`.
    await TestBed.inject(Router).navigateByUrl(page);
    const fixture = TestBed.createComponent(OrderNoticesStrip);
    await fixture.whenStable();
    const { textContent } = fixture.nativeElement as HTMLElement;
    expect(textContent.match(/cart\.order-[\w-]+/g)).toEqual(['cart.order-twice', ...named]);
  });

  it('stays named beside two others like it until only one is left', async () => {
    const notices = TestBed.inject(OrderNotices);
    const twins = ['CO2', 'CO3'].map((number) => ({ ...order, number }));
    TestBed.inject(OrderNews).tellTwins([order], twins);
    const fixture = TestBed.createComponent(OrderNoticesStrip);
    await fixture.whenStable();
    // Following the link must not remove this notice, as the steps below still find it.
    (fixture.nativeElement as HTMLElement).querySelector('a')?.click();
    // Of CO1, CO2 and CO3, two remain after this, which are still twins, so the notice stays with
    // the shorter list.
    notices.end('CO2');
    expect(notices.own()).toMatchObject([{ numbers: ['CO1', 'CO3'] }]);
    // Now CO3 would stand alone. A single order has no twin, so the whole notice goes.
    notices.end('CO1');
    expect(notices.own()).toEqual([]);
  });
});
