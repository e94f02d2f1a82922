/*
 * Holds the demo data for Malaysia. The order of languages matters: placeOf says its texts in the
 * first, Malay, while inEachLanguage writes contents for ms-MY, zh-CN and the added en-US.
 */
import { type Country, money } from './country.ts';

export const malaysia: Country = {
  name: 'Malaysia',
  city: 'Pulau Pinang',
  depotStreet: '48 Jalan Gudang',
  languages: ['ms-MY', 'zh-CN'],
  timeZoneId: 'Asia/Kuala_Lumpur',
  dateFormat: 'dd/MM/yyyy',
  phone: { prefix: '+60', digits: 9 },
  currency: money('$n', 'RM', [',', '.']),
  priceLevel: 0.5,
  shops: [
    ['Restoran Tepi Sungai', '12 Jalan Pelabuhan'],
    ['Kopitiam Lorong Lama', '7 Lorong Melur'],
    ['Dewan Seri Angsana', '3 Dataran Pasar'],
    ['Bistro Lampu Malam', '21 Jalan Pantai'],
    ['Kedai Runcit Maju Jaya', '5 Jalan Kelapa'],
  ],
  owner: ['Mei Ling', 'Tan'],
  salesRepresentative: 'Farid Hassan',
  driver: 'Ravi Kumar',
};
