import type { OrderStage } from './portal-exports';

interface OrderPage {
  path: string;
  stage: OrderStage;
}

/** The lists of a distributor's portal, by the names that its home page knows them by too. */
export const orderPages = {
  NewOrders: { path: 'new-orders', stage: 'new' },
  PendingOrders: { path: 'pending-orders', stage: 'new' },
  ConfirmedOrders: { path: 'confirmed-orders', stage: 'confirmed' },
  DispatchedOrders: { path: 'dispatched-orders', stage: 'dispatched' },
  CompletedOrders: { path: 'completed-orders', stage: 'completed' },
} as const satisfies Record<string, OrderPage>;

export type DistributorPageType = keyof typeof orderPages;
