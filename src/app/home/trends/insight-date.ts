/*
 * Prints the creation date of an insight in the pattern that countryDatePattern supplies, and
 * after a bar its additional information, if it has some.
 */
import { Component, input } from '@angular/core';
import type { Insight } from '#app/api/marketing/types';
import { countryDatePattern } from '#app/core/settings/date-pattern';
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
  readonly insight = input.required<Insight>();
  /**
   * Called while the field is initialised, and so within the injection context.
   */
  protected readonly pattern = countryDatePattern();
}
