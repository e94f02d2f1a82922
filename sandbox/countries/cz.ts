/*
 * Describes Czechia as a country to play; the demo country spreads this record and replaces only
 * languages, shops and sales representative, so other changes reach it too.
 */
import { blank, type Country, money } from './country.ts';

/**
 * With a price level of 1, priceIn leaves 38900 at 38900.
 */
export const czechia: Country = {
  name: 'Česko',
  city: 'Praha',
  depotStreet: 'Skladová 12',
  languages: ['cs-CZ'],
  timeZoneId: 'Europe/Prague',
  dateFormat: 'dd.MM.yyyy',
  phone: { prefix: '+420', digits: 9 },
  currency: money('n $', 'Kč', [blank, ',']),
  priceLevel: 1,
  shops: [
    ['Hospoda U Tří lip', 'Nábřežní 4'],
    ['Bistro Pod Schody', 'Mlýnská 7'],
    ['Restaurace Velký dvůr', 'Tržní náměstí 3'],
    ['Kavárna Na Rohu', 'Lipová 21'],
    ['Potraviny U Mostu', 'Mostní 5'],
  ],
  owner: ['Eva', 'Malá'],
  salesRepresentative: 'Jan Horký',
  driver: 'Jana Nová',
};
