import type { Order } from '#app/api/orders/types';
import type { CurrentUser } from '#app/api/security/types';
import { getBackOrder, isBeingPaid, isCancellable, isOrderedBy, mayPayHere } from './order-rules';

const order = (more: object) => ({ status: 'Received', items: [], ...more }) as unknown as Order;
const hour = 3_600_000;

describe('an order', () => {
  it.each([
    ['Received', 1, false, true],
    ['Received', -1, false, false],
    ['Received', -1, true, true],
    ['Sent to distributor', -1, true, true],
    ['Delivered', 1, true, false],
    ['Delivered', 1, false, false],
    ['Confirmed', 1, false, true],
  ])('that is "%s" with %i hours left can be taken back', (status, hours, untilConfirmed, expected) => {
    const cancelEndDate = new Date(Date.now() + hours * hour).toISOString();
    const settings = { cancelOrderByCustomerWhenOrderStatusIsSentToDistributor: untilConfirmed };
    expect(isCancellable(order({ status, cancelEndDate }), settings)).toBe(expected);
  });

  it('is payable where its latest payment has not gone through', () => {
    const payments = [
      { status: 'Authorized', paymentAttemptDate: '2024-05-02T10:00:00Z' },
      { status: 'Cancelled', paymentAttemptDate: '2024-05-01T10:00:00Z' },
    ];
    const country = { configuration: 'RW' };
    expect(mayPayHere(order({ hasInvoice: true, payments }), country)).toBe(false);
    expect(mayPayHere(order({ hasInvoice: true }), country)).toBe(true);
    const barred = { configuration: 'EG', barredChannels: ['HORECA'], channel: 'HORECA' };
    expect(mayPayHere(order({}), barred)).toBe(false);
  });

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

  it('comes with the first of its late lines', () => {
    const line = (value: string) => ({ kavIsBackOrder: true, kavEstimateDeliveryDate: { value } });
    const items = [line('2024-05-10'), line('undefined'), line('2024-04-02')];
    expect(getBackOrder(order({ items }))).toEqual({
      kavIsBackOrder: true,
      kavEstimatedBackOrderDeliveryDate: '2024-04-02',
    });
  });
});
