import { DOCUMENT, inject, Service } from '@angular/core';
import { Observable, switchMap } from 'rxjs';
import { NativeDirectory, NativeShell } from '#app/core/device/native-shell';
import { AlertService } from '#app/core/messages/alert-service';
import { sayFailed, tellFailure } from '#app/core/messages/tell-failure';

/** By its type, a name without an ending gets one. */
const extensions: Record<string, string> = {
  'text/plain': '.txt',
  'application/pdf': '.pdf',
  'application/zip': '.zip',
  'application/msword': '.doc',
  'application/vnd.ms-excel': '.xls',
  'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet': '.xlsx',
  'application/vnd.ms-powerpoint': '.ppt',
  'application/vnd.openxmlformats-officedocument.presentationml.presentation': '.pptx',
};

/** What else comes, always with an ending: lists of orders, and whatever is kept with an order. */
const otherTypes: Record<string, string> = {
  '.csv': 'text/csv',
  '.docx': 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  '.jpeg': 'image/jpeg',
  '.jpg': 'image/jpeg',
  '.png': 'image/png',
  '.xml': 'text/xml',
};

/** Hands a downloaded file to the user: the browser saves it, a phone stores and opens it. */
@Service()
export class FileDownloadUtil {
  private readonly alertService = inject(AlertService);
  private readonly document = inject(DOCUMENT);
  private readonly shell = inject(NativeShell, { optional: true });

  /** A file may take minutes. Where it does not come, its name says so: the user may be at an order by then. */
  download(file: Observable<Blob>, name: string): Observable<void> {
    return file.pipe(
      tellFailure(this.alertService, name),
      switchMap((data) => this.fileDownload(data, name)),
    );
  }

  async fileDownload(data: Blob, name: string): Promise<void> {
    if (!this.shell) return this.saveInBrowser(data, name);
    const directory = this.shell.platform === 'ios' ? 'Documents' : 'Cache';
    await this.writeBlobToFile(this.shell, directory, data, ensureFileExtension(name, data));
  }

  private async writeBlobToFile(
    shell: NativeShell,
    directory: NativeDirectory,
    data: Blob,
    path: string,
  ): Promise<void> {
    this.alertService.withdraw('shared.errors.request-failed', path);
    try {
      const uri = await shell.getUri(directory, path);
      await shell.writeFile(uri, data);
      await shell.openFile(uri, typeOf(path) ?? data.type);
    } catch (error) {
      console.error('FIleDownloadUtil:An error occurred during the download', error);
      sayFailed(this.alertService, error, path);
    }
  }

  private saveInBrowser(data: Blob, name: string): void {
    const link = this.document.createElement('a');
    link.href = URL.createObjectURL(data);
    link.download = name;
    link.click();
    // Some browsers read the address long after the click.
    setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
  }
}

/** The server labels any file as it was asked for, which is a type without a viewer. */
function typeOf(path: string): string | undefined {
  const ending = /\.\w+$/.exec(path)?.[0].toLowerCase() ?? '';
  return otherTypes[ending] ?? Object.keys(extensions).find((type) => extensions[type] === ending);
}

/** Phones choose the viewer by the name's ending. The name may come from a server: it never leads to another folder. */
export function ensureFileExtension(name: string, { type }: Blob): string {
  const fileName = name.split(/[\\/]/).at(-1) ?? '';
  return /\.\w+$/.test(fileName) ? fileName : fileName + (extensions[type] ?? '.xlsx');
}
