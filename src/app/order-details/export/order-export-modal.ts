import { Component, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { finalize, switchMap } from 'rxjs';
import { KavApiOrdersService } from '#app/api/orders/client';
import type { Order } from '#app/api/orders/types';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { FileDownloadUtil } from '#app/core/files/file-download-util';
import { AlertService } from '#app/ui/alert/alert-service';
import { tellFailure } from '#app/ui/alert/tell-failure';
import { ButtonComponent } from '#app/ui/button/button';

/** Saves an order as a document. It stays open, for those who want both kinds. */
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
  private readonly alertService = inject(AlertService);
  private readonly fileDownloadUtil = inject(FileDownloadUtil);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);

  readonly order = input.required<Order>();

  protected readonly formats = inject(ConfigurationService).getOrderExportFileTypes();
  protected readonly isWaiting = signal(false);

  protected save(format: string): void {
    const { id } = this.order();
    this.isWaiting.set(true);
    this.kavApiOrdersService
      .exportOrder({ orderId: id, format })
      .pipe(
        switchMap((file) => this.fileDownloadUtil.fileDownload(file, `Order_${id}.${format}`)),
        tellFailure(this.alertService),
        finalize(() => this.isWaiting.set(false)),
      )
      .subscribe({ error: () => undefined });
  }
}
