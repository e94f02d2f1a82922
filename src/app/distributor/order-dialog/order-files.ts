/*
 * Offers two downloads of the order in the open dialog: a button that passes the list's stage and
 * criteria and the order's number to saveList, and a choice of size that passes the order itself
 * to savePaper. Both need an opened list and a setting of their own. Both are disabled while the
 * edit has unsaved changes, and the button also without the network. The order's state is not held
 * here but read from the shared HandledOrder.
 */
import { Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { injectTexts } from '#app/core/language/texts';
import { selectSettingsData } from '#app/core/settings/selectors';
import { ButtonComponent } from '#app/ui/button/button';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { SelectComponent } from '#app/ui/select/select';
import { type PageSize, PortalExports } from '../orders/portal-exports';
import { HandledOrder } from './handled-order';

const text = 'distributor.distributor-order-modal.';

/** Saves the order as the server has it, as a table or on paper, for those who list orders of their own. */
@Component({
  selector: 'kav-order-files',
  imports: [ButtonComponent, SelectComponent, TranslatePipe],
  template: `
    @if (handled.opened().list; as list) {
      @if (handled.settings().distributorPortalExportOrdersToExcel) {
        <kav-button
          buttonType="button"
          icon="export"
          modifier="rectangle-large light"
          pageName="Distributor Order Modal"
          [caption]="'distributor.distributor-order-modal.export' | translate"
          [disabled]="!handled.isOnline() || handled.edit.hasChanges()"
          [iconLeft]="true"
          (kavClick)="exports.saveList(list.stage, list.criteria, handled.order().number)"
        />
      }
      @if (isWide() && settings().distributorPortalExportOrdersToPdf) {
        <!-- Each choice saves a paper, and none stays chosen. -->
        <kav-select
          #size
          modifier="filter"
          [hideLabel]="true"
          [disabled]="handled.edit.hasChanges()"
          [items]="sizes()"
          [label]="'distributor.distributor-order-modal.export-placeholder' | translate"
          [placeholder]="'distributor.distributor-order-modal.export-placeholder' | translate"
          [selected]="null"
          (optSelect)="exports.savePaper(handled.order(), $event.value)"
          (selectedChange)="size.selected.set(null)"
        />
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--space-2);
    }
  `,
})
export class OrderFiles {
  private readonly textOf = injectTexts();
  protected readonly exports = inject(PortalExports);
  /**
   * Asked for by its abstract class, so a concrete one has to be provided under that token.
   * Sharing that instance lets the controls here follow the lines as they are being edited.
   */
  protected readonly handled = inject(HandledOrder);
  protected readonly isWide = inject(ScreenDimensionService).upLg;
  protected readonly settings = inject(Store).selectSignal(selectSettingsData);

  /**
   * A choice hands on the value, not the name: the first item sends '8' to savePaper. The template
   * then sets the selection back to null, so the same size can be chosen twice running.
   */
  protected readonly sizes = computed((): { name: string; value: PageSize }[] => [
    { name: this.textOf(`${text}size-a4`), value: '8' },
    { name: this.textOf(`${text}size-a5`), value: '9' },
  ]);
}
