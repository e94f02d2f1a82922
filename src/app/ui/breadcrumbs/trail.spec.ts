/*
 * Checks trailOf as a pure function from path and context to crumbs, without Angular's TestBed.
 * The table covers paths with known pages, the special handling of orders and the fallback for
 * unknown paths; the last test covers a missing title.
 */
import { trailOf } from './trail';

// Each expected trail lists label and address, separated by a space. A trailing space, as in "Hot
// summer ", therefore means an empty address, which is a crumb without a link.
it.each([
  ['/brands/all', 'home /, catalogue /brands/all'],
  ['/vouchers', 'home /, catalogue /brands/all, cart /cart, vouchers /vouchers'],
  [
    '/checkout/payment-method',
    'home /, catalogue /brands/all, cart /cart, checkout /checkout, cart.payment-method.title /checkout',
  ],
  [
    '/performance/promotion-tracking/program-details/promotion-mechanics',
    'home /, performance /performance, performance-tracking /performance/promotion-tracking, ' +
      'promotions-program-detail /performance/promotion-tracking/program-details, ' +
      'promotion-mechanics /performance/promotion-tracking/program-details/promotion-mechanics',
  ],
  [
    '/performance/tlp/history',
    'home /, performance /performance, tlp /performance/tlp, tlp-history /performance/tlp/history',
  ],
  ['/promotions/history?year=2026', 'home /, promotion-history /promotions/history'],
  ['/rewards/shop', 'home /, rewards /rewards, rewards-shop /rewards/shop'],
  ['/trends/t-1', 'home /, trends /trends, Hot summer /trends/t-1'],
  ['/thank-you/CO-1/payment-successful', 'home /, orders /orders, Hot summer '],
  ['/distributor/new-orders', 'home /, new-orders '],
  ['/orders?x=1', 'orders /orders'],
  ['/orders/CO-1', 'orders /orders'],
  [
    '/orders/CO-1/track-order',
    'home /, orders /orders, order-details /orders/CO-1, track-order /orders/CO-1/track-order',
  ],
  ['/somewhere#else', 'home /, somewhere /somewhere'],
])('%s lies at %s', (path, trail) => {
  // One context serves all rows, so "Hot summer" turns up just where a page uses the title it is
  // given.
  const items = trailOf(path, { label: 'Hot summer', isWide: true, isPopPilotUser: false });
  const text = items.map(({ label, url }) => `${label.replace('shared.breadcrumbs.', '')} ${url}`);
  expect(text.join(', ')).toBe(trail);
});

it('calls a payment received where the page does not know better, without a link to an order of that name', () => {
  // No label is passed here, so the last crumb has to fall back to its own text.
  const items = trailOf('/thank-you/CO-1/payment-successful', { isWide: true, isPopPilotUser: false });
  expect(items.at(-1)).toEqual({ label: 'shared.breadcrumbs.thank-you-payment-success', url: '' });
});
