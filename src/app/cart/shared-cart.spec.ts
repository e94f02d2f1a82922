import type { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import type { Store } from '@ngrx/store';
import { firstValueFrom, type Observable } from 'rxjs';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { settingsFetched } from '#app/core/settings/actions';
import { CookiesService } from '#app/core/storage/cookies-service';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { selectModalEntry } from '#app/ui/modals/store/index';
import { answerReads, cartOf, cartPath, type Quantities, shownCart } from '../../testing/changing-cart';
import { settingsWith } from '../../testing/settings-with';
import { shownAlert } from '../../testing/shown-alert';
import { read, startStore } from '../../testing/store-test-bed';
import { SharedCart } from './shared-cart';
import { cartFetched, cartInProgress } from './store/actions';
import { ProductsBufferEffects } from './store/buffer-effects';
import { selectCartState } from './store/selectors';

const add = (cart: SharedCart) => cart.mayAdd('Add');
const replace = (cart: SharedCart) => cart.mayGoOn({ title: 'Replace?' });
const keep = (cart: SharedCart) => cart.mayKeep({ title: 'Save?' });

describe('a cart that several people fill', () => {
  let http: HttpTestingController;
  let store: Store;
  let cart: SharedCart;
  const settled = () => new Promise((done) => setTimeout(done));
  const isAsking = () => read(selectModalEntry(ModalId.confirmationModelCommon))?.isOpened ?? false;

  beforeEach(() => {
    ({ http, store } = startStore(provideEffects(ProductsBufferEffects)));
    store.dispatch(settingsFetched(settingsWith()));
    cart = TestBed.inject(SharedCart);
  });

  it.each<[string, (cart: SharedCart) => Observable<unknown>, Quantities, Quantities, string]>([
    ['joins an empty one', add, {}, {}, 'goes on'],
    ['joins one that only looked empty', add, {}, { ale: 6 }, 'asks'],
    ['joins what he has seen', add, { ale: 6 }, { ale: 6 }, 'goes on'],
    ['joins what has been added since', add, { ale: 6 }, { ale: 6, stout: 6 }, 'asks'],
    ['replaces what he has seen', replace, { ale: 6 }, { ale: 6 }, 'goes on'],
    ['replaces what has been added since', replace, { ale: 6 }, { ale: 6, stout: 6 }, 'asks'],
    ['replaces what has been ordered since', replace, { ale: 6 }, {}, 'goes on'],
    ['keeps what he has seen', keep, { ale: 6 }, { ale: 6 }, 'goes on'],
    ['keeps what has been changed since', keep, { ale: 6, stout: 6 }, { ale: 12 }, 'asks'],
    ['keeps what has been ordered since', keep, { ale: 6 }, {}, 'ends'],
  ])('is looked at before something %s', async (_, step, seen, served, outcome) => {
    store.dispatch(cartFetched(cartOf(seen)));
    for (const isAgreed of [false, true]) {
      const [goOn, end] = [vi.fn(), vi.fn()];
      step(cart).subscribe({ next: goOn, complete: end });
      answerReads(cartOf(served));
      await settled();
      expect(isAsking()).toBe(outcome === 'asks');
      if (outcome === 'asks') {
        expect(goOn).not.toHaveBeenCalled();
        TestBed.inject(ModalService).toggleModal(ModalId.confirmationModelCommon, false, { isAgreed });
        await settled();
      }
      expect(goOn).toHaveBeenCalledTimes(outcome === 'goes on' || (outcome === 'asks' && isAgreed) ? 1 : 0);
      expect(end).toHaveBeenCalled();
      store.dispatch(cartFetched(cartOf(seen)));
    }
    expect(shownAlert()?.key).toBe(outcome === 'ends' ? 'cart.emptied-by-others' : undefined);
  });

  it('holds what its user has chosen a moment ago, which is no news to him', async () => {
    store.dispatch(cartFetched(cartOf({})));
    store.dispatch(cartInProgress({ productId: 'ale', quantity: 24 }));
    expect(await firstValueFrom(cart.isStillEmpty())).toBe(false);
    const isSame = firstValueFrom(cart.isStillSame());
    answerReads(cartOf({ ale: 24 }));
    expect(await isSame).toBe(true);
  });

  it.each([
    ['is empty', {}, true],
    ['holds something', { porter: 6 }, false],
    ['cannot be read', null, undefined],
  ])('is looked at while another depot stays closed: it %s', async (_, served, isEmpty) => {
    const cookies = TestBed.inject(CookiesService);
    const openStore = () => cookies.getCookie('KAV-Current-Store');
    cookies.setCookie('KAV-Current-Store', 'north');
    store.dispatch(cartFetched(cartOf({ ale: 6 })));
    let found: unknown;
    cart.isEmptyAt({ id: 'c-2', storeId: 'south' } as FulfillmentCenter).subscribe((answer) => {
      found = [answer, openStore()];
    });
    const reading = http.expectOne(cartPath);
    expect(openStore()).toBe('south');
    reading.flush(served && cartOf(served), served ? {} : { status: 500, statusText: 'No' });
    await settled();
    expect(found).toEqual(isEmpty === undefined ? undefined : [isEmpty, 'north']);
    expect([openStore(), shownCart()]).toEqual(['north', { ale: 6 }]);
    const isReadAgain = read(selectCartState).pending;
    expect(isReadAgain).toBe(served === null);
  });
});
