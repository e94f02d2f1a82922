import type { Order, OrderLineItem } from '#app/api/orders/types';
import { writeDay } from '#app/core/dates/date-reading';

interface Column {
  key: keyof Order;
  name: string;
  read: (order: Order, line: OrderLineItem) => string | number | null | undefined;
}

/** One line for each line of each order. The columns are those that the orders have, named alike in all languages. */
export function ordersToCsv(orders: readonly Order[], writeWeek: (date: string) => string): string {
  const candidates: Column[] = [
    { key: 'outletName', name: 'Outlet Name', read: (order) => order.outletName },
    { key: 'purchaseOrderNumber', name: 'Customer PO Number', read: (order) => order.purchaseOrderNumber },
    {
      key: 'createdDate',
      name: 'Ordered date',
      read: ({ createdDate }) => writeDay(createdDate, 'dd-MM-yyyy'),
    },
    { key: 'status', name: 'Order Status', read: (order) => order.status },
    {
      key: 'preferredDeliveryDate',
      name: 'Estimated Loading Week',
      read: ({ preferredDeliveryDate: date }) => date?.value && writeWeek(date.value),
    },
    { key: 'items', name: 'SKU Name', read: (_, line) => line.name || 'Assets' },
    { key: 'items', name: 'SKU ERP ID', read: (_, line) => line.sku },
    { key: 'items', name: 'Quantity ordered', read: (_, line) => line.quantity ?? 0 },
    { key: 'items', name: 'Quantity delivered', read: (_, line) => line['deliveredQuantity'] ?? 0 },
  ];
  const columns = new Set(orders.flatMap((order) => candidates.filter(({ key }) => key in order)));
  const write = (cells: unknown[]) => `${cells.map(writeCell).join(',')}\n`;
  return [
    write([...columns].map(({ name }) => name)),
    ...orders.flatMap((order) =>
      order.items.map((line) => write([...columns].map(({ read }) => read(order, line)))),
    ),
  ].join('');
}

/**
 * Users write some of the cells. One that begins like a formula would be run by a spreadsheet; a number is none. Many
 * spreadsheets part cells at semicolons or tabs, where a formula could begin too.
 */
function writeCell(cell: unknown): string {
  if (typeof cell === 'number') return String(cell);
  const text = String(cell ?? '').replace(/\r\n|[\r\n,;\t]/g, ' ');
  const safe = /^["\s]*[=+\-@]/.test(text) ? `'${text}` : text;
  return safe.includes('"') ? `"${safe.replaceAll('"', '""')}"` : safe;
}
