/*
 * Describes the requests that list fulfillment centers, page through unavailable distributors and
 * switch the current center. Unavailable distributors can be asked for at one path in two ways:
 * the POST carries the paging in its body, the GET names the same two fields as query parameters.
 */
import { get, post } from '#app/api/operation';
import type { FulfillmentCenter, UnavailableDistributors, UnavailableDistributorsQuery } from './types';

const centers = '/storefrontapi/kav/fulfillment-centers';

export const fulfillmentCenterOperations = {
  getAllAvailableFulfillmentCenters: get<FulfillmentCenter[], boolean | undefined>(centers, {
    query: ['rewardCentersOnly'],
  }),
  getAvailableFulfillmentCentersForAllOutlets: get<FulfillmentCenter[], boolean | undefined>(
    `${centers}/all-outlets`,
    { query: ['rewardCentersOnly'] },
  ),
  searchUnavailableDistributors: post<UnavailableDistributors, UnavailableDistributorsQuery>(
    `${centers}/search-unavailable`,
    { body: true },
  ),
  getUnavailableDistributors: get<UnavailableDistributors, UnavailableDistributorsQuery>(
    `${centers}/search-unavailable`,
    { query: ['PageSize', 'PageNumber'] },
  ),
  changeFulfillmentCenter: post<unknown, string>(`${centers}/current/{fulfillmentCenterId}`),
};
