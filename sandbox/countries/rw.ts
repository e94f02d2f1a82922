/*
 * Holds the demo data for Rwanda. placeOf says texts in Kinyarwanda, the first language, while
 * inEachLanguage writes contents three times: for rw-RW, fr-RW and the added en-US.
 */
import { type Country, money } from './country.ts';

export const rwanda: Country = {
  name: 'U Rwanda',
  city: 'Kigali',
  depotStreet: 'KN 48 St',
  languages: ['rw-RW', 'fr-RW'],
  timeZoneId: 'Africa/Kigali',
  dateFormat: 'dd/MM/yyyy',
  phone: { prefix: '+250', digits: 9 },
  currency: money('n $', 'FRw', ['.', ','], 0),
  priceLevel: 0.5,
  shops: [
    ['Akabari Ku Muyenzi', 'KG 12 Ave'],
    ['Resitora Inyange y’Ikiyaga', 'KN 7 Rd'],
    ['Inzu y’Ibirori Umucyo', 'KK 3 Ave'],
    ['Akabari Ku Gasozi', 'KG 21 St'],
    ['Iduka Amahoro', 'KN 5 St'],
  ],
  owner: ['Aline', 'Uwase'],
  salesRepresentative: 'Eric Habimana',
  driver: 'Jean Claude Mugisha',
};
