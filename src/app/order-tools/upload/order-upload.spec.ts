/*
 * Takes files through OrderUpload, from reading the spreadsheet to the requests and the log, with
 * the server played by hand. The spreadsheets are written on the spot, or zipped from raw text by
 * packed where a case needs what a proper writer would not produce. A full run searches for the
 * articles, reads the cart, empties it if it is to be replaced, and posts the lines; the tests
 * answer in that order. Files are read asynchronously, so wait repeats a check until the request
 * or the status is there.
 */
import { provideEffects } from '@ngrx/effects';
import { TestBed } from '@angular/core/testing';
import { strToU8, zipSync } from 'fflate';
import { readSheet } from 'read-excel-file/universal';
import { from } from 'rxjs';
import { vi } from 'vitest';
import writeSheet from 'write-excel-file/universal';
import type { Cart } from '#app/api/carts/types';
import { cartFetched } from '#app/cart/index';
import { authUserLogout } from '#app/core/auth-state/actions';
import { FileDownloadUtil } from '#app/core/files/file-download-util';
import { startStore } from '../../../testing/store-test-bed';
import { readOrderFile } from './order-file';
import { OrderFileReader } from './order-file-reader';
import { OrderUpload } from './order-upload';

/**
 * The columns stand in another order than in OrderRow, with a Note nobody asks for, because
 * readRows has to find them by their titles.
 */
const header = ['Quantity', 'SKUCode', 'PoNumber', 'ProductName', 'Note'];

/**
 * The date format is there for rows that hold a Date.
 */
async function fileOf(rows: (string | number | Date | null)[][], name = 'order.xlsx'): Promise<File> {
  const blob = await writeSheet(rows, { dateFormat: 'yyyy-mm-dd' }).toBlob();
  return new File([await blob.arrayBuffer()], name);
}

/**
 * Takes the text as it stands, so that a sheet can hold addresses and tags that break the rules.
 */
const packed = (sheet: string) =>
  new File([zipSync({ 'xl/worksheets/sheet1.xml': strToU8(sheet) })], 'order.xlsx');

/** With one order, and a word in the last cell that a sheet can have. */
function farCell(lastAddress: string): File {
  // An inlineStr keeps its text in the cell itself, so the archive needs no table of shared
  // strings.
  const text = (address: string, value: string) =>
    `<c r="${address}" t="inlineStr"><is><t>${value}</t></is></c>`;
  const row = (number: number, ...cells: string[]) => `<row r="${number}">${cells.join('')}</row>`;
  const rows = [
    row(1, text('A1', 'SKUCode'), text('B1', 'Quantity'), text('C1', 'PoNumber')),
    row(2, text('A2', '1001'), text('B2', '1'), text('C2', 'PO-1')),
    `<row><c ${lastAddress} t="inlineStr"><is><t>x</t></is></c></row>`,
  ];
  return packed(`<worksheet><sheetData>${rows.join('')}</sheetData></worksheet>`);
}

function start() {
  // Here is no browser with workers.
  const orderFileReader = { read: (file: File) => from(readOrderFile(file)) };
  // The substitute reads in the same thread but through the real readOrderFile, so the limits on
  // size are tested along with the upload.
  const { http, store } = startStore(provideEffects(), OrderUpload, {
    provide: OrderFileReader,
    useValue: orderFileReader,
  });
  const upload = TestBed.inject(OrderUpload);
  // While a request is missing, expectOne throws and waitFor tries again, for up to five seconds.
  const wait = <T>(check: () => T) => vi.waitFor(check, 5000);
  return { http, store, upload, wait };
}

const search = '/storefrontapi/kav/catalog/products/search-by-sku';
const items = '/storefrontapi/kav/cart/items?isConsignment=false';

