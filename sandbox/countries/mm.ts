/*
 * Holds the demo data for Myanmar. my-MM picks the Burmese texts, where "my" is the language and
 * not Malaysia, and sayIn still writes the numbers in them with Latin digits.
 */
import { type Country, money } from './country.ts';

export const myanmar: Country = {
  name: 'မြန်မာ',
  city: 'မန္တလေး',
  depotStreet: 'ဂိုဒေါင်လမ်း အမှတ် ၄၈',
  languages: ['my-MM'],
  timeZoneId: 'Asia/Yangon',
  dateFormat: 'dd/MM/yyyy',
  phone: { prefix: '+95', digits: 9 },
  currency: money('n $', 'Ks', [',', '.'], 0),
  priceLevel: 1,
  shops: [
    ['မြစ်ကမ်းဘီယာဆိုင်', 'ကမ်းနားလမ်း အမှတ် ၁၂'],
    ['ရွှေကြာစားသောက်ဆိုင်', 'ပိတောက်လမ်း အမှတ် ၇'],
    ['လမင်းခန်းမ', 'ဈေးလမ်း အမှတ် ၃'],
    ['လမ်းထောင့်ဘီယာဆိုင်', 'ပန်းခြံလမ်း အမှတ် ၂၁'],
    ['မေတ္တာကုန်စုံဆိုင်', 'တံတားလမ်း အမှတ် ၅'],
  ],
  owner: ['သီတာ', 'ခင်'],
  salesRepresentative: 'ကိုမင်းထက်',
  driver: 'ဦးအောင်မြင့်',
};
