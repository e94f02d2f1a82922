/*
 * Opens the thank-you page with a mocked address, configuration, store and server answer, and
 * checks what the customer reads and may do. The tests go through open, which fills the store
 * before it creates the page, then answers the order request and waits until the page has settled.
 * Some child components are left as bare elements, so tests look for their tags and not their
 * contents. Later events, such as a status change or a returning tab, are set off by hand, after
 * which the page has to be read again.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { CUSTOM_ELEMENTS_SCHEMA } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, Data, Router, RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { of } from 'rxjs';
import { type Order, OrderStatus } from '#app/api/orders/types';
import type { CurrentUser } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { ConfigurationService } from '#app/core/config/configuration-service';
import type { ConfigurationName } from '#app/core/config/opco-configuration';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { ordersChangeStatus } from '#app/order-history/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { selectModalEntry } from '#app/ui/modals/store/index';
import { SvgPathPipe } from '#app/ui/pipes/asset-paths';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { CancellationNote } from './cancellation-note';
import { PlacedOrders } from './placed-orders';
import { ThankYouPage } from './thank-you-page';

/**
 * With everything left out, this is a fresh order CO1 that the server returns.
 */
interface Arrival {
  number?: string;
  fragment?: string;
  data?: Data;
  isPilot?: boolean;
  /** The server does not send the orders, or sends this status in their place. */
  isLost?: boolean | number;
  /** How the orders stand. */
  more?: Partial<Order>;
  /** Who takes the empties back. */
  takesEmpties?: string;
}

const minute = 60_000;
/**
 * ngx-translate gives back the key where it has no text, so tests look for keys such as
 * multi-title. These three have texts because their placeholders must show what was filled in.
 */
const texts = {
  'order-status-info': 'Number {{ orderNumber }}',
  'order-status-info-qel': 'Purchase order {{ poNumber }}',
  'order-cancellation-note-interval': 'Until {{ orderCancellationTimeout }}',
};

async function open(
  configuration: ConfigurationName,
  { number = 'CO1', fragment, data, isPilot, isLost, more, takesEmpties }: Arrival,
) {
  const route = {
    paramMap: of(convertToParamMap({ orderNumber: number })),
    fragment: of(fragment ?? null),
    data: of(data ?? {}),
  };
  const imports = [CancellationNote, MarkedText, RouterLink, SvgPathPipe, TranslatePipe];
  // Has to come before anything is injected, because TestBed takes no overrides once it is
  // instantiated. The shorter list leaves out children such as UnconfirmedOrder, and the schema
  // lets their unknown tags stand in the template.
  TestBed.overrideComponent(ThankYouPage, { set: { imports, schemas: [CUSTOM_ELEMENTS_SCHEMA] } });
  const { http, store } = startStore({ provide: ActivatedRoute, useValue: route });
  vi.spyOn(TestBed.inject(ConfigurationService), 'getCurrentConfiguration').mockReturnValue(configuration);
  const translateService = TestBed.inject(TranslateService);
  translateService.setTranslation('en', { cart: { 'thank-you-page': texts } });
  translateService.use('en');
  const features = settingsWith('CancelOrder', 'OrderPaymentsProcessing');
  store.dispatch(settingsFetched({ ...features, rpmDistributorName: takesEmpties }));
  // The interval is in minutes: the order below was made 10 minutes ago, so it can be taken back
  // for 20 more.
  const settings = {
    orderCancellationInterval: 30,
    partialPaymentsEnabled: true,
    showCancellationInformation: true,
  };
  store.dispatch(settingsStoreFetched([{ id: '', settings }]));
  const user = { id: 'u-1', isPopPilotUser: isPilot } as CurrentUser;
  store.dispatch(authUserLoginSuccess({ user, homePageUrl: '/' }));

  const fixture = TestBed.createComponent(ThankYouPage);
  // Unlike expectOne, match accepts that there is no request. It also takes what it finds off the
  // open list, so a later expectOne sees just the repeated request.
  const [request] = http.match(({ url }) => url.startsWith('/storefrontapi/kav/orders/'));
  // The values of more come last and win over the defaults, the creation time included.
  const order = (one: string): Partial<Order> => ({
    id: one,
    number: one,
    createdDate: new Date(Date.now() - 10 * minute).toISOString(),
    purchaseOrderNumber: '<i>PO</i>',
    items: [],
    ...more,
  });
  // A single number is answered with one object, a fragment or a divided order with an array:
  // CO1,CO2 becomes two orders, and CO1 with isDivided an array of one.
  const isOne = !fragment && !data?.['isDivided'];
  // Number(true) is 1, so a plain true becomes status 500, while 404 or 400 is sent as it is.
  if (isLost) request?.flush(null, { status: Number(isLost) > 1 ? Number(isLost) : 500, statusText: 'No' });
  else request?.flush(isOne ? order(number) : (fragment ?? number).split(',').map(order));
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  // The text is a snapshot; tests that change the page afterwards must read page.textContent
  // again.
  return { fixture, page, text: page.textContent ?? '' };
}

