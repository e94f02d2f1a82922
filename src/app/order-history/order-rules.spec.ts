import type { Order } from '#app/api/orders/types';
import type { CurrentUser } from '#app/api/security/types';
import { getBackOrder, hasDeliveredQuantities, isBeingPaid, isOrderedBy } from './order-rules';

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

  it.each([
    ['u-1', {}, true],
    ['c-1', { contactId: 'c-1' }, true],
    ['u-2', {}, false],
    [undefined, {}, false],
  ])('of the customer %s belongs to the user u-1 with %j: %s', (customerId, more, expected) => {
    expect(isOrderedBy(order({ customerId }), { id: 'u-1', ...more } as CurrentUser)).toBe(expected);
  });

  it.each([
    ['Confirmed', { hasInvoice: true }, [3, 2], true],
    ['Received', { hasInvoice: true }, [3, 2], false],
    ['Delivered', {}, [3, 2], true],
    ['Delivered', {}, [3, 0], true],
    ['Delivered', {}, [3, 3], false],
    ['Delivered', {}, [0, 0], false],
    ['On the way', {}, [3, 2], false],
  ])('that is "%s" with %j and delivered %j of 3 tells it: %s', (status, more, delivered, expected) => {
    const items = delivered.map((deliveredQuantity) => ({ quantity: 3, deliveredQuantity }));
    expect(hasDeliveredQuantities(order({ status, items, ...more }))).toBe(expected);
  });

  it('comes with the first of its late lines', () => {
    const line = (value: string) => ({ kavIsBackOrder: true, kavEstimateDeliveryDate: { value } });
    const items = [line('2024-05-10'), line('undefined'), line('2024-04-02')];
    expect(getBackOrder(order({ items }))).toEqual({
      kavIsBackOrder: true,
      kavEstimatedBackOrderDeliveryDate: '2024-04-02',
    });
  });
});
