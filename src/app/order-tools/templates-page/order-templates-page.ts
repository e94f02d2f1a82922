/*
 * Shows the saved templates and opens the dialogs that edit or delete them. The page asks for the
 * list with an action, and the store brings back templates and status through one selector. On
 * wide screens the first template is opened once, if none is selected when the list arrives. Later
 * refreshes clear the cached answer and then take the same way as the first load.
 */
import { Component, effect, inject, untracked } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { ClearCacheService } from '#app/api/cache/clear-cache-service';
import { cachedPaths } from '#app/api/paths';
import { Attendance } from '#app/core/inactivity/attendance';
import { selectOnline } from '#app/core/settings/selectors';
import { trackingData } from '#app/ui/bem';
import { Icon } from '#app/ui/icon/icon';
import { keepFresh } from '#app/ui/keep-fresh';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { TemplateBrowser } from '../parts/template-browser';
import { ordersTemplateSelect, ordersTemplatesPending } from '../templates/actions';
import {
  selectOrderTemplates,
  selectSelectedTemplateView,
  selectTemplatesStatus,
} from '../templates/selectors';

const selectShown = createSelector({
  templates: selectOrderTemplates,
  status: selectTemplatesStatus,
  isOnline: selectOnline,
});

/** What the outlet has saved for later orders. */
@Component({
  selector: 'app-order-templates',
  imports: [Icon, TemplateBrowser, TranslatePipe],
  template: `
    <kav-template-browser
      emptyText="order-template.empty-text"
      emptyTitle="order-template.empty-title"
      pageName="OrderTemplates"
      title="order-template.order-templates.title"
      [status]="shown().status"
      [templates]="shown().templates"
      (retry)="load()"
    >
      @for (tool of tools; track tool.view) {
        <button
          class="button button--no-border button--icon-only"
          type="button"
          [attr.aria-label]="'order-template.' + tool.view | translate"
          [attr.data-tracking]="tool.tracking"
          [disabled]="!shown().isOnline"
          (click)="ask(tool.view)"
        >
          <kav-icon [name]="tool.view" />
        </button>
      }
    </kav-template-browser>
  `,
})
export class OrderTemplatesPage {
  private readonly modalService = inject(ModalService);
  private readonly store = inject(Store);

  protected readonly shown = this.store.selectSignal(selectShown);
  /**
   * Each `view` serves as the name of the icon, the end of the translation key and the type of the
   * dialog, so a new one needs all three.
   */
  protected readonly tools = [
    { view: 'edit', tracking: trackingData('icon_click', 'Edit Orders', 'OrderTemplates') },
    { view: 'delete', tracking: trackingData('icon_click', 'Delete Orders', 'OrderTemplates') },
  ] as const;

  constructor() {
    const isWide = inject(ScreenDimensionService).upLg;
    const selected = this.store.selectSignal(selectSelectedTemplateView);
    this.load();
    this.keepFresh();
    // Phones begin with the list.
    const opening = effect(() => {
      // Reading the signal here makes the effect run again with each change, until there is a
      // first template.
      const [first] = this.shown().templates;
      if (!first) return;
      // Ends the effect before anything is selected. Otherwise each refresh of the list would run
      // it again, and could open the first template after the user had left none selected.
      opening.destroy();
      // Width and selection are looked at just once, when the first templates are there. A
      // template that is already selected stays.
      if (untracked(() => isWide() && !selected())) this.store.dispatch(ordersTemplateSelect(first));
    });
  }

  protected load(): void {
    this.store.dispatch(ordersTemplatesPending());
  }

  /** Colleagues save others, and prices and stock change. The background worker would repeat the old ones. */
  private keepFresh(): void {
    // `inject` works only while the page is being constructed, so this method has to be called
    // from the constructor.
    const attendance = inject(Attendance);
    const clearCache = inject(ClearCacheService);
    // The effect for a newly chosen depot clears the same entry; the two have to name the same
    // group and path.
    const family = { dataGroupName: 'performance2', url: cachedPaths.orderTemplates } as const;
    keepFresh(() => {
      const forgetting = clearCache.deleteCacheByAPIUrl([family]);
      // Loading waits until the cached answer is deleted, or it could get that answer again.
      // `readUnasked` marks the load as one that nobody asked for, and the effect that reads
      // templates then shows no message if it fails.
      void forgetting.then(() => attendance.readUnasked(() => this.load()));
    });
  }

  /**
   * The store is not changed here; the dialog learns from `modalType` what to show.
   */
  protected ask(view: 'edit' | 'delete'): void {
    this.modalService.toggleModal(ModalId.orderTemplates, true, { modalType: view });
  }
}
