import { readBehindPrefix } from '#app/ui/phone-number/phone-number';

const prefix = '+84';

/** Top-ups take the ten digits that people dial at home in Vietnam. */
export const toLocalPhone = (phone: string): string =>
  readBehindPrefix(prefix, phone, [{ prefix, digits: 9 }])?.replace(prefix, '0') ?? phone;
