/*
 * Shows a button for each loaded tutorial and, on a click, sends the user to the page it belongs
 * to. The modal does not start the tutorial itself: it leaves the id in the store, where the
 * tutorial component finds it and makes the offer.
 */
import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { Tutorial, TutorialPage } from '#app/api/tutorials/types';
import { FeaturesService } from '#app/core/features/features-service';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { showTutorialWithId } from '../tutorials/actions';
import { selectTutorials } from '../tutorials/selectors';
import { TutorialRecord } from '../tutorials/tutorial-record';

/**
 * The Record type makes the compiler demand an address for each page that is added to
 * TutorialPage.
 */
const urls: Record<TutorialPage, string> = {
  home: '/',
  'new-order': '/brands/all',
  'previous-orders': '/orders',
  loyalty: '/rewards',
};

/** Lists the tutorials of all pages; the chosen one is offered on its page again. */
@Component({
  selector: 'kav-tutorials-modal',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <header class="modal__head">
      <h2 class="modal__title">{{ 'shared.modals.tutorials.title' | translate }}</h2>
    </header>
    <div class="modal__content tutorials">
      <p>{{ 'shared.modals.tutorials.subtitle' | translate }}</p>
      @for (tutorial of tutorials(); track tutorial.id) {
        <kav-button
          buttonType="button"
          modifier="responsive bordered"
          [caption]="tutorial.title"
          (kavClick)="open(tutorial)"
        />
      }
    </div>
  `,
  styles: `
    .tutorials {
      display: grid;
      gap: var(--space-3);
    }
  `,
})
export class TutorialsModalComponent {
  private readonly featuresService = inject(FeaturesService);
  private readonly modalService = inject(ModalService);
  private readonly record = inject(TutorialRecord);
  private readonly router = inject(Router);
  private readonly store = inject(Store);

  protected readonly tutorials = this.store.selectSignal(selectTutorials);

  protected open({ id, page }: Tutorial): void {
    // Without its entry the tutorial counts as due again, so it can still be offered once the
    // request has been cleared from the store.
    this.record.forget(id);
    this.modalService.toggleModal(ModalId.tutorials, false);
    this.store.dispatch(showTutorialWithId(id));
    // The home tutorial moves with a feature flag: with DashboardHomePage on it opens '/ordering',
    // otherwise '/'. The other pages take their address from the table, such as loyalty with
    // '/rewards'.
    const isOrderingElsewhere = page === 'home' && this.featuresService.DashboardHomePage;
    void this.router.navigateByUrl(isOrderingElsewhere ? '/ordering' : urls[page]);
  }
}
