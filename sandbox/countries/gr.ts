/*
 * Holds the demo data for Greece, with the backOffice features switched on. placeOf fills short
 * phone numbers with sevens up to ten digits, so "123" becomes +307777777123, and el-GR picks the
 * Greek texts.
 */
import { backOffice, type Country, money } from './country.ts';

export const greece: Country = {
  name: 'Ελλάδα',
  city: 'Θεσσαλονίκη',
  depotStreet: 'Οδός Αποθηκών 48',
  languages: ['el-GR'],
  timeZoneId: 'Europe/Athens',
  dateFormat: 'dd/MM/yyyy',
  phone: { prefix: '+30', digits: 10 },
  currency: money('n $', '€', ['.', ',']),
  priceLevel: 0.04,
  shops: [
    ['Καφενείο Η Γωνιά', 'Οδός Λιμανιού 12'],
    ['Ταβέρνα Το Κύμα', 'Παραλιακή Οδός 7'],
    ['Μπυραρία Μεγάλη Αυλή', 'Πλατεία Αγοράς 3'],
    ['Ουζερί Το Φανάρι', 'Οδός Ανθέων 21'],
    ['Κάβα Νεφέλη', 'Οδός Πλατάνων 5'],
  ],
  owner: ['Ελένη', 'Παππά'],
  salesRepresentative: 'Νίκος Βλάχος',
  driver: 'Γιώργος Μανωλάς',
  features: backOffice,
};
