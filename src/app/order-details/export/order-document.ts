/*
 * Asks the server for an order in the wanted format by its id and hands the result to the
 * download, named by the order's number: number 17 as pdf becomes Order_17.pdf.
 */
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { KavApiOrdersService } from '#app/api/orders/client';
import type { Order } from '#app/api/orders/types';
import { FileDownloadUtil } from '#app/core/files/file-download-util';

/** An order as a file. */
@Service()
export class OrderDocument {
  private readonly fileDownloadUtil = inject(FileDownloadUtil);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);

  save({ id, number }: Order, format: string): Observable<unknown> {
    const file = this.kavApiOrdersService.exportOrder({ orderId: id, format });
    return this.fileDownloadUtil.download(file, `Order_${number}.${format}`);
  }
}
