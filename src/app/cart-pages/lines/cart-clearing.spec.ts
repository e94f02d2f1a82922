/*
 * Runs the clearing with the cart's real effects and counts the DELETE requests. Both cases start
 * from a cart with ale alone and differ in what the server answers when the cart is read. The same
 * cart back means one removal; stout beside it means none, and a confirmation opens instead.
 */
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { cartFeatures } from '#app/cart/features';
import { cartFetched } from '#app/cart/index';
import { settingsFetched } from '#app/core/settings/actions';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { selectModalEntry } from '#app/ui/modals/store/index';
import { answerReads, cartOf, cartPath } from '../../../testing/changing-cart';
import { settingsWith } from '../../../testing/settings-with';
import { read, startStore } from '../../../testing/store-test-bed';
import { CartClearing } from './cart-clearing';

it.each([
  ['is emptied', { ale: 6 }, 1],
  ['is not emptied of what a colleague has put in since, before that is said', { ale: 6, stout: 6 }, 0],
])('a cart %s', async (_, served, removals) => {
  const { http, store } = startStore(provideEffects(...cartFeatures.effects));
  store.dispatch(settingsFetched(settingsWith()));
  store.dispatch(cartFetched(cartOf({ ale: 6 })));
  // Not awaited, since the question is answered only by the next line, and waiting here would
  // never end.
  void TestBed.inject(CartClearing).askToClear(true);
  TestBed.inject(ModalService).toggleModal(ModalId.clearCartConfirmation, false, { isAgreed: true });
  // Each round first lets waiting promises and timers run, then answers the reads they have
  // caused.
  for (let look = 0; look < 2; look++) {
    await new Promise((done) => setTimeout(done));
    answerReads(cartOf(served));
  }
  expect(http.match({ method: 'DELETE', url: `${cartPath}/items` })).toHaveLength(removals);
  expect(read(selectModalEntry(ModalId.confirmationModelCommon))?.isOpened ?? false).toBe(!removals);
});
