/**
 * Top-ups take the ten digits that people dial at home. Accounts may hold the number with the dialling code 84, with
 * or without a zero on either side of it.
 */
export const toLocalPhone = (phone: string): string =>
  // Some numbers at home begin with 084 as well.
  /^0\d{9}$/.test(phone) ? phone : phone.replace(/^[+0]?840?/, '0');
