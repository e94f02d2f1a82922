/*
 * Decides whether a user may call an API operation. The checks run in a fixed order: open items,
 * then the distributor's portal, then the permissions of restricted customers, and the first group
 * that holds the operation settles the answer. The lists hold the operation objects themselves and
 * are searched by identity, so a caller must pass the imported object, not a copy. An operation in
 * none of the lists is allowed.
 */
import { billingDocumentOperations } from '#app/api/billing-documents/operations';
import { cartOperations } from '#app/api/carts/operations';
import { distributorOperations } from '#app/api/distributor/operations';
import { openItemOperations } from '#app/api/open-items/operations';
import type { Operation } from '#app/api/operation';
import { deliveryOperations, orderOperations } from '#app/api/orders/operations';
import { type CurrentUser, UserType } from '#app/api/security/types';
import { FeatureName } from '#app/core/config/feature-name';
import { isFeatureOn } from '../context.ts';
import type { State } from '../state.ts';

/** What restricted customers need a permission for: orders and payments, and the papers that name prices. */
const restricted: Record<string, readonly unknown[]> = {
  'kav-customers:order:create': [
    cartOperations.createOrder,
    cartOperations.createOrders,
    cartOperations.createBonusPointsOrder,
    cartOperations.processOrderOffline,
    orderOperations.editOrder,
    orderOperations.processOrderPayment,
    orderOperations.processOrdersPayment,
  ],
  'kav-customers:pricing:read': [
    billingDocumentOperations.searchBillingDocuments,
    deliveryOperations.exportDelivery,
    orderOperations.exportFile,
    orderOperations.exportOrder,
  ],
};
const openItems: readonly unknown[] = Object.values(openItemOperations);
const ofThePortal: readonly unknown[] = Object.values(distributorOperations);

export function isAllowed(state: State, operation: Operation, user: CurrentUser): boolean {
  const { kavPermissions = [], userType } = user;
  if (openItems.includes(operation)) return kavPermissions.includes('kav-open-item:access');
  if (ofThePortal.includes(operation)) return userType !== UserType.Customer;
  // With the feature on, each entry must either be held by the user or not list the operation:
  // createOrder without 'kav-customers:order:create' fails at the first entry.
  return (
    !isFeatureOn(state, FeatureName.CustomerPermissions) ||
    Object.entries(restricted).every(
      ([name, operations]) => kavPermissions.includes(name) || !operations.includes(operation),
    )
  );
}
