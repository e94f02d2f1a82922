/*
 * Holds the demo data for Hungary. placeOf keeps the last nine digits of a longer phone number, so
 * "12345678901" becomes +36345678901, and hu-HU picks the Hungarian texts, with en-US offered
 * beside them.
 */
import { blank, type Country, money } from './country.ts';

export const hungary: Country = {
  name: 'Magyarország',
  city: 'Győr',
  depotStreet: 'Raktár utca 48.',
  languages: ['hu-HU'],
  timeZoneId: 'Europe/Budapest',
  dateFormat: 'yyyy.MM.dd',
  phone: { prefix: '+36', digits: 9 },
  currency: money('n $', 'Ft', [blank, ','], 0),
  priceLevel: 0.16,
  shops: [
    ['Kék Horgony Söröző', 'Kikötő utca 12.'],
    ['Három Szarka Vendéglő', 'Gesztenye köz 7.'],
    ['Nagyudvar Étterem', 'Piac tér 3.'],
    ['Sarki Presszó', 'Malom utca 21.'],
    ['Vegyesbolt a Hídnál', 'Híd utca 5.'],
  ],
  owner: ['Eszter', 'Halmos'],
  salesRepresentative: 'Gábor Zoltán',
  driver: 'Kiss Péter',
};
