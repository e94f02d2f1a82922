import type { Order } from '#app/api/orders/types';
import { ordersToCsv } from '#app/orders/export/orders-csv';
import { criteriaOfType, orderTypes, typeOfCriteria } from '#app/orders/filters/order-type';
import { getBackOrder, isCancellable, mayPayHere } from './order-rules';

const order = (more: object) => ({ status: 'Received', items: [], ...more }) as unknown as Order;
const hour = 3_600_000;

describe('an order', () => {
  it.each([
    ['Received', 1, false, true],
    ['Received', -1, false, false],
    ['Received', -1, true, true],
    ['Sent to distributor', -1, true, true],
    ['Delivered', 1, true, false],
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

  it('comes with the first of its late lines', () => {
    const line = (value: string) => ({ kavIsBackOrder: true, kavEstimateDeliveryDate: { value } });
    const items = [line('2024-05-10'), line('undefined'), line('2024-04-02')];
    expect(getBackOrder(order({ items }))).toEqual({
      kavIsBackOrder: true,
      kavEstimatedBackOrderDeliveryDate: '2024-04-02',
    });
  });
});

describe('the export of orders', () => {
  it('writes a line for each product, without the commas that part the cells', () => {
    const items = [{ name: 'Lager', sku: '1', quantity: 2 }, { sku: '2' }];
    const text = ordersToCsv([order({ outletName: 'Bar, One', items })], () => '');
    expect(text.split('\n')).toEqual([
      'Outlet Name,Order Status,SKU Name,SKU ERP ID,Quantity ordered,Quantity delivered',
      'Bar  One,Received,Lager,1,2,0',
      'Bar  One,Received,Assets,2,0,0',
      '',
    ]);
  });
});

describe('the filter by kind', () => {
  it.each(orderTypes)('shows "%s" again after it has searched for it', (type) => {
    expect(typeOfCriteria(criteriaOfType(type, true))).toBe(type);
  });
});
