/*
 * Holds the demo data for Egypt; ar-EG is the first language, so placeOf says its texts in Arabic,
 * and offeredIn adds en-US because the list has no English.
 */
import { type Country, money } from './country.ts';

export const egypt: Country = {
  name: 'مصر',
  city: 'الإسكندرية',
  depotStreet: '٤٨ شارع المخازن',
  languages: ['ar-EG'],
  timeZoneId: 'Africa/Cairo',
  dateFormat: 'dd/MM/yyyy',
  phone: { prefix: '+20', digits: 10 },
  currency: money('n $', 'ج.م.', [',', '.']),
  priceLevel: 2,
  shops: [
    ['مقهى النخلة', '١٢ شارع البحر'],
    ['مطعم الشراع', '٧ شارع الياسمين'],
    ['قاعة ليالي المدينة', '٣ ميدان السوق'],
    ['كافيه الركن الهادئ', '٢١ شارع الحديقة'],
    ['بقالة الأمانة', '٥ شارع النور'],
  ],
  owner: ['سلمى', 'منصور'],
  salesRepresentative: 'كريم فؤاد',
  driver: 'حسن عبد الله',
};
