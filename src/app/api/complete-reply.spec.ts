/*
 * Checks what callers receive when the server's answer has nulls, gaps or a refusal in it. Most
 * cases send a canned answer through a real client and the HTTP testing backend by way of read, so
 * they cover the client's reply shapes together with the completing code. The cases for files and
 * texts call isRefusal or completeReply directly. TestBed is set up afresh before each case.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { catchError, type Observable, of } from 'rxjs';
import { KavApiCartsService } from './carts/client';
import { KavApiCatalogService } from './catalog/client';
import { completeReply, isRefusal } from './complete-reply';
import { KavApiMarketingService } from './marketing/client';
import { KavApiOrdersService } from './orders/client';
import { OutletService } from './outlets/client';

/** What a client makes of the server's answer. */
function read<Reply>(call: Observable<Reply>, answer: object | null): Reply | undefined {
  let reply: Reply | undefined;
  call.subscribe((value) => (reply = value));
  // The request is sent on subscribing, so it has to be pending by now; expectOne throws unless
  // there is exactly one, whatever its address. flush answers with the status of a success.
  TestBed.inject(HttpTestingController)
    .expectOne(() => true)
    .flush(answer);
  // Stays undefined if the call has emitted nothing by the time flush returns.
  return reply;
}

describe('a reply', () => {
  beforeEach(() =>
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] }),
  );

  // Both rows end alike: a null is first turned into undefined, and the defaults then fill
  // whatever is undefined or was never there.
  it.each([
    ['null', { id: '1', displayName: null, products: null }],
    ['nothing', { id: '1' }],
  ])('has the lists and texts that its type promises, where the server writes %s', (_, promotion) => {
    const promotions = read(TestBed.inject(KavApiMarketingService).getPromotions({}), [promotion]);
    expect(promotions).toMatchObject([{ displayName: '', products: [] }]);
  });

  it('has the records that its type promises, with what they promise', () => {
    // A missing record is built by completing an empty one with its own shape, which is where the
    // two empty texts come from.
    const cart = read(TestBed.inject(KavApiCartsService).getCart(), { id: '1', estimatedDeliveryDate: null });
    expect(cart?.estimatedDeliveryDate).toEqual({ value: '', formattedValue: '' });
  });

  it('is an empty list where there should be one', () => {
    // With no content at all, the name of the call decides: it is among the lists, so null becomes
    // an empty list.
    expect(read(TestBed.inject(KavApiMarketingService).getPromotions({}), null)).toEqual([]);
  });

  it('is a 404 where there should be one order or outlet', () => {
    const failed = vi.fn();
    // The error goes to the spy and the stream carries on with the spy's result, so no error is
    // left unhandled and the calls can be compared afterwards.
    const ask = (call: Observable<unknown>) =>
      read(call.pipe(catchError((error) => of(failed(error)))), null);
    ask(TestBed.inject(KavApiOrdersService).getOrderNow('CO1'));
    ask(TestBed.inject(KavApiOrdersService).getOrderByNumber({ orderNumber: 'CO1' }));
    ask(TestBed.inject(OutletService).getOutletByOuterId('7'));
    expect(failed.mock.calls).toMatchObject([[{ status: 404 }], [{ status: 404 }], [{ status: 404 }]]);
  });

  it('lacks what is null in a list', () => {
    // Nulls are dropped before the remaining items are completed, so two entries leave one.
    expect(read(TestBed.inject(KavApiMarketingService).getPromotions({}), [null, { id: '1' }])).toHaveLength(
      1,
    );
  });

  it('is a refusal where the server says so with the status of a success, unless its type has a verdict', async () => {
    const refused = { succeeded: false, errorCodes: ['NotNow'] };
    const failed = vi.fn();
    const ask = (call: Observable<unknown>) =>
      read(call.pipe(catchError((error) => of(failed(error)))), refused);
    ask(TestBed.inject(KavApiCartsService).removeAllLineItems());
    // This call promises a list, so a record in its place is a refusal whatever its succeeded
    // field says. The call before it is refused because of that field.
    ask(TestBed.inject(KavApiMarketingService).getPromotions({}));
    // The failures need not have arrived when read returns, so the count is awaited before the
    // contents are compared.
    await vi.waitFor(() => expect(failed).toHaveBeenCalledTimes(2));
    expect(failed.mock.calls).toMatchObject([[{ status: 400, error: refused }], [{ status: 400 }]]);
    // The same answer passes here, since this reply carries its own verdict for the caller to
    // read; the count stays at 2.
    ask(TestBed.inject(KavApiCatalogService).addOrDelete({} as never));
    expect(failed).toHaveBeenCalledTimes(2);
  });

  // The label must end or go on with a semicolon right after "json". So "application/json;
  // charset=utf-8" is a refusal, while "application/json-patch+json" goes on with a hyphen and is
  // taken for a file.
  it.each([
    ['a file', new Blob(['{}'], { type: 'application/json; charset=utf-8' }), true],
    ['a file', new Blob(['{}'], { type: 'application/problem+json' }), true],
    ['a file', new Blob(['%PDF'], { type: 'application/json-patch+json' }), false],
    ['a file', new Blob(['%PDF'], { type: 'application/pdf' }), false],
    ['a text', '{"succeeded":false}', true],
    ['a text', 'c-1', false],
  ])('is a refusal where a record comes in place of %s', (_, reply, isRefused) =>
    expect(isRefusal(reply, 'any')).toBe(isRefused),
  );

  it('has what may be absent absent, however deep', () => {
    // Nulls are cleared at each depth, even in a record for which no shape is declared.
    const product = { id: '1', unitsOfMeasure: null, product: { brand: null, validationErrors: null } };
    const products = read(TestBed.inject(KavApiCatalogService).getProductsByIds(['1']), [product]);
    expect(products?.[0]?.unitsOfMeasure).toBeUndefined();
    expect(products?.[0]?.product?.validationErrors).toBeUndefined();
  });

  it('stays a file', () => {
    const sheet = new Blob(['%PDF']);
    // toBe asks for the very same object: a Blob copied field by field would lose its content.
    expect(completeReply(sheet, 'exportSingleProduct')).toBe(sheet);
  });

  it('keeps null where it is a value of its own', () => {
    const answer = { orders: null, statuses: null, totalCount: null };
    // All three are null in the answer, but only the two lists are filled; totalCount is exempt
    // because null means something there.
    const found = read(TestBed.inject(KavApiOrdersService).searchOrders({} as never), answer);
    expect(found).toEqual({ orders: [], statuses: [], totalCount: null });
  });
});
