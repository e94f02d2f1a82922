/*
 * Holds the demo data for Réunion, with order simulation of prices and taxes as its one feature.
 * fr-RE picks the French texts, offeredIn adds en-US, and placeOf brings phone numbers to nine
 * digits after +262.
 */
import { FeatureName } from '#app/core/config/feature-name';
import { blank, type Country, money } from './country.ts';

export const reunion: Country = {
  name: 'La Réunion',
  city: 'Saint-Pierre',
  depotStreet: '48 rue des Entrepôts',
  languages: ['fr-RE'],
  timeZoneId: 'Indian/Reunion',
  dateFormat: 'dd/MM/yyyy',
  phone: { prefix: '+262', digits: 9 },
  currency: money('n $', '€', [blank, ',']),
  priceLevel: 0.04,
  shops: [
    ['Le Bar du Lagon', '12 rue du Port'],
    ['Snack Ti Case', '7 chemin des Vacoas'],
    ['Le Grand Filaos', '3 place du Marché'],
    ['Chez Marie-Annick', '21 rue des Flamboyants'],
    ['Épicerie des Hauts', '5 chemin des Goyaviers'],
  ],
  owner: ['Julie', 'Hoarau'],
  salesRepresentative: 'Thierry Payet',
  driver: 'Fabrice Grondin',
  features: [FeatureName.OrderSimulationPricesAndTaxes],
};
