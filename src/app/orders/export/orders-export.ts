import { inject, Service, signal } from '@angular/core';
import { firstValueFrom, map, Observable, reduce } from 'rxjs';
import type { Order, OrderSearchCriteria } from '#app/api/orders/types';
import { DateFormatParserService } from '#app/core/dates/date-format-parser-service';
import { FileDownloadUtil } from '#app/core/files/file-download-util';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { OrderService } from '#app/order-history/index';
import { allPages } from '#app/ui/paged-list/all-pages';
import { ordersToCsv } from './orders-csv';

/** Spreadsheets take a table for one of an older encoding without it. */
const encodingMark = '\uFEFF';

/** Saves the orders of a list as a table. */
@Service()
export class OrdersExport {
  private readonly alertService = inject(AlertService);
  private readonly dateFormats = inject(DateFormatParserService);
  private readonly fileDownloadUtil = inject(FileDownloadUtil);
  private readonly orderService = inject(OrderService);
  private readonly reading = signal(false);
  readonly isReading = this.reading.asReadonly();

  /** Also the orders on pages that nobody has scrolled to yet. */
  async saveFound(criteria: OrderSearchCriteria, isListed: (order: Order) => boolean): Promise<void> {
    this.reading.set(true);
    const found = this.readAll(criteria).pipe(tellFailure(this.alertService));
    const orders = await firstValueFrom(found).catch(() => null);
    this.reading.set(false);
    if (orders) this.save(orders.filter(isListed));
  }

  save(orders: readonly Order[]): void {
    const text = ordersToCsv(orders, (date) => this.dateFormats.exportWeekDays(date));
    void this.fileDownloadUtil.fileDownload(
      new Blob([encodingMark, text], { type: 'text/csv' }),
      'Orders.csv',
    );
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
