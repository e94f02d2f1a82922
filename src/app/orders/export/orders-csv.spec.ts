import type { Order } from '#app/api/orders/types';
import { ordersToCsv } from './orders-csv';

const order = (more: object) => ({ status: 'Received', items: [], ...more }) as unknown as Order;

it('writes a line for each product, and nothing that parts cells or that a spreadsheet would run', () => {
  const items = [
    { name: 'Lager', sku: '1', quantity: 2 },
    { sku: '2', quantity: -2 },
  ];
  const orders = [
    order({ outletName: 'Bar, One', items }),
    order({ outletName: '=HYPERLINK("https://x")\nB', purchaseOrderNumber: '+1', items: items.slice(0, 1) }),
  ];
  expect(ordersToCsv(orders, () => '').split('\n')).toEqual([
    'Outlet Name,Order Status,SKU Name,SKU ERP ID,Quantity ordered,Quantity delivered,Customer PO Number',
    'Bar  One,Received,Lager,1,2,0,',
    'Bar  One,Received,Assets,2,-2,0,',
    `'=HYPERLINK("https://x") B,Received,Lager,1,2,0,'+1`,
    '',
  ]);
});
