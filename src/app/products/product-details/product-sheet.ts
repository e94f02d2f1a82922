/*
 * Fetches the export of a single product and passes it on to be saved as a file.
 */
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { KavApiCatalogService } from '#app/api/catalog/client';
import type { Product } from '#app/api/catalog/types';
import { FileDownloadUtil } from '#app/core/files/file-download-util';

/** A product's facts on paper. */
@Service()
export class ProductSheet {
  private readonly apiCatalogService = inject(KavApiCatalogService);
  private readonly fileDownloadUtil = inject(FileDownloadUtil);

  /**
   * The id selects the product, the sku names the file: 100001 gives 100001.pdf. Nothing is
   * subscribed to here; that is left to the caller.
   */
  save({ id, sku }: Product): Observable<unknown> {
    return this.fileDownloadUtil.download(this.apiCatalogService.exportSingleProduct(id), `${sku}.pdf`);
  }
}
