/*
 * Holds the demo data for Mozambique, which the table of countries keeps under MZUB. pt-MZ picks
 * the Portuguese texts, and placeOf brings phone numbers to nine digits, so "123" becomes
 * +258777777123.
 */
import { type Country, money } from './country.ts';

export const mozambique: Country = {
  name: 'Moçambique',
  city: 'Beira',
  depotStreet: 'Rua dos Armazéns 48',
  languages: ['pt-MZ'],
  timeZoneId: 'Africa/Maputo',
  dateFormat: 'dd/MM/yyyy',
  phone: { prefix: '+258', digits: 9 },
  currency: money('n $', 'MT', ['.', ',']),
  priceLevel: 2,
  shops: [
    ['Bar Maré Alta', 'Rua do Porto 12'],
    ['Barraca da Tia Rosa', 'Rua das Acácias 7'],
    ['Salão Grande Palmar', 'Praça do Mercado 3'],
    ['Take-Away Sabor da Beira', 'Avenida da Praia 21'],
    ['Mercearia Boa Hora', 'Rua dos Coqueiros 5'],
  ],
  owner: ['Celeste', 'Macuácua'],
  salesRepresentative: 'Hélder Nhantumbo',
  driver: 'Armando Sitoe',
};
