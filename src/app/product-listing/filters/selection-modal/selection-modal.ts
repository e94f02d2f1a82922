/*
 * Shows the options of one filter list in a dialog and hands the picked ones to the modal service
 * when the dialog closes. The picks are held in a local signal that starts from the list's active
 * filter, so the list itself stays as it was until they are applied. Width decides the rest: on
 * wide screens a reset is applied at once, while on narrow ones it waits for a button that is
 * enabled only by a change.
 */
import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { filterListTitles } from '../filter-label';
import { OptionList } from '../option-list';
import type { FilterOptionList } from '../types';
import { FilterActions } from '../filter-actions';

/** Chooses from one list that is too long for the page. On narrow screens nothing is cleared before "Apply". */
@Component({
  selector: 'kav-filter-selection-modal',
  imports: [FilterActions, OptionList, TranslatePipe],
  template: `
    @let shown = list();
    <div class="modal__head">
      <h2 class="modal__title">{{ titles[shown.filterType] | translate }}</h2>
    </div>
    <div class="modal__content">
      <kav-filter-options
        [isMultiselect]="shown.isMultiselect"
        [options]="shown.filters"
        [selected]="selected()"
        (selectedChange)="select($event)"
      />
    </div>
    <kav-filter-actions
      clearCaption="shared.filters.reset"
      [canApply]="!isNarrow() || hasChanged()"
      [canClear]="selected().length > 0"
      (applied)="apply()"
      (cleared)="reset()"
    />
  `,
})
export class SelectionModal {
  private readonly modalService = inject(ModalService);

  readonly list = input.required<FilterOptionList>();
  readonly isNarrow = input.required<boolean>();

  protected readonly titles = filterListTitles;
  /**
   * A new list from the parent replaces the picks with that list's own active filter.
   */
  protected readonly selected = linkedSignal(() => this.list().activeFilter);
  private readonly isTouched = signal(false);
  protected readonly hasChanged = computed(() => {
    const { activeFilter, isMultiselect } = this.list();
    // Picks present at opening can be applied untouched; an emptied list counts as changed only
    // because it was touched.
    if (isMultiselect) return this.isTouched() || this.selected().length > 0;
    // Compares the entries themselves, not their contents. With nothing chosen before or now, both
    // sides are undefined and there is no change.
    return this.selected()[0] !== activeFilter[0];
  });

  protected select(selected: FilterOptionList['activeFilter']): void {
    this.selected.set(selected);
    this.isTouched.set(true);
  }

  protected reset(): void {
    this.select([]);
    if (!this.isNarrow()) this.apply();
  }

  protected apply(): void {
    const id = this.isNarrow() ? ModalId.pillSelectionModal : ModalId.filterSelectionModal;
    const answer = { filterName: this.list().filterType, selectedFilter: this.selected() };
    this.modalService.toggleModal(id, false, answer);
  }
}
