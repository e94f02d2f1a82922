import { invoicedPrice } from '#app/catalog/index';
import type { Tile, TileRecord } from '../tile';

/** One of the quantities of a line that stand side by side: ordered, confirmed, delivered, on its way. */
export interface Column {
  /** Translation key. */
  title?: string;
  /** In minor units; "free" for a gift. */
  amount?: number | 'free';
  /** A number to read, or what the host put between the tile's tags. */
  quantity: number | 'slot';
  isDelivered?: boolean;
}

const text = (name: string) => `shared.product.${name}`;

/** Before an invoice: ordered, and delivered once it is. */
function delivered(tile: Tile): Column[] {
  const { deliveredQuantity = 0, extendedPrice = 0 } = tile.record();
  if (!tile.showDeliveredColumn()) return [{ quantity: 'slot' }];
  return [
    { title: text('ordered'), amount: extendedPrice, quantity: 'slot' },
    {
      title: text('delivered'),
      amount: deliveredAmount(tile),
      quantity: deliveredQuantity,
      isDelivered: true,
    },
  ];
}

function confirmedWithAmounts(tile: Tile, confirmed: number, deliveredPrice: number): Column[] {
  const { deliveredQuantity = 0, isGift } = tile.record();
  const hasDelivered = tile.showDeliveredColumn();
  const ordered: Column = {
    title: hasDelivered ? text('confirmed') : undefined,
    amount: isGift ? 'free' : confirmed,
    quantity: 'slot',
  };
  const received: Column = {
    title: text('delivered'),
    amount: isGift ? 'free' : deliveredPrice,
    quantity: deliveredQuantity,
    isDelivered: true,
  };
  return hasDelivered ? [ordered, received] : [ordered];
}

const confirmedWithInvoice = (tile: Tile): Column[] =>
  confirmedWithAmounts(tile, tile.prices().actualPrice, deliveredAmount(tile));

function confirmedEmpties(tile: Tile): Column[] {
  const { deliveredQuantity = 0, emptiesReturn = 0, quantity } = tile.record();
  return confirmedWithAmounts(tile, emptiesReturn * quantity, emptiesReturn * deliveredQuantity);
}

function confirmedWithoutAmounts(tile: Tile): Column[] {
  const { deliveredQuantity = 0 } = tile.record();
  const received: Column = { title: text('delivered'), quantity: deliveredQuantity, isDelivered: true };
  return [
    { title: text('confirmed'), quantity: 'slot' },
    ...(tile.showDeliveredColumn() ? [received] : []),
    ...onTheWay(tile),
  ];
}

function confirmedWithoutInvoice(tile: Tile): Column[] {
  const { originalQuantity = 0 } = tile.record();
  return [
    {
      title: text('ordered'),
      amount: tile.prices().actualPrice * originalQuantity,
      quantity: originalQuantity,
    },
    { title: text('confirmed'), amount: deliveredAmount(tile), quantity: 'slot', isDelivered: true },
  ];
}

/** All to read. Some servers write the ordered quantity with a capital letter. */
function orderedAndConfirmed(tile: Tile): Column[] {
  const record = tile.record() as TileRecord & { Quantity?: number };
  if (!tile.showConfirmedColumn()) return [{ quantity: record.Quantity ?? record.quantity }];
  return [
    { title: text('ordered'), quantity: record.Quantity ?? record.quantity },
    { title: text('confirmed'), quantity: record.quantity, isDelivered: true },
    ...onTheWay(tile),
  ];
}

const onTheWay = (tile: Tile): Column[] =>
  tile.showConfirmedColumn() && tile.orderDeliveries().length
    ? [{ title: text('delivery-in-progress'), quantity: tile.deliveriesQuantity() }]
    : [];

/** What was invoiced, or else ordered. */
function deliveredAmount(tile: Tile): number {
  const line = tile.record();
  if (tile.context.features.EnableDiscountCalculationWhenPriceIsHidden) return 0;
  return line.hasInvoice ? invoicedPrice(line) : (line.extendedPrice ?? 0);
}

/** The quantity of a row or card; it grows into columns in the lists of an order. */
function usual(tile: Tile): Column[] {
  if (!tile.context.features.SummarizeInvoices) return delivered(tile);
  if (tile.record().hasInvoice) return confirmedWithInvoice(tile);
  return tile.showDeliveredColumn() ? confirmedWithoutInvoice(tile) : delivered(tile);
}

export const columnGroups = {
  usual,
  delivered,
  confirmedWithInvoice,
  confirmedEmpties,
  confirmedWithoutAmounts,
  orderedAndConfirmed,
  slot: (): Column[] => [{ quantity: 'slot' }],
  confirmed: (): Column[] => [{ title: text('confirmed'), quantity: 'slot' }],
};

/** Where a line has but one quantity, and it stays, a single row holds the line. */
export function onlyColumn(tile: Tile, group: keyof typeof columnGroups): Column | undefined {
  const [column, ...others] = columnGroups[group](tile);
  return others.length || !tile.isReadOnly() ? undefined : column;
}
