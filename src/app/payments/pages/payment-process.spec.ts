/*
 * Opens the payment page against a faked order API and checks where it ends: at a payment request,
 * on another page of the shop or with an error text. `open` prepares settings, route and router,
 * answers the first read of the order and returns a function that waits for a text on the page. A
 * test sets `partialPaymentsEnabled` and `currencyFormat` before it calls `open`, which reads them
 * when it dispatches the settings, and uses `http`, `navigate` and `leave` after it, since `open`
 * assigns them.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, Router } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import type { Order } from '#app/api/orders/types';
import type { CurrencyFormat } from '#app/api/settings/types';
import { settingsStoreFetched } from '#app/core/settings/actions';
import { startStore } from '../../../testing/store-test-bed';
import { plainFormat } from '../payable-amount';
import type { PaymentStart } from '../payment-start';
import { PaymentProcess } from './payment-process';

const orders = '/storefrontapi/kav/orders';
/**
 * The total is in minor units, so 10,000 is 100 in the address. The paid part names no sum: what
 * is left is unknown until a test adds `paidTotal`.
 */
const hasPaidPart: Partial<Order> = { payments: [{ status: 'Paid' }], total: 10_000 };

describe('the page that starts a payment', () => {
  let http: HttpTestingController;
  let navigate: ReturnType<typeof vi.spyOn>;
  let leave: () => void;
  let partialPaymentsEnabled = false;
  let currencyFormat: CurrencyFormat | undefined;

  beforeEach(() => {
    partialPaymentsEnabled = false;
    currencyFormat = undefined;
  });

  const open = async (order: Partial<Order> | 404, amount?: string, how?: PaymentStart) => {
    // Without an amount the key is left out, so that `get` returns null, which the starter takes
    // for no chosen part. A key without a value would become NaN there.
    const paramMap = convertToParamMap({ orderNumber: 'CO1', ...(amount && { amount }) });
    TestBed.overrideComponent(PaymentProcess, { set: { imports: [], template: '{{ error() }}' } });
    const started = startStore(provideEffects(), {
      provide: ActivatedRoute,
      useValue: { snapshot: { paramMap } },
    });
    ({ http } = started);
    started.store.dispatch(
      settingsStoreFetched([
        {
          id: '',
          settings: { allowUnfinishedPaymentsProcessing: true, currencyFormat, partialPaymentsEnabled },
        },
      ]),
    );
    const router = TestBed.inject(Router);
    // This has to be a real navigation, finished before the spy takes over and the page is built:
    // the page reads `info` from the last successful one.
    if (how) await router.navigate([], { info: how });
    navigate = vi.spyOn(router, 'navigate').mockResolvedValue(true);
    const fixture = TestBed.createComponent(PaymentProcess);
    leave = () => fixture.destroy();
    const request = http.expectOne(`${orders}/CO1`);
    if (order === 404) request.flush(null, { status: 404, statusText: 'Unknown' });
    else request.flush({ number: 'CO1', ...order });
    await fixture.whenStable();
    return (text: string) =>
      vi.waitFor(() => expect((fixture.nativeElement as HTMLElement).textContent).toContain(text));
  };

  // With partial payments off, one paid payment ends on the thank-you page just as `isPaid` does.
  // `verify` then shows that no payment request is left open.
  it.each([[{ isPaid: true }], [hasPaidPart]])('never pays an order twice: %j', async (order) => {
    await open(order);
    expect(navigate).toHaveBeenCalledWith(['/thank-you', 'CO1'], { replaceUrl: true });
    http.verify();
  });

  it('pays the next part of an order that is paid in parts, and tells when the server refuses', async () => {
    partialPaymentsEnabled = true;
    const expectError = await open(hasPaidPart, '50.5');
    // A refusal brings no HTTP error, so the page falls back to the text for 400.
    http.expectOne(`${orders}/payments/process?orderNumber=CO1&amount=50.5`).flush({ isSuccess: false });
    await expectError('400-error-text');
  });

  it('asks for no more than is left of it from those who choose no amount', async () => {
    partialPaymentsEnabled = true;
    // Of 10,000 minor units 4,000 are paid, so 6,000 are left, which is 60 in the request.
    await open({ ...hasPaidPart, paidTotal: 4000 });
    http.expectOne(`${orders}/payments/process?orderNumber=CO1&amount=60`);
  });

  // The total of 2144.49 is shown as 2144. Whoever types 2144 means all of it and is asked for
  // 2144.49, or 0.49 would stay owed; 2143 is a real part and stays as typed.
  it.each([
    ['2144', '2144.49'],
    ['2143', '2143'],
  ])('leaves no rest that the country does not show: %s', async (typed, asked) => {
    partialPaymentsEnabled = true;
    currencyFormat = { ...plainFormat, showDecimalDigits: false };
    await open({ total: 214_449 }, typed);
    http.expectOne(`${orders}/payments/process?orderNumber=CO1&amount=${asked}`);
  });

  it('leads nobody to the provider who has signed out meanwhile', async () => {
    await open({});
    // The payment request is already out. Its answer finds the page destroyed, so `goOn` returns
    // before it hands over or removes the stored order number.
    leave();
    const isLedAway = vi.spyOn(history, 'replaceState');
    const answer = { isSuccess: true, redirectUrl: 'https://provider.example/' };
    http.expectOne(`${orders}/payments/process?orderNumber=CO1`).flush(answer);
    // Lets the promises behind the answer run first; without this wait the check would pass before
    // anything could happen.
    await new Promise((done) => setTimeout(done));
    expect(isLedAway).not.toHaveBeenCalled();

    // Where it ended unseen, the payment does not bar the next one.
    TestBed.resetTestingModule();
    // The number left in session storage by the first half is still there. The open payment is
    // cancelled and the next one started, while the test below, which has no such leftover, ends
    // on the order list.
    await open({ hasUnfinishedPayments: true });
    http.expectOne(`${orders}/payments/cancel-unfinished?orderNumber=CO1`).flush({});
    const next = await vi.waitFor(() => http.expectOne(`${orders}/payments/process?orderNumber=CO1`));
    next.flush({ isSuccess: false });
    await vi.waitFor(() => expect(sessionStorage.getItem('started-payment')).toBeNull());
  });

  it('ends no payment unasked that may be open in another window', async () => {
    await open({ hasUnfinishedPayments: true });
    expect(navigate).toHaveBeenCalledWith(['/orders'], { replaceUrl: true });
    http.verify();
  });

  it.each([
    [
      'the server has noted the payment',
      { hasUnfinishedPayments: true },
      ['/thank-you', 'CO1', 'payment-successful'],
    ],
    ['the order is paid', { isPaid: true }, ['/thank-you', 'CO1', 'payment-successful']],
  ])('charges an entered card once, though the answer is lost and %s', async (_, found, page) => {
    // The token takes the way through `charge`, which treats a lost answer differently from a
    // refusal.
    await open({}, undefined, { token: 'card' });
    const lost = { status: 504, statusText: 'Gateway Timeout' };
    http.expectOne(`${orders}/payments/process?token=card&orderNumber=CO1`).flush(null, lost);
    // A 504 leaves open whether the card was charged, so the order is read again instead of being
    // paid again. `verify` at the end would report a second payment request.
    const look = await vi.waitFor(() => http.expectOne(`${orders}/CO1`));
    look.flush({ number: 'CO1', ...found });
    await vi.waitFor(() => expect(navigate).toHaveBeenCalledWith(page, { replaceUrl: true }));
    http.verify();
  });

  it('pays no cancelled order', async () => {
    await open({ status: 'Cancelled' });
    expect(navigate).toHaveBeenCalledWith(['/orders', 'CO1'], { replaceUrl: true });
    http.verify();
  });

  it.each<[Partial<Order> | 404, string | undefined, string]>([
    [404, undefined, '404-error-text'],
    [hasPaidPart, undefined, '400-error-text'],
    [hasPaidPart, 'much', '400-error-text'],
    [hasPaidPart, '-5', '400-error-text'],
    [hasPaidPart, '100.01', '400-error-text'],
  ])('starts nothing for %j and the amount %s, and says why', async (order, amount, text) => {
    // Partial payments are on, so each amount is judged by itself: none at all fails because the
    // rest is unknown, 'much' becomes NaN, and 100.01 is more than the total of 100.
    partialPaymentsEnabled = true;
    const expectError = await open(order, amount);
    await expectError(text);
    http.verify();
  });
});
