/*
 * Shows options as checkboxes or as radio buttons and emits the new selection on a click. It does
 * not keep the selection: the parent has to pass the emitted list back in, and the rows are then
 * worked out again. Options and selection are matched by key, so records from different results
 * still fit together.
 */
import { Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CheckboxComponent } from '#app/ui/checkbox/checkbox';
import { RadioComponent } from '#app/ui/radio/radio';
import { uniqueId } from '#app/ui/unique-id';
import { FilterLabelPipe } from './filter-label';
import { keyOf, toggleOption } from './option-key';
import type { FilterOption } from './types';

/** Filters to choose one or several of. A second click takes a choice back. */
@Component({
  selector: 'kav-filter-options',
  imports: [CheckboxComponent, FilterLabelPipe, RadioComponent, TranslatePipe],
  template: `
    @for (row of rows(); track row.key) {
      @if (isMultiselect()) {
        <kav-checkbox [isChecked]="row.isSelected" (statusChanged)="toggle(row.option)">
          {{ row.option | filterLabel }}
        </kav-checkbox>
      } @else {
        <label
          kavRadio
          [checked]="row.isSelected"
          [name]="groupName"
          (chosen)="toggle(row.option)"
          (chosenAgain)="toggle(row.option)"
          >{{ row.option | filterLabel | translate }}</label
        >
      }
    }
  `,
  styles: `
    :host {
      display: grid;
    }
  `,
})
export class OptionList<Choice extends FilterOption> {
  readonly options = input.required<readonly Choice[]>();
  readonly selected = input.required<readonly Choice[]>();
  readonly isMultiselect = input(false);
  readonly selectedChange = output<readonly Choice[]>();

  /**
   * Unique for each list, since radio buttons with the same name would otherwise act as one group.
   */
  protected readonly groupName = uniqueId('filter-options');
  protected readonly rows = computed(() => {
    // The keys are collected once, so each row needs only a lookup.
    const selected = new Set(this.selected().map(keyOf));
    return this.options().map((option) => {
      const key = keyOf(option);
      return { key, option, isSelected: selected.has(key) };
    });
  });

  protected toggle(option: Choice): void {
    // For a single choice only the clicked option itself may stay. With A chosen, a click on B
    // starts from an empty list and gives [B]; a click on A starts from [A] and gives an empty
    // list.
    const rest = this.isMultiselect()
      ? this.selected()
      : this.selected().filter((other) => keyOf(other) === keyOf(option));
    this.selectedChange.emit(toggleOption(rest, option));
  }
}
