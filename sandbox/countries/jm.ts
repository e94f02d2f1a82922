/*
 * Holds the demo data for Jamaica. Its en-JM has no table of translations, so texts stay in
 * English, and offeredIn adds nothing; the seven digits "5550123" become the phone number
 * +18765550123.
 */
import { type Country, money } from './country.ts';

export const jamaica: Country = {
  name: 'Jamaica',
  city: 'Kingston',
  depotStreet: '48 Wharf Road',
  languages: ['en-JM'],
  timeZoneId: 'America/Jamaica',
  dateFormat: 'dd/MM/yyyy',
  phone: { prefix: '+1876', digits: 7 },
  currency: money('$n', 'J$', [',', '.']),
  priceLevel: 15,
  shops: [
    ['Sea Breeze Bar', '12 Harbour Lane'],
    ['Miss Pearl Cook Shop', '7 Hibiscus Road'],
    ['Moonlight Lawn', '3 Market Square'],
    ['Half Way Jerk Yard', '21 Beach Road'],
    ['Brown Wholesale', '5 Mango Walk'],
  ],
  owner: ['Keisha', 'Campbell'],
  salesRepresentative: 'Devon Grant',
  driver: 'Winston Clarke',
};
