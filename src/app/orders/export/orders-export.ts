import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { Order } from '#app/api/orders/types';
import { DateFormatParserService } from '#app/core/dates/date-format-parser-service';
import { FileDownloadUtil } from '#app/core/files/file-download-util';
import { ordersToCsv } from './orders-csv';

/** Saves the orders of a list as a table. */
@Service()
export class OrdersExport {
  private readonly dateFormats = inject(DateFormatParserService);
  private readonly fileDownloadUtil = inject(FileDownloadUtil);
  private readonly translateService = inject(TranslateService);

  save(orders: readonly Order[]): void {
    const text = ordersToCsv(
      orders,
      (date) => this.dateFormats.exportWeekDays(date),
      (key) => this.translateService.instant(`order.export.${key}`) as string,
    );
    void this.fileDownloadUtil.fileDownload(new Blob([text], { type: 'text/csv' }), 'Orders.csv');
  }
}
