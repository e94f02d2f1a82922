/** The texts of the date pickers in one language. Days begin with Sunday, months with January. */
export interface CalendarLocale {
  /** 0 is Sunday. */
  firstDayOfWeek: number;
  /**
   * Index 0 is Sunday also where firstDayOfWeek is 1; the start of the week never reorders the
   * lists.
   */
  dayNames: readonly string[];
  dayNamesShort: readonly string[];
  dayNamesMin: readonly string[];
  monthNames: readonly string[];
  monthNamesShort: readonly string[];
  today: string;
  clear: string;
  /**
   * CalendarHelperService overwrites this with the pattern of the country.
   */
  dateFormat: string;
  weekHeader: string;
}

/**
 * Splits at each single space, so a name that itself has a space, such as "Thứ 2", must be written
 * in an array instead.
 */
const words = (text: string): string[] => text.split(' ');
/**
 * Counts from 1 to 12, not from 0: index 0 calls name(1), which gives "Tháng 1" for Vietnamese.
 */
const numbered = (name: (month: number) => string): string[] =>
  Array.from({ length: 12 }, (_, index) => name(index + 1));

/**
 * Also the base of EG, TH, KR and of the locales that the date library fills, so a change here
 * shows in all of them.
 */
const EN: CalendarLocale = {
  firstDayOfWeek: 1,
  dayNames: words('Sunday Monday Tuesday Wednesday Thursday Friday Saturday'),
  dayNamesShort: words('Sun Mon Tue Wed Thu Fri Sat'),
  dayNamesMin: words('Su Mo Tu We Th Fr Sa'),
  monthNames: words('January February March April May June July August September October November December'),
  monthNamesShort: words('Jan Feb Mar Apr May Jun Jul Aug Sep Oct Nov Dec'),
  today: 'Today',
  clear: 'Clear',
  dateFormat: 'dd.mm.yy',
  weekHeader: 'Wk',
};

/**
 * Differs from EN only in the first day of the week; the lists are the same arrays.
 */
const EG: CalendarLocale = { ...EN, firstDayOfWeek: 0 };

/**
 * Monday is day 2, so the number is the index plus one; Sunday has letters instead. One array
 * serves both the short and the shortest names.
 */
const vietnameseDays = ['CN', 'Th 2', 'Th 3', 'Th 4', 'Th 5', 'Th 6', 'Th 7'];
const VN: CalendarLocale = {
  firstDayOfWeek: 0,
  dayNames: ['Chủ nhật', 'Thứ 2', 'Thứ 3', 'Thứ 4', 'Thứ 5', 'Thứ 6', 'Thứ 7'],
  dayNamesShort: vietnameseDays,
  dayNamesMin: vietnameseDays,
  monthNames: numbered((month) => `Tháng ${month}`),
  monthNamesShort: numbered((month) => `T${month}`),
  today: 'Hôm nay',
  clear: 'Xóa',
  dateFormat: 'dd.mm.yy',
  weekHeader: 'Tuần',
};

const malayDays = words('Ah Is Se Ra Kh Ju Sa');
const MY: CalendarLocale = {
  firstDayOfWeek: 0,
  dayNames: words('Ahad Isnin Selasa Rabu Khamis Jumaat Sabtu'),
  dayNamesShort: malayDays,
  dayNamesMin: malayDays,
  monthNames: words('Januari Februari Mac April Mei Jun Julai Ogos September Oktober November Disember'),
  monthNamesShort: words('Jan Feb Mac Apr Mei Jun Jul Ogos Sep Okt Nov Dis'),
  today: 'Hari ini',
  clear: 'Padam',
  dateFormat: 'dd.mm.yy',
  weekHeader: 'Minggu',
};

/**
 * The bare signs serve as short names; the full name puts two signs before them, so "日" becomes
 * "星期日".
 */
const chineseDays = words('日 一 二 三 四 五 六');
/**
 * Full month names add "月" to these: the last, "十二", becomes "十二月".
 */
const chineseMonths = words('一 二 三 四 五 六 七 八 九 十 十一 十二');
const CN: CalendarLocale = {
  firstDayOfWeek: 0,
  dayNames: chineseDays.map((day) => `星期${day}`),
  dayNamesShort: chineseDays,
  dayNamesMin: chineseDays,
  monthNames: chineseMonths.map((month) => `${month}月`),
  monthNamesShort: chineseMonths,
  today: '今日',
  clear: '清除',
  dateFormat: 'dd.mm.yy',
  weekHeader: '周',
};

/**
 * The month names are one text in two pieces. The space that ends the first piece keeps June and
 * July apart; without it they would be one word and the list would have 11 names.
 */
