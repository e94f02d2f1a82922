const withoutZeros = (text: string): string => text.toLowerCase().replace(/\b0/g, '');

/** Finds "05.01.2027" by "5.1", too. A digit alone finds none: it may begin the number of an order. */
export function searchForDay(typed: string): (written: string) => boolean {
  const part = withoutZeros(typed);
  return (written) => /\d\D/.test(part) && ` ${withoutZeros(written)}`.includes(` ${part}`);
}
