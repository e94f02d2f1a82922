/*
 * Tells the user how the download of the offline catalog stands. Two flags in the store give one
 * state, and that state chooses both the texts and the buttons. While the download runs there is
 * no button; after a failure the user can try again or close, and at the end only close. A new try
 * goes through ModeChange, and its progress comes back through the same flags.
 */
import { Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectCatalogHasFailed, selectOfflineCatalogFetched } from '#app/catalog/index';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { ModeChange } from './mode-change';

/** Asks the user to keep the network until all that can be ordered without it is here. */
@Component({
  selector: 'kav-offline-catalog-download-warning-modal',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <header class="modal__head">
      <h2 class="modal__title">{{ text() + '-title' | translate }}</h2>
    </header>
    <p class="modal__content" role="status">{{ text() + '-text' | translate }}</p>
    @if (state() !== 'downloading') {
      <footer class="modal__foot">
        @if (state() === 'failed') {
          <kav-button
            buttonType="button"
            modifier="rounded bordered responsive"
            [caption]="'ui.try-again' | translate"
            (kavClick)="modeChange.downloadAgain()"
          />
        }
        <kav-button
          buttonType="button"
          modifier="rounded common responsive"
          [caption]="'shared.mode-switcher.offline-catalog-download-warning.button.ok' | translate"
          (kavClick)="close()"
        />
      </footer>
    }
  `,
})
export class CatalogDownload {
  private readonly modalService = inject(ModalService);
  private readonly store = inject(Store);
  private readonly isDownloaded = this.store.selectSignal(selectOfflineCatalogFetched);
  private readonly hasFailed = this.store.selectSignal(selectCatalogHasFailed);

  protected readonly modeChange = inject(ModeChange);
  protected readonly state = computed(() => {
    // Tested first, so a catalog that is here counts as downloaded even if the failure flag is
    // set. With neither flag set it counts as downloading.
    if (this.isDownloaded()) return 'downloaded';
    return this.hasFailed() ? 'failed' : 'downloading';
  });
  /**
   * The template adds '-title' and '-text', so a new state needs both keys.
   */
  protected readonly text = computed(
    () => `shared.mode-switcher.offline-catalog-download-warning.${this.state()}`,
  );

  protected close(): void {
    // offlineModals registers this dialog under offlineMessage, so the id here must stay the same
    // as there.
    this.modalService.toggleModal(ModalId.offlineMessage, false);
  }
}
