import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import type { Order } from '#app/api/orders/types';
import { StorageKey } from '#app/core/config/storage-key';
import { paymentRightsOf } from '#app/order-history/index';
import { readStored } from './payment-methods';
import type { WayOn } from './way-on';

/*
 * Payments that the provider has taken or is taking, as far as this browser knows, and of which the server may not have
 * heard.
 * To everybody else these orders look unpaid meanwhile, and could be paid again or taken back.
 */

/** Providers tell the server within minutes. After that, the customer may pay anew. */
const longestWait = 15 * 60_000;
/** A page that is opened anew does not wait anew, and a card that is known to be charged is charged no sooner again. */
const longestNote = 24 * 60 * 60_000;

/** Since when, by the number of the order. */
type Awaited = Record<string, number>;

/** Clocks are also set back. */
const isWithin = (since: number, time: number): boolean => Math.abs(Date.now() - since) < time;

function read(): Awaited {
  const noted = Object.entries(readStored<Awaited>(StorageKey.awaitedPayments) ?? {});
  return Object.fromEntries(noted.filter(([, since]) => isWithin(since, longestNote)));
}

const write = (awaited: Awaited): void =>
  localStorage.setItem(StorageKey.awaitedPayments, JSON.stringify(awaited));

export const awaitPayment = (orderNumber: string): void => write({ ...read(), [orderNumber]: Date.now() });

/** The server has heard of it, or the next one begins. */
export function forgetPayment(orderNumber: string): void {
  const { [orderNumber]: _, ...others } = read();
  write(others);
}

/** This browser knows it for certain, and could not tell the server yet. */
const isCharged = (orderNumber: string): boolean =>
  (readStored<{ orderNumber?: string }[]>(StorageKey.cardReports) ?? []).some(
    (report) => report.orderNumber === orderNumber,
  );

const isWaitedFor = (orderNumber: string): boolean =>
  isWithin(read()[orderNumber] ?? 0, isCharged(orderNumber) ? longestNote : longestWait);

/** A part of it that was paid before says nothing about this payment. */
const isOpen = (order: Order): boolean => paymentRightsOf(order, { isPaidInParts: true }).canGiveUp;

/** For an order to which the provider has led back. Anybody can write that address, so one must have been begun. */
export function noteReturn(order: Order): void {
  if (!isOpen(order)) forgetPayment(order.number);
  else if (!(order.number in read())) awaitPayment(order.number);
}

/** Once the server has heard how the payment went, the order itself says so. */
export const isAwaited = (order: Order): boolean => isOpen(order) && isWaitedFor(order.number);

/** To the page that waits for the payment; nothing when none is on its way. */
export const wayToAwaited = (orderNumber: string): WayOn | null =>
  isWaitedFor(orderNumber) ? { page: ['/thank-you', orderNumber, 'payment-successful'] } : null;

/** A step back from the confirmation leads to the pages that pay an order, or take it back. */
export const isNotAwaited: CanActivateFn = ({ paramMap }) => {
  const way = wayToAwaited(paramMap.get('orderNumber') ?? '');
  return way === null || inject(Router).createUrlTree(way.page);
};
