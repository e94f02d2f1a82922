import { Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectOfflineCatalogFetched } from '#app/catalog/index';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

/** Asks the user to keep the network until all that can be ordered without it is here. */
@Component({
  selector: 'kav-offline-catalog-download-warning-modal',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <header class="modal__head">
      <h2 class="modal__title">{{ text() + '-title' | translate }}</h2>
    </header>
    <p class="modal__content" role="status">{{ text() + '-text' | translate }}</p>
    @if (isDownloaded()) {
      <footer class="modal__foot">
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

  protected readonly isDownloaded = inject(Store).selectSignal(selectOfflineCatalogFetched);
  protected readonly text = computed(
    () =>
      `shared.mode-switcher.offline-catalog-download-warning.${this.isDownloaded() ? 'downloaded' : 'downloading'}`,
  );

  protected close(): void {
    this.modalService.toggleModal(ModalId.offlineMessage, false);
  }
}
