/*
 * Renders a collapsible list of names that a service hands over batch by batch, and asks for the
 * first batch itself once the store settings switch the list on. The service is provided by the
 * component, so each instance starts with a state of its own. Without names the template renders
 * nothing, not even the load button, which is why the first load has to come from the constructor.
 * The button then stays as long as fewer names are there than the total count.
 */
import { Component, effect, inject, signal, untracked } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { UnavailableDistributorsService } from './unavailable-distributors-service';

/** Answers the question why somebody is missing from the list. */
@Component({
  selector: 'kav-unavailable-distributors',
  imports: [ButtonComponent, Icon, TranslatePipe],
  providers: [UnavailableDistributorsService],
  template: `
    @if (distributors.names().length) {
      <details #panel class="accordion__item" (toggle)="isOpen.set(panel.open)">
        <summary class="accordion__title">
          <span class="accordion__text">{{
            (isOpen() ? 'account.distr-selection.hide-suppliers' : 'account.distr-selection.show-suppliers')
              | translate
          }}</span>
          <kav-icon modifier="accordion__icon" name="arrow-down" />
        </summary>
        <div class="accordion__description">
          <p>{{ 'account.distr-selection.supplier-Info' | translate }}</p>
          <ul class="distributors__unavailable">
            @for (name of distributors.names(); track $index) {
              <li>{{ name }}</li>
            }
          </ul>
          @if (distributors.names().length < distributors.totalCount()) {
            <kav-button
              buttonType="button"
              modifier="rounded bordered"
              pageName="Warehouses"
              [caption]="'account.distr-selection.load-button' | translate"
              [disabled]="distributors.isLoading()"
              (kavClick)="distributors.loadMore()"
            />
          }
        </div>
      </details>
    }
  `,
  styles: `
    .distributors__unavailable {
      columns: 12rem;
      margin-block: var(--space-3) var(--space-4);
    }
  `,
})
export class UnavailableDistributors {
  protected readonly distributors = inject(UnavailableDistributorsService);
  /**
   * Follows the details element, which the browser opens and closes by itself. Only the caption of
   * the summary depends on it.
   */
  protected readonly isOpen = signal(false);

  constructor() {
    const storeSettings = inject(Store).selectSignal(selectStoreSettings);
    effect(() => {
      // The settings may still be undefined when the component is created. The effect runs again
      // when they change.
      if (!storeSettings()?.showUnavailableDistributors) return;
      // Without untracked, the count would become a dependency and each change of it would run the
      // effect again. A total of 0 starts a load, while a total of 12 leaves further batches to
      // the button.
      untracked(() => !this.distributors.totalCount() && this.distributors.loadMore());
    });
  }
}
