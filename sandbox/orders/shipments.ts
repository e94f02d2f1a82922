import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { DeliveryMethod, type Shipment } from '#app/api/orders/types';
import type { Outlet } from '#app/api/security/types';
import type { Country } from '../countries/country.ts';

/** How an order can reach the outlet: fetched from the depot, or brought. */
export const shipmentsFrom = (
  depot: FulfillmentCenter | undefined,
  outlet: Outlet,
  { city, depotStreet, name: countryName }: Country,
): Shipment[] => [
  {
    shipmentMethodCode: DeliveryMethod.CustomerPickUp,
    deliveryAddress: { firstName: depot?.name, countryName, city, line1: depotStreet },
  },
  {
    shipmentMethodCode: DeliveryMethod.FixedRate,
    shipmentMethodOption: 'Ground',
    deliveryAddress: {
      firstName: outlet.name,
      lastName: '',
      countryName,
      city,
      line1: outlet.addresses?.[0]?.line1,
      line2: outlet.addresses?.[0]?.line2,
    },
  },
];
