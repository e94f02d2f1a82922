import { inject, Service } from '@angular/core';
import { Observable, switchMap } from 'rxjs';
import { KavApiOrdersService } from '#app/api/orders/client';
import { FileDownloadUtil } from '#app/core/files/file-download-util';

/** An order as a file. */
@Service()
export class OrderDocument {
  private readonly fileDownloadUtil = inject(FileDownloadUtil);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);

  save(orderId: string, format: string): Observable<unknown> {
    return this.kavApiOrdersService
      .exportOrder({ orderId, format })
      .pipe(switchMap((file) => this.fileDownloadUtil.fileDownload(file, `Order_${orderId}.${format}`)));
  }
}
