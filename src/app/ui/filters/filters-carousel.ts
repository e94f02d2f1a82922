import { booleanAttribute, Component, input, linkedSignal, output } from '@angular/core';
import { ScrollStrip } from '#app/ui/scroll-strip/scroll-strip';
import { FilterItem } from './filter-item';
import { FiltersComponent } from './filters';

/** Many chips to filter a list by, in one row that scrolls. A click marks its chip at once. */
@Component({
  selector: 'kav-filters-carousel',
  imports: [FiltersComponent, ScrollStrip],
  template: `
    <kav-scroll-strip>
      <kav-filters
        interaction="link_click"
        pageName="PLP"
        [filters]="carouselTileItems()"
        [filtersChecked]="shownChecked()"
        [showAll]="showAll()"
        (filterSelect)="select($event)"
        (filterSelectAll)="filterSelectAll.emit()"
      />
    </kav-scroll-strip>
  `,
})
export class FiltersCarouselComponent {
  readonly carouselTileItems = input<readonly FilterItem[]>([]);
  readonly filtersChecked = input<readonly FilterItem[]>([]);
  readonly showAll = input(true, { transform: booleanAttribute });
  readonly filterSelect = output<FilterItem>();
  readonly filterSelectAll = output();

  /** Until the page passes a new list. */
  protected readonly shownChecked = linkedSignal(() => this.filtersChecked());

  protected select(filter: FilterItem): void {
    this.shownChecked.set([filter]);
    this.filterSelect.emit(filter);
  }
}
