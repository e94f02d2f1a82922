import { latinDigits } from '#app/core/text/string-helpers';

/** "1.000", "1,000" and "1 000" are a thousand, as each country groups its digits: nobody orders a thousandth. */
const thousands = /^([1-9]\d{0,2})[\s.,٬’'](?=\d{3}$)/;

/** "2,5", "2.5" and "٢٫٥" are one number, whatever the country writes. What is no number ends it. */
export const readQuantity = (text: string): number =>
  Number.parseFloat(
    latinDigits(text.trim())
      .replace(thousands, '$1')
      .replace(/[,٫]/, '.')
      .replace(/[^\d.].*/, ''),
  ) || 0;
