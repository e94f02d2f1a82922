import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { Cart, CartValidationMessage } from '#app/api/carts/types';
import {
  cartDataUpdated,
  cartError,
  cartFetched,
  selectCartError,
  selectCartErrorCodes,
  selectSeenCart,
} from '#app/cart/index';
import { FeatureName } from '#app/core/config/feature-name';
import {
  type ConfigurationName,
  OPCO_CONFIGURATION,
  opcoConfiguration,
} from '#app/core/config/opco-configuration';
import { settingsFetched } from '#app/core/settings/actions';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { settingsWith } from '../../../testing/settings-with';
import { read, startStore } from '../../../testing/store-test-bed';
import { type CartObjections, CartValidation } from './cart-validation';

describe('CartValidation', () => {
  const cartAt = (placedPrice: number) => ({ id: 'cart', items: [{ id: 'l-1', placedPrice }] }) as Cart;
  function validate(currentConfigurationName: ConfigurationName, ...features: FeatureName[]) {
    const { store } = startStore({
      provide: OPCO_CONFIGURATION,
      useValue: { ...opcoConfiguration, currentConfigurationName },
    });
    store.dispatch(settingsFetched(settingsWith(...features)));
    store.dispatch(cartFetched(cartAt(500)));
    const answers: boolean[] = [];
    TestBed.inject(CartValidation)
      .validate(read(selectSeenCart))
      .subscribe((isAccepted) => answers.push(isAccepted));
    return { answers, store };
  }
  const refuse = (...newErrors: CartValidationMessage[]) =>
    TestBed.inject(HttpTestingController)
      .expectOne('/storefrontapi/kav/cart/validate')
      .flush({ succeeded: false, errorCodes: ['CartValidationError'], errors: [], newErrors });
  const opened = () => TestBed.inject(ModalService).modalState$.value?.id;

  it.each([
    ['VN', { description: 'F03', reason: 'R' }, 'shared.modals.cart-validation.error-F03'],
    ['VN', { description: 'F09', reasonParameters: '12' }, 'shared.modals.cart-validation.error-F0912'],
    ['VN', { description: 'F99', reason: 'Ask your depot' }, 'Ask your depot'],
    ['CZ', { description: 'F03', reason: 'R' }, 'F03'],
  ] as const)('in %s explains %j as "%s"', (country, error, description) => {
    const { answers } = validate(country);
    refuse({ hasError: true, ...error });
    expect(answers).toEqual([false]);
    expect(read(selectCartError)).toEqual([expect.objectContaining({ hasError: true, description })]);
    expect(opened()).toBe(ModalId.cartValidation);
  });

  it.each([
    ['GR', 700, undefined],
    // Nobody would learn why nothing happens.
    ['GR', 500, ModalId.cartValidation],
    ['CZ', 700, ModalId.cartValidation],
  ] as const)('in %s, where only prices are new and 500 becomes %i, opens %s', (country, price, dialog) => {
    const { answers, store } = validate(country, FeatureName.RefreshCartAfterExternalValidation);
    // Read anew under the waiting glass.
    store.dispatch(cartFetched(cartAt(600)));
    refuse({ hasError: true, errorCode: 'KavPriceError' });
    store.dispatch(cartDataUpdated(cartAt(price)));
    expect([answers, opened()]).toEqual([[false], dialog]);
    // Whoever orders all the same has read no more than this.
    const { seen } = (TestBed.inject(ModalService).modalState$.value?.data ?? {}) as Partial<CartObjections>;
    expect(seen?.lines[0]?.placedPrice).toBe(dialog && 500);
  });

  it('explains itself also when the cart with the new prices cannot be read', () => {
    const { answers, store } = validate('CZ', FeatureName.RefreshCartAfterExternalValidation);
    refuse({ description: 'Low stock' });
    expect([answers, opened()]).toEqual([[], undefined]);
    store.dispatch(cartError([]));
    expect([answers, opened()]).toEqual([[false], ModalId.cartValidation]);
    // The dialog must not take the cart for a better one because it has been read again.
    const data = {
      codes: ['CartValidationError'],
      messages: [expect.objectContaining({ description: 'Low stock' })],
      seen: read(selectSeenCart),
    };
    expect(TestBed.inject(ModalService).modalState$.value?.data).toEqual(data);
    expect(read(selectCartErrorCodes)).toEqual(['CartValidationError']);
  });
});
