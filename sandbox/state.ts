/*
 * Puts together the one state object that the sandbox's handlers read and change. Options choose a
 * place, the place and the options feed the seeds of the areas, and their parts are spread side by
 * side into one flat object. Calling seed again gives a fresh state that shares no object with the
 * previous one. A new area needs both its type in State and its seed in the function, since the
 * compiler checks one against the other.
 */
import type { ConfigurationName } from '#app/core/config/configuration-names';
import { type CartState, seedCart } from './areas/cart.ts';
import { type CatalogState, seedCatalog } from './areas/catalog.ts';
import { type ChildContactsState, seedChildContacts } from './areas/child-contacts.ts';
import { type CmsState, seedCms } from './areas/cms.ts';
import { type DevicesState, seedDevices } from './areas/devices.ts';
import { type DistributorState, seedDistributor } from './areas/distributor.ts';
import { type DistributorCatalogState, seedDistributorCatalog } from './areas/distributor-catalog.ts';
import { type DistributorOrdersState, seedDistributorOrders } from './areas/distributor-orders.ts';
import { type FulfillmentCentersState, seedFulfillmentCenters } from './areas/fulfillment-centers.ts';
import { type LoyaltyState, seedLoyalty } from './areas/loyalty.ts';
import { type MarketingState, seedMarketing } from './areas/marketing.ts';
import { type NotificationsState, seedNotifications } from './areas/notifications.ts';
import { type OrdersState, seedOrders } from './areas/orders.ts';
import { type OrderTemplatesState, seedOrderTemplates } from './areas/order-templates.ts';
import { type PaymentsState, seedPayments } from './areas/payments.ts';
import { type PricesState, seedPrices } from './areas/prices.ts';
import { type RegistrationState, seedRegistration } from './areas/registration.ts';
import { type SecurityState, seedSecurity } from './areas/security.ts';
import { seedSettings, type SettingsState } from './areas/settings.ts';
import { seedVouchers, type VouchersState } from './areas/vouchers.ts';
import type { Country } from './countries/country.ts';
import { placeOf } from './countries/place.ts';

export type { Account } from './areas/security.ts';

/** Everything the stand-in remembers. Each area seeds its own part. */
export interface State
  extends
    CartState,
    CatalogState,
    ChildContactsState,
    CmsState,
    DevicesState,
    DistributorState,
    DistributorCatalogState,
    DistributorOrdersState,
    FulfillmentCentersState,
    LoyaltyState,
    MarketingState,
    NotificationsState,
    OrdersState,
    OrderTemplatesState,
    PaymentsState,
    PricesState,
    RegistrationState,
    SecurityState,
    SettingsState,
    VouchersState {
  /**
   * Comes from the place, not from the options, so it is set even when no country was asked for.
   */
  country: Country;
}

/** A copy, so that no change reaches what the areas share between two seeds. */
export const seed = (options: SeedOptions): State => {
  const place = placeOf(options.country);
  // These three are seeded ahead because others build on them: the orders need the catalog, the
  // depots and the security part, while contents, marketing and the distributor's catalog need the
  // catalog alone.
  const catalog = seedCatalog(place);
  const depots = seedFulfillmentCenters(place);
  const security = seedSecurity(place);
  // Cloning the whole in one go keeps references between areas intact: an object that two parts
  // share is still one object in the copy. It also means that seeds may hold only data that can be
  // cloned, as a function among them would throw. The parts share one level of names, and where
  // two use the same key, the later spread wins.
  return structuredClone({
    country: place.country,
    ...catalog,
    ...depots,
    ...security,
    ...seedCart(place),
    ...seedChildContacts(),
    ...seedCms(place, catalog),
    ...seedDevices(),
    ...seedDistributor(),
    ...seedDistributorCatalog(catalog),
    ...seedDistributorOrders(),
    ...seedLoyalty(place),
    ...seedMarketing(place, catalog),
    ...seedNotifications(place),
    ...seedOrders(place, { ...catalog, ...depots, ...security }),
    ...seedOrderTemplates(place),
    ...seedPayments(options, place),
    ...seedPrices(),
    ...seedRegistration(),
    ...seedSettings(options, place),
    ...seedVouchers(place),
  });
};

/**
 * The country only chooses the place; the payment and settings seeds receive the options as a
 * whole.
 */
export interface SeedOptions {
  /** The country to play; none, and the server of the usual build has contents in English. */
  country?: ConfigurationName;
  /** Code of the language that the server offers first, and so of a new visitor's screen. */
  firstLanguage?: string;
  /** Origin of the payment provider's pages. */
  paymentPages?: string;
}
