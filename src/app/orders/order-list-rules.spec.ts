/*
 * Checks two rules of the order list: how orders become lines of CSV, and that a type survives the
 * way into search criteria and back.
 */
import type { Order } from '#app/api/orders/types';
import { ordersToCsv } from './export/orders-csv';
import { criteriaOfType, orderTypes, typeOfCriteria } from './filters/order-type';

const order = (more: object) => ({ status: 'Received', items: [], ...more }) as unknown as Order;

describe('the export of orders', () => {
  it('writes a line for each product, without the commas that part the cells', () => {
    // The second product lacks name and quantity, hence `Assets` and 0; the comma in the outlet
    // name becomes a space beside the one already there.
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
