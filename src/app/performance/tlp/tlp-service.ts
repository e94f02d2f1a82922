/*
 * Passes the reads of the programme on to the API client and puts its months and phases into
 * words. The dates of a phase go through timeRange, which settles where the year is written,
 * before the translated text takes them in.
 */
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { KavApiTlpService } from '#app/api/tlp/client';
import type { TlpPhaseHistory, TlpStatistics } from '#app/api/tlp/types';
import { asSpoken } from '#app/core/dates/date-patterns';
import { writeDay, writeLocal } from '#app/core/dates/date-reading';
import { injectTexts } from '#app/core/language/texts';

const monthOfYear = 'LLL, y';

/** Months and phases of the loyalty programme, and how the outlet stands in them. */
@Service()
export class TlpService {
  private readonly kavApiTlpService = inject(KavApiTlpService);
  private readonly textOf = injectTexts();

  getLatestTlpStatistics(): Observable<TlpStatistics> {
    return this.kavApiTlpService.getLatestTlpStatistics();
  }

  getTlpHistoryPrograms(): Observable<TlpPhaseHistory> {
    return this.kavApiTlpService.getTlpPhaseHistory();
  }

  getTlpStatistics(programId: string): Observable<TlpStatistics> {
    return this.kavApiTlpService.getTlpStatistics({ programId });
  }

  /**
   * Counts months from 1, while Date counts them from 0: 3 becomes new Date(2000, 2), which is in
   * March. The year has no effect on the name.
   */
  getMonthNameFromNumber(month: number): string {
    return writeLocal(new Date(2000, month - 1), 'LLLL');
  }

  getMonthYearString(date: string): string {
    return writeDay(date, monthOfYear);
  }

  /** "Phase 1 (Jan – Mar, 2024)"; counted from 1. */
  programPhaseString(index: number, fromDate: string, toDate: string): string {
    return this.textOf('account.tlp.program-phase', { index, timeRange: timeRange(fromDate, toDate) });
  }
}

/** "Jan – Mar, 2024", with each year where there are two. */
export function timeRange(from: string, to: string): string {
  const isOneYear = writeDay(from, 'y') === writeDay(to, 'y');
  const isYearFirst = asSpoken(monthOfYear).startsWith('y');
  // Within one year the year is written once, at the outer end: after the last month in "Jan –
  // Mar, 2024", before the first in "2024年1月 – 3月". Two years are both written.
  const first = isOneYear && !isYearFirst ? 'LLL' : monthOfYear;
  const last = isOneYear && isYearFirst ? 'LLL' : monthOfYear;
  return `${writeDay(from, first)} – ${writeDay(to, last)}`;
}
