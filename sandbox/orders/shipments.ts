import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { DeliveryMethod, type Shipment } from '#app/api/orders/types';
import type { Outlet } from '#app/api/security/types';

const city = { countryName: 'Česko', city: 'Praha' };

/** How an order can reach the outlet: fetched from the centre, or brought. */
export const shipmentsFrom = (center: FulfillmentCenter | undefined, outlet: Outlet): Shipment[] => [
  {
    shipmentMethodCode: DeliveryMethod.CustomerPickUp,
    deliveryAddress: { firstName: center?.name, ...city, line1: 'Skladová 12' },
  },
  {
    shipmentMethodCode: DeliveryMethod.FixedRate,
    shipmentMethodOption: 'Ground',
    deliveryAddress: { firstName: outlet.name, lastName: '', ...city, line1: 'Nábřežní 4', line2: '' },
  },
];
