/*
 * Checks the two helpers behind the list of purchase orders: the sums of each group, and the
 * stored delivery days through changes of the cart.
 */
import { PurchaseOrderDays } from './purchase-order-days';
import { groupByPurchaseOrder } from './purchase-order-groups';

const line = (purchaseOrderNumber: string, quantity: number, extendedPrice: number, deposit = 0) => ({
  purchaseOrderNumber,
  quantity,
  extendedPrice,
  emptiesDepositTotal: deposit,
  taxPercentRate: 0.21,
});

// For P-2 the tax is 0.21 * 4500 = 945, without the deposit of 480, and the total 4500 + 480 + 945
// = 5925. P-1 has the 2 lines of P-2 before it.
it('adds up what is paid for each purchase order of an uploaded cart', () => {
  const lines = [line('P-2', 2, 2000), line('P-1', 1, 500), line('P-2', 3, 2500, 480)];
  expect(groupByPurchaseOrder(lines)).toEqual([
    {
      purchaseOrderNumber: 'P-2',
      products: [lines[0], lines[2]],
      linesBefore: 0,
      sums: { quantity: 5, subTotal: 4500, deposit: 480, tax: 945, total: 5925 },
    },
    {
      purchaseOrderNumber: 'P-1',
      products: [lines[1]],
      linesBefore: 2,
      sums: { quantity: 1, subTotal: 500, deposit: 0, tax: 105, total: 605 },
    },
  ]);
});

it('keeps the chosen weeks when lines change, and under a new number', () => {
  const days = new PurchaseOrderDays();
  const usual = '2026-12-28T00:00:00.000Z';
  const chosen = '2027-01-04T00:00:00.000Z';
  days.record(['A', 'B', 'C'], usual);
  days.choose('B', chosen);
  // C is no longer named and falls out, while B keeps its own week instead of the usual one.
  days.record(['A', 'B'], usual);
  days.rename('B', 'D');
  days.record(['A', 'D'], usual);
  expect(JSON.parse(localStorage.getItem('purchaseOrderNumberList') ?? '')).toMatchObject([
    { purchaseOrderNumber: 'A', preferredDeliveryDate: usual, orderStatus: true },
    { purchaseOrderNumber: 'D', preferredDeliveryDate: chosen, orderStatus: true },
  ]);
  // The day is read as local midnight of the written date, whatever the time zone.
  expect(days.chosen.get('D')).toEqual(new Date(2027, 0, 4));
});
