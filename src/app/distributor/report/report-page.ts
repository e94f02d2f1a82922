/*
 * Connects the report's state with the page: the template reads its signals, and picked days go
 * back to it through one method. The report belongs to the page component, so a new visit starts
 * with a new one, which asks for its first period at once. Its figures are turned here into three
 * rows of name, text and share, two for quantities and one for outlets with prices.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { CalendarHelperService } from '#app/core/language/calendar-helper-service';
import { injectTexts } from '#app/core/language/texts';
import { selectOnline } from '#app/core/settings/selectors';
import { BasePage, PageContent } from '#app/layout/index';
import { FigureList, PerfBox } from '#app/performance/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { NxCalendarComponent } from '#app/ui/calendar/calendar';
import type { DateRange } from '#app/ui/calendar/date-range';
import { Icon } from '#app/ui/icon/icon';
import { InputComponent } from '#app/ui/input/input';
import { ListEnd } from '#app/ui/paged-list/list-end';
import { injectPercent } from '#app/ui/pipes/percent';
import { OutletReport, shareOf } from './outlet-report';
import { OutletShares } from './outlet-shares';

const texts = 'distributor.performance.';

/** Tells a distributor how much of what his outlets order comes through this platform. */
@Component({
  selector: 'app-distributor-performance-page',
  imports: [
    BackButton,
    BasePage,
    FigureList,
    Icon,
    InputComponent,
    ListEnd,
    NxCalendarComponent,
    OutletShares,
    PageContent,
    PerfBox,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  providers: [OutletReport],
  templateUrl: './report-page.html',
  styleUrl: './report-page.css',
})
export class ReportPage {
  private readonly percentText = injectPercent();
  private readonly textOf = injectTexts();
  protected readonly report = inject(OutletReport);
  protected readonly isOnline = inject(Store).selectSignal(selectOnline);
  protected readonly locale = inject(CalendarHelperService).getLocale();

  protected readonly texts = texts;
  /**
   * Being non-nullable, it goes back to an empty text on reset, not to null.
   */
  protected readonly search = new FormControl('', { nonNullable: true });
  protected readonly isOpen = signal(false);

  /**
   * Empty until the first reply and again after other days are picked, since the report then drops
   * its figures. A search leaves the rows as they are.
   */
  protected readonly rows = computed(() => {
    const figures = this.report.figures();
    if (!figures) return [];
    const { offlineOrderStatistics, onlineOrderStatistics, totalOrderStatistics } =
      figures.totalOrderStatistics;
    const whole = totalOrderStatistics.totalQuantity;
    // The share is in percent, not a fraction: 150 cases out of 200 give 75.
    const volume = (name: string, cases: number) => ({
      name: this.textOf(texts + name),
      value: this.cases(cases),
      share: 100 * shareOf(whole, cases),
    });
    // Counts outlets, not cases: 12 of 40 with a price of their own give 30. The row's text is
    // rounded, its share is not.
    const priced = 100 * shareOf(figures.totalOutlets, figures.totalOutletsSetProductPrice);
    return [
      volume('b2b', onlineOrderStatistics.totalQuantity),
      volume('non-b2b', offlineOrderStatistics.totalQuantity),
      {
        name: this.textOf(`${texts}price-setting-ratio`),
        value: this.percentText(Math.round(priced)),
        share: priced,
      },
    ];
  });

  /**
   * The report clears its keyword when the days change, so the field has to be emptied with it.
   * Where the days stay the same, the search goes on and its text must remain.
   */
  protected choose(range: DateRange): void {
    if (this.report.choose(range)) this.search.reset();
  }

  /**
   * The quantity goes in as count, so the translation can put the number into its text.
   */
  protected cases(quantity: number): string {
    return this.textOf(`${texts}cases`, { count: quantity });
  }
}