const GR: CalendarLocale = {
  firstDayOfWeek: 1,
  dayNames: words('Κυριακή Δευτέρα Τρίτη Τετάρτη Πέμπτη Παρασκευή Σάββατο'),
  dayNamesShort: words('Κυρ Δευ Τρι Τετ Πεμ Παρ Σαβ'),
  dayNamesMin: words('Κυ Δε Τρ Τε Πε Πα Σα'),
  monthNames: words(
    'Ιανουάριος Φεβρουάριος Μάρτιος Απρίλιος Μάιος Ιούνιος ' +
      'Ιούλιος Αύγουστος Σεπτέμβριος Οκτώβριος Νοέμβριος Δεκέμβριος',
  ),
  monthNamesShort: words('ΙΑΝ ΦΕΒ ΜΑΡ ΑΠΡ ΜΑΙ ΙΟΥΝ ΙΟΥΛ ΑΥΓ ΣΕΠ ΟΚΤ ΝΟΕ ΔΕΚ'),
  today: 'Σήμερα',
  clear: 'Clear',
  dateFormat: 'dd.mm.yy',
  weekHeader: 'Εβδ',
};

const thaiDays = words('อา จ อ พ พฤ ศ ส');
/**
 * What is not listed here stays as in EN. The spread has to come first, or it would put the
 * English values back.
 */
const TH: CalendarLocale = {
  ...EN,
  firstDayOfWeek: 0,
  dayNamesShort: thaiDays,
  dayNamesMin: thaiDays,
  monthNames: words('มกราคม กุมภาพันธ์ มีนาคม เมษายน พฤษภาคม มิถุนายน กรกฎาคม สิงหาคม กันยายน ตุลาคม พฤศจิกายน ธันวาคม'),
};

/**
 * Months are numbers with a sign, from "1월" to "12월"; what is not listed stays as in EN.
 */
const KR: CalendarLocale = {
  ...EN,
  firstDayOfWeek: 0,
  dayNamesShort: words('일 월 화 수 목 금 토'),
  monthNames: numbered((month) => `${month}월`),
};

const HT: CalendarLocale = {
  firstDayOfWeek: 1,
  dayNames: words('Dimanche Lundi Mardi Mercredi Jeudi Vendredi Samedi'),
  dayNamesShort: words('Dim Lun Mar Mer Jeu Ven Sam'),
  dayNamesMin: words('Di Lu Ma Me Je Ve Sa'),
  monthNames: words('Janvier Février Mars Avril Mai Juin Juillet Août Septembre Octobre Novembre Décembre'),
  monthNamesShort: words('Jan Fev Mar Avr Mai Jun Jul Aou Sep Oct Nov Dec'),
  today: "Aujourd'hui",
  clear: 'Effacer',
  dateFormat: 'dd.mm.yy',
  weekHeader: 'Sem',
};

/**
 * June and July share their first three letters, hence "Čvn" and "Čvc" among the short names.
 */
const CZ: CalendarLocale = {
  firstDayOfWeek: 1,
  dayNames: words('Neděle Pondělí Úterý Středa Čtvrtek Pátek Sobota'),
  dayNamesShort: words('Ned Pon Úte Stř Čtv Pát Sob'),
  dayNamesMin: words('Ne Po Út St Čt Pá So'),
  monthNames: words('Leden Únor Březen Duben Květen Červen Červenec Srpen Září Říjen Listopad Prosinec'),
  monthNamesShort: words('Led Úno Bře Dub Kvě Čvn Čvc Srp Zář Říj Lis Pro'),
  today: 'Dnes',
  clear: 'Vymazat',
  dateFormat: 'dd.mm.yy',
  weekHeader: 'Tý',
};

/**
 * Serves every code that begins with "ar". The short month names are the full ones.
 */
const AR: CalendarLocale = {
  firstDayOfWeek: 0,
  dayNames: words('الأحد الاثنين الثلاثاء الأربعاء الخميس الجمعة السبت'),
  dayNamesShort: words('أحد اثنين ثلاثاء أربعاء خميس جمعة سبت'),
  dayNamesMin: words('ح ن ث ر خ ج س'),
  monthNames: words('يناير فبراير مارس أبريل مايو يونيو يوليو أغسطس سبتمبر أكتوبر نوفمبر ديسمبر'),
  monthNamesShort: words('يناير فبراير مارس أبريل مايو يونيو يوليو أغسطس سبتمبر أكتوبر نوفمبر ديسمبر'),
  today: 'اليوم',
  clear: 'مسح',
  dateFormat: 'dd.mm.yy',
  weekHeader: 'أسبوع',
};

/**
 * CalendarHelperService picks from these by key, and its test walks through all entries. A new
 * language also needs its code in byLanguage there, or its table is not used.
 */
export const calendarLocales = { EN, AR, EG, VN, MY, CN, GR, TH, KR, HT, CZ } as const;
