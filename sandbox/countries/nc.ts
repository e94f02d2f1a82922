/*
 * Holds the demo data for New Caledonia. Phone numbers have only six digits, so placeOf cuts
 * "12345678" to its end and gives +687345678; fr-NC picks the same French texts as fr-RE.
 */
import { blank, type Country, money } from './country.ts';

export const newCaledonia: Country = {
  name: 'Nouvelle-Calédonie',
  city: 'Nouméa',
  depotStreet: '48 rue des Docks',
  languages: ['fr-NC'],
  timeZoneId: 'Pacific/Noumea',
  dateFormat: 'dd/MM/yyyy',
  phone: { prefix: '+687', digits: 6 },
  currency: money('n $', 'F', [blank, ','], 0),
  priceLevel: 0.1,
  shops: [
    ['Le Bar de la Baie', '12 rue du Port'],
    ['Snack du Récif', '7 rue des Niaoulis'],
    ['Le Grand Kaori', '3 place du Marché'],
    ['La Case à Bières', '21 promenade de la Plage'],
    ['Magasin de la Vallée', '5 route des Cocotiers'],
  ],
  owner: ['Léa', 'Wamytan'],
  salesRepresentative: 'Marc Desvaux',
  driver: 'Jean-Paul Tein',
};
