import { CookieName } from '#app/core/config/cookie-name';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import type { FeatureName } from '#app/core/config/feature-name';
import type { Outlet } from '#app/api/security/types';
import type { StoreSettings } from '#app/api/settings/types';
import { type ApiRequest, Refusal } from './routes.ts';
import type { State } from './state.ts';

/** The part of a request that says for whom and for which store it is. */
export type Asked = Pick<ApiRequest<unknown>, 'state' | 'account' | 'cookies'>;

/** The store that the client works with; until it has chosen one, the first depot's. */
export const currentStoreId = ({ state, cookies }: Asked): string =>
  cookies[CookieName.CURRENT_STORE] ?? state.fulfillmentCenters[0]?.storeId ?? '';

/** Depots of one store share its cart, so the client names the one that delivers. */
export function deliveringDepot(
  { state, cookies }: Asked,
  storeId: string | undefined,
  namedId = cookies[CookieName.CURRENT_FULFILLMENT_CENTER],
): FulfillmentCenter | undefined {
  const ofStore = state.fulfillmentCenters.filter((depot) => depot.storeId === storeId);
  return ofStore.find(({ id }) => id === namedId) ?? ofStore[0];
}

export function currentOutlet({ account: { user } }: Asked): Outlet {
  const outlet = user.contact?.outlet ?? user.outlet;
  if (!outlet) throw new Refusal(400, 'Missing store mapping');
  return outlet;
}

export const isFeatureOn = ({ settings }: State, name: FeatureName): boolean =>
  settings.features.some((feature) => feature.name === name && feature.isActive);

export const storeSettingsOf = (state: State, storeId: string): StoreSettings => ({
  ...state.storeSettings,
  ...state.storeSettingsByStore[storeId],
});

/** How many of the units in which amounts travel make one of the currency. */
export const minorUnits = ({ storeSettings }: State): number =>
  10 ** (storeSettings.currencyFormat?.decimalDigits ?? 2);
