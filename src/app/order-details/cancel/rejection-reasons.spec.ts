/*
 * Checks how reasons are written for the server, with and without codes, and which language's set
 * is chosen. The helper start fills a real store by actions before it hands out the service.
 */
import { TestBed } from '@angular/core/testing';
import type { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched } from '#app/core/settings/actions';
import { ordersCustomerRejectReasonsSuccess } from '#app/order-history/store/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { reasonsIn, RejectionReasons } from './rejection-reasons';

const german = { language: 'de-DE', orderStatusReasons: [{ text: 'Zu spät', code: 'Z1' }] };
const english = { language: 'en-US', orderStatusReasons: [{ text: 'Late, and warm', code: 'Z2' }] };

describe('the reasons against an order', () => {
  // The settings have to be in the store before the injection, because hasCodes is read once when
  // RejectionReasons is created.
  const start = (...features: FeatureName[]) => {
    const { store } = startStore();
    store.dispatch(settingsFetched(settingsWith(...features)));
    store.dispatch(ordersCustomerRejectReasonsSuccess([english]));
    return TestBed.inject(RejectionReasons);
  };

  it('go out with their codes, also those whose text has a comma', () => {
    const reasons = start('EnableZADIntegration');
    // Two spaces remain: one replaces the comma, the other was there before. The code is still
    // found, because the search uses the text as given, with its comma.
    expect(reasons.write('Late, and warm')).toBe('Late  and warm,Z2');
    // Words that match no listed text get the code for others, which appears here as its bare
    // translation key.
    expect(reasons.write('My own, words')).toBe('My own  words,shared.modals.order-cancel.reasonCodeOthers');
  });

  it('go out as they are where nobody knows codes', () => {
    expect(start().write('Late, and warm')).toBe('Late, and warm');
  });

  it('are in the user’s language, or in the first that there is', () => {
    expect(reasonsIn([german, english], 'en-US')).toBe(english.orderStatusReasons);
    // No set is in Czech, so the first one counts.
    expect(reasonsIn([german, english], 'cs-CZ')).toBe(german.orderStatusReasons);
    expect(reasonsIn([])).toEqual([]);
  });
});
