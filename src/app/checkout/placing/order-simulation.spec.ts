/*
 * Runs OrderSimulation against a test store and a faked HTTP backend, to pin down when a
 * simulation is due, which answers let the order pass and what makes it due again. The tests build
 * the service for one country and its features, begin a simulation, answer its request and only
 * then await the promise. That order matters, since the promise stays pending until the request
 * has been answered. Most expectations read the signals that the service derives from the store.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { Cart, CartValidationResult, LineItem } from '#app/api/carts/types';
import { cartFetched } from '#app/cart/index';
import {
  type ConfigurationName,
  OPCO_CONFIGURATION,
  opcoConfiguration,
} from '#app/core/config/opco-configuration';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched, settingsToggleOnline } from '#app/core/settings/actions';
import { selectOrderSimulationTaxDetails } from '#app/order-history/index';
import { OrderFollowUpEffects } from '#app/order-history/store/follow-up-effects';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { OrderSimulation } from './order-simulation';

const { ExternalCartValidation, ExternalPriceValidation, RefreshCartAfterExternalValidation } = FeatureName;
/**
 * The order counts, as the Italian case below drops the first of these with slice(1).
 */
const checks = [ExternalCartValidation, ExternalPriceValidation, RefreshCartAfterExternalValidation];
/**
 * A passing answer with taxes. Tests override single fields of it, so what they don't mention
 * counts as succeeded and free of errors.
 */
const result: CartValidationResult = {
  succeeded: true,
  errorCodes: [],
  errors: [],
  newErrors: [],
  warnings: [],
  validationTaxDetails: [{ fieldValue: '21' }],
};

