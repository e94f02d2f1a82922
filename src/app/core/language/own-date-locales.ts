/*
 * Builds date-fns locales from the English one by swapping in month and weekday names, and leaves
 * its format patterns and the rest as they are. The names come either from the browser's `Intl` or
 * from lists written here, and pass through one shared builder as the module loads.
 */
import type { Locale } from 'date-fns';
import { enUS } from 'date-fns/locale/en-US';

/** The languages that the date library does not bring. Months begin with January, days with Sunday. */
interface Names {
  months: string[];
  shortMonths: string[];
  days: string[];
  shortDays: string[];
}

const withNames = (code: string, { months, shortMonths, days, shortDays }: Names): Locale => ({
  ...enUS,
  code,
  localize: {
    ...enUS.localize,
    // date-fns hands over the month counted from 0. 'MMMM' asks for the width 'wide' and gets the
    // long name; any other width, the narrow one too, gets the short one.
    month: (month, options) => (options?.width === 'wide' ? months : shortMonths)[month] ?? '',
    day: (day, options) => (options?.width === 'wide' ? days : shortDays)[day] ?? '',
  },
});

function namesOfBrowser(code: string): Names {
  const write = (options: Intl.DateTimeFormatOptions, dates: Date[]) =>
    dates.map((date) => new Intl.DateTimeFormat(code, options).format(date));
  // The dates are made and formatted in the same local time zone, so the first of a month can't
  // slip into the month before.
  const months = Array.from({ length: 12 }, (_, month) => new Date(2023, month, 1));
  // 1 January 2023 was a Sunday, so index 0 gives Sunday and index 6 gives Saturday, 7 January.
  const days = Array.from({ length: 7 }, (_, day) => new Date(2023, 0, day + 1));
  return {
    months: write({ month: 'long' }, months),
    shortMonths: write({ month: 'short' }, months),
    days: write({ weekday: 'long' }, days),
    shortDays: write({ weekday: 'short' }, days),
  };
}

export const lo = withNames('lo', namesOfBrowser('lo'));

/** Chromium knows the numbers of these months only. */
export const my = withNames('my', {
  months: 'ဇန်နဝါရီ ဖေဖော်ဝါရီ မတ် ဧပြီ မေ ဇွန် ဇူလိုင် ဩဂုတ် စက်တင်ဘာ အောက်တိုဘာ နိုဝင်ဘာ ဒီဇင်ဘာ'.split(' '),
  shortMonths: 'ဇန် ဖေ မတ် ဧ မေ ဇွန် ဇူ ဩ စက် အောက် နို ဒီ'.split(' '),
  days: 'တနင်္ဂနွေ တနင်္လာ အင်္ဂါ ဗုဒ္ဓဟူး ကြာသပတေး သောကြာ စနေ'.split(' '),
  shortDays: 'နွေ လာ ဂါ ဟူး တေး ကြာ နေ'.split(' '),
});

const amharicMonths = 'ጃንዋሪ ፌብርዋሪ ማርች አፕሪል ሜይ ጁን ጁላይ ኦገስት ሴፕቴምበር ኦክቶበር ኖቬምበር ዲሴምበር'.split(' ');
const amharicDays = 'እሁድ ሰኞ ማክሰ እሮብ ሐሙስ አርብ ቅዳሜ'.split(' ');

export const am = withNames('am', {
  months: amharicMonths,
  shortMonths: amharicMonths,
  days: amharicDays,
  shortDays: amharicDays,
});

/**
 * The days open with Sunday here as well, since they are looked up by weekday number.
 * `weekStartsOn` in `rw` moves only the start of the week, not this order.
 */
const kinyarwanda = withNames('rw', {
  months:
    'Mutarama Gashyantare Werurwe Mata Gicuransi Kamena Nyakanga Kanama Nzeri Ukwakira Ugushyingo Ukuboza'.split(
      ' ',
    ),
  shortMonths: 'Mut Gas Wer Mat Gic Kam Nya Kan Nze Ukw Ugu Uku'.split(' '),
  days: [
    'Ku cyumweru',
    'Ku wa mbere',
    'Ku wa kabiri',
    'Ku wa gatatu',
    'Ku wa kane',
    'Ku wa gatanu',
    'Ku wa gatandatu',
  ],
  shortDays: 'cyu mbe kab gtu kan gnu gnd'.split(' '),
});

/** Monday is "the first" there. */
export const rw: Locale = { ...kinyarwanda, options: { weekStartsOn: 1 } };
