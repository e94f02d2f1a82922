import { booleanAttribute, computed, Directive, input } from '@angular/core';
import { compareAsc, format, isValid, parse } from 'date-fns';
import { enUS } from 'date-fns/locale/en-US';
import { asSpoken, besideWeekday } from '#app/core/dates/date-patterns';
import type { CalendarLocale } from '#app/core/language/calendar-locale';
import { StorageKey } from '#app/core/config/storage-key';
import { formatDate, parseDate } from './date-text';

export type SelectionMode = 'single' | 'range' | 'multiple';

/** Browsers lack the names of these languages' months, or the whole language. */
const isKnownToBrowser = (code: string): boolean => !/^(am|km|lo|my|rw)\b/.test(code);

/** How a date picker writes its days as text and reads them. */
@Directive()
export class CalendarFormat {
  readonly locale = input.required<CalendarLocale>();
  /** Otherwise the days are written as in the whole country. */
  readonly dateFormat = input<string>();
  readonly multipleSeparator = input(',');
  readonly rangeSeparator = input('-');
  readonly shortYearCutoff = input<string | number>('+10');
  readonly showTime = input(false, { transform: booleanAttribute });
  readonly timeOnly = input(false, { transform: booleanAttribute });
  readonly hourFormat = input<'12' | '24'>('24');
  readonly showSeconds = input(false, { transform: booleanAttribute });

  /** Writes a day in a way of its own. */
  readonly textOf = input<(day: Date) => string>();

  private readonly languageCode = localStorage.getItem(StorageKey.currentLanguage) ?? 'en-US';
  private readonly wholeDate = new Intl.DateTimeFormat(this.languageCode, {
    dateStyle: 'full',
    calendar: 'gregory',
  });
  private readonly dayFormat = computed(() => this.dateFormat() ?? this.locale().dateFormat);
  private readonly timePattern = computed(() => {
    const seconds = this.showSeconds() ? ':ss' : '';
    return this.hourFormat() === '12' ? `hh:mm${seconds} a` : `HH:mm${seconds}`;
  });

  /** The text that forms receive and people type. */
  formatDateTime(date: Date): string {
    return this.write(date, (day) => this.writeDay(day));
  }

  /** The text that stands in the field. A single day comes with its weekday. */
  show(date: Date, mode: SelectionMode): string {
    return this.write(date, (day) => {
      const text = this.writeDay(day);
      return mode === 'single' ? format(day, besideWeekday(text)) : text;
    });
  }

  /** What a screen reader says of a day. */
  describe(day: Date): string {
    return isKnownToBrowser(this.languageCode)
      ? this.wholeDate.format(day)
      : format(day, asSpoken('EEEE, d MMMM yyyy'));
  }

  join(days: readonly Date[], mode: SelectionMode): string {
    const separator = mode === 'range' ? ` ${this.rangeSeparator()} ` : `${this.multipleSeparator()} `;
    return days.map((day) => this.formatDateTime(day)).join(separator);
  }

  private writeDay(day: Date): string {
    return formatDate(day, this.dayFormat(), this.locale());
  }

  private write(date: Date, writeDay: (day: Date) => string): string {
    const time = this.timeOnly() || this.showTime() ? format(date, this.timePattern(), { locale: enUS }) : '';
    const day = this.timeOnly() ? '' : (this.textOf() ?? writeDay)(date);
    return [day, time].filter(Boolean).join(' ');
  }

  /** The days that a text names; none where it can't be read. */
  read(text: string, mode: SelectionMode): Date[] {
    const parts = {
      single: () => [text],
      range: () => text.split(` ${this.rangeSeparator()} `, 2),
      multiple: () => text.split(this.multipleSeparator()),
    }[mode]();
    const days = parts.map((part) => this.readDateTime(part.trim()));
    return days.every((day) => day !== null) ? days.sort(compareAsc) : [];
  }

  private readDateTime(text: string): Date | null {
    if (this.timeOnly()) return this.readTime(text, new Date());
    const day = this.readDay(text);
    if (!day || !this.showTime()) return day;
    const [time = ''] = /\S+(\s[ap]m)?$/i.exec(text) ?? [];
    return this.readTime(time, day);
  }

  private readTime(text: string, day: Date): Date | null {
    const date = parse(text, this.timePattern(), day, { locale: enUS });
    return isValid(date) ? date : null;
  }

  private readDay(text: string): Date | null {
    try {
      return parseDate(text, this.dayFormat(), this.locale(), this.shortYearCutoff());
    } catch {
      return null;
    }
  }
}
