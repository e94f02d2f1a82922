/*
 * Holds the demo data for Italy, with the backOffice features switched on. nameOf cuts it-CH down
 * to "it" to find the Italian texts, and offeredIn adds en-US as the second language.
 */
import { backOffice, type Country, money } from './country.ts';

export const italy: Country = {
  name: 'Italia',
  city: 'Torino',
  depotStreet: 'Via dei Magazzini 48',
  languages: ['it-CH'],
  timeZoneId: 'Europe/Rome',
  dateFormat: 'dd/MM/yyyy',
  phone: { prefix: '+39', digits: 10 },
  currency: money('$ n', '€', ['.', ',']),
  priceLevel: 0.04,
  shops: [
    ['Bar del Ponte', 'Via delle Rose 12'],
    ['Osteria Tre Lanterne', 'Vicolo del Forno 7'],
    ['Birreria Gran Cortile', 'Piazza del Mercato 3'],
    ['Trattoria da Elsa', 'Via del Fiume 21'],
    ['Enoteca La Volpe', 'Via dei Tigli 5'],
  ],
  owner: ['Chiara', 'Bassani'],
  salesRepresentative: 'Paolo Ferrante',
  driver: 'Luca Marchetti',
  features: backOffice,
};
