import { HttpBackend } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import type { Order } from '#app/api/orders/types';
import { cartSetPaymentMethod } from '#app/cart/index';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { Deployment } from '#app/core/config/deployment';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { endPayment } from '../../../../sandbox/payments/attempts';
import { randomFrom, simulateBrowser } from '../../../testing/cart-walk/environment';
import { ShakyServer } from '../../../testing/cart-walk/shaky-server';
import { wait, walkAll, walkTimeout } from '../../../testing/cart-walk/walks';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { cardMethod } from '../payment-methods';
import { CardReports } from './card-reports';
import { PaymentHandOff } from './payment-hand-off';

const walks = 60;
const steps = 10;
const minute = 60_000;

/**
 * "Pay now" again and again, with failed and lost answers of the server and of the card provider, pages that are closed
 * while a card is charged, and customers who come back later: no order is charged twice, or charged and taken back, and
 * the server hears of each charge.
 */
describe('random walk over payments by card', () => {
  simulateBrowser();

  async function walk(seed: number): Promise<number> {
    localStorage.clear();
    const random = randomFrom(seed);
    const server = new ShakyServer(random);
    const [order] = server.state.orders;
    if (!order || !server.customer) throw new Error('The stand-in has nothing to pay');
    const { number } = order;
    Object.assign(order, {
      status: 'Received',
      paymentHandlingOrderPhase: 'Checkout',
      hasUnfinishedPayments: false,
      payments: [],
      paidTotal: 0,
      isPaid: false,
    } satisfies Partial<Order>);
    const user = { ...structuredClone(server.customer), isPopPilotUser: true };
    localStorage.setItem('bearer_token', '{}');
    localStorage.setItem(
      'order-records',
      JSON.stringify({ toBePaid: { userId: user.id, numbers: [number] } }),
    );
    localStorage.setItem('project_id', '"proj_1"');
    localStorage.setItem('card-token', 'card_2');

    let charges = 0;
    let page = 0;
    let close: () => void = () => undefined;
    const isStored = () => server.state.orders.includes(order);

    window.ProcessOut = class {
      makeCardPayment(
        ...[, , , onSuccess, onError]: [string, string, object, () => void, (error: object) => void]
      ) {
        const from = page;
        const answer = (tell: () => void) =>
          setTimeout(() => from === page && tell(), random() * (random() < 0.2 ? 8 * minute : 5000));
        const fate = random();
        if (fate < 0.2) return void answer(() => onError({ code: 'card.declined' }));
        if (fate < 0.3) return void answer(() => onError({ code: 'connection.lost' }));
        if (fate < 0.35) return;
        charges++;
        // The provider tells the server by itself, too.
        const tellServer = () => endPayment(order, server.state.startedAmounts, 'Authorized');
        setTimeout(tellServer, random() * 10 * minute);
        if (fate < 0.5) answer(() => onError({ code: 'connection.lost' }));
        else if (fate > 0.6) answer(onSuccess);
      }
    };

    const open = () => {
      close();
      TestBed.resetTestingModule();
      page++;
      const connection = server.connect();
      ({ close } = connection);
      const { store } = startStore(
        provideEffects(),
        { provide: HttpBackend, useValue: connection },
        { provide: Deployment, useValue: { read: async () => ({}) } },
      );
      const settings = { allowUnfinishedPaymentsProcessing: seed % 2 === 0 };
      store.dispatch(settingsFetched(settingsWith('OrderPaymentsProcessing')));
      store.dispatch(settingsStoreFetched([{ id: '', settings }]));
      store.dispatch(authUserLoginSuccess({ user, homePageUrl: '/' }));
      store.dispatch(cartSetPaymentMethod(cardMethod));
      vi.spyOn(TestBed.inject(ModalService), 'ask').mockImplementation(
        async (id: ModalId) => ({ isConfirmed: id === ModalId.orderHasUnfinishedPayments }) as never,
      );
      TestBed.inject(CardReports).sendKept();
    };

    open();
    for (let step = 0; step < steps; step++) {
      // As two tabs do, also while the last press is under way.
      if (random() < 0.7) void TestBed.inject(PaymentHandOff).payAgain(order, cardMethod);
      else open();
      await wait(random() * (random() < 0.15 ? 18 * minute : 10_000));
    }
    server.isCalm = true;
    open();
    await wait(11 * minute);
    const isKnown = order.payments?.some(({ status }) => status === 'Authorized') ?? false;
    expect({ charges, isKnown, isStored: isStored() }).toEqual(
      charges
        ? { charges: 1, isKnown: true, isStored: true }
        : { charges: 0, isKnown: false, isStored: isStored() },
    );
    close();
    return charges;
  }

  afterEach(() => void delete window.ProcessOut);

  it('charges each order once', { timeout: walkTimeout }, async () => {
    let charged = 0;
    const walked = await walkAll(walks, async (seed) => {
      charged += await walk(seed);
    });
    expect(charged).toBeGreaterThan(walked / 4);
  });
});
