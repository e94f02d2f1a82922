import type { Country } from './country.ts';
import { czechia } from './cz.ts';

/** What plays when no country is named: the usual build's server, with names and contents for whoever works on it. */
export const demo: Country = {
  ...czechia,
  languages: ['cs-CZ', 'en-US', 'ar-EG'],
  shops: [
    ['Bar One', 'Main Street 1'],
    ['Bar Two', 'Side Street 2'],
    ['Grand Hall', 'Market Square 3'],
    ['The Crooked Oar', 'Harbour Street 1'],
    ['Bistro Amandine', 'Harbour Street 2'],
    ['Number Nine', 'Harbour Street 3'],
    ['Harbour Street Stores', 'Harbour Street 4'],
  ],
  salesRepresentative: 'Ann Miller',
};
