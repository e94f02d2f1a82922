import { outletOperations } from '#app/api/outlets/operations';
import { type ApiRoute, on, Refusal } from '../routes.ts';

export const outletRoutes: ApiRoute[] = [
  on(outletOperations.setOutlet, ({ account: { user }, path, setCookie }) => {
    const outlet = user.contact?.outlets?.find(({ id }) => id === path['outletId']);
    if (!outlet) throw new Refusal(400, 'Missing store mapping');
    user.outlet = outlet;
    user.contact = { ...user.contact, outlet };
    setCookie('KAV-Current-Outlet', outlet.id);
    return {};
  }),
];
