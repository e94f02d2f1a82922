import { distributorOperations } from '#app/api/distributor/operations';
import { type ApiRoute, on, Refusal } from '../routes.ts';

export interface DistributorState {
  /** User name of a sub-distributor → the side on which it works now. */
  subDistributorSides: Record<string, 'customer' | 'distributor'>;
}

export const seedDistributor = (): DistributorState => ({ subDistributorSides: {} });

export const noOrders = () => ({ totalCount: 0, orders: [], statuses: [] });

export const distributorRoutes: ApiRoute[] = [
  on(distributorOperations.changeSubDistributorUserType, ({ state, account, path }) => {
    const side = path['userType']?.toLowerCase();
    if (side !== 'customer' && side !== 'distributor') throw new Refusal(400);
    state.subDistributorSides[account.user.userName] = side;
    return {};
  }),
  on(distributorOperations.getDistributorCarouselBanners, () => []),
  on(distributorOperations.getProductAvailabilities, () => []),
  on(distributorOperations.searchNewOrders, noOrders),
  on(distributorOperations.searchConfirmedOrders, noOrders),
  on(distributorOperations.searchDispatchedOrders, noOrders),
  on(distributorOperations.searchCompletedOrders, noOrders),
  on(distributorOperations.getOrderRejectionReasons, () => []),
  on(distributorOperations.getOrderPartialDeliveryReasons, () => []),
];
