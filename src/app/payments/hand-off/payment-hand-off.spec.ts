/*
 * Plays payments of placed orders through the hand-off, with a fake card client in the window and
 * the test answering each HTTP request by hand. A normal run opens an invoice, charges the card
 * and then reports the result to the server, so the answers have to be given in that order. What
 * must outlive a page is checked in localStorage: the awaited payments and the card reports not
 * yet delivered. The expected way on tells whether the order counts as paid, refused or still
 * unknown.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { Order } from '#app/api/orders/types';
import type { CurrentUser } from '#app/api/security/types';
import type { StoreSettings } from '#app/api/settings/types';
import { cartSetPaymentMethod } from '#app/cart/index';
import { AnalyticService } from '#app/core/analytics/index';
import { authUserLoginSuccess, authUserLogout } from '#app/core/auth-state/actions';
import { Deployment } from '#app/core/config/deployment';
import { LoaderService } from '#app/core/loader/loader-service';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { endLocks, startLocks } from '../../../testing/browser-locks';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { cardMethod } from '../payment-methods';
import { PaymentRollbackService } from '../payment-rollback-service';
import type { WayOn } from '../way-on';
import { CardReports } from './card-reports';
import { PaymentHandOff } from './payment-hand-off';

const api = '/storefrontapi/kav';
const order = {
  id: 'o-1',
  number: 'CO1',
  status: 'Received',
  items: [],
  paymentHandlingOrderPhase: 'Checkout',
} as unknown as Order;
/**
 * Matched as a whole string, parameters and their order included. A charge for the full order
 * names no amount.
 */
const start = `${api}/orders/payments/process?selectedPaymentCode=Zar.Card&orderNumber=CO1`;
const awaited: WayOn = { page: ['/thank-you', 'CO1', 'payment-successful'] };

