import { inject, Service } from '@angular/core';
import { Observable, switchMap } from 'rxjs';
import { KavApiCatalogService } from '#app/api/catalog/client';
import type { Product } from '#app/api/catalog/types';
import { FileDownloadUtil } from '#app/core/files/file-download-util';

/** A product's facts on paper. */
@Service()
export class ProductSheet {
  private readonly apiCatalogService = inject(KavApiCatalogService);
  private readonly fileDownloadUtil = inject(FileDownloadUtil);

  save({ id, sku }: Product): Observable<unknown> {
    return this.apiCatalogService
      .exportSingleProduct(id)
      .pipe(switchMap((sheet) => this.fileDownloadUtil.fileDownload(sheet, `${sku}.pdf`)));
  }
}
