/*
 * Drives payNow and findUnfinished against a test store and a fake HTTP backend, with the router's
 * navigate and the modal service's ask replaced by spies. The pay helper sets features and
 * settings, scripts the dialogs, presses once and answers the first reading of the order. Later
 * requests, such as the second reading after a method was chosen or the one that ends an earlier
 * attempt, are left to the test. It must answer them before it awaits the payment, which would
 * otherwise never settle.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import type { Order } from '#app/api/orders/types';
import type { StoreSettings } from '#app/api/settings/types';
import type { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { plainNumbers, settingsWith } from '../../../testing/settings-with';
import { shownAlert } from '../../../testing/shown-alert';
import { startStore } from '../../../testing/store-test-bed';
import { OrderPayment } from './order-payment';

/** As an old list has it, and as it stands. */
const listed = { number: 'CO1', total: 9000 } as Order;
/**
 * Unfinished by default, so a test that is not about the earlier attempt has to switch
 * hasUnfinishedPayments off, or its question comes up first.
 */
const order = { ...listed, hasUnfinishedPayments: true, items: [] } as unknown as Order;
const online = { code: 'ONLINE', paymentHandlingOrderPhase: 'Checkout' };
const ending = '/storefrontapi/kav/orders/payments/cancel-unfinished?orderNumber=CO1';

