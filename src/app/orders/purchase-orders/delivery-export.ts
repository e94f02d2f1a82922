import { inject, Service } from '@angular/core';
import { switchMap } from 'rxjs';
import { KavApiDeliveriesService } from '#app/api/orders/client';
import type { OrderDelivery } from '#app/api/orders/types';
import { FileDownloadUtil } from '#app/core/files/file-download-util';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';

/** Saves what one delivery brings as a spreadsheet. */
@Service()
export class DeliveryExport {
  private readonly alertService = inject(AlertService);
  private readonly fileDownloadUtil = inject(FileDownloadUtil);
  private readonly kavApiDeliveriesService = inject(KavApiDeliveriesService);

  save({ id, number }: OrderDelivery): void {
    this.kavApiDeliveriesService
      .exportDelivery(id)
      .pipe(
        switchMap((file) => this.fileDownloadUtil.fileDownload(file, `${number}.xlsx`)),
        tellFailure(this.alertService),
      )
      .subscribe({ error: () => undefined });
  }
}
