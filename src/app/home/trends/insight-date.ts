import { Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Insight } from '#app/api/marketing/types';
import { DateFormatParserService } from '#app/core/dates/date-format-parser-service';
import { selectSettingsData } from '#app/core/settings/selectors';
import { DateFormatPipe } from '#app/ui/pipes/date-format';

@Component({
  selector: 'kav-insight-date',
  imports: [DateFormatPipe],
  template: `
    {{ insight().createdDate | dateFormat: pattern() }}
    @if (insight().additionalInformation; as more) {
      &nbsp;|&nbsp;{{ more }}
    }
  `,
  styles: `
    :host {
      color: var(--color-text-quiet);
      font-size: var(--text-s);
    }
  `,
})
export class InsightDate {
  private readonly dateFormats = inject(DateFormatParserService);
  private readonly settings = inject(Store).selectSignal(selectSettingsData);
  readonly insight = input.required<Insight>();
  protected readonly pattern = computed(() =>
    this.dateFormats.parseDateFormatForDatePipe(this.settings().dateFormat),
  );
}
