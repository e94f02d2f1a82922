import { blank, type Country, money } from './country.ts';

/** South Africa: the kingdom with the same letters has no bars to deliver to. */
export const southAfrica: Country = {
  name: 'South Africa',
  city: 'Durban',
  depotStreet: '48 Depot Road',
  languages: ['en-US'],
  timeZoneId: 'Africa/Johannesburg',
  dateFormat: 'yyyy/MM/dd',
  phone: { prefix: '+27', digits: 9 },
  currency: money('$ n', 'R', [blank, ',']),
  priceLevel: 0.8,
  shops: [
    ['The Blue Heron Tavern', '12 Harbour Road'],
    ['Kwa-Thandi Tavern', '7 Acacia Street'],
    ['Grand Marquee Hall', '3 Market Square'],
    ['The Braai Yard', '21 Beach Road'],
    ['Corner Bottle Store', '5 Jacaranda Avenue'],
  ],
  owner: ['Thandi', 'Nkosi'],
  salesRepresentative: 'Pieter Vermaak',
  driver: 'Sipho Dlamini',
};
