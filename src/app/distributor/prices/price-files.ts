/*
 * Turns a choice of price file into calls to the price API and passes on what they answer. An
 * upload or an order yields a job result; the id in it goes later to the save, which fetches the
 * file and hands it to the download helper under a dated name. Nothing is kept between these
 * calls, so the caller has to hold on to the job id and the type.
 */
import { inject, Service } from '@angular/core';
import { format } from 'date-fns';
import { Observable, switchMap } from 'rxjs';
import { KavApiPriceManagementService } from '#app/api/prices/client';
import type { PriceJobResult } from '#app/api/prices/types';
import { FileDownloadUtil } from '#app/core/files/file-download-util';
import { LoaderService } from '#app/core/loader/loader-service';

/** An empty table to fill in, or the prices in force. */
export type PriceFileType = 'template' | 'latest';

const names: Record<PriceFileType, string> = { template: 'prices_template_', latest: 'latest_prices_' };

/** Takes files of prices to the server and brings them from there. */
@Service()
export class PriceFiles {
  private readonly fileDownloadUtil = inject(FileDownloadUtil);
  private readonly loaderService = inject(LoaderService);
  private readonly pricesApi = inject(KavApiPriceManagementService);

  upload(file: File): Observable<PriceJobResult> {
    const form = new FormData();
    form.append('file', file, file.name);
    form.append('Content-Disposition', 'multipart/form-data');
    return this.pricesApi.importPrices(form);
  }

  /** Has the server make the file. */
  order(type: PriceFileType): Observable<PriceJobResult> {
    return type === 'latest'
      ? this.pricesApi.exportLatestPrices()
      : this.pricesApi.exportPricesTemplateFile();
  }

  /**
   * The name is made only when the file has arrived, so it tells the time of saving, not of
   * ordering: latest_prices_2025-03-03_14-05-10.xlsx.
   */
  save(jobId: string, type: PriceFileType): Observable<void> {
    return this.loaderService
      .covered(this.pricesApi.getJobFile({ jobId, body: {} }), { mayGoOn: true })
      .pipe(switchMap((file) => this.fileDownloadUtil.fileDownload(file, this.nameOf(type))));
  }

  private nameOf(type: PriceFileType): string {
    return `${names[type]}${format(new Date(), 'yyyy-MM-dd_HH-mm-ss')}.xlsx`;
  }
}
