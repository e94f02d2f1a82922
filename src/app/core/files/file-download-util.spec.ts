/*
 * Checks both ways a file reaches the user: the browser's download link, and the phone's storage
 * and viewer. The phone is a small shell that keeps written files in a map, so a test can compare
 * what was stored with what was opened. Failures are checked by the alert they leave behind.
 */
import { TestBed } from '@angular/core/testing';
import { throwError } from 'rxjs';
import { NativeShell } from '#app/core/device/native-shell';
import { shownAlert } from '../../../testing/shown-alert';
import { ensureFileExtension, FileDownloadUtil } from './file-download-util';

const pdf = new Blob(['%PDF'], { type: 'application/pdf' });
/** The server labels files so, whatever they are. */
const asAskedFor = new Blob(['…'], { type: 'application/json-patch+json' });

// An ending in the name wins over the type and keeps its letter case. A type that is not listed
// gives ".xlsx", and folders in front of the name are cut off.
it.each([
  ['invoice', pdf, 'invoice.pdf'],
  ['invoice.PDF', pdf, 'invoice.PDF'],
  ['orders', new Blob([], { type: 'application/x-unknown' }), 'orders.xlsx'],
  ['../../secret/invoice.pdf', pdf, 'invoice.pdf'],
])('gives the file %s an ending', (name, data, result) =>
  expect(ensureFileExtension(name, data)).toBe(result),
);

it('lets a browser save the file under its name', async () => {
  let saved: Partial<HTMLAnchorElement> = {};
  // The made-up address carries the type of the blob, so the check below shows that the link
  // points to this very data.
  Object.assign(URL, { createObjectURL: (data: Blob) => `blob:${data.type}` });
  // The link is never added to the page, so its state is caught at the click. It takes a plain
  // function, since an arrow function would not get the link as "this".
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
    saved = { download: this.download, href: this.href };
  });
  await TestBed.inject(FileDownloadUtil).fileDownload(pdf, 'invoice.pdf');
  expect(saved).toEqual({ download: 'invoice.pdf', href: 'blob:application/pdf' });
});

it('names the file that did not come, since its user may be at an order by then', () => {
  const file = throwError(() => new Error('offline'));
  // The empty error handler keeps a failure that is passed on from being reported as unhandled.
  TestBed.inject(FileDownloadUtil)
    .download(file, 'invoice.pdf')
    .subscribe({ error: () => undefined });
  expect(shownAlert()).toMatchObject({ key: 'shared.errors.request-failed', about: 'invoice.pdf' });
});

describe('FileDownloadUtil on a phone', () => {
  // The map is shared by the tests of this group, and each stored file is looked up by its full
  // address.
  const files = new Map<string, Blob>();
  const shell = {
    platform: 'android',
    getUri: async (directory: string, path: string) => `file:///${directory}/${path}`,
    writeFile: async (uri: string, data: Blob) => void files.set(uri, data),
    openFile: vi.fn(async () => undefined),
  };

  beforeEach(() =>
    TestBed.configureTestingModule({ providers: [{ provide: NativeShell, useValue: shell }] }),
  );

  // The viewer's type comes from the ending of the name, not from the blob: "Signed.JPG" is looked
  // up as ".jpg" and gives image/jpeg, while the stored name keeps its capitals. So the server's
  // label does no harm.
  it.each([
    ['invoice', pdf, 'invoice.pdf', 'application/pdf'],
    ['invoice.pdf', asAskedFor, 'invoice.pdf', 'application/pdf'],
    ['Signed.JPG', asAskedFor, 'Signed.JPG', 'image/jpeg'],
    ['invoice.xml', asAskedFor, 'invoice.xml', 'text/xml'],
  ])('stores the file "%s" and opens it in the viewer for its kind', async (name, file, stored, type) => {
    await TestBed.inject(FileDownloadUtil).fileDownload(file, name);
    expect(files.get(`file:///Cache/${stored}`)).toBe(file);
    expect(shell.openFile).toHaveBeenCalledWith(`file:///Cache/${stored}`, type);
  });

  it('tells the user when the phone has no viewer for it', async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    // Only the next call fails, so the shared shell works again afterwards. The download itself
    // still resolves, because the service catches the error and shows an alert.
    shell.openFile.mockRejectedValueOnce(new Error('no viewer'));
    await TestBed.inject(FileDownloadUtil).fileDownload(pdf, 'invoice');
    expect(shownAlert()).toMatchObject({ type: 'error', key: 'shared.errors.request-failed' });
  });
});
