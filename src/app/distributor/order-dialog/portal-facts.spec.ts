/*
 * Checks facts by the lines of text that they carry. A helper puts settings into the store, lays
 * the fields of a case over a common order and gathers the lines of the facts whose title ends as
 * asked. The payment cases expect translation keys in place of wording.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { DeliveryMethod, type Order, type Shipment } from '#app/api/orders/types';
import type { StoreSettings } from '#app/api/settings/types';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { PortalFacts } from './portal-facts';

const method = { code: '02', name: 'Cash on delivery' };
/**
 * New, unpaid and with a payment provider: without further fields this is the order that is "still
 * to be paid".
 */
const ordered: Partial<Order> = {
  status: 'New Order',
  total: 500,
  paymentMethod: '02',
  hasPaymentProvider: true,
  outletAddress: 'Main Street 1',
  estimatedDeliveryDate: { value: '2999-01-04T00:00:00Z', formattedValue: 'Set' },
};

beforeEach(() => void startStore());

/** The lines of a fact, by the end of its title. */
function linesOf(title: string, more: Partial<Order>, settings: StoreSettings = {}) {
  TestBed.inject(Store).dispatch(settingsFetched(settingsWith(FeatureName.EnableCustomerPickUp)));
  TestBed.inject(Store).dispatch(
    settingsStoreFetched([
      { id: '', settings: { ...settings, partialPaymentsEnabled: true, paymentMethods: [method] } },
    ]),
  );
  // Fields of the case win over the common ones, so { status: 'Cancelled' } replaces 'New Order'
  // and keeps the rest.
  const order = { ...ordered, ...more } as Order;
  const facts = TestBed.inject(PortalFacts).of(order, { order, useNewOrders: true }, null);
  // Facts that do not apply are null, false or undefined and give no lines. Empty lines go too:
  // the common order has no outlet name, so its outlet fact comes down to the address alone. An
  // empty result may thus mean a missing fact or one without lines.
  return facts.flatMap((fact) => (fact && fact.title.endsWith(title) ? fact.lines : [])).filter(Boolean);
}

// Once something is paid or under way, neither the reminder nor the name of the payment method is
// expected any more.
it.each<[string, Partial<Order>, string[]]>([
  ['paid', { isPaid: true }, ['shared.order-list.table.payment-column-paid']],
  ['paid in part', { payments: [{ status: 'Paid' }] }, ['order-history.partly-paid']],
  [
    'paid in part, with the rest on its way',
    { paidTotal: 200, payments: [{ status: 'Paid' }, { status: 'Pending' }] },
    ['order-history.partly-paid', 'shared.order-list.table.payment-column-pending'],
  ],
  ['being paid', { payments: [{ status: 'Pending' }] }, ['shared.order-list.table.payment-column-pending']],
  ['still to be paid', {}, ['distributor.order-dialog.not-paid', 'Cash on delivery']],
  ['on account', { hasPaymentProvider: false }, ['Cash on delivery']],
  ['cancelled', { status: 'Cancelled' }, []],
])('tells whoever brings an order that it is %s', (_, more, expected) =>
  expect(linesOf('payment-method.title', more)).toEqual(expected),
);

/**
 * The first name holds the name of the depot. It belongs to the pickup fact and must not turn up
 * in the address of the outlet.
 */
const place = { firstName: 'North Depot', line1: 'Dock Road 5', line2: 'Back Yard 2', city: 'Port' };
const shipped = (shipmentMethodCode: DeliveryMethod): { shipments: Shipment[] } => ({
  shipments: [{ shipmentMethodCode, deliveryAddress: place }],
});

it('names the yard and the town of an order that is brought, and the depot of one that is fetched', () => {
  const address = 'Dock Road 5, Back Yard 2, Port';
  expect(linesOf('outlet', shipped('FixedRate'))).toEqual([address]);
  expect(linesOf('outlet', shipped('CustomerPickUp'))).toEqual(['Main Street 1']);
  expect(linesOf('pickup-title', shipped('CustomerPickUp'))).toEqual(['North Depot', address]);
});

it('tells whoever has to choose the day which one the customer expects', () => {
  // Both calls use the same order, and only the setting differs. The second checks the number of
  // lines, not how the date is written.
  expect(linesOf('estimated-delivery-date', {})).toEqual([]);
  expect(linesOf('estimated-delivery-date', {}, { distributorPortalSelectDeliveryDate: true })).toHaveLength(
    1,
  );
});