describe('an uploaded order', () => {
  it('brings what is known into the cart, and names every row that is not there', async () => {
    const { http, upload, wait } = start();
    // The first three rows can be ordered. Every later one has a reason of its own to fail, which
    // the log has to tell at the end.
    const rows = [
      [2.1, 1001, 'PO-1', 'Lager', null],
      [5, '1002', 'PO-2', null, null],
      [1, '1001', 'PO-1', null, null],
      [1, '9999', 'PO-3', 'No beer', null],
      [null, '1003', 'PO-4', null, null],
      [1, '1002', 'PO-9', null, null],
      [1, '1001', new Date('2026-05-04'), null, null],
      [1e300, '1001', 'PO-1', null, null],
      ['1.200', '1001', 'PO-1', null, null],
      [5, '1004', 'PO-5', 'Porter', null],
      [20, '1004', null, null, null],
    ];
    // The day of an earlier order with the same number.
    localStorage.setItem('purchaseOrderNumberList', '[{"purchaseOrderNumber":"PO-1"}]');
    // Not awaited, because it ends only after the requests below have been answered.
    void upload.take(await fileOf([header, ...rows]));
    const asked = await wait(() => http.expectOne(search));
    // Only the rows that can be ordered as they stand are asked about, six of the eleven. A sku
    // may come up twice, and both lists keep the order of the rows.
    expect(asked.request.body).toMatchObject({
      skus: ['1001', '1002', '1001', '9999', '1002', '1004'],
      skusWithPurchaseOrderNumber: [
        { sku: '1001', purchaseOrderNumber: 'PO-1' },
        { sku: '1002', purchaseOrderNumber: 'PO-2' },
        { sku: '1001', purchaseOrderNumber: 'PO-1' },
        { sku: '9999', purchaseOrderNumber: 'PO-3' },
        { sku: '1002', purchaseOrderNumber: 'PO-9' },
        { sku: '1004', purchaseOrderNumber: 'PO-5' },
      ],
    });
    // The server knows 1002 for PO-2 alone, so the row with PO-9 finds no match, and 9999 is
    // missing altogether.
    asked.flush([
      { id: 'lager', sku: '1001', name: 'Saltmark Lager', purchaseOrderNumber: 'PO-1', packageSize: 4 },
      { id: 'stout', sku: '1002', name: 'Quillon Stout', purchaseOrderNumber: 'PO-2' },
      { id: 'porter', sku: '1004', name: 'Porter', purchaseOrderNumber: 'PO-5', packageSize: 20 },
    ]);
    await wait(() =>
      http.expectOne('/storefrontapi/kav/cart').flush({ id: 'c', items: [] } as unknown as Cart),
    );
    const added = await wait(() => http.expectOne(items));
    // The first and the third row become one line: 2.1 is rounded up to 3, and the 1 makes it 4, a
    // full package. The 5 Porter stay out, since they do not fill a package of 20.
    expect(added.request.body).toEqual([
      { productId: 'lager', quantity: 4, purchaseOrderNumber: 'PO-1', updatePurchaseOrderNumber: '' },
      { productId: 'stout', quantity: 5, purchaseOrderNumber: 'PO-2', updatePurchaseOrderNumber: '' },
    ]);
    // The answer may be lost.
    expect(localStorage.getItem('purchaseOrderNumberList')).toBeNull();
    added.flush({ id: 'c', items: [] });
    await wait(() => expect(upload.current()?.status).toBe('partial'));

    const save = vi.spyOn(TestBed.inject(FileDownloadUtil), 'fileDownload').mockResolvedValue();
    await upload.saveLog();
    const [log, name] = save.mock.calls[0] ?? [];
    expect(name).toBe('DownloadErrorLog.xlsx');
    const written = await readSheet(await (log as Blob).arrayBuffer());
    // The log has a header and one row for each of the eleven, so the fifth from the end is the
    // one with a Date for its order number. It is written as year, month and day.
    expect(written.at(-5)?.[3]).toBe('2026-05-04');
    // As the catalogue names them, whatever the file says; a refused row of a known product, too.
    expect(written.slice(1, 8).map((row) => row[1])).toEqual([
      'Saltmark Lager',
      'Quillon Stout',
      'Saltmark Lager',
      'No beer',
      null,
      'Quillon Stout',
      'Saltmark Lager',
    ]);
    // The prefix of the translation key is cut off to leave the reason. The row for 1003 and the
    // text 1.200 come to a quantity of 0, are not searched for, and end as unknown; 1e300 is above
    // the 9,999,999 that a row may order.
    expect(
      written.slice(1).map((row) => [row[0], String(row[4]).replace('shared.mass-order.log.', '')]),
    ).toEqual([
      ['1001', 'ordered'],
      ['1002', 'ordered'],
      ['1001', 'ordered'],
      ['9999', 'unknown'],
      ['1003', 'unknown'],
      ['1002', 'unknown'],
      ['1001', 'date'],
      ['1001', 'too-many'],
      ['1001', 'unknown'],
      ['1004', 'part'],
      ['1004', 'no-number'],
    ]);
  });

  it('empties the cart only for lines that can go into it, and gives it back when they do not arrive', async () => {
    const { http, store, upload, wait } = start();
    const old = { id: 'c', items: [{ productId: 'old', quantity: 2 }], itemsCount: 1 } as unknown as Cart;
    store.dispatch(cartFetched(old));
    const file = await fileOf([header, [1, '1001', 'PO-1', null, null]]);
    const empty = { method: 'DELETE', url: '/storefrontapi/kav/cart/items' };

    // The second argument says that there is a cart to be emptied for the new lines.
    void upload.take(file, true);
    const unknown = await wait(() => http.expectOne(search));
    // Emptying has to wait until the search has shown that there is something to put in.
    http.expectNone(empty);
    unknown.flush([]);
    await wait(() => expect(upload.current()?.status).toBe('partial'));
    // Nothing was found, so the old cart must stay as it is.
    http.expectNone(empty);

    void upload.take(file, true);
    await wait(() =>
      http.expectOne(search).flush([{ id: 'lager', sku: '1001', purchaseOrderNumber: 'PO-1' }]),
    );
    const cart = { method: 'GET', url: '/storefrontapi/kav/cart' };
    await wait(() => http.expectOne(cart).flush(old));
    // Emptied only now, with a known article at hand and the old cart just read.
    http.expectOne(empty).flush({ id: 'c', items: [] });
    const added = http.expectOne(items);
    expect(added.request.body).toMatchObject([{ productId: 'lager', purchaseOrderNumber: 'PO-1' }]);
    added.flush(null, { status: 400, statusText: 'No' });
    // The failure is told while the old cart is still on its way back.
    await wait(() => expect(upload.current()).toMatchObject({ status: 'failed', problem: 'request' }));
    // The cart is read once more before it is restored, since the lines might have arrived after
    // all. Here it is empty, so they have not.
    http.expectOne(cart).flush({ id: 'c', items: [] });
    const restored = await wait(() => http.expectOne({ ...empty, method: 'PUT' }));
    // The old line comes back with its own quantity of 2, and nothing of the failed order beside
    // it is needed for that.
    expect(restored.request.body).toMatchObject([{ productId: 'old', quantity: 2 }]);
  });

  it('finds what has arrived although the answer was lost, and puts nothing old beside it', async () => {
    const { http, store, upload, wait } = start();
    const old = { id: 'c', items: [{ productId: 'old', quantity: 2 }], itemsCount: 1 } as unknown as Cart;
    const filled = { id: 'c', items: [{ productId: 'lager', quantity: 1, purchaseOrderNumber: 'PO-1' }] };
    store.dispatch(cartFetched(old));
    void upload.take(await fileOf([header, [1, '1001', 'PO-1', null, null]]), true);
    await wait(() =>
      http.expectOne(search).flush([{ id: 'lager', sku: '1001', purchaseOrderNumber: 'PO-1' }]),
    );
    const cart = { method: 'GET', url: '/storefrontapi/kav/cart' };
    await wait(() => http.expectOne(cart).flush(old));
    const emptied = http.expectOne({ method: 'DELETE', url: '/storefrontapi/kav/cart/items' });
    emptied.flush({ id: 'c', items: [] });
    // A 504 leaves open whether the POST was carried out, so only another look at the cart can
    // tell.
    http.expectOne(items).flush(null, { status: 504, statusText: 'Gateway Timeout' });
    http.expectOne(cart).flush(filled);
    // The cart holds the one Lager with the order number from the file, so the lost answer does
    // not count as a failure.
    await wait(() => expect(upload.current()?.status).toBe('uploaded'));
    // Bringing back the old cart now would spoil the order that has arrived.
    http.expectNone({ method: 'PUT', url: '/storefrontapi/kav/cart/items' });
  });

  // Functions make the files, so each is built only when its test runs. Six million letters zip to
  // little but exceed the 5,242,880 bytes allowed unpacked. The far cell, in column 16,384 and row
  // 1,048,576, stands for some 17 billion cells where 5,000,000 are allowed; the disguised address
  // does not fit the pattern and counts as infinite. The endless cells unpack to 3,000,000 bytes
  // and bear no address, so they pass both limits and turn out to be no order. Exactly 100 * 1024
  // bytes are already too many.
  it.each<[string, () => Promise<File> | File, string]>([
    ['no spreadsheet', () => new File(['beer'], 'order.xlsx'), 'data'],
    ['a sheet without the columns', () => fileOf([['SKU'], ['1001']]), 'data'],
    ['a sheet without an order', () => fileOf([header, [0, '1001', 'PO-1', null, null]]), 'data'],
    [
      'a small file that holds much',
      () => fileOf([header, [1, '1001', 'P'.repeat(6e6), null, null]]),
      'file-size',
    ],
    ['a sheet with a cell far away', () => farCell('r="XFD1048576"'), 'file-size'],
    ['the same in other quotes', () => farCell(`s=">" r='XFD1048576'`), 'file-size'],
    ['the same in disguise', () => farCell('r="&#88;FD1048576"'), 'file-size'],
    ['a million cells that never end', () => packed('<c '.repeat(1e6)), 'data'],
    ['100 kB', () => new File([new Uint8Array(100 * 1024)], 'order.xlsx'), 'file-size'],
  ])('asks the server nothing about %s', async (_, file, problem) => {
    const { http, upload } = start();
    // Can be awaited here, because these files lead to no request that would need an answer.
    await upload.take(await file());
    expect(upload.current()).toMatchObject({ status: 'failed', problem });
    http.expectNone(search);
  });

  it('is given up when the user signs out while it is read', async () => {
    const { http, store, upload } = start();
    // Not awaited yet, so that signing out falls into the time of reading.
    const taken = upload.take(await fileOf([header, [1, '1001', 'PO-1', null, null]]));
    store.dispatch(authUserLogout());
    await taken;
    // The file itself holds a proper order, so it is the sign-out alone that keeps the search from
    // being sent.
    http.expectNone(search);
    expect(upload.current()?.status).toBe('failed');
  });

  it('says so when the server does not answer', async () => {
    const { http, upload, wait } = start();
    void upload.take(await fileOf([header, [1, '1001', 'PO-1', null, null]], ' <my> order.xlsx '));
    await wait(() => http.expectOne(search).flush(null, { status: 500, statusText: 'No' }));
    await wait(() => expect(upload.current()).toMatchObject({ status: 'failed', problem: 'request' }));
    // Spaces around the name are cut off, and the angle brackets become underscores.
    expect(upload.current()?.name).toBe('_my_ order.xlsx');
  });
});
