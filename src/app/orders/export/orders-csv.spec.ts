/*
 * Checks the text that the export writes for small hand-made orders: first which columns and rows
 * come out, then how a cell is quoted or defused.
 */
import type { Order } from '#app/api/orders/types';
import { ordersToCsv } from './orders-csv';

const write = (orders: Order[]) => ordersToCsv(orders, () => '');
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
  // The order number comes last because only the second order has that key: columns are gathered
  // order by order, and the first order has already supplied the others.
  expect(write(orders).split('\n')).toEqual([
    'Outlet Name,Order Status,SKU Name,SKU ERP ID,Quantity ordered,Quantity delivered,Customer PO Number',
    'Bar  One,Received,Lager,1,2,0,',
    'Bar  One,Received,Assets,2,-2,0,',
    `"'=HYPERLINK(""https://x"") B",Received,Lager,1,2,0,'+1`,
    '',
  ]);
});

// A semicolon becomes a blank, so "PO;=1+1" begins with a letter and gets no apostrophe.
it.each([
  ['"=HYPERLINK("x")"', `"'""=HYPERLINK(""x"")"""`],
  ['PO;=1+1', 'PO =1+1'],
  [' \t=1+1', `'  =1+1`],
  ['"Bar', '"""Bar"'],
])('writes the order number %s as the text that it is', (purchaseOrderNumber, cell) => {
  const items = [{ name: 'Lager', sku: '1', quantity: 1 }];
  const [, row] = write([order({ items, purchaseOrderNumber })]).split('\n');
  expect(row).toBe(`${cell},Received,Lager,1,1,0`);
});
