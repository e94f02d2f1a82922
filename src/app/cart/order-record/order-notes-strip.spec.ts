/*
 * Checks on which pages the strip names an order that was just placed. Each row tells `OrderNews`
 * of the order, navigates to a page and only then renders the strip, so the outcome depends on the
 * address reached and on whether the order button counts as pressed.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import type { Order } from '#app/api/orders/types';
import { startStore } from '../../../testing/store-test-bed';
import { OrderNews } from './order-news';
import { OrderNotesStrip } from './order-notes-strip';
import { OrderSender } from './order-sender';

const order = { number: 'CO1' } as Order;

describe('an order whose page its customer may miss', () => {
  beforeEach(() => {
    localStorage.clear();
    startStore();
    // The wildcard lets each address be reached without its real page, so that the navigation ends
    // and `OrderNews` passes the address on.
    TestBed.inject(Router).resetConfig([{ path: '**', children: [] }]);
  });

  it.each<[string, string, isPressed: boolean, string[]]>([
    ['not named while he is led on', '/checkout', true, []],
    ['not named on the way to a payment page', '/payment-process/CO1', false, []],
    ['not named on the way to a wallet', '/apm-redirector/CO1/process-apm', false, []],
    ['not named beside the fields for his card', '/smart-field', false, []],
    ['not named on its own page', '/thank-you/CO1', false, []],
    ['named where he has turned back', '/checkout', false, ['cart.order-arrived']],
    ['named where he has gone while his card is charged', '/cart', true, ['cart.order-arrived']],
  ])('is %s', async (_, page, isPressed, named) => {
    // Must be injected before navigating, since its constructor is what subscribes to the router's
    // events.
    const news = TestBed.inject(OrderNews);
    if (isPressed) TestBed.inject(OrderSender).press();
    // This note is expected in each row. It proves that the strip has rendered where the placed
    // order is not named.
    news.tellTwins([order], [{ ...order, number: 'CO2' }]);
    news.expectPage([order]);
    await TestBed.inject(Router).navigateByUrl(page);
    const fixture = TestBed.createComponent(OrderNotesStrip);
    await fixture.whenStable();
    const { textContent } = fixture.nativeElement as HTMLElement;
    // Matches the translation keys in the text; `cart.to-orders` on the link does not fit the
    // pattern.
    expect(textContent.match(/cart\.order-[\w-]+/g)).toEqual(['cart.order-twice', ...named]);
  });
});
