import type { AppSettings, CurrencyFormat, StoreSettings } from '#app/api/settings/types';
import { FeatureName } from '#app/core/config/feature-name';

type Shop = [name: string, street: string];

/** What the stand-in needs to play a country. */
export interface Country {
  /** The country's name as its people write it. */
  name: string;
  city: string;
  /** Where customers fetch their orders. */
  depotStreet: string;
  /** The language of the contents first. English is on offer in each country. */
  languages: [string, ...string[]];
  timeZoneId: string;
  dateFormat: string;
  phone: { prefix: string; digits: number };
  currency: CurrencyFormat;
  /** What one minor unit of the demo prices, which are Czech, comes to in minor units there. */
  priceLevel: number;
  /** The outlets of the demo customers, then others that order from the same distributor. */
  shops: [Shop, Shop, Shop, ...Shop[]];
  owner: [firstName: string, lastName: string];
  salesRepresentative: string;
  driver: string;
  /** Features that the country's server has on beside the usual ones. */
  features?: FeatureName[];
  settings?: Partial<AppSettings>;
  storeSettings?: StoreSettings;
  /** What those are asked for who register an outlet for somebody else, where it is not the usual. */
  outletFields?: string[];
}

/** What costs so much in the demo data. */
export const priceIn = ({ priceLevel }: Country, amount: number): number => Math.round(amount * priceLevel);

/** "n" and "$" are the places of the amount and of the currency; the separators are those of thousands and decimals. */
export const money = (
  format: string,
  currencySymbol: string,
  [groupSeparator, decimalSeparator]: [string, string],
  decimalDigits = 2,
): CurrencyFormat => ({
  format,
  currencySymbol,
  decimalDigits,
  showDecimalDigits: decimalDigits > 0,
  decimalSeparator,
  groupSeparator,
  groupSize: 3,
});

/** A blank between thousands, as the server writes it. */
export const blank = '\\s';

/** The back office has a say in prices and orders. */
export const backOffice: FeatureName[] = [
  FeatureName.ExternalCartValidation,
  FeatureName.ExternalPriceValidation,
  FeatureName.RefreshCartAfterExternalValidation,
];
