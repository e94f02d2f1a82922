/*
 * Asks the server for spreadsheets of a list or a PDF of one order, and hands the answer to the
 * download helper under a file name. Both public methods only build a request and a name; they
 * meet in save, which drops a call that follows the last accepted one too soon. That time is
 * shared, so a list and a paper block each other too.
 */
import { inject, Service } from '@angular/core';
import { format } from 'date-fns';
import { Observable } from 'rxjs';
import { KavApiDistributorsService } from '#app/api/distributor/client';
import type { DistributorOrderExportCriteria, OrderPdfRequest } from '#app/api/distributor/types';
import type { Order } from '#app/api/orders/types';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { FileDownloadUtil } from '#app/core/files/file-download-util';
import { doubleClick } from '#app/ui/double-click';

export type OrderStage = 'new' | 'confirmed' | 'dispatched' | 'completed';
export type PageSize = OrderPdfRequest['renderOption'];

/** Saves the orders of a portal as files. */
@Service()
export class PortalExports {
  private readonly configuration = inject(ConfigurationService).getCurrentConfiguration();
  private readonly distributorsApi = inject(KavApiDistributorsService);
  private readonly fileDownloadUtil = inject(FileDownloadUtil);
  /**
   * Minus infinity makes the first request pass, however soon after the page's start it comes.
   */
  private askedAt = -Infinity;

  /** The whole list, or the one order of this number in it. */
  saveList(stage: OrderStage, criteria: DistributorOrderExportCriteria, number?: string): void {
    const request = number ? { ...criteria, keyword: number } : criteria;
    // Functions, so that only the client method of the wanted stage is called.
    const requests: Record<OrderStage, () => Observable<Blob>> = {
      new: () => this.distributorsApi.exportNewOrdersToExcel(request),
      confirmed: () => this.distributorsApi.exportConfirmedOrdersToExcel(request),
      dispatched: () => this.distributorsApi.exportDispatchedOrdersToExcel(request),
      completed: () => this.distributorsApi.exportCompletedOrdersToExcel(request),
    };
    const time = format(new Date(), 'yyyy-MM-dd_HH-mm-ss');
    // For the stage new the name begins with new_orders_, for the order CO1 with CO1_, and the
    // time keeps repeated exports apart.
    this.save(requests[stage](), `${number ?? `${stage}_orders`}_${time}.xlsx`);
  }

  savePaper({ id, number }: Order, renderOption: PageSize): void {
    const request = { opcoConfigurationName: this.configuration, orderId: id, renderOption };
    this.save(this.distributorsApi.exportOrderToPDF(request), `Order_${number}.pdf`);
  }

  private save(file: Observable<Blob>, name: string): void {
    // A double click comes before the waiting glass. Whoever presses once that has gone may ask for another file.
    if (performance.now() - this.askedAt < doubleClick) return;
    // Set only for a request that goes out. A dropped click does not prolong the pause.
    this.askedAt = performance.now();
    // Without an error handler, RxJS would throw a failed download again as an unhandled error.
    this.fileDownloadUtil.download(file, name).subscribe({ error: () => undefined });
  }
}
