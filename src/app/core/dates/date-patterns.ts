import { getDefaultOptions } from 'date-fns';
import { languageChanges } from '#app/core/language/language-changes';

interface Parts {
  weekday?: string;
  month: string;
  year?: string;
}

/** Patterns of the date library for what a language writes unlike English: "Sat 26 December 2026", "Sat, 26/12/2026". */
interface Habit {
  /** In place of a shortened weekday, which would mislead. */
  weekday?: string;
  /** Months are never shortened. */
  hasWholeMonths?: boolean;
  comma?: string;
  inWords?: (parts: Parts) => string;
  inNumbers?: (day: string, weekday: string) => string;
  /** "Jan, 2026", where the year comes first. */
  yearBefore?: (month: string) => string;
}

const join = (...parts: (string | undefined)[]): string => parts.filter(Boolean).join(' ');

const habits: Readonly<Record<string, Habit | undefined>> = {
  ar: { weekday: 'EEEE', hasWholeMonths: true, comma: '،' },
  cs: {
    weekday: 'EEEEEE',
    inWords: ({ weekday, month, year }) => join(weekday, 'd.', month === 'MMM' ? 'M.' : month, year),
    inNumbers: (day, weekday) => `${weekday} ${day}`,
  },
  fr: {
    // Only the first of a month is an ordinal: "1er mars".
    inWords: ({ weekday, month, year }) => join(weekday, 'do', month, year),
    inNumbers: (day, weekday) => `${weekday} ${day}`,
  },
  hu: {
    weekday: 'EEEE',
    inWords: ({ weekday, month, year }) => join(year && `${year}.`, month, weekday ? `d., ${weekday}` : 'd.'),
    // The day is an ordinal, unless the country writes it with slashes.
    inNumbers: (day, weekday) => `${day}${/\.[^.']+'?$/.test(day) ? '.' : ''}, ${weekday}`,
    yearBefore: (month) => `y. ${month}`,
  },
  it: {
    inWords: ({ weekday, month, year }) => join(weekday, 'd', month, year),
    inNumbers: (day, weekday) => `${weekday} ${day}`,
  },
  km: { weekday: 'EEEE' },
  my: {
    weekday: 'EEEE',
    hasWholeMonths: true,
    comma: '၊',
    inWords: ({ weekday, month, year }) => [year, `${month} d`, weekday].filter(Boolean).join('၊ '),
    yearBefore: (month) => `y၊ ${month}`,
  },
  pt: {
    weekday: "EEE'.'",
    hasWholeMonths: true,
    inWords: ({ weekday, month, year }) =>
      (weekday ? `${weekday}, ` : '') + ['d', month, year].filter(Boolean).join(" 'de' "),
  },
  rw: { weekday: 'EEEE', hasWholeMonths: true },
  vi: {
    inWords: ({ weekday, year }) => [weekday, "d 'tháng' M", year].filter(Boolean).join(', '),
  },
  zh: {
    comma: '',
    inWords: ({ weekday, year }) => `${year ? `${year}年` : ''}M月d日${weekday ?? ''}`,
    inNumbers: (day, weekday) => `${day}（${weekday}）`,
    yearBefore: (month) => `y年${month}`,
  },
};

const inWordsPattern = /(?:([^\s,]*EE[^\s,]*),? )?(?<!d)d (MMM+)(?: (yyyy))?/;
const inNumbersPattern = /^([^\s,]*EE[^\s,]*), (.+)$/;
const monthOfYearPattern = /^(LLL+), y$/;

/** The pattern of a date as the present language writes it. */
export function asSpoken(pattern: string): string {
  languageChanges();
  const language = getDefaultOptions().locale?.code.split('-')[0] ?? '';
  const {
    comma = ',',
    hasWholeMonths,
    inNumbers,
    inWords,
    weekday = 'EEE',
    yearBefore,
  } = habits[language] ?? {};
  const names = pattern
    .replace(/\bEEE\b/, weekday)
    .replace(/\b(MMM|LLL)\b/g, (month) => (hasWholeMonths ? month + month.charAt(0) : month));
  const ordered = inWordsPattern.test(names)
    ? names.replace(inWordsPattern, (text, day?: string, month = '', year?: string) =>
        inWords ? inWords({ weekday: day, month, year }) : text,
      )
    : names
        .replace(inNumbersPattern, (text, day: string, others: string) =>
          inNumbers ? inNumbers(others, day) : text,
        )
        .replace(monthOfYearPattern, (text, month: string) => yearBefore?.(month) ?? text);
  return ordered.replaceAll(',', comma);
}

/** Puts the weekday beside a day that is written in numbers. */
export const besideWeekday = (day: string): string => asSpoken(`EEE, '${day.replaceAll("'", "''")}'`);
