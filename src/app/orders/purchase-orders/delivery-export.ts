/*
 * Fetches a delivery's export by its id and names the file after its number, so that number 4711
 * gives 4711.xlsx.
 */
import { inject, Service } from '@angular/core';
import { KavApiDeliveriesService } from '#app/api/orders/client';
import type { OrderDelivery } from '#app/api/orders/types';
import { FileDownloadUtil } from '#app/core/files/file-download-util';

/** Saves what one delivery brings as a spreadsheet. */
@Service()
export class DeliveryExport {
  private readonly fileDownloadUtil = inject(FileDownloadUtil);
  private readonly kavApiDeliveriesService = inject(KavApiDeliveriesService);

  save({ id, number }: OrderDelivery): void {
    const file = this.kavApiDeliveriesService.exportDelivery(id);
    // The empty error handler keeps RxJS from reporting a failed download as an unhandled error.
    this.fileDownloadUtil.download(file, `${number}.xlsx`).subscribe({ error: () => undefined });
  }
}
