/*
 * Shows one download button for each configured format and hands a press to OrderDocument. While a
 * file is on its way all buttons are disabled, so downloads run one after another. Each success is
 * counted, and the second closes the dialog through ModalService.
 */
import { Component, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { finalize } from 'rxjs';
import type { Order } from '#app/api/orders/types';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { OrderDocument } from './order-document';

/** Saves an order as a document. It stays open for those who want both kinds, and closes when they have them. */
@Component({
  selector: 'kav-order-export-modal',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <div class="modal__head">
      <h2 class="modal__title">{{ 'shared.modals.order-export.title' | translate }}</h2>
    </div>
    <div class="modal__foot">
      @for (format of formats; track format) {
        <kav-button
          buttonType="button"
          icon="download"
          modifier="rounded bordered"
          pageName="Orders"
          [caption]="format.toUpperCase()"
          [disabled]="isWaiting()"
          [iconLeft]="true"
          (kavClick)="save(format)"
        />
      }
    </div>
  `,
})
export class OrderExportModal {
  private readonly modalService = inject(ModalService);
  private readonly orderDocument = inject(OrderDocument);
  /**
   * Counts successes only: after one success and one failure it is 1, and the dialog stays open.
   */
  private savedFiles = 0;

  readonly order = input.required<Order>();

  protected readonly formats = inject(ConfigurationService).getOrderExportFileTypes();
  protected readonly isWaiting = signal(false);

  protected save(format: string): void {
    this.isWaiting.set(true);
    // finalize runs after success and failure alike, so the buttons come back for another try.
    this.orderDocument
      .save(this.order(), format)
      .pipe(finalize(() => this.isWaiting.set(false)))
      .subscribe({
        next: () => {
          this.savedFiles++;
          if (this.savedFiles === 2) this.modalService.toggleModal(ModalId.orderExport, false);
        },
        // Without a handler RxJS would throw the error again as an unhandled one.
        error: () => undefined,
      });
  }
}
