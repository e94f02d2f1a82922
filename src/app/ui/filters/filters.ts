import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { trackingData } from '#app/ui/bem';
import { FilterItem, isSameFilter } from './filter-item';

/**
 * A row of chips to filter a list by. The page keeps `filtersChecked` and changes it when it hears of a click.
 * Where there are many, use `kav-filters-carousel`.
 */
@Component({
  selector: 'kav-filters',
  imports: [TranslatePipe],
  templateUrl: './filters.html',
})
export class FiltersComponent {
  readonly filters = input<readonly FilterItem[]>([]);
  readonly filtersChecked = input<readonly FilterItem[]>([]);
  /** A chip in front stands for no filter. */
  readonly showAll = input(false, { transform: booleanAttribute });
  readonly pageName = input<string>();
  /** How reports name a click. */
  readonly interaction = input('button_click');
  readonly filterSelect = output<FilterItem>();
  readonly filterSelectAll = output();

  protected readonly chips = computed(() =>
    this.filters().map((filter) => ({
      filter,
      text: filter.label ?? filter.value,
      isActive: this.filtersChecked().some((checked) => isSameFilter(checked, filter)),
    })),
  );
  protected readonly trackingData = trackingData;
}
