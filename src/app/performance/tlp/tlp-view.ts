import { computed, inject, Injectable, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import type { TlpStatistics } from '#app/api/tlp/types';
import { injectTexts } from '#app/core/language/texts';
import { selectCurrencyFormat } from '#app/core/settings/selectors';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { TlpService } from './tlp-service';

/** What all parts of the statistics say in the same way. The view provides it. */
@Injectable()
export class TlpView {
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly format = inject(Store).selectSignal(selectCurrencyFormat);
  private readonly tlpService = inject(TlpService);
  readonly textOf = injectTexts();

  readonly content = signal<TlpStatistics>({});
  readonly isHistory = signal(false);

  /** Its entries are phases in place of months. */
  readonly isPhaseDisplay = computed(() => this.content().schemeLevel?.toLowerCase() === 'challenge');
  /** Past phases are over, so nothing in them is under way. */
  readonly progress = computed(() =>
    this.isHistory() ? undefined : (this.content().salesPercentagOverTarget ?? undefined),
  );

  isRunning({ isOngoing }: { isOngoing?: boolean }): boolean {
    return Boolean(isOngoing) && !this.isHistory();
  }

  month(date: string): string {
    const month = this.tlpService.getMonthYearString(date);
    return month.charAt(0).toUpperCase() + month.slice(1);
  }

  phase(index: number, { fromDate, toDate }: { fromDate: string; toDate: string }): string {
    return this.tlpService.programPhaseString(index + 1, fromDate, toDate);
  }

  money(amount = 0): string {
    return this.currencyFormat.transform(amount, this.format());
  }
}
