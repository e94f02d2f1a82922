import type { ConfigurationName } from '#app/core/config/configuration-names';
import { writeMoney } from '#app/ui/pipes/money';
import { type Say, sayIn } from '../languages/index.ts';
import type { Text } from '../languages/texts.ts';
import { type Country, priceIn } from './country.ts';
import { demo } from './demo.ts';
import { countries } from './index.ts';

/** The country that is played, with what the seeds ask of it. */
export interface Place {
  country: Country;
  say: Say;
  /** Says a text that may be a name, which stays as it is. */
  word: (text: string, value?: string | number) => string;
  /** What costs so much in the demo data. */
  price: (amount: number) => number;
  /** Writes what costs so much in the demo data, without decimals. */
  writePrice: (amount: number) => string;
  /** A phone number of the country, with these digits as far as they fit. */
  phone: (digits: string) => string;
}

export function placeOf(name?: ConfigurationName): Place {
  const country = name ? countries[name] : demo;
  const { currency, languages, phone } = country;
  const say = sayIn(name ? languages[0] : 'en-US');
  const price = (amount: number) => priceIn(country, amount);
  return {
    country,
    say,
    word: (text, value) => say(text as Text, value),
    price,
    writePrice: (amount) => writeMoney(price(amount), { ...currency, showDecimalDigits: false }),
    phone: (digits) => phone.prefix + digits.slice(-phone.digits).padStart(phone.digits, '7'),
  };
}
