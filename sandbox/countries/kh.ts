/*
 * Holds the demo data for Cambodia. Texts are said in Khmer, but sayIn writes the numbers in them
 * with Latin digits; the phone digits "123" are filled up to eight, as +85577777123.
 */
import { type Country, money } from './country.ts';

export const cambodia: Country = {
  name: 'កម្ពុជា',
  city: 'ភ្នំពេញ',
  depotStreet: 'ផ្លូវឃ្លាំង លេខ ៤៨',
  languages: ['km-KH'],
  timeZoneId: 'Asia/Phnom_Penh',
  dateFormat: 'dd/MM/yyyy',
  phone: { prefix: '+855', digits: 8 },
  currency: money('n$', '៛', [',', '.'], 0),
  priceLevel: 2,
  shops: [
    ['ភោជនីយដ្ឋាន មាត់ទន្លេ', 'ផ្លូវមាត់ទន្លេ លេខ ១២'],
    ['ហាងស្រាបៀរ ផ្កាឈូក', 'ផ្លូវផ្សារចាស់ លេខ ៧'],
    ['សួនច្បារ រាត្រី', 'ផ្លូវជាតិ លេខ ៣'],
    ['ហាងបាយ បងស្រី', 'ផ្លូវដើមត្នោត លេខ ២១'],
    ['ហាងលក់ទំនិញ សុខា', 'ផ្លូវវត្ត លេខ ៥'],
  ],
  owner: ['សុភា', 'ចាន់'],
  salesRepresentative: 'សុខ ពិសិដ្ឋ',
  driver: 'ហេង ដារា',
};
