/*
 * Plays the part of the page for the chips: it holds the checked filters in a signal, passes them
 * down and changes them on each click.
 */
import { Component, signal } from '@angular/core';
import { FilterItem, isSameFilter } from './filter-item';
import { FiltersComponent } from './filters';

@Component({
  selector: 'kav-filters-example',
  imports: [FiltersComponent],
  template: `
    <kav-filters
      showAll
      [filters]="filters"
      [filtersChecked]="checked()"
      (filterSelect)="turn($event)"
      (filterSelectAll)="checked.set([])"
    />
  `,
})
export class FiltersExample {
  protected readonly filters = ['Lager', 'Stout', 'Pale ale', 'Wheat'].map((value) => ({
    name: 'Type',
    value,
  }));
  protected readonly checked = signal<readonly FilterItem[]>(this.filters.slice(0, 1));

  protected turn(filter: FilterItem): void {
    this.checked.update((checked) => {
      const others = checked.filter((item) => !isSameFilter(item, filter));
      // With Lager checked, a click on Stout removes nothing, so it is appended and both are
      // checked. A click on Lager shortens the list, so the chip is turned off.
      return others.length < checked.length ? others : [...checked, filter];
    });
  }
}
