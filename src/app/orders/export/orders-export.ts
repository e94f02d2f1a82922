import { inject, Service, signal } from '@angular/core';
import { finalize, map, Observable, reduce } from 'rxjs';
import type { Order, OrderSearchCriteria } from '#app/api/orders/types';
import { DateFormatParserService } from '#app/core/dates/date-format-parser-service';
import { FileDownloadUtil } from '#app/core/files/file-download-util';
import { OrderService } from '#app/order-history/index';
import { allPages } from '#app/ui/paged-list/all-pages';
import { ordersToCsv } from './orders-csv';

/** Spreadsheets take a table for one of an older encoding without it. */
const encodingMark = '\uFEFF';

const fileName = 'Orders.csv';

/** Saves the orders of a list as a table. */
@Service()
export class OrdersExport {
  private readonly dateFormats = inject(DateFormatParserService);
  private readonly fileDownloadUtil = inject(FileDownloadUtil);
  private readonly orderService = inject(OrderService);
  private readonly reading = signal(false);
  readonly isReading = this.reading.asReadonly();

  /** Also the orders on pages that nobody has scrolled to yet. */
  saveFound(criteria: OrderSearchCriteria, isListed: (order: Order) => boolean): void {
    this.reading.set(true);
    const table = this.readAll(criteria).pipe(map((orders) => this.tableOf(orders.filter(isListed))));
    this.fileDownloadUtil
      .download(table, fileName)
      .pipe(finalize(() => this.reading.set(false)))
      .subscribe({ error: () => undefined });
  }

  save(orders: readonly Order[]): void {
    void this.fileDownloadUtil.fileDownload(this.tableOf(orders), fileName);
  }

  private tableOf(orders: readonly Order[]): Blob {
    const text = ordersToCsv(orders, (date) => this.dateFormats.exportWeekDays(date));
    return new Blob([encodingMark, text], { type: 'text/csv' });
  }

  /** An order that moves on to the next page meanwhile is written once. */
  private readAll(criteria: OrderSearchCriteria): Observable<Order[]> {
    const read = (pageNumber: number) => this.orderService.getOrders({ ...criteria, pageNumber });
    return allPages(criteria.pageSize, read).pipe(
      reduce(
        (known, { orders }) => new Map([...known, ...orders.map((order) => [order.id, order] as const)]),
        new Map<string, Order>(),
      ),
      map((known) => [...known.values()]),
    );
  }
}