describe('OrderSimulation', () => {
  let http: HttpTestingController;

  // Each call sets up a store of its own, because the country is provided by a token and has to be
  // known before the service is created.
  function start(currentConfigurationName: ConfigurationName, ...features: FeatureName[]): OrderSimulation {
    const started = startStore(
      { provide: OPCO_CONFIGURATION, useValue: { ...opcoConfiguration, currentConfigurationName } },
      provideEffects(OrderFollowUpEffects),
      OrderSimulation,
    );
    ({ http } = started);
    // The settings go in before the service is injected: it works out once, while it is
    // constructed, whether it simulates taxes, prices or nothing.
    started.store.dispatch(settingsFetched(settingsWith(...features)));
    return TestBed.inject(OrderSimulation);
  }
  // Fails unless exactly one validation request is open, so it has to follow the start of a
  // simulation.
  const answer = (changes: Partial<CartValidationResult> = {}) =>
    http.expectOne('/storefrontapi/kav/cart/validate').flush({ ...result, ...changes });

  // In RE the tax feature alone decides, which is why the three price checks leave it with nothing
  // to simulate.
  it.each<[ConfigurationName, FeatureName[], boolean]>([
    ['CZ', checks, false],
    ['GR', checks, true],
    ['IT', checks.slice(1), false],
    ['RE', [FeatureName.OrderSimulationPricesAndTaxes], true],
    ['RE', checks, false],
  ])('is asked for in %s with %j: %s, and never without the network', (country, features, expected) => {
    const simulation = start(country, ...features);
    expect(simulation.isDue()).toBe(expected);
    TestBed.inject(Store).dispatch(settingsToggleOnline(false));
    expect(simulation.isDue()).toBe(false);
  });

  // A changed price alone still passes, because the cart shows the new one by then. A
  // CartValidationError beside it blocks the order again.
  it.each([
    [{}, true],
    [{ succeeded: false, errorCodes: ['ExternalPriceChange'] }, true],
    [{ succeeded: false, errorCodes: ['ExternalPriceChange', 'CartValidationError'] }, false],
  ])('lets Greece order after %j: %s', async (changes, isPassed) => {
    const simulation = start('GR', ...checks);
    const end = simulation.start();
    expect(simulation.isRunning()).toBe(true);
    answer(changes);
    // This tells whether the user orders without a result, not whether the simulation succeeded.
    // For prices nobody is asked, so it is false even after a pass.
    expect(await end).toBe(false);
    expect([simulation.isRunning(), simulation.isPassed(), simulation.isDue()]).toEqual([
      false,
      isPassed,
      !isPassed,
    ]);
  });

  it('lets an order pass that is free of taxes', async () => {
    const simulation = start('RE', FeatureName.OrderSimulationPricesAndTaxes);
    const end = simulation.start();
    answer({ validationTaxDetails: [] });
    await end;
    expect(simulation.isDue()).toBe(false);
  });

  it('leaves no taxes behind for the totals of other pages', async () => {
    start('RE', FeatureName.OrderSimulationPricesAndTaxes);
    // An injector of its own stands for the page, so that destroying it triggers the service's
    // clean-up while the store lives on.
    const page = createEnvironmentInjector([OrderSimulation], TestBed.inject(EnvironmentInjector));
    const end = page.get(OrderSimulation).start();
    answer({ totalWithTax: 22.8 });
    await end;
    const result = TestBed.inject(Store).selectSignal(selectOrderSimulationTaxDetails);
    expect(result().totalWithTax).toBe(22.8);
    page.destroy();
    expect(result().totalWithTax).toBe(0);
  });

  // A failure carries no payload, so nothing is taken over and the earlier reset leaves the order
  // not passed.
  it('can be tried again when nobody answers', async () => {
    const simulation = start('GR', ...checks);
    const end = simulation.start();
    http.expectOne('/storefrontapi/kav/cart/validate').flush(null, { status: 503, statusText: 'Down' });
    await end;
    expect([simulation.isRunning(), simulation.isDue()]).toEqual([false, true]);
  });

  // For taxes the total is part of what is compared: "1000,l-1=2" becomes "1400,l-1=2". For prices
  // it is left out, and both totals give "false,l-1=2".
  it.each<[ConfigurationName, FeatureName[], { quantity?: number; total?: number }, boolean]>([
    ['RE', [FeatureName.OrderSimulationPricesAndTaxes], { quantity: 3 }, true],
    ['RE', [FeatureName.OrderSimulationPricesAndTaxes], { total: 1400 }, true],
    ['GR', checks, { quantity: 3 }, true],
    // The simulation itself brings new prices.
    ['GR', checks, { total: 1400 }, false],
  ])(
    'is due again in %s once others have changed the cart: %j %j',
    async (country, features, change, isDue) => {
      const simulation = start(country, ...features);
      const hold = ({ quantity = 2, total = 1000 }: typeof change) => {
        const items = [{ id: 'l-1', quantity } as LineItem];
        TestBed.inject(Store).dispatch(cartFetched({ id: 'cart', items, total } as Cart));
        // The comparison with the simulated cart sits in an effect, which has to run before isDue
        // is read.
        TestBed.tick();
      };
      hold({});
      const end = simulation.start();
      answer();
      await end;
      // Fetching an equal cart again must not discard the result, as ids and quantities are
      // compared and not objects.
      hold({});
      expect(simulation.isDue()).toBe(false);
      hold(change);
      expect(simulation.isDue()).toBe(isDue);
    },
  );

  it('leaves it to the user whether to order without taxes', async () => {
    const simulation = start('RE', FeatureName.OrderSimulationPricesAndTaxes);
    const modalService = TestBed.inject(ModalService);
    for (const isAgreed of [false, true]) {
      const end = simulation.start();
      answer({ succeeded: false, errorCodes: ['X'], errors: ['No taxes'], validationTaxDetails: [] });
      // The promise of start stays open while the dialog waits, so the dialog has to be answered
      // before the promise is awaited.
      await vi.waitFor(() => expect(modalService.modalState$.value?.isOpened).toBe(true));
      modalService.toggleModal(ModalId.CannotUpdatePricesModal, false, { isAgreed });
      expect(await end).toBe(isAgreed);
      expect([simulation.isDue(), simulation.hasFailed()]).toEqual([!isAgreed, !isAgreed]);
    }
  });
});
