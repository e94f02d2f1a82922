/*
 * Holds the demo data for Nigeria, which also names its own outletFields and sets a minimum order
 * quantity of 3. With en-US as its language, texts need no translation and offeredIn returns the
 * list as it is.
 */
import { type Country, money } from './country.ts';

export const nigeria: Country = {
  name: 'Nigeria',
  city: 'Lagos',
  depotStreet: '48 Warehouse Road',
  languages: ['en-US'],
  timeZoneId: 'Africa/Lagos',
  dateFormat: 'dd/MM/yyyy',
  phone: { prefix: '+234', digits: 10 },
  currency: money('$n', '₦', [',', '.']),
  priceLevel: 25,
  shops: [
    ['Palm Corner Bar', '12 Creek Road'],
    ['Mama Titi Spot', '7 Baobab Close'],
    ['Starlight Event Hall', '3 New Market Square'],
    ['Chop & Chill', '21 Lagoon Street'],
    ['Blessing Stores', '5 Mango Avenue'],
  ],
  owner: ['Amaka', 'Eze'],
  salesRepresentative: 'Tunde Bakare',
  driver: 'Musa Danladi',
  outletFields: ['OutletName', 'OutletEmail', 'OutletPhone', 'SemId'],
  storeSettings: { minimumOrderQuantity: 3 },
};
