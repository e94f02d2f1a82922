/*
 * Offers the depots of the store in a context picker and emits the id of the one that is picked.
 * It keeps no choice itself: the parent passes the chosen id in, and the picker shows what that
 * names. The id 'all' is used only towards the picker; the parent gets null instead.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { Store } from '@ngrx/store';
import { injectTexts } from '#app/core/language/texts';
import { selectWarehouses } from '#app/depots/index';
import { ContextPicker, PickerChoice } from '#app/ui/context-picker/context-picker';

const texts = 'shared.distributor-warehouse-selector.';
const all = 'all';

/** Narrows a list of orders to one of the depots from which a distributor delivers. */
@Component({
  selector: 'kav-distributor-warehouse-selector',
  imports: [ContextPicker],
  template: `
    @if (current(); as current) {
      <kav-context-picker
        block="outlets"
        icon="supplier"
        modifier="filter"
        notFound="shared.distributor-warehouse-selector.not-found"
        placeholder="shared.distributor-warehouse-selector.placeholder"
        [choices]="choices()"
        [currentId]="current.id"
        [currentName]="current.name"
        (choose)="onFulfillmentCenterSelection.emit($event === all ? null : $event)"
      />
    }
  `,
})
export class DepotFilter {
  private readonly textOf = injectTexts();
  private readonly warehouses = inject(Store).selectSignal(selectWarehouses);

  /** The id of a depot, or null for all. */
  readonly chosen = input.required<string | null>();
  readonly onFulfillmentCenterSelection = output<string | null>();

  protected readonly all = all;
  /**
   * A single depot gets no entry for all, while two depots give three entries.
   */
  protected readonly choices = computed((): PickerChoice[] => {
    const depots = this.warehouses().map(({ id, name, storeId }) => ({ id, name, code: String(storeId) }));
    return depots.length > 1 ? [{ id: all, name: this.textOf(`${texts}all-available`) }, ...depots] : depots;
  });
  /**
   * Null matches no id, so the first entry is shown: all depots, or the only one. Without depots
   * this is undefined, and the template draws nothing.
   */
  protected readonly current = computed(
    () => this.choices().find(({ id }) => id === this.chosen()) ?? this.choices()[0],
  );
}
