/*
 * Lists the products of one incentive group under its name, with the time of the last update and a
 * choice of order. The group comes in as an input; the select writes only a value to `sort`, and
 * from it follow both the selected item and the order of the list. Nothing is read from the server
 * here.
 */
import { Component, computed, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { SdipStatisticsByGroup } from '#app/api/sales-incentive/types';
import { writeLocal } from '#app/core/dates/date-reading';
import { writeTime } from '#app/core/dates/time-of-day';
import { injectTexts } from '#app/core/language/texts';
import { countryDayInNumbers } from '#app/core/settings/date-pattern';
import { textOrder } from '#app/core/text/text-order';
import { ProductImage } from '#app/products/index';
import { ThumbPipe } from '#app/ui/pipes/asset-paths';
import { SelectComponent } from '#app/ui/select/select';

/** The products of a group, by name or by volume. */
@Component({
  selector: 'kav-sdip-group-detail-modal',
  imports: [ProductImage, SelectComponent, ThumbPipe, TranslatePipe],
  template: `
    <header class="modal__head">
      <h2 class="modal__title">{{ groupData().group }}</h2>
    </header>
    <div class="modal__content stack">
      <p>{{ 'account.performance.sdip.last-updated-date' | translate: updated() }}</p>
      <kav-select
        [items]="groupSort()"
        [label]="'account.performance.sdip.sort-by' | translate"
        [selected]="chosenSort()"
        (optSelect)="sort.set($event.value)"
      />
      <ul>
        @for (detail of details(); track $index) {
          <li class="detail">
            <kav-product-image [imgURL]="detail.imageUrl || detail.images?.[0] | thumb: '200x200'" />
            <span>
              <b>{{ detail.brandGroup }}</b>
              <span>
                <b>{{ detail.unitType }}</b> | {{ detail.unitName }}
              </span>
              <span>
                {{ 'account.performance.sdip.volume' | translate }}
                {{ 'account.performance.sdip.cases' | translate: { count: detail.actual } }}
              </span>
            </span>
          </li>
        }
      </ul>
    </div>
  `,
  styles: `
    .detail {
      display: grid;
      grid-template-columns: 4rem 1fr;
      align-items: center;
      gap: var(--space-3);
      padding-block: var(--space-2);
      border-block-end: 1px solid var(--color-line);
    }
    .detail > span > * {
      display: block;
    }
  `,
})
export class GroupDetailModal {
  private readonly textOf = injectTexts();
  private readonly dayPattern = countryDayInNumbers();

  readonly groupData = input.required<SdipStatisticsByGroup>();

  /**
   * Holds the value of an item and not its name, so the choice doesn't depend on the language.
   */
  protected readonly sort = signal('SkuName');
  /**
   * The values are compared only in this class; `details` takes anything but 'SkuName' as the
   * order by volume.
   */
  protected readonly groupSort = computed(() => [
    { name: this.textOf('account.performance.sdip.sort-sku-name'), value: 'SkuName' },
    { name: this.textOf('account.performance.sdip.sort-volume'), value: 'Volume:desc' },
  ]);
  /**
   * The select is given the whole item, found again by its value.
   */
  protected readonly chosenSort = computed(() => this.groupSort().find(({ value }) => value === this.sort()));
  protected readonly details = computed(() => {
    // A group without details gives an empty list.
    const details = this.groupData().sdipStatisticsByGroupDetails ?? [];
    // One comparer is made for the whole sort, not one for each pair.
    const inOrder = textOrder();
    // By name means by `brandGroup`, the line in bold at the top of each row. By volume the
    // largest comes first: 4, 12 and 7 become 12, 7 and 4. `toSorted` leaves the array of the
    // input untouched, which belongs to whoever opened the modal.
    return this.sort() === 'SkuName'
      ? details.toSorted((one, other) => inOrder(one.brandGroup, other.brandGroup))
      : details.toSorted((one, other) => other.actual - one.actual);
  });
  /**
   * Both parts come from the same timestamp, and the translated sentence takes them by the names
   * `date` and `time`. The day follows the country's pattern, so it is written anew if that
   * changes.
   */
  protected readonly updated = computed(() => {
    const { lastUpdatedDate } = this.groupData();
    return {
      date: writeLocal(lastUpdatedDate, this.dayPattern()),
      time: writeTime(lastUpdatedDate),
    };
  });
}