describe('paying an order later', () => {
  let http: HttpTestingController;
  let store: Store;
  let navigate: ReturnType<typeof vi.spyOn>;
  // Ids of the dialogs in the order they were asked for. The mock in pay pushes into this one
  // array, so it is emptied in place before each test.
  const asked: string[] = [];

  beforeEach(() => {
    ({ http, store } = startStore());
    // Resolves without going anywhere, so the router's url stays as it is and no routes are
    // needed.
    navigate = vi.spyOn(TestBed.inject(Router), 'navigate').mockResolvedValue(true);
    asked.length = 0;
  });

  /** What the customer answers to each dialog; one that is missing is closed. */
  const pay = (
    features: FeatureName[],
    settings: StoreSettings,
    answers: Partial<Record<ModalId, object>>,
    now: object = order,
  ) => {
    store.dispatch(settingsFetched(settingsWith(...features)));
    // The settings of the case are spread last, so that they can override the two defaults, as the
    // test with allowUnfinishedPaymentsProcessing set to false does.
    store.dispatch(
      settingsStoreFetched([
        {
          id: '',
          settings: { allowUnfinishedPaymentsProcessing: true, currencyFormat: plainNumbers, ...settings },
        },
      ]),
    );
    vi.spyOn(TestBed.inject(ModalService), 'ask').mockImplementation(async (id: ModalId) => {
      asked.push(id);
      return (answers[id] ?? null) as never;
    });
    // Presses with the order as listed, at 9000, while the reading below may return another total
    // or state. That difference is what several tests are about.
    const paid = TestBed.inject(OrderPayment).payNow(listed);
    // The request is already there, since payNow runs up to its first reading without a pause.
    // match also accepts that there is none, as when a card payment is still awaited or a second
    // press is ignored; expectOne would throw.
    for (const reading of http.match('/storefrontapi/kav/orders/CO1')) reading.flush(now);
    return paid;
  };

  it('pays the chosen part by the chosen method, once the earlier attempt has ended', async () => {
    const paid = pay(
      ['EnableMultiplePaymentProvider', 'OrderPaymentsProcessing'],
      { partialPaymentsEnabled: true },
      {
        [ModalId.orderHasUnfinishedPayments]: { isAgreed: true },
        [ModalId.addAmount]: { amount: 12_345.67 },
        [ModalId.payMethodModal]: { method: online },
      },
    );
    // The second reading, made after the method was chosen. It returns the same order, so the sum
    // to pay is unchanged and the payment goes on.
    (await vi.waitFor(() => http.expectOne('/storefrontapi/kav/orders/CO1'))).flush(order);
    const end = await vi.waitFor(() => http.expectOne(ending));
    // The way is known by now but must not be taken before the earlier attempt has ended;
    // otherwise two payments could be open for one order.
    expect(navigate).not.toHaveBeenCalled();
    end.flush({});
    await paid;
    const info = { selectedPaymentCode: 'ONLINE' };
    // The amount travels as text in the path: 12345.67 becomes '12345.67'. The method travels in
    // the navigation extras.
    expect(navigate).toHaveBeenCalledExactlyOnceWith(['/payment-process', 'CO1', '12345.67'], { info });
  });

  it('stays where it is when the earlier attempt does not end, and can be tried again', async () => {
    const answers = { [ModalId.orderHasUnfinishedPayments]: { isAgreed: true } };
    const paid = pay([], {}, answers);
    (await vi.waitFor(() => http.expectOne(ending))).error(new ProgressEvent('offline'));
    await paid;
    expect(navigate).not.toHaveBeenCalled();
    expect(shownAlert()?.key).toBe('shared.errors.request-failed');
    // Gets as far as a new request only because payNow forgets the press in its finally block. If
    // it were kept, the same order number would be turned away at once. The promise is not
    // awaited, as this request stays unanswered.
    void pay([], {}, answers);
    await vi.waitFor(() => http.expectOne(ending));
  });

  it('ends the earlier attempt also where the distributor checks the credit first', async () => {
    const answers = {
      [ModalId.paymentConfirmation]: { isAgreed: true },
      [ModalId.orderHasUnfinishedPayments]: { isAgreed: true },
    };
    // The whole order is paid here, so the path ends with the order number and carries no amount.
    const paid = pay(['ShowCreditValidationWhenCheckout'], {}, answers);
    (await vi.waitFor(() => http.expectOne(ending))).flush({});
    await paid;
    expect(navigate).toHaveBeenCalledExactlyOnceWith(['/payment-process', 'CO1'], undefined);
  });

  it.each<[string, FeatureName[], StoreSettings]>([
    ['the credit question', ['ShowCreditValidationWhenCheckout'], {}],
    ['the amount', [], { partialPaymentsEnabled: true }],
    ['the method', ['EnableMultiplePaymentProvider'], {}],
    ['the earlier payment', [], {}],
  ])('changes nothing when the customer closes the question about %s', async (about, features, settings) => {
    // Only the last case has an earlier attempt. In the others its question would come first and
    // the one under test would never be reached.
    const hasUnfinishedPayments = about === 'the earlier payment';
    await pay(features, settings, {}, { ...order, hasUnfinishedPayments });
    expect(asked).toHaveLength(1);
    expect(navigate).not.toHaveBeenCalled();
    // No request is left over: closing a dialog neither ends the earlier attempt nor reads the
    // order a second time.
    http.verify();
  });

  it.each([
    ['leads on from the page where it was asked for', '/', 1],
    ['leads nobody away who has gone on to another page since', '/brands', 0],
  ])('%s', async (_, url, times) => {
    const paid = TestBed.inject(OrderPayment).payNow(listed);
    // Changed between the press and the answer. payNow notes the page when it starts to read and
    // drops the order if the customer is elsewhere when it arrives, which is why this test does
    // not use pay.
    vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue(url);
    http.expectOne('/storefrontapi/kav/orders/CO1').flush({ ...order, hasUnfinishedPayments: false });
    await paid;
    expect(navigate).toHaveBeenCalledTimes(times);
  });

  const attempt = (status: string, minutesAgo: number) => ({
    status,
    paymentAttemptDate: new Date(Date.now() - minutesAgo * 60_000).toISOString(),
  });
  const again = { [ModalId.orderHasUnfinishedPayments]: { isAgreed: true } };

  it('leads to the order that was pressed last, where the answer about another one is late', async () => {
    const payment = TestBed.inject(OrderPayment);
    const numbers = ['CO1', 'CO2', 'CO2'];
    // Three presses make two requests: the second CO2 matches the press that is still running and
    // returns at once. CO2 has also replaced CO1, so the answer for CO1 leads nowhere.
    const pressed = numbers.map((number) => payment.payNow({ ...listed, number }));
    for (const number of ['CO1', 'CO2'])
      http.expectOne(`/storefrontapi/kav/orders/${number}`).flush({ ...listed, number, items: [] });
    await Promise.all(pressed);
    expect(navigate).toHaveBeenCalledExactlyOnceWith(['/payment-process', 'CO2'], undefined);
  });

  it('does so also where the late answer is the second one, after the method was chosen', async () => {
    const unpaid = { ...order, hasUnfinishedPayments: false };
    const answers = { [ModalId.payMethodModal]: { method: online } };
    const first = pay(['EnableMultiplePaymentProvider'], {}, answers, unpaid);
    const late = await vi.waitFor(() => http.expectOne('/storefrontapi/kav/orders/CO1'));
    // Takes over as the last press while CO1 waits for its second reading. Its own request stays
    // unanswered, so any navigation would have to come from CO1.
    void TestBed.inject(OrderPayment).payNow({ ...listed, number: 'CO2' });
    late.flush(unpaid);
    await first;
    expect(navigate).not.toHaveBeenCalled();
  });

  it('ends no payment where the store does not allow it, and says when it can be tried again', async () => {
    const settings = { allowUnfinishedPaymentsProcessing: false };
    // Five minutes after the attempt the payment is refused with a message and without a question;
    // at 16 minutes, below, the customer is asked and may go on.
    await pay([], settings, again, { ...order, payments: [attempt('New', 5)] });
    expect(asked).toEqual([]);
    expect(shownAlert()?.text).toBe('payments.open-until');
    expect(navigate).not.toHaveBeenCalled();

    await pay([], settings, again, { ...order, payments: [attempt('New', 16)] });
    expect(asked).toEqual([ModalId.orderHasUnfinishedPayments]);
    expect(navigate).toHaveBeenCalledExactlyOnceWith(['/payment-process', 'CO1'], undefined);
    // Even after the customer agreed, no request to end the earlier attempt was sent, since the
    // store does not allow it.
    http.verify();
  });

  // The same dialog as for unfinished payments is used, though hasUnfinishedPayments is false: the
  // pending attempt alone calls for it. Closing it stops the payment, agreeing leads on.
  it('asks before it pays an order whose transfer has not arrived', async () => {
    const transferred = { ...order, hasUnfinishedPayments: false, payments: [attempt('Pending', 600)] };
    await pay([], {}, {}, transferred);
    expect(navigate).not.toHaveBeenCalled();
    await pay([], {}, again, transferred);
    expect(navigate).toHaveBeenCalledExactlyOnceWith(['/payment-process', 'CO1'], undefined);
  });

  // Writes the browser's record of a card payment, keyed by order number, as if it had been made
  // that many minutes ago.
  const isPaidByCard = (minutesAgo: number) =>
    localStorage.setItem(
      'awaited-payments',
      JSON.stringify({ CO1: { since: Date.now() - minutesAgo * 60_000, heard: 1 } }),
    );

  it('leads to no second payment while the first may be heard of any moment', async () => {
    isPaidByCard(1);
    // The record is looked up before anything else, so the order is not even read and the customer
    // goes straight to the thank-you page.
    await pay([], {}, {});
    expect(asked).toEqual([]);
    expect(navigate).toHaveBeenCalledExactlyOnceWith(['/thank-you', 'CO1', 'payment-successful'], undefined);
  });

  // The age of the card payment decides between equal statuses: after "Cancelled", one made 60
  // minutes ago counts as open, one made a minute ago is still awaited and nothing is told.
  it.each<[told: string, last: string, cardPaidBefore: number | null]>([
    ['has failed', 'Cancelled', null],
    ['is open', 'New', null],
    ['is open', 'Cancelled', 60],
    ['nothing', 'Cancelled', 1],
    ['nothing', 'Pending', null],
    ['nothing', 'Paid', null],
  ])(
    'tells a pilot that his payment %s after "%s", and a card paid %s minutes ago',
    async (told, last, paid) => {
      if (paid !== null) isPaidByCard(paid);
      // firstValueFrom subscribes at once, so the request exists before the next lines answer it.
      const found = firstValueFrom(TestBed.inject(OrderPayment).findUnfinished());
      const payments = [attempt(last, 60)];
      http.expectOne(() => true).flush([{ ...order, hasUnfinishedPayments: false, payments }]);
      expect(await found).toEqual(
        told === 'nothing' ? undefined : { number: 'CO1', isOpen: told === 'is open' },
      );
    },
  );

  it('says how an order stands that a colleague has paid meanwhile, in place of asking', async () => {
    // Whether the order can still be paid is checked before any question, so neither the earlier
    // attempt nor the partial amount comes up.
    await pay([], { partialPaymentsEnabled: true }, {}, { ...order, isPaid: true });
    expect(asked).toEqual([]);
    expect(navigate).toHaveBeenCalledExactlyOnceWith(['/thank-you', 'CO1'], { info: { isLater: true } });
  });

  it('pays an order that a colleague has raised meanwhile only at the second press', async () => {
    const raised = { ...order, hasUnfinishedPayments: false, total: 9500 };
    // Listed at 9000, read at 9500: the press ends with a message, and the order is remembered as
    // told. Until the time to read it is over the press counts as running, so the second click is
    // swallowed.
    const first = pay([], {}, {}, raised);
    await vi.waitFor(() => expect(shownAlert()?.key).toBe('order-history.changed-since-read'));
    // The second click of two.
    await pay([], {}, {}, raised);
    await first;
    expect(navigate).not.toHaveBeenCalled();
    // Now 9500 is compared with the remembered 9500 instead of the listed 9000, and the payment
    // goes on.
    await pay([], {}, {}, raised);
    expect(navigate).toHaveBeenCalledExactlyOnceWith(['/payment-process', 'CO1'], undefined);
  });

  it('charges no more than its customer has read where a colleague raises the order while he chooses', async () => {
    const answers = { [ModalId.payMethodModal]: { method: online } };
    const unpaid = { ...order, hasUnfinishedPayments: false };
    const paid = pay(['EnableMultiplePaymentProvider'], {}, answers, unpaid);
    const look = await vi.waitFor(() => http.expectOne('/storefrontapi/kav/orders/CO1'));
    // The first reading still said 9000, which the method dialog was opened with. The sum is
    // compared again after the choice, and 9500 stops the payment.
    look.flush({ ...unpaid, total: 9500 });
    await paid;
    expect(shownAlert()?.key).toBe('order-history.changed-since-read');
    expect(navigate).not.toHaveBeenCalled();
  });

  it('asks nothing where there is nothing to choose', async () => {
    await pay([], {}, {}, { ...order, hasUnfinishedPayments: false });
    expect(asked).toEqual([]);
    expect(navigate).toHaveBeenCalledExactlyOnceWith(['/payment-process', 'CO1'], undefined);
  });
});
