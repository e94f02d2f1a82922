/*
 * Checks which text a partly paid order gets: the one with amounts needs both the permission to
 * see money and a screen that does not hide them.
 */
import { TestBed } from '@angular/core/testing';
import type { Order } from '#app/api/orders/types';
import { Permissions } from '#app/core/session/permissions';
import { startStore } from '../../testing/store-test-bed';
import { OrderAmount } from './order-amount';

/**
 * The open amount follows from these two: 312800 − 214400 = 98400.
 */
const partPaid = { total: 312_800, paidTotal: 214_400 } as Order;

it.each([
  ['how much', true, false, { text: 'order-history.paid-part', paid: '214400', open: '98400' }],
  ['no amount where the screen hides it', true, true, { text: 'order-history.partly-paid' }],
  ['no amount to whoever may see no money', false, false, { text: 'order-history.partly-paid' }],
])('says of an order that is paid in part %s', (_, maySeeMoney, isAmountHidden, expected) => {
  startStore({ provide: Permissions, useValue: { maySeeMoney: () => maySeeMoney } });
  expect(TestBed.inject(OrderAmount).paid(partPaid, isAmountHidden)).toEqual(expected);
});
