/*
 * Builds the trail for a path from the page table, with orders and unknown paths handled by hand
 * after it. Query and fragment are cut off first, so "/orders?x=1" counts as "/orders".
 */
import { allPages } from '#app/core/navigation/pages';
import { crumb, TrailContext, TrailItem } from '#app/core/navigation/trail-items';

const home = crumb('home', '/');
const orders = crumb('orders');

/** Tells where a page sits, by its path: in the first page whose segments are all in it. */
export function trailOf(path: string, context: TrailContext): TrailItem[] {
  const segments = path.replace(/[?#].*/, '').split('/');
  const has = (...wanted: string[]) => wanted.every((segment) => segments.includes(segment));
  const last = segments.at(-1) ?? '';
  // Segments may match in any position, so the order of allPages decides between several matches.
  const page = allPages.find(([url, { trail }]) => trail && has(...url.split('/').slice(1)))?.[1];
  if (page?.trail) return [home, ...page.trail({ ...context, has, last })];
  if (!has('orders')) return [home, crumb(last)];

  const order = segments[segments.indexOf('orders') + 1];
  if (!has('track-order')) return [orders];
  const details = `/orders/${order}`;
  return [home, orders, crumb('order-details', details), crumb('track-order', `${details}/track-order`)];
}
