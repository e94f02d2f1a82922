/*
 * Seeds the depots and serves two lists: the depots that a user can choose from, and a paged list
 * of wholesalers that are unavailable. Depots are stored once, and separate lists of ids decide
 * which of them a request gets. Delivery days are not part of the seed but are added to copies at
 * each request, so they stay current while the state lives on.
 */
import { fulfillmentCenterOperations } from '#app/api/fulfillment-centers/operations';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import type { Place } from '../countries/place.ts';
import { deliveryDays, expectedDay, isoDay } from '../orders/delivery-days.ts';
import { type ApiRoute, on } from '../routes.ts';

export interface FulfillmentCentersState {
  fulfillmentCenters: FulfillmentCenter[];
  /** Ids of the depots that serve the user's outlets. With a single one nobody has to choose. */
  offeredCenterIds: string[];
  /**
   * Depots for reward orders; the loyalty catalog falls back on the first of them when its query
   * names none.
   */
  rewardsCenterIds: string[];
  /**
   * Names alone, already in the language of the seed.
   */
  unavailableDistributors: string[];
}

const weekdays = ['Mon', 'Tue', 'Wed', 'Thu', 'Fri'];

/**
 * The depots differ on purpose in rating, hours and online payment, and two of them share a store.
 * An id in the lists below must belong to a depot here, as the route silently drops one that does
 * not.
 */
export const seedFulfillmentCenters = ({ say }: Place): FulfillmentCentersState => ({
  fulfillmentCenters: [
    {
      id: 'ffc-1',
      name: say('North Depot'),
      storeId: 'store-1',
      storeName: say('North Store'),
      averageRating: 4.4,
      operatingHours: weekdays.map((name) => ({ name, startTime: '08:00', endTime: '16:00' })),
      isOnlinePaymentAvailable: true,
    },
    {
      id: 'ffc-2',
      name: say('South Depot'),
      storeId: 'store-2',
      storeName: say('South Store'),
      averageRating: 1.9,
      operatingHours: [],
      isOnlinePaymentAvailable: false,
    },
    {
      id: 'ffc-3',
      name: say('East Depot'),
      storeId: 'store-1',
      storeName: say('North Store'),
      averageRating: 0,
      operatingHours: [],
      isOnlinePaymentAvailable: false,
    },
    {
      id: 'ffc-rewards',
      name: say('Rewards Depot'),
      storeId: 'store-rewards',
      storeName: say('Rewards Depot'),
    },
  ],
  offeredCenterIds: ['ffc-1'],
  rewardsCenterIds: ['ffc-rewards'],
  unavailableDistributors: Array.from({ length: 40 }, (_, index) => say('Wholesaler {}', index + 1)),
});

/** As of now, for whoever leaves the network later. */
const withDays = (depot: FulfillmentCenter): FulfillmentCenter => ({
  ...depot,
  estimatedDeliveryDate: isoDay(expectedDay()),
  availableDeliveryDates: deliveryDays(),
});

export const fulfillmentCenterRoutes: ApiRoute[] = [
  on(fulfillmentCenterOperations.getAllAvailableFulfillmentCenters, ({ state, query }) => {
    // Only the exact text 'true' asks for the reward depots.
    const ids = query.get('rewardCentersOnly') === 'true' ? state.rewardsCenterIds : state.offeredCenterIds;
    return state.fulfillmentCenters.filter(({ id }) => ids.includes(id)).map(withDays);
  }),
  on(fulfillmentCenterOperations.getUnavailableDistributors, ({ state, query }) => {
    const size = Number(query.get('PageSize') ?? 18);
    // Pages count from 1: with the usual size of 18, page 3 starts at index 36 and holds the last
    // 4 of the 40 names.
    const start = (Number(query.get('PageNumber') ?? 1) - 1) * size;
    const names = state.unavailableDistributors;
    // The count is that of the whole list, so that a caller can tell how many pages there are.
    return { items: names.slice(start, start + size).map((name) => ({ name })), totalCount: names.length };
  }),
];
