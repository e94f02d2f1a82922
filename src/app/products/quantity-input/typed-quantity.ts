import { latinDigits } from '#app/core/text/string-helpers';

/** "2,5", "2.5" and "٢٫٥" are one number, whatever the country writes. What is no number ends it. */
export const readQuantity = (text: string): number =>
  Number.parseFloat(
    latinDigits(text.trim())
      .replace(/[,٫]/, '.')
      .replace(/[^\d.].*/, ''),
  ) || 0;
