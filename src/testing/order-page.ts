/*
 * Opens a simulated page on a test server and places an order from it. One function rebuilds the
 * test bed around that server and loads settings, user and cart into the store; the other then
 * drives the order sender of that same test bed, so a page must be open before it is pressed. Both
 * let time pass through the fake clock, which the test has to install first.
 */
import { HttpBackend } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { finalize, map } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { CreateOrderResponse } from '#app/api/carts/types';
import { cartFeatures } from '#app/cart/features';
import { OrderNotices } from '#app/cart/order-record/order-notices';
import { OrderSender } from '#app/cart/order-record/order-sender';
import { cartPending } from '#app/cart/store/actions';
import { authUserEdit } from '#app/core/auth-state/actions';
import { settingsFetched } from '#app/core/settings/actions';
import type { FaultyServer } from './faulty-server';
import { settingsWith } from './settings-with';
import { startStore } from './store-test-bed';

export const wait = (ms = 1000) => vi.advanceTimersByTimeAsync(ms);

/** Another page of the same browser, with the cart of this outlet. */
export async function openOrderPage(server: FaultyServer, userId = 'u-1', outletId = 'out-1'): Promise<void> {
  TestBed.resetTestingModule();
  const { store } = startStore(provideEffects(...cartFeatures.effects), {
    provide: HttpBackend,
    useValue: server,
  });
  // The account is cloned before its id and outlet change, so the server's own state keeps the
  // user it had.
  const account = server.state.accounts.find(({ user }) => user.userName === 'customer');
  store.dispatch(settingsFetched(settingsWith()));
  if (account) {
    const user = { ...structuredClone(account.user), id: userId };
    if (user.contact?.outlet) user.contact.outlet.id = outletId;
    store.dispatch(authUserEdit(user));
  }
  store.dispatch(cartPending());
  await wait(100);
}

/** Null while there is nothing to go on with. The server may say something else than usual. */
export async function press(answer?: CreateOrderResponse): Promise<CreateOrderResponse | null | 'not sent'> {
  const sender = TestBed.inject(OrderSender);
  let result: CreateOrderResponse | null | 'not sent' = null;
  sender.press();
  // The request still goes to the server when an answer is given: only a reply that arrives is
  // replaced, and a failure still ends as 'not sent'.
  const request = TestBed.inject(KavApiCartsService).createOrder({ body: {} });
  sender
    .place(request.pipe(map((usual) => answer ?? usual)))
    .pipe(finalize(() => sender.release()))
    .subscribe({
      next: (answer) => {
        result = answer;
        // The customer reaches the page that thanks for them.
        answer.orders?.forEach(({ number }) => TestBed.inject(OrderNotices).see(`/thank-you/${number}`));
      },
      error: () => (result = 'not sent'),
    });
  // One second of fake time passes; without a reply by then the result is still null.
  await wait();
  return result;
}
