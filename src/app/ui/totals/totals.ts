import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { hiddenAmount } from '#app/ui/pipes/currency-format';

export interface TotalsLine {
  /** A translation key. */
  title: string;
  /** A ready text, such as "€662.99". */
  value: string;
  oldValue?: string;
  /** A translation key. */
  note?: string;
  /** The total stands below a line of its own. */
  look?: 'discount' | 'total';
}

/** What a sum is made of, the amounts below one another. */
@Component({
  selector: 'kav-totals',
  imports: [TranslatePipe],
  template: `
    <table class="totals" [attr.aria-label]="label()">
      <tbody>
        @for (line of shown(); track $index) {
          @if (line.look === 'total') {
            <tr aria-hidden="true" class="totals__row totals__row--divider">
              <td colspan="2"></td>
            </tr>
          }
          <tr [class]="'totals__row totals__row--' + line.look">
            <th class="totals__title" scope="row">
              {{ line.title | translate }}
              @if (line.note; as note) {
                <span class="totals__note">{{ note | translate }}</span>
              }
            </th>
            <td class="totals__value">
              @if (line.oldValue; as oldValue) {
                <s class="totals__old">{{ oldValue }}</s>
              }
              {{ line.value }}
            </td>
          </tr>
        }
      </tbody>
    </table>
  `,
})
export class Totals {
  readonly lines = input.required<readonly TotalsLine[]>();
  /** Says to screen readers what is added up. */
  readonly label = input.required<string>();

  /** Without the amounts that the user may not see. */
  protected readonly shown = computed(() => this.lines().filter(({ value }) => value !== hiddenAmount));
}
