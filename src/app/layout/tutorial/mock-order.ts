/*
 * Holds one made-up order with two lines built by a small helper. The totals are typed in by hand,
 * so a changed line means changing them too: 24000 + 12960 = 36960 as subtotal, less 4000 discount
 * is 32960, plus 3296 tax and 1100 deposit makes 37356.
 */
import { type DateValue, type Order, type OrderLineItem, OrderStatus } from '#app/api/orders/types';

/**
 * One object serves as both the estimated and the preferred date.
 */
const deliveryDay: DateValue = { value: '2021-02-10T00:00:00Z', formattedValue: '10.02.2021' };
const notSet: DateValue = { value: '', formattedValue: 'Undefined' };

/**
 * Only `extendedPrice` is calculated, for example 5 × 2592 = 12960. The deposit is 100 a piece,
 * which gives the order's 1100 for 11 pieces.
 */
const line = (
  sku: string,
  name: string,
  picture: string,
  quantity: number,
  price: number,
): OrderLineItem => ({
  id: `demo-${sku}`,
  productId: sku,
  sku,
  name,
  brand: 'Brevanto',
  imageUrl: `/assets/static/images/${picture}.svg`,
  packageType: 'Case',
  packageName: '24 × 320 ml',
  packageSize: 1,
  quantity,
  listPrice: price,
  salePrice: price,
  placedPrice: price,
  extendedPrice: quantity * price,
  emptiesDeposit: 100,
  taxPercentRate: 0.1,
  isPromo: true,
  isInStock: true,
});

/** The list of orders shows it while its tutorial runs and the user has none. */
export const mockOrder: Order = {
  id: 'demo',
  number: 'CO210209-00001',
  status: OrderStatus.Received,
  extendedStatus: 'received.distributor.default',
  createdDate: '2021-02-09T08:00:00Z',
  estimatedDeliveryDate: deliveryDay,
  preferredDeliveryDate: deliveryDay,
  deliveryDate: notSet,
  shippedDate: notSet,
  outletId: '',
  outletName: '',
  currencyCode: 'USD',
  hasPaymentProvider: true,
  payments: [],
  itemsCount: 2,
  itemsQuantity: 11,
  subTotal: 36960,
  extendedPriceTotal: 36960,
  discountTotal: 4000,
  taxTotal: 3296,
  emptiesDepositTotal: 1100,
  total: 37356,
  items: [
    line('1001', 'Brevanto Pilsner', 'can-lager', 6, 4000),
    line('1002', 'Brevanto Zero', 'can-zero', 5, 2592),
  ],
};
