interface PhoneFormat {
  prefix: string;
  length: number;
}

/** The server writes "prefix|number of digits". */
export const readPhoneFormats = (formats: readonly string[]): PhoneFormat[] =>
  formats.map((format) => {
    const [prefix = '', length] = format.split('|');
    return { prefix, length: Number(length) };
  });

/** Nothing typed is fine, and so is everything where no format is known. */
export const isPhoneNumber = (typed: string, formats: readonly PhoneFormat[]): boolean =>
  !typed || !formats.length || (/^\d+$/.test(typed) && formats.some(({ length }) => typed.length === length));

/** Numbers are kept with "+84" or "084" in front. */
export function withoutPrefix(phone: string, prefix: string): string {
  const written = [prefix, prefix.replace('+', '0')].find((start) => phone.startsWith(start)) ?? '';
  return phone.slice(written.length);
}
