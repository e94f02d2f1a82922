import { type Country, money } from './country.ts';

/** The export business: importers overseas, who order by the pallet and the container. */
export const exporter: Country = {
  name: 'The Bahamas',
  city: 'Nassau',
  depotStreet: '48 Dock Road',
  languages: ['en-US'],
  timeZoneId: 'America/Nassau',
  dateFormat: 'dd/MM/yyyy',
  phone: { prefix: '+1242', digits: 7 },
  currency: money('$n', '€', [',', '.']),
  priceLevel: 0.04,
  shops: [
    ['Harbour Imports', '12 Bay Road'],
    ['Sandbar Beverages', '7 Coral Lane'],
    ['Island Drinks Wholesale', '3 Port Square'],
    ['Lighthouse Trading', '21 Beach Road'],
    ['Blue Hole Supplies', '5 Palm Avenue'],
  ],
  owner: ['Grace', 'Rolle'],
  salesRepresentative: 'Anna de Boer',
  driver: 'Mark Knowles',
};
