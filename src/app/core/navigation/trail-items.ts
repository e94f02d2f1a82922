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

/** The page that is open, to which a trail leads. */
export interface Place extends TrailContext {
  last: string;
  has: (...segments: string[]) => boolean;
}

export const crumb = (name: string, url = `/${name}`): TrailItem => ({
  label: `shared.breadcrumbs.${name}`,
  url,
});
export const titled = (label: string, url: string): TrailItem => ({ label, url });

const catalogue = crumb('catalogue', '/brands/all');
export const toCatalogue = [catalogue];
export const toCart = [catalogue, crumb('cart')];

const trackingPath = '/performance/promotion-tracking';

export function performanceTrail({ has }: Place): TrailItem[] {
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

export function checkoutTrail({ has, isPopPilotUser }: Place): TrailItem[] {
  if (isPopPilotUser) return [crumb('newcheckout', '/checkout')];
  const payment = has('payment-method') ? [titled('cart.payment-method.title', '/checkout')] : [];
  return [...toCart, crumb('checkout'), ...payment];
}

/** A link to the page itself would lose what the address says after the number of the order. */
export function thankYouTrail({ has, label }: Place): TrailItem[] {
  const isPaid = has('payment-successful');
  const page = label ? titled(label, '') : crumb(isPaid ? 'thank-you-payment-success' : 'thank-you', '');
  return [isPaid ? crumb('orders') : catalogue, page];
}

export const registrationTrail = (): TrailItem[] => [titled('shared.back-button', '/')];
