import { inject, Service, signal } from '@angular/core';
import { firstValueFrom, Observable } from 'rxjs';
import { KavApiOrdersService } from '#app/api/orders/client';
import type { OrderDocument } from '#app/api/orders/types';
import { FileDownloadUtil } from '#app/core/files/file-download-util';

export const fileTypeOf = (name: string): string => name.split('.').at(-1) ?? '';

/** Saves what the server keeps for a customer, such as invoices, on the device. */
@Service()
export class StoredFiles {
  private readonly fileDownloadUtil = inject(FileDownloadUtil);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);

  /** The addresses of those that are on their way. */
  private readonly underWay = signal<readonly string[]>([]);

  isUnderWay(url: string): boolean {
    return this.underWay().includes(url);
  }

  /** `containerName`: where the server keeps it, unless it belongs to an order. */
  read({ name, url }: OrderDocument, containerName?: 'customer'): Observable<Blob> {
    const entry = { FilePathUrl: url, FileType: fileTypeOf(name) };
    return this.kavApiOrdersService.exportFile([containerName ? { ...entry, containerName } : entry]);
  }

  /** Further presses change nothing, however long the file takes. */
  async saveOnce(document: OrderDocument, containerName?: 'customer'): Promise<void> {
    const { name, url } = document;
    if (this.isUnderWay(url)) return;
    this.underWay.update((urls) => [...urls, url]);
    await this.save(name, this.read(document, containerName));
    this.underWay.update((urls) => urls.filter((other) => other !== url));
  }

  /** The download goes on when its page is left. A file that does not arrive keeps none of the others back. */
  async save(name: string, request: Observable<Blob>): Promise<void> {
    await firstValueFrom(this.fileDownloadUtil.download(request, name)).catch(() => undefined);
  }
}
