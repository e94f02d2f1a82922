/*
 * Checks the rules that read an order's status, payments, customer, outlet and late lines, each
 * with an order that has only the fields its rule needs.
 */
import type { Order } from '#app/api/orders/types';
import type { CurrentUser } from '#app/api/security/types';
import { getBackOrder, hasDeliveredQuantities, isBeingPaid, isOrderedBy, outletOf } from './order-rules';

/**
 * The cast lets rows give plain strings for the status and lines with two fields.
 */
const order = (more: object) => ({ status: 'Received', items: [], ...more }) as unknown as Order;

describe('an order', () => {
  it.each([
    ['New', {}, true],
    ['New', { isPaid: true }, false],
    ['New', { status: 'Cancelled' }, false],
    ['Cancelled', {}, false],
  ])('with a payment that is "%s" and %j is being paid: %s', (status, more, expected) => {
    expect(isBeingPaid(order({ payments: [{ status }], ...more }))).toBe(expected);
  });

  // The last row has neither a customer nor a contact id. Both are undefined and would match, if
  // isOrderedBy did not first ask for a customer.
  it.each([
    ['u-1', {}, true],
    ['c-1', { contactId: 'c-1' }, true],
    ['u-2', {}, false],
    [undefined, {}, false],
  ])('of the customer %s belongs to the user u-1 with %j: %s', (customerId, more, expected) => {
    expect(isOrderedBy(order({ customerId }), { id: 'u-1', ...more } as CurrentUser)).toBe(expected);
  });

  // The user has no outlet out-3, so the open one stands in for it.
  it.each([
    ['out-1', 'Open Street'],
    ['out-2', 'Other Street'],
    ['out-3', 'Open Street'],
  ])('for %s goes to %s', (outletId, expected) => {
    const [open, other] = ['Open Street', 'Other Street'].map((line1, place) => ({
      id: `out-${place + 1}`,
      addresses: [{ line1 }],
    }));
    // The list need not say as much of the open one.
    const user = { contact: { outlet: open, outlets: [{ id: 'out-1' }, other] } } as CurrentUser;
    expect(outletOf(order({ outletId }), user)?.addresses?.[0]?.line1).toBe(expected);
  });

  // It takes both an invoice and an accepted status: the second row lacks the one, the third row
  // the other.
  it.each([
    ['Confirmed', true, true],
    ['Received', true, false],
    ['Delivered', false, false],
  ])('that is "%s" tells what was delivered, with an invoice %s: %s', (status, hasInvoice, expected) => {
    expect(hasDeliveredQuantities(order({ status, hasInvoice }))).toBe(expected);
  });

  it('comes with the first of its late lines', () => {
    const line = (value: string) => ({ kavIsBackOrder: true, kavEstimateDeliveryDate: { value } });
    // The text 'undefined' is no date and would upset the sorting, so getBackOrder drops it; of
    // the other two, 2 April comes before 10 May.
    const items = [line('2024-05-10'), line('undefined'), line('2024-04-02')];
    expect(getBackOrder(order({ items }))).toEqual({
      kavIsBackOrder: true,
      kavEstimatedBackOrderDeliveryDate: '2024-04-02',
    });
  });
});