describe('the page that confirms an order', () => {
  // The last two columns are a text that must appear and one that must not. The QEL rows form a
  // pair: an empty purchase order number makes the page tell the order number instead.
  it.each<[ConfigurationName, Arrival, string, string]>([
    ['CZ', {}, 'Number CO1', 'multi-title'],
    ['HU', { isPilot: true }, 'title', 'Number CO1'],
    ['MZUB', { isPilot: true }, 'order-status-info-no-status', 'Number CO1'],
    ['QEL', {}, 'Purchase order <i>PO</i>', 'Number CO1'],
    ['QEL', { more: { purchaseOrderNumber: '' } }, 'Number CO1', 'multi-title'],
    ['CZ', { more: { status: 'Confirmed' } }, 'order-status-info-no-status', 'Number CO1'],
    ['CZ', { fragment: 'CO1,CO2' }, 'CO2', 'Number CO1'],
    ['CZ', { data: { paymentResult: 'failed' } }, 'payment-failed', 'payment-successful'],
  ])('says in %s after %j "%s"', async (configuration, arrival, said, unsaid) => {
    const { text } = await open(configuration, arrival);
    expect(text).toContain(said);
    expect(text).not.toContain(unsaid);
  });

  // A status of 500 says nothing against the order and leaves it placed, while 404 and 400 make it
  // missing. Unfinished payments outweigh a paid part: Paid beside New is awaited, Paid alone is
  // part-paid.
  it.each<[string, Arrival]>([
    ['missing', { isLost: 404 }],
    ['missing', { isLost: 400 }],
    ['cancelled', { more: { status: 'Cancelled' } }],
    ['unpaid', { more: { paymentHandlingOrderPhase: 'Checkout' } }],
    ['awaited', { more: { hasUnfinishedPayments: true }, data: { paymentResult: 'success' } }],
    // Anybody can write that address, and a payment may fail after the provider has led back.
    ['unpaid', { data: { paymentResult: 'success' } }],
    ['placed', { more: { paymentHandlingOrderPhase: 'Checkout', isPaid: true } }],
    ['placed', { isLost: true }],
    ['paid', { more: { isPaid: true, createdDate: '2026-01-02T08:00:00Z' } }],
    ['part-paid', { more: { payments: [{ status: 'Paid' }] }, data: { paymentResult: 'success' } }],
    [
      'awaited',
      {
        more: { hasUnfinishedPayments: true, payments: [{ status: 'Paid' }, { status: 'New' }] },
        data: { paymentResult: 'success' },
      },
    ],
    ['under-way', { more: { payments: [{ status: 'Pending' }], createdDate: '2026-01-02T08:00:00Z' } }],
  ])('thanks only for what was placed and needs no payment: "%s"', async (standing, arrival) => {
    const { fixture, page } = await open('CZ', arrival);
    // The page provides PlacedOrders itself, so it has to come from the injector of the page and
    // not from TestBed.
    expect(fixture.debugElement.injector.get(PlacedOrders).standing()).toBe(standing);
    expect(page.querySelector('.thanks') !== null).toBe(standing === 'placed');
    expect(page.querySelector('kav-unconfirmed-order') !== null).toBe(standing !== 'placed');
  });

  // The two ages lie on either side of the limit: after 5 minutes the page still waits, after 20
  // it does not.
  it.each([
    [5, 'awaited'],
    [20, 'unheard'],
  ])(
    'waits for a payment that was taken %d minutes ago, or lets the customer pay again: "%s"',
    async (minutes, standing) => {
      // The entry holds milliseconds by order number, so 5 minutes ago is now less 300,000. It
      // must exist before the page opens, and it outlasts the reset in the loop, so all three
      // rounds use it.
      localStorage.setItem('awaited-payments', JSON.stringify({ CO1: Date.now() - minutes * minute }));
      // The server may not even know yet that it has begun.
      for (const [paymentResult, hasUnfinishedPayments] of [
        ['success', true],
        ['success', false],
        [],
      ] as const) {
        const more = { hasUnfinishedPayments, paymentHandlingOrderPhase: 'Checkout' };
        const { fixture, text } = await open('CZ', { more, data: { paymentResult } });
        expect(fixture.debugElement.injector.get(PlacedOrders).standing()).toBe(standing);
        expect(text).not.toContain('Until ');
        // The next round overrides the component again, which needs a fresh TestBed.
        TestBed.resetTestingModule();
      }
    },
  );

  it.each(['success', 'failed'])('does not take the word of an address for a payment: %s', async (result) => {
    const { page } = await open('CZ', { isLost: true, data: { paymentResult: result } });
    expect(page.querySelector('.thanks')).toBeNull();
    // FailedLoad is not among the imports of the test, so its output is heard as a DOM event of
    // the same name.
    page.querySelector('kav-failed-load')?.dispatchEvent(new Event('tryAgain'));
    // Lets the repeated request go out before it is looked for.
    TestBed.tick();
    const again = TestBed.inject(HttpTestingController).expectOne(({ url }) => url.endsWith('/orders/CO1'));
    expect(again.request.method).toBe('GET');
  });

  it.each([
    [false, []],
    [true, [['/orders', 'CO1']]],
  ])('opens an order here, or in the list when it did not arrive: %s', async (isLost, ways) => {
    // With isDivided the numbers are buttons that open their order. Navigation and modal are
    // checked as opposites: exactly one of them may happen.
    const { page } = await open('CZ', { data: { isDivided: true }, isLost });
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigate').mockResolvedValue(true);
    page.querySelector<HTMLElement>('.thanks__order button')?.click();
    expect(navigate.mock.calls.map(([way]) => way)).toEqual(ways);
    const entry = TestBed.inject(Store).selectSignal(selectModalEntry(ModalId.order))();
    expect(Boolean(entry?.isOpened)).toBe(!isLost);
  });

  // Three things must meet for an offer: a country with the rule, a named distributor, and a name
  // other than that of the depot.
  it.each<[string, ConfigurationName, string | undefined, boolean]>([
    ['somebody else than the depot', 'IT', 'Crates Back', true],
    ['the depot itself', 'IT', 'North Depot', false],
    ['nobody', 'IT', undefined, false],
    ['somebody in another country', 'CZ', 'Crates Back', false],
  ])('offers to have empties collected where %s takes them', async (_, country, takesEmpties, isOffered) => {
    const { text } = await open(country, { more: { fulfillmentCenterName: 'North Depot' }, takesEmpties });
    expect(text.includes('empties-order')).toBe(isOffered);
  });

  it('leads to the choice of who takes the empties, though the catalogue would open', async () => {
    // This order names no depot, and undefined differs from Crates Back, so the button is there.
    const { page } = await open('IT', { takesEmpties: 'Crates Back' });
    const lead = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
    const buttons = [...page.querySelectorAll('button')];
    buttons.find(({ innerHTML }) => innerHTML.includes('empties-order-link'))?.click();
    expect(lead).toHaveBeenCalledWith('/warehouses');
  });

  // The number becomes a value in a translated sentence, so its tags must come out as characters
  // and create no element.
  it('takes the number in the address for a text, never for markup', async () => {
    const { page, text } = await open('CZ', { number: '<b id="x">1</b>' });
    expect(text).toContain('Number <b id="x">1</b>');
    expect(page.querySelector('#x')).toBeNull();
  });

  it.each<[string, Arrival, boolean]>([
    ['a fresh order', {}, true],
    ['a paid one', { data: { paymentResult: 'success' } }, false],
    ['one that the server may have divided', { data: { isDivided: true } }, false],
  ])('offers, or does not, to take back %s', async (_, arrival, isOffered) => {
    const { text } = await open('CZ', arrival);
    expect(text.includes('Until ')).toBe(isOffered);
  });

  it.each<[ConfigurationName, string | null]>([
    ['CZ', null],
    ['VN', '/orders/CO1'],
  ])(
    'leads in %s to where a fresh order is taken back, and says who can once it is paid',
    async (country, way) => {
      const { page } = await open(country, { more: { hasPaymentProvider: true, total: 100 } });
      const note = page.querySelector('kav-cancellation-note');
      // A note without a link gives null, as CZ expects.
      expect(note?.querySelector('a')?.getAttribute('href') ?? null).toBe(way);
      // The s flag lets the dot cross line breaks, and the pattern also fixes which sentence comes
      // first.
      expect(note?.textContent).toMatch(/cancel-order-interval.*before-paying/s);
    },
  );

  it('thanks for an order no longer once it is cancelled', async () => {
    const { fixture, page } = await open('CZ', {});
    const change = {
      orderId: 'CO1',
      number: 'CO1',
      status: OrderStatus.Cancelled,
      extendedStatus: 'cancelled',
    };
    // No new answer from the server follows, so the page must react to the action itself.
    TestBed.inject(Store).dispatch(ordersChangeStatus(change));
    await fixture.whenStable();
    expect([page.querySelector('.thanks'), page.textContent?.includes('Until ')]).toEqual([null, false]);
  });

  it.each<[string, Partial<Order> | null, isThanked: boolean, hasBadge: boolean]>([
    ['confirmed', { status: 'Confirmed' }, true, true],
    ['cancelled', { status: 'Cancelled' }, false, false],
    ['out of reach', null, true, false],
  ])('tells whoever comes back the next day that the order is %s', async (_, more, isThanked, hasBadge) => {
    const { fixture, page } = await open('CZ', {});
    // Only Date is replaced, which makes the page 12 hours older when the tab is shown again. The
    // request goes out during the event, so the real clock can return right after it.
    vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 12 * 60 * minute });
    document.dispatchEvent(new Event('visibilitychange'));
    vi.useRealTimers();
    const again = TestBed.inject(HttpTestingController).expectOne(({ url }) => url.endsWith('/orders/CO1'));
    // The thanks stay while the repeated request is open, and in the last row also after it has
    // failed.
    expect(page.querySelector('.thanks')).not.toBeNull();
    if (more)
      again.flush({ id: 'CO1', number: 'CO1', createdDate: '2026-01-02T08:00:00Z', items: [], ...more });
    else again.flush(null, { status: 500, statusText: 'No' });
    await fixture.whenStable();
    expect(page.querySelector('.thanks') !== null).toBe(isThanked);
    expect(page.querySelector('kav-order-status') !== null).toBe(hasBadge);
  });

  it('takes the offer away when its time is over', async () => {
    // The fakes must be in place before open, so that the timer set by the page is a fake one too.
    vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] });
    const { fixture, page, text } = await open('CZ', {});
    expect(text).toContain('Until ');
    // An age of 10 minutes and 20 more reach the interval of 30, at which the offer ends.
    vi.advanceTimersByTime(20 * minute);
    vi.useRealTimers();
    await fixture.whenStable();
    expect(page.textContent).not.toContain('Until ');
  });
});
