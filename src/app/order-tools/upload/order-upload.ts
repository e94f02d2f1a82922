import { inject, Injectable, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { catchError, firstValueFrom, map, Observable, of, takeUntil } from 'rxjs';
import type { CartLineAddition } from '#app/api/carts/types';
import { KavApiCatalogService } from '#app/api/catalog/client';
import type { Product } from '#app/api/catalog/types';
import { KavApiOrdersService } from '#app/api/orders/client';
import { CartService } from '#app/cart/index';
import { FeaturesService } from '#app/core/features/features-service';
import { FileDownloadUtil } from '#app/core/files/file-download-util';
import { webAddress } from '#app/core/navigation/web-address';
import { isSoldIn } from '#app/core/quantity/units';
import { signedOut } from '#app/core/session/signed-in';
import { selectDepot } from '#app/depots/index';
import { orderSimulationReset } from '#app/order-history/index';
import { OrderFileReader } from './order-file-reader';
import { isOrderable, OrderRow } from './order-sheet';

type Problem = 'file-size' | 'data' | 'request';

interface Upload {
  status: 'reading' | 'uploaded' | 'partial' | 'failed';
  name: string;
  /** In kilobytes. */
  size: number;
  problem?: Problem;
  /** One entry for each row of the file. */
  log: readonly { row: OrderRow; isInCart: boolean }[];
}

/** Brings the rows of a spreadsheet into the cart, each under its purchase order. */
@Injectable()
export class OrderUpload {
  private readonly cartService = inject(CartService);
  private readonly featuresService = inject(FeaturesService);
  private readonly fileDownloadUtil = inject(FileDownloadUtil);
  private readonly kavApiCatalogService = inject(KavApiCatalogService);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly orderFileReader = inject(OrderFileReader);
  private readonly store = inject(Store);
  private readonly translateService = inject(TranslateService);
  private readonly depot = this.store.selectSignal(selectDepot);
  private readonly signedOut$ = signedOut();
  private readonly upload = signal<Upload | null>(null);

  /** The last file; null before the first one and once its result has been closed. */
  readonly current = this.upload.asReadonly();

  /** The address of the workbook to fill in; null where the server has none. */
  getTemplateUrl(): Observable<string | null> {
    return this.kavApiOrdersService.getTemplate().pipe(
      map(({ templateUrl }) => webAddress(templateUrl)),
      catchError(() => of(null)),
    );
  }

  /** The cart makes room only for lines that are ready to go into it, and only when the customer has agreed. */
  async take(file: File, replacesCart = false): Promise<void> {
    const name = file.name.trim().replace(/[<>]/g, '_');
    const upload = { name, size: Math.round(file.size / 1024), log: [] };
    const fail = (problem: Problem, log: Upload['log'] = []) =>
      this.upload.set({ ...upload, status: 'failed', problem, log });
    this.upload.set({ ...upload, status: 'reading' });
    try {
      // What is still being read at a sign-out must not reach the cart of the next user.
      const rows = await firstValueFrom(this.orderFileReader.read(file).pipe(takeUntil(this.signedOut$)));
      if (rows === 'too-large') return fail('file-size');
      if (!rows?.some(isOrderable))
        return fail(
          'data',
          rows?.map((row) => ({ row, isInCart: false })),
        );
      const log = await this.order(rows, replacesCart);
      this.upload.set({
        ...upload,
        log,
        status: log.every(({ isInCart }) => isInCart) ? 'uploaded' : 'partial',
      });
    } catch {
      fail('request');
    }
  }

  close(): void {
    this.upload.set(null);
  }

  async saveLog(): Promise<void> {
    const { default: writeSheet } = await import('write-excel-file/universal');
    const textOf = (key: string, values?: object) =>
      this.translateService.instant(`shared.mass-order.log.${key}`, values) as string;
    // Whoever corrects the log can upload it, so its columns keep their names.
    const titles = ['SKUCode', 'ProductName', 'Quantity', 'PoNumber', textOf('status')];
    const rows = (this.upload()?.log ?? []).map(({ row, isInCart }) => [
      row.sku,
      row.name,
      String(row.quantity || ''),
      row.purchaseOrderNumber,
      isInCart ? textOf('ordered') : textOf(row.refusal?.text ?? 'unknown', row.refusal),
    ]);
    // All cells are texts: whatever a file held, it is never a formula here.
    const cells = [titles, ...rows].map((row) => row.map((value) => ({ value, type: String })));
    const workbook = writeSheet(cells, { sheet: 'All Ind. Searched Data Export' });
    await this.fileDownloadUtil.fileDownload(await workbook.toBlob(), 'DownloadErrorLog.xlsx');
  }

  private async order(rows: readonly OrderRow[], replacesCart: boolean): Promise<Upload['log']> {
    const wanted = rows.filter(isOrderable);
    const products = await firstValueFrom(
      this.kavApiCatalogService.searchProductbySku({
        skus: wanted.map(({ sku }) => sku),
        skusWithPurchaseOrderNumber: wanted.map(({ sku, purchaseOrderNumber }) => ({
          sku,
          purchaseOrderNumber,
        })),
        fulfillmentCenterId: this.depot()?.id,
      }),
    );
    const found = withLines(
      rows.map((row) => ({
        // The log names products as the catalogue does.
        row: { ...row, name: products.find(({ sku }) => sku === row.sku)?.name ?? row.name },
        product: isOrderable(row) ? products.find((product) => isProductOf(row, product)) : undefined,
      })),
      this.featuresService.UsePackagesWithCartsAndOrders,
    );
    const lines = new Set(found.flatMap(({ line }) => line ?? []));
    if (lines.size) {
      // Simulated prices are those of the cart as it was.
      this.store.dispatch(orderSimulationReset());
      await firstValueFrom(this.cartService.takeUpload([...lines], replacesCart));
    }
    return found.map(({ row, line }) => ({ row, isInCart: line !== undefined }));
  }
}

const isProductOf = (row: OrderRow, { sku, purchaseOrderNumber }: Product): boolean =>
  sku === row.sku && String(purchaseOrderNumber) === row.purchaseOrderNumber;

/**
 * The server sets the quantity of a line, so rows that ask for the same become one. There is none for a part of a
 * crate: whoever writes crates where pieces are counted would get bottles.
 */
function withLines(
  found: readonly { row: OrderRow; product?: Product }[],
  serverCountsPackages: boolean,
): { row: OrderRow; line?: CartLineAddition }[] {
  const lines = new Map<string, CartLineAddition>();
  const keyOf = ({ purchaseOrderNumber }: OrderRow, { id }: Product) =>
    JSON.stringify([id, purchaseOrderNumber]);
  for (const { row, product } of found) {
    if (!product) continue;
    const { purchaseOrderNumber } = row;
    const quantity = (lines.get(keyOf(row, product))?.quantity ?? 0) + row.quantity;
    lines.set(keyOf(row, product), {
      productId: product.id,
      quantity,
      purchaseOrderNumber,
      updatePurchaseOrderNumber: '',
    });
  }
  return found.map(({ row, product }) => {
    const line = product && lines.get(keyOf(row, product));
    return !line || isSoldIn(product, line.quantity, serverCountsPackages)
      ? { row, line }
      : { row: { ...row, refusal: { text: 'part', size: product.packageSize } } };
  });
}
