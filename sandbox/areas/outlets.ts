/*
 * Switches the outlet that a signed-in user orders for, and lets visitors look up an outlet that
 * is not registered yet by its owner's number.
 */
import { outletOperations } from '#app/api/outlets/operations';
import type { Outlet } from '#app/api/security/types';
import { type ApiRoute, on, onPublic, Refusal } from '../routes.ts';

/** Outlets that the brewer knows, and nobody orders for yet. By the number that their owners have. */
export const unregisteredOutlets: Record<string, Pick<Outlet, 'name' | 'addresses'>> = {
  '10001': { name: 'Bar Anna', addresses: [{ line1: 'Main 1', postalCode: '60200' }] },
  '10002': { name: 'Bar Bert', addresses: [] },
};

export const outletRoutes: ApiRoute[] = [
  on(outletOperations.setOutlet, ({ account: { user }, path, setCookie }) => {
    // Only outlets from the user's own contact can be chosen.
    const outlet = user.contact?.outlets?.find(({ id }) => id === path['outletId']);
    if (!outlet) throw new Refusal(400, 'Missing store mapping');
    user.outlet = outlet;
    // The outlet is kept both on the user and in the contact, and the two must change together.
    user.contact = { ...user.contact, outlet };
    setCookie('KAV-Current-Outlet', outlet.id);
    return {};
  }),
  onPublic(outletOperations.getOutletByOuterId, ({ path, state }) => {
    const outlet = unregisteredOutlets[path['outerId'] ?? ''];
    if (!outlet) throw new Refusal(404);
    const { city } = state.country;
    // Addresses are copied before the country's city fills city and region, so the table stays
    // unchanged. '10002' keeps its empty list.
    const addresses = outlet.addresses?.map((address) => ({ ...address, city, regionName: city }));
    return { ...outlet, addresses };
  }),
];
