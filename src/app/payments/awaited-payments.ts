import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import type { Order } from '#app/api/orders/types';
import { StorageKey } from '#app/core/config/storage-key';
import { readJson, readList } from '#app/core/storage/storage-service';
import { paymentRightsOf } from '#app/order-history/index';
import type { WayOn } from './way-on';

/*
 * Payments that the provider has taken or is taking, as far as this browser knows, and of which the server may not have
 * heard.
 * To everybody else these orders look unpaid meanwhile, and could be paid again or taken back.
 */

/** Providers tell the server within minutes. After that, the customer may pay anew, if he wants to after all. */
export const longestWait = 15 * 60_000;
/** Banks let go of an amount that nobody has taken within a month. */
const longestNote = 30 * 24 * 60 * 60_000;

interface Note {
  since: number;
  /** So many earlier payments for the order had ended by then, as far as the server knew. */
  heard: number;
}

/** By the number of the order. An older version kept the time alone. */
type Notes = Record<string, Note | number>;

/** Clocks are also set back. */
const isWithin = ({ since }: Note, time: number): boolean => Math.abs(Date.now() - since) < time;

const notes = (): [string, Note][] =>
  Object.entries(readJson<Notes>(StorageKey.awaitedPayments) ?? {})
    .map(([number, note]): [string, Note] => [
      number,
      typeof note === 'number' ? { since: note, heard: 0 } : note,
    ])
    .filter(([, note]) => isWithin(note, longestNote));

const noteOf = (orderNumber: string): Note | undefined => Object.fromEntries(notes())[orderNumber];

const write = (all: readonly [string, Note][]): void =>
  localStorage.setItem(StorageKey.awaitedPayments, JSON.stringify(Object.fromEntries(all)));

const heardOf = ({ payments = [] }: Order): number =>
  payments.filter(({ status }) => status !== 'New').length;

/** The order as it is before the payment, known by this number. */
export const awaitPayment = (order: Order, orderNumber = order.number): void =>
  write([...notes(), [orderNumber, { since: Date.now(), heard: heardOf(order) }]]);

/** The payment was seen to end, or the next one begins. */
export function forgetPayment(orderNumber: string): void {
  // A full browser takes no new note, not even an empty one.
  if (noteOf(orderNumber)) write(notes().filter(([number]) => number !== orderNumber));
}

/** This browser knows for certain that the card was charged, and could not tell the server yet. */
const isCharged = (orderNumber: string): boolean =>
  readList<{ orderNumber?: string }>(StorageKey.cardReports).some(
    (report) => report.orderNumber === orderNumber,
  );

/** A part of the order that was paid before says nothing about this payment. */
const rightsOf = (order: Order) => paymentRightsOf(order, { settings: { partialPaymentsEnabled: true } });

/** The server has not shown that the payment has ended, so the customer may have been charged. */
export function isUnheard(order: Order): boolean {
  const note = noteOf(order.number);
  const { canGiveUp, canPay } = rightsOf(order);
  return note !== undefined && canPay && (canGiveUp || heardOf(order) <= note.heard);
}

const isWaitedFor = (orderNumber: string): boolean => {
  const note = noteOf(orderNumber);
  return note !== undefined && (isCharged(orderNumber) || isWithin(note, longestWait));
};

/** For an order to which the provider has led back. Anybody can write that address, so one must have been begun. */
export function noteReturn(order: Order): void {
  if (!noteOf(order.number)) {
    if (rightsOf(order).canGiveUp) awaitPayment(order);
  } else if (!isUnheard(order)) forgetPayment(order.number);
}

/** Once the server has heard how the payment went, the order itself says so. */
export const isAwaited = (order: Order): boolean => isUnheard(order) && isWaitedFor(order.number);

/** To the page that waits for the payment. */
export const wayToWait = (orderNumber: string): WayOn => ({
  page: ['/thank-you', orderNumber, 'payment-successful'],
});

/** Nothing when no payment is on its way. */
export const wayToAwaited = (orderNumber: string): WayOn | null =>
  isWaitedFor(orderNumber) ? wayToWait(orderNumber) : null;

/** A step back from the confirmation leads to the pages that pay an order, or take it back. */
export const isNotAwaited: CanActivateFn = ({ paramMap }) => {
  const way = wayToAwaited(paramMap.get('orderNumber') ?? '');
  return way === null || inject(Router).createUrlTree(way.page);
};
