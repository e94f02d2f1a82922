import type { DistributorOrderSearchCriteria } from '#app/api/distributor/types';

/** Searches of the people who visit outlets: van sales men and sales representatives. */
export interface FieldOrderSearchCriteria extends Omit<
  DistributorOrderSearchCriteria,
  'fulfillmentCenterIds' | 'isExternalOrders'
> {
  /** Empty for all outlets. */
  outletIds: string[];
}
