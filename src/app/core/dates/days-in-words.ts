import { getDefaultOptions } from 'date-fns';
import { languageChanges } from '#app/core/language/language-changes';

interface Parts {
  weekday?: string;
  month: string;
  year?: string;
}

const join = (...parts: (string | undefined)[]): string => parts.filter(Boolean).join(' ');

/** Where a day that is written in words has another order or other signs than "Sat 26 December 2026". */
const orders: Readonly<Record<string, ((parts: Parts) => string) | undefined>> = {
  cs: ({ weekday, month, year }) => join(weekday, 'd.', month, year),
  hu: ({ weekday, month, year }) => join(year && `${year}.`, month, weekday ? `d., ${weekday}` : 'd.'),
  vi: ({ weekday, month, year }) => {
    const words = month === 'MMMM' ? "'tháng' M" : month;
    return [weekday, `d ${words}`, year].filter(Boolean).join(', ');
  },
  zh: ({ weekday, year }) => `${year ? `${year}年` : ''}M月d日${weekday ?? ''}`,
};

/** The pattern of a date as the present language writes it. */
export function asSpoken(pattern: string): string {
  languageChanges();
  const language = getDefaultOptions().locale?.code.split('-')[0] ?? '';
  if (language === 'ar') return pattern.replaceAll(',', '،');
  const order = orders[language];
  if (!order) return pattern;
  return pattern.replace(
    /(?:(E{3,4}),? )?(?<!d)d (MMM+)(?: (yyyy))?/,
    (_, weekday?: string, month = '', year?: string) => order({ weekday, month, year }),
  );
}
