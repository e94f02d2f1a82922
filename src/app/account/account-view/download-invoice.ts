/*
 * Lists the documents of an invoice by name and saves the ticked ones. The ticks are shared with
 * the paper choice by two-way binding, and the button stays disabled until there is at least one.
 * Pressing it hands the ticked documents to the file store and closes the dialog.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { CustomerInvoice } from '#app/api/orders/requests';
import { PaperChoice, StoredFiles } from '#app/order-history/index';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

/** The documents of one invoice, some or all of them to be saved. */
@Component({
  selector: 'kav-download-invoice',
  imports: [ButtonComponent, PaperChoice, TranslatePipe],
  template: `
    <header class="modal__head">
      <h2 class="modal__title">{{ 'shared.modals.order-document-download.title' | translate }}</h2>
    </header>
    <div class="modal__content">
      <p>{{ 'shared.modals.order-document-download.invoice-sub-title' | translate }}</p>
      <kav-paper-choice pageName="download-invoice" [names]="names()" [(ticked)]="ticked" />
    </div>
    <footer class="modal__foot">
      <kav-button
        buttonType="button"
        modifier="rounded common responsive"
        pageName="download-invoice"
        [caption]="'shared.modals.order-document-download.download' | translate"
        [disabled]="!ticked().length"
        (kavClick)="download()"
      />
    </footer>
  `,
})
export class DownloadInvoice {
  private readonly modalService = inject(ModalService);
  private readonly storedFiles = inject(StoredFiles);

  readonly order = input.required<CustomerInvoice>();

  protected readonly names = computed(() => this.order().orderRelatedDocuments.map(({ name }) => name));
  /**
   * Holds names, not documents, so two documents of the same name are ticked and saved together.
   */
  protected readonly ticked = signal<readonly string[]>([]);

  protected download(): void {
    for (const document of this.order().orderRelatedDocuments) {
      // Walks the documents rather than the ticks, because saving needs the whole document and a
      // tick is just its name.
      if (!this.ticked().includes(document.name)) continue;
      // Not awaited: the savings start side by side, and the dialog closes without waiting for
      // them.
      void this.storedFiles.saveOnce(document);
    }
    this.modalService.toggleModal(ModalId.downloadInvoiceModal, false);
  }
}
