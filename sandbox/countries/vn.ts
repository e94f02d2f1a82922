/*
 * Holds the demo data for Vietnam, with a feature that shows the receiver's phone number at
 * checkout and a setting for distributors who edit orders. vi-VN picks the Vietnamese texts, and
 * the phone digits "123" are filled up to nine, as +84777777123.
 */
import { FeatureName } from '#app/core/config/feature-name';
import { type Country, money } from './country.ts';

export const vietnam: Country = {
  name: 'Việt Nam',
  city: 'Đà Nẵng',
  depotStreet: '48 Đường Bến Hàng',
  languages: ['vi-VN'],
  timeZoneId: 'Asia/Ho_Chi_Minh',
  dateFormat: 'dd/MM/yyyy',
  phone: { prefix: '+84', digits: 9 },
  currency: money('n $', '₫', ['.', ','], 0),
  priceLevel: 10,
  shops: [
    ['Quán Sóng Xanh', '12 Đường Bờ Sông'],
    ['Bia Hơi Góc Phố', '7 Ngõ Hoa Giấy'],
    ['Nhà Hàng Sân Trăng', '120 Đại Lộ Biển Đông'],
    ['Quán Ốc Bà Sáu', '3 Đường Chợ Cũ'],
    ['Tạp Hóa Cô Mai', '25 Đường Hàng Dừa'],
  ],
  owner: ['Lan', 'Nguyễn'],
  salesRepresentative: 'Trần Minh Quân',
  driver: 'Phạm Văn Hải',
  features: [FeatureName.ShowReceiverPhoneNumberAtCheckOutPage],
  // Without this setting distributors only look at their orders.
  settings: { showDistributorOrderEditOption: true },
};
