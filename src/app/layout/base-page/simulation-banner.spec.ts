/*
 * Tests which messages the simulation banner shows for a country, for error codes in the store and
 * for later responses of the order service. `show` prepares the store and the inputs and hands
 * back a function that waits for rendering and reads the text, so a test can look again after each
 * change.
 */
import { TestBed } from '@angular/core/testing';
import { type Action, Store } from '@ngrx/store';
import type { Cart, CartValidationResult } from '#app/api/carts/types';
import { cartOfflineOrdered, cartOrdered, OrderCreationService } from '#app/cart/index';
import { OPCO_CONFIGURATION, opcoConfiguration } from '#app/core/config/opco-configuration';
import { orderSimulationFailure } from '#app/order-history/index';
import { startStore } from '../../../testing/store-test-bed';
import { SimulationBanner } from './simulation-banner';

const emptyBuffer = { pending: [], processing: [], changedItems: [] };

describe('SimulationBanner', () => {
  // Every banner gets the same error 'Too heavy' and the same warning 'Late', so differences in
  // the text come from the country and the codes alone.
  async function show(country: 'CZ' | 'GR', errorCodes: string[] = []) {
    const configuration = { ...opcoConfiguration, currentConfigurationName: country };
    const { store } = startStore({ provide: OPCO_CONFIGURATION, useValue: configuration });
    store.dispatch(orderSimulationFailure({ errorCodes } as CartValidationResult));
    const fixture = TestBed.createComponent(SimulationBanner);
    fixture.componentRef.setInput('errors', ['Too heavy']);
    fixture.componentRef.setInput('warnings', ['Late']);
    const text = async () => {
      await fixture.whenStable();
      return fixture.nativeElement.textContent.trim();
    };
    return text;
  }

  // CZ shows neither message. In GR a changed price alone hides the error but not the warning, and
  // a validation error beside it brings the error back. Warnings stand before errors because the
  // template has them in that order.
  it.each([
    ['CZ', [], ''],
    ['GR', [], 'LateToo heavy'],
    ['GR', ['ExternalPriceChange'], 'Late'],
    ['GR', ['ExternalPriceChange', 'CartValidationError'], 'LateToo heavy'],
  ] as const)('in %s with the codes %j says "%s"', async (country, codes, expected) => {
    // The first await yields the reader and the second its text. The replacement removes the line
    // breaks that the template leaves between alerts.
    expect((await (await show(country, [...codes]))()).replace(/\s*\n\s*/g, '')).toBe(expected);
  });

  it('takes over what the back office says later', async () => {
    const text = await show('GR');
    expect(await text()).toContain('Late');
    const taxDetails = { succeeded: true, warnings: ['Two trucks'] } as CartValidationResult;
    // The new response succeeds and carries its own warning, so 'Late' is replaced and 'Too heavy'
    // disappears as well.
    TestBed.inject(OrderCreationService).currentResponse.next({ taxDetails });
    expect(await text()).toBe('Two trucks');
  });

  it.each<[string, Action]>([
    ['next', cartOrdered({ cart: { items: [] } as unknown as Cart, changesBuffer: emptyBuffer })],
    ['next without the network', cartOfflineOrdered([])],
  ])('says of a failed payment nothing above the order that is placed %s', async (_, nextOrder) => {
    const text = await show('CZ');
    TestBed.inject(OrderCreationService).paymentFailedErrorFlag.next(true);
    // Proves that the alert was there first; without this the empty text at the end would also
    // pass if it had never appeared. CZ is used because the page's own messages are not shown
    // there.
    expect(await text()).not.toBe('');
    TestBed.inject(Store).dispatch(nextOrder);
    expect(await text()).toBe('');
  });
});
