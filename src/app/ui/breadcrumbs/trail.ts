export interface TrailItem {
  /** A translation key, or a title that the page hands in. */
  label: string;
  /** None for the page that is open. */
  url: string;
}

export interface TrailContext {
  /** The page's own title. */
  label?: string;
  isWide: boolean;
  isPopPilotUser: boolean;
}

interface Place extends TrailContext {
  last: string;
  has: (...segments: string[]) => boolean;
}

type Rule = readonly [segments: string, items: (place: Place) => TrailItem[]];

const crumb = (name: string, url = `/${name}`): TrailItem => ({ label: `shared.breadcrumbs.${name}`, url });
const titled = (label: string, url: string): TrailItem => ({ label, url });

const home = crumb('home', '/');
const orders = crumb('orders');
const catalogue = crumb('catalogue', '/brands/all');
const toCart = [catalogue, crumb('cart')];
const confirmDelivery = 'shared.breadcrumbs.confirm-delivery';
const trackingPath = '/performance/promotion-tracking';

/** Pages of the rewards area and of performance add what they lie in. */
const rewardPages = ['shop', 'mechanics', 'history', 'voucher'];

function performanceTrail({ has }: Place): TrailItem[] {
  const trail = [crumb('performance')];
  if (has('sdip')) trail.push(crumb('sdip', '/performance/sdip'));
  if (has('tlp')) trail.push(crumb('tlp', '/performance/tlp'));
  if (has('tlp', 'on-going')) trail.push(crumb('tlp-on-going', '/performance/tlp/on-going'));
  else if (has('tlp', 'history')) trail.push(crumb('tlp-history', '/performance/tlp/history'));
  if (!has('promotion-tracking')) return trail;
  trail.push(crumb('performance-tracking', trackingPath));
  const details = `${trackingPath}/program-details`;
  if (has('program-details')) trail.push(crumb('promotions-program-detail', details));
  if (has('promotion-mechanics')) trail.push(crumb('promotion-mechanics', `${details}/promotion-mechanics`));
  return trail;
}

function checkoutTrail({ has, isPopPilotUser }: Place): TrailItem[] {
  if (isPopPilotUser) return [crumb('newcheckout', '/checkout')];
  const payment = has('payment-method') ? [titled('cart.payment-method.title', '/checkout')] : [];
  return [...toCart, crumb('checkout'), ...payment];
}

const thankYouTrail = ({ has, last }: Place): TrailItem[] =>
  has('payment-successful')
    ? [orders, crumb('thank-you-payment-success', `/thank-you/${last}`)]
    : [catalogue, crumb('thank-you', `/thank-you/${last}`)];

const registrationTrail = () => [titled('shared.back-button', '/')];

/** The first one whose segments are all in the path holds. */
const rules: readonly Rule[] = [
  ['warehouses', () => [crumb('warehouses')]],
  ['self-registration', registrationTrail],
  ['customer-self-registration', registrationTrail],
  ['create-account', registrationTrail],
  ['brands', () => [catalogue]],
  ['order-upload-template', () => [catalogue, crumb('mass-order-upload', '/order-upload-template')]],
  ['kegs-catalog', () => [crumb('kegs-catalog')]],
  ['kegs-history', () => [titled('shared.kegs-sidebar.kegHistory', '/kegs-history')]],
  ['open-invoices-history', () => [titled('shared.desktop-menu.open-invoices', '/open-invoices-history')]],
  ['billing-document', () => [crumb('billing-document')]],
  ['promotions history', () => [crumb('promotion-history', '/promotions/history')]],
  ['promotions', () => [crumb('promotions')]],
  [
    'trends',
    ({ label, isWide, last }) => {
      if (last === 'trends') return [crumb('trends')];
      return [crumb('trends'), isWide && label ? titled(label, `/trends/${last}`) : crumb('trends')];
    },
  ],
  [
    'parent-account-management',
    ({ isWide }) => [
      ...(isWide ? [crumb('profile')] : []),
      crumb('manage-child-accounts', '/parent-account-management'),
    ],
  ],
  ['profile', () => [crumb('profile')]],
  ['cart', () => toCart],
  ['empties', () => [...toCart, crumb('empties')]],
  ['thank-you', thankYouTrail],
  ['thank-you-page', thankYouTrail],
  ['retry-payment', ({ last }) => [crumb('newcheckout', `/retry-payment/${last}`)]],
  ['checkout', checkoutTrail],
  ['order-templates', () => [crumb('order-templates')]],
  ['feedback', () => [crumb('feedback')]],
  ['performance', performanceTrail],
  ['vouchers', () => [...toCart, crumb('vouchers')]],
  [
    'notifications',
    ({ label, isWide, last }) => [
      isWide && label ? titled(label, `/notifications/${last}`) : crumb('notifications'),
    ],
  ],
  [
    'rewards',
    ({ has }) => [
      crumb('rewards'),
      ...rewardPages.filter((page) => has(page)).map((page) => crumb(`rewards-${page}`, `/rewards/${page}`)),
    ],
  ],
  ['distributor catalog', () => [crumb('distributor-catalog', '')]],
  ['distributor performance-report', () => [crumb('performance-report', '/distributor/performance-report')]],
  [
    'distributor confirmed-orders',
    ({ label }) => [
      label === confirmDelivery ? titled(confirmDelivery, '/orders') : crumb('confirmed-orders', ''),
    ],
  ],
  ['distributor new-orders', () => [crumb('new-orders', '')]],
  ['distributor pending-orders', () => [crumb('pending-orders', '')]],
  ['distributor dispatched-orders', () => [crumb('dispatched-orders', '')]],
  ['distributor completed-orders', () => [crumb('completed-orders', '')]],
  [
    'distributor manage-pricing',
    () => [
      crumb('distributor-catalog', '/distributor/catalog'),
      crumb('manage-pricing-list', '/distributor/manage-pricing'),
    ],
  ],
  ['group-account-orders', () => [crumb('group-order', '/group-account-orders')]],
  ['order-summary', () => [crumb('order-summary')]],
  ['account-view', () => [crumb('account-view')]],
  ['order-suggestions', () => [crumb('order-suggestions')]],
  ['cookie-policy', () => [crumb('cookie-policy')]],
  ['pay-on-delivery-orders', () => [crumb('pay-on-delivery', '/pay-on-delivery-orders')]],
  ['vsm', () => [crumb('confirmed-orders', '/vsm')]],
];

/** The paths that have a trail of their own. */
export const pathsWithTrail = rules.map(([segments]) => segments.replace(' ', '/'));

/** Tells where a page sits, by its path. */
export function trailOf(path: string, context: TrailContext): TrailItem[] {
  const segments = path.replace(/[?#].*/, '').split('/');
  const has = (...wanted: string[]) => wanted.every((segment) => segments.includes(segment));
  const last = segments.at(-1) ?? '';
  const rule = rules.find(([wanted]) => has(...wanted.split(' ')));
  if (rule) return [home, ...rule[1]({ ...context, has, last })];
  if (!has('orders')) return [home, crumb(last)];

  const order = segments[segments.indexOf('orders') + 1];
  if (!has('track-order')) return [orders];
  const details = `/orders/${order}`;
  return [home, orders, crumb('order-details', details), crumb('track-order', `${details}/track-order`)];
}