describe('paying a new order by card', () => {
  let http: HttpTestingController;
  let store: Store;
  /** Why the provider does not charge the next card. */
  let failure: Error | { code?: string } | null = null;
  const charged: unknown[] = [];
  // The hand-off reaches its requests only after several promises, so this tries again until
  // exactly one request to the address is open. With null the connection breaks instead of giving
  // an answer.
  const answerNext = async (url: string, answer: object | null) => {
    const request = await vi.waitFor(() => http.expectOne(url));
    if (answer) request.flush(answer);
    else request.error(new ProgressEvent('offline'));
    return request.request.method;
  };

  beforeEach(() => {
    // An empty deployment is enough: while the window has a client, the provider returns before it
    // reads the script's address.
    ({ http, store } = startStore(provideEffects(), {
      provide: Deployment,
      useValue: { read: async () => ({}) },
    }));
    const user = { id: 'u-1', isPopPilotUser: true } as CurrentUser;
    store.dispatch(settingsFetched(settingsWith('OrderPaymentsProcessing')));
    store.dispatch(authUserLoginSuccess({ user, homePageUrl: '/' }));
    store.dispatch(cartSetPaymentMethod(cardMethod));
    // The project id is read as JSON, hence the inner quotes.
    localStorage.setItem('project_id', '"proj_1"');
    localStorage.setItem('card-token', 'card_2');
    charged.length = 0;
    failure = null;
    // Answers within the call itself. An Error is thrown, as for a card that is not even sent, and
    // any other failure goes to the error callback.
    window.ProcessOut = class {
      makeCardPayment(
        ...[invoice, card, , onSuccess, onError]: [string, string, object, () => void, (e: object) => void]
      ) {
        charged.push([invoice, card]);
        if (failure instanceof Error) throw failure;
        if (failure) onError(failure);
        else onSuccess();
      }
    };
  });

  // Without this call the store does not allow unfinished payments to be ended, so a refused card
  // leads to another try and not to giving the order up.
  const allow = (settings: StoreSettings) => store.dispatch(settingsStoreFetched([{ id: '', settings }]));
  const pay = () => TestBed.inject(PaymentHandOff).start([order]);

  it('reserves the amount, tells the server and ends on the thank-you page', async () => {
    const way = pay();
    await answerNext(start, { isSuccess: true, outerId: 'iv_1' });
    await answerNext(`${api}/pop/update-popauthorization-status?status=PreAuthorized&id=o-1`, {});
    expect(await way).toEqual<WayOn>({ page: ['/thank-you', 'CO1'], extras: { info: { isPaid: true } } });
    expect(charged).toEqual([['iv_1', 'card_2']]);
  });

  it('tells the server at the next visit when the page was closed before it had heard of the payment', async () => {
    const way = pay();
    await answerNext(start, { isSuccess: true, outerId: 'iv_1' });
    await way;
    const report = `${api}/pop/update-popauthorization-status?status=PreAuthorized&id=o-1`;
    http.expectOne(report);
    // However long that takes, the card is not charged a second time.
    localStorage.setItem('awaited-payments', JSON.stringify({ CO1: Date.now() - 60 * 60_000 }));
    expect(await TestBed.inject(PaymentHandOff).payAgain(order, cardMethod)).toEqual(awaited);
    // A second instance has no deliveries under way, as after a reload, but reads the same kept
    // reports from localStorage.
    const nextVisit = TestBed.runInInjectionContext(() => new CardReports());
    nextVisit.sendKept();
    // The first delivery is still open, so this one must send nothing. Two open requests would
    // make the next answer fail.
    nextVisit.sendKept();
    await answerNext(report, {});
    // The answer has removed the report from the list, so nothing is left to send, which the check
    // below proves.
    nextVisit.sendKept();
    http.verify();
  });

  it('tells the server under the name of who has paid, until it has heard', async () => {
    const way = pay();
    await answerNext(start, { isSuccess: true, outerId: 'iv_1' });
    await way;
    const report = `${api}/pop/update-popauthorization-status?status=PreAuthorized&id=o-1`;
    const underWay = http.expectOne(report);
    store.dispatch(authUserLogout());
    expect(underWay.cancelled).toBe(true);

    // The pauses between the retries run on this clock, and no real time has to pass.
    vi.useFakeTimers();
    const reports = TestBed.inject(CardReports);
    const signIn = (id: string) =>
      store.dispatch(authUserLoginSuccess({ user: { id } as CurrentUser, homePageUrl: '/' }));
    signIn('u-2');
    reports.sendKept();
    http.expectNone(report);
    signIn('u-1');
    reports.sendKept();
    // Busy, and at last the password has expired.
    for (const status of [429, 429, 429, 429, 409]) {
      // The first try and four retries make five requests, and ten seconds are enough for each
      // pause. The final 409 ends the delivery but does not count as a refusal, so the report is
      // kept and the next call sends it again.
      http.expectOne(report).flush(null, { status, statusText: 'Later' });
      vi.advanceTimersByTime(10_000);
    }
    reports.sendKept();
    http.expectOne(report).flush({});
    vi.useRealTimers();
  });

  /** Until the answer is given. */
  const keepProviderWaiting = () => {
    let answer = (): void => undefined;
    window.ProcessOut = class {
      makeCardPayment(...[, , , onSuccess]: [string, string, object, () => void]) {
        answer = onSuccess;
      }
    };
    // Looks the callback up when it is called. Handing out the variable's value here would give
    // the empty function, as the client sets the real one only once a card is charged.
    return () => answer();
  };

  it('waits for ever for no provider, and still hears him when he answers late', async () => {
    const answer = keepProviderWaiting();
    // Has to come before the payment starts, or the limit of five minutes would run on the real
    // clock.
    vi.useFakeTimers();
    const way = pay();
    await answerNext(start, { isSuccess: true, outerId: 'iv_1' });
    // The order is marked as awaited just before the card is charged, so from here on the provider
    // is being waited for.
    await vi.waitFor(() => expect(localStorage.getItem('awaited-payments')).toContain('CO1'));
    vi.advanceTimersByTime(5 * 60_000);
    expect(await way).toEqual(awaited);
    expect(TestBed.inject(LoaderService).isLoading()).toBe(false);
    vi.useRealTimers();
    // The limit ended only the waiting. The charge itself still listens, and reports its success
    // to the server.
    answer();
    await answerNext(`${api}/pop/update-popauthorization-status?status=PreAuthorized&id=o-1`, {});
  });

  it('remembers for whom it charges a card, though he signs out and another user comes', async () => {
    const answer = keepProviderWaiting();
    const signIn = (id: string) =>
      store.dispatch(authUserLoginSuccess({ user: { id } as CurrentUser, homePageUrl: '/' }));
    const way = pay();
    await answerNext(start, { isSuccess: true, outerId: 'iv_1' });
    await vi.waitFor(() => expect(localStorage.getItem('awaited-payments')).toContain('CO1'));
    // Neither another tab nor he himself, when he is back, pays it a second time meanwhile.
    expect(await TestBed.inject(PaymentHandOff).payAgain(order, cardMethod)).toEqual(awaited);
    store.dispatch(authUserLogout());
    // Signing out ends the wait without a value, and with no user there is no page to lead to.
    expect(await way).toBeNull();
    expect(TestBed.inject(LoaderService).isLoading()).toBe(false);

    signIn('u-2');
    // The report carries the id of the user who was signed in when the charge began, so it is
    // stored for u-1 and not sent while u-2 is here.
    answer();
    const kept = () => localStorage.getItem('card-reports');
    await vi.waitFor(() => expect(kept()).toContain('PreAuthorized'));
    const reports = TestBed.inject(CardReports);
    reports.sendKept();
    http.verify();
    signIn('u-1');
    reports.sendKept();
    await answerNext(`${api}/pop/update-popauthorization-status?status=PreAuthorized&id=o-1`, {});
    expect(kept()).toBe('[]');
  });

  it('charges no card once another tab does, whichever was pressed first', async () => {
    startLocks();
    let endCharge = () => undefined as void;
    const otherTab = new Promise<void>((resolve) => (endCharge = resolve));
    // Stands for the other tab: it holds the lock of this order until endCharge is called.
    void navigator.locks.request('kav-charge-CO1', { signal: new AbortController().signal }, () => otherTab);
    const way = TestBed.inject(PaymentHandOff).payAgain(order, cardMethod);
    await answerNext(`${api}/orders/CO1`, order);
    await answerNext(start, { isSuccess: true, outerId: 'iv_2' });
    // Lets the payment get as far as the lock before the other tab leaves its mark.
    await new Promise((done) => setTimeout(done));
    // Written only now, because payAgain looks for such a mark first and would have turned back
    // without an invoice. This way it is the second look, inside the lock, that keeps the card
    // from being charged.
    localStorage.setItem('awaited-payments', JSON.stringify({ CO1: Date.now() }));
    endCharge();
    expect(await way).toEqual(awaited);
    expect(charged).toEqual([]);
    endLocks();
  });

  it.each<[string, () => Promise<unknown> | void]>([
    ['the provider’s client is missing', () => void delete window.ProcessOut],
    ['the server refuses the payment', () => answerNext(start, { isSuccess: false })],
    ['its answer is lost', () => answerNext(start, null)],
  ])('takes the order back, without a glass that stays, when %s', async (_, happens) => {
    allow({ allowUnfinishedPaymentsProcessing: true });
    const toCheckout: WayOn = { page: ['/checkout'] };
    const giveUp = vi.spyOn(TestBed.inject(PaymentRollbackService), 'giveUp').mockResolvedValue(toCheckout);
    // Begun before the payment, and awaited only after it: the client has to be gone by then,
    // while a request to answer does not exist until the payment runs.
    const breaks = happens();
    const way = pay();
    await breaks;
    expect(await way).toBe(toCheckout);
    expect(giveUp).toHaveBeenCalledExactlyOnceWith('CO1');
    expect(TestBed.inject(LoaderService).isLoading()).toBe(false);
    expect(charged).toEqual([]);
  });

  it.each(['connection.lost', 'request.timeout'])(
    'neither charges the card again nor calls it refused after "%s"',
    async (code) => {
      // With this setting a refused card would send the order to be given up, so the awaited page
      // shows that the lost connection was not taken for a refusal.
      allow({ allowUnfinishedPaymentsProcessing: true });
      failure = { code };
      const way = pay();
      await answerNext(start, { isSuccess: true, outerId: 'iv_1' });
      expect(await way).toEqual(awaited);
      expect(await TestBed.inject(PaymentHandOff).payAgain(order, cardMethod)).toEqual(awaited);
      expect(charged).toHaveLength(1);
      http.verify();
    },
  );

  it.each([{ code: 'card.declined' }, { code: 'payment.declined' }, {}, new Error('No such card')])(
    'offers another way to pay after %o, where an order may not be taken back',
    async (refusal) => {
      // None of these codes speaks of a connection or a timeout, and a missing code counts as an
      // empty one, so each case is a refusal.
      failure = refusal;
      const report = vi.spyOn(TestBed.inject(AnalyticService), 'sendPOPPaymentErrorEventInfo');
      const way = pay();
      await answerNext(start, { isSuccess: true, outerId: 'iv_1' });
      // A refusal is reported at once too, though unlike a success it is not kept for a later
      // visit.
      await answerNext(`${api}/pop/update-popauthorization-status?status=PreAuthorizedFailed&id=o-1`, {});
      expect(await way).toEqual<WayOn>({ page: ['/retry-payment', 'CO1'] });
      expect(report).toHaveBeenCalledWith('shared.modals.payment-failed-pop.error-banner-text');
    },
  );

  it('charges no card that is known from another order where the checkout asks for no method', async () => {
    allow({ paymentMethods: [] });
    // Both the method in the cart and this last used one are cards. For a pilot user who was
    // offered no choice, neither may count.
    localStorage.setItem('last_used_payment_method', JSON.stringify(cardMethod));
    expect(TestBed.inject(PaymentHandOff).needsNetwork()).toBe(false);
    expect((await pay())?.page).toEqual(['/thank-you', 'CO1']);
    http.verify();
  });

  it.each([1, 2])('pays nothing for %i orders that bring the customer money', async (count) => {
    // With both features on, two orders could be paid at once on the payment page, so it is the
    // negative total that keeps them from it.
    store.dispatch(settingsFetched(settingsWith('DoderIvizeCheckout', 'OrderPaymentsProcessing')));
    const orders = Array.from({ length: count }, () => ({ ...order, total: -900 }));
    const way = await TestBed.inject(PaymentHandOff).start(orders);
    // Compares the page alone, since two orders also carry their numbers in the fragment.
    expect(way?.page).toEqual(['/thank-you', 'CO1']);
    http.verify();
  });

  it('charges a card for the rest that the customer names, and never for all, where a part is paid', async () => {
    allow({ partialPaymentsEnabled: true });
    const partPaid = { ...order, total: 900, payments: [{ status: 'Paid' }] } as Order;
    const payAgain = async (part?: number) => {
      const way = TestBed.inject(PaymentHandOff).payAgain(partPaid, cardMethod, part);
      await answerNext(`${api}/orders/CO1`, partPaid);
      return way;
    };
    // Without a named part no invoice is opened, and the order stays open for another try.
    expect((await payAgain())?.page).toEqual(['/retry-payment', 'CO1']);
    expect(charged).toEqual([]);
    // Not awaited, as the request that opens the invoice is looked at but never answered.
    void payAgain(4);
    const { request } = await vi.waitFor(() =>
      http.expectOne(({ url }) => url.includes('/payments/process')),
    );
    expect(request.urlWithParams).toContain('amount=4');
  });

  it('sends several orders to the list, where each is paid by itself', async () => {
    const way = await TestBed.inject(PaymentHandOff).start([order, { ...order, number: 'CO2' }]);
    // The page is that of the first order, and the fragment names them all.
    expect(way).toEqual<WayOn>({ page: ['/thank-you', 'CO1'], extras: { fragment: 'CO1,CO2' } });
    http.verify();
  });
});
