/*
 * Builds DistributorChoices on a test store for a page and a country, and reads the choices that
 * it offers. Both tests take the criteria from DistributorOrders, as the choices themselves do.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { FeatureName } from '#app/core/config/feature-name';
import { OPCO_CONFIGURATION, opcoConfiguration } from '#app/core/config/opco-configuration';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { DistributorChoices } from './distributor-choices';
import { DistributorOrders } from './distributor-orders';

function start(pageType: string, currentConfigurationName: 'CZ' | 'VN') {
  const { store } = startStore(
    DistributorChoices,
    DistributorOrders,
    { provide: ActivatedRoute, useValue: { snapshot: { data: { pageType } } } },
    { provide: OPCO_CONFIGURATION, useValue: { ...opcoConfiguration, currentConfigurationName } },
  );
  // Feature and setting are on in each case, so that page and country alone decide about the
  // platform.
  const settings = settingsWith(FeatureName.EnableZADIntegration);
  store.dispatch(settingsFetched({ ...settings, showPlatfromDropdown: true }));
  return { orders: TestBed.inject(DistributorOrders), choices: TestBed.inject(DistributorChoices).choices };
}

it.each([
  ['ConfirmedOrders', 'VN', true],
  ['NewOrders', 'VN', false],
  ['ConfirmedOrders', 'CZ', false],
] as const)('lists the orders of another platform on %s in %s: %s', (page, country, isOffered) => {
  const { choices, orders } = start(page, country);
  const platform = choices().find(({ title }) => title === 'shared.filters.platform');
  expect(Boolean(platform)).toBe(isOffered);
  // A status is chosen beforehand, to show that writing the platform drops it.
  const criteria = { ...orders.criteria(), statuses: ['confirmed'] };
  if (platform) {
    expect(platform.write(criteria, 'external')).toMatchObject({ isExternalOrders: true, statuses: [] });
  }
});

it('chooses a status that is the only one, and offers the way back from a chosen one', () => {
  const { choices, orders } = start('NewOrders', 'CZ');
  const offered = () => choices()[0]?.items.map(({ value }) => value);
  orders.statuses.set(['new']);
  // With one status and none chosen, "All" is not offered, and the choice reads as 'new' although
  // the criteria name no status.
  expect([offered(), choices()[0]?.read(orders.criteria())]).toEqual([['new'], 'new']);
  orders.criteria.update((criteria) => ({ ...criteria, statuses: ['new'] }));
  // Once 'new' is in the criteria, "All" is needed to get rid of it again.
  expect(offered()).toEqual(['All', 'new']);
});
