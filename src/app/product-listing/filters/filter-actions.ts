/*
 * Shows two buttons, one to clear and one to apply, and passes a click on either to the parent as
 * an event. It keeps no filter state: the parent decides what clearing and applying do and,
 * through two flags, when each button is enabled.
 */
import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';

/** The foot of a dialog with filters. */
@Component({
  selector: 'kav-filter-actions',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <div class="modal__foot">
      <kav-button
        buttonType="button"
        modifier="rounded bordered"
        [caption]="clearCaption() | translate"
        [disabled]="!canClear()"
        (kavClick)="cleared.emit()"
      />
      <kav-button
        buttonType="button"
        modifier="rounded common"
        [caption]="'shared.filters.apply' | translate"
        [disabled]="!canApply()"
        (kavClick)="applied.emit()"
      />
    </div>
  `,
  host: { style: 'display: contents' },
})
export class FilterActions {
  /** A key. */
  readonly clearCaption = input('shared.advanced-filters.clear-filter');
  /**
   * Both flags start as true, so a parent that binds neither gets two enabled buttons.
   */
  readonly canClear = input(true);
  readonly canApply = input(true);

  readonly cleared = output();
  readonly applied = output();
}
