import { type Order, OrderStatus } from '#app/api/orders/types';

export interface Reasons {
  /** Translation keys: who gives them, and for what. */
  from?: string;
  title: string;
  texts: string[];
}

const text = 'shared.modals.order.reason.';

/** The usual reasons have texts in the user's language; the others stand as the distributor wrote them. */
export const rejectionKeyOf = (reason: string): string =>
  `distributor.distributor-order-modal.rejection-reason.${reason.toLowerCase().replaceAll(' ', '-')}`;

/** Codes follow the texts where the server keeps codes. */
const withoutCode = (reason: string): string => reason.split(',')[0] ?? '';

/** Why an order was cancelled, changed or delivered only in part. */
export function reasonsOf(order: Order): Reasons[] {
  const { cancelReason, distributorRejectionReason, kavOrderRejectionReason = [], reasons = [] } = order;
  const isCancelled = order.status === OrderStatus.Cancelled;
  const isCustomers = order.extendedStatus === 'delivered.distributor.partialdelivered';
  const groups: Reasons[] = [
    {
      title: 'order-details.dialog.cancel-reason',
      texts: [(isCancelled && distributorRejectionReason) || '', withoutCode(cancelReason ?? '')],
    },
    { title: 'order-details.dialog.reject-reason', texts: kavOrderRejectionReason.map(withoutCode) },
    {
      from: `${text}confirmed-from-supplier`,
      title: `${text}distributor-for-edit`,
      texts: order.distributorAdjustmentReason?.split('|') ?? [],
    },
    {
      from: text + (isCustomers ? 'confirmed-from-customer' : 'confirmed-from-supplier'),
      title: `${text}partially-delivered`,
      texts: reasons,
    },
  ];
  return groups
    .map((group) => ({ ...group, texts: group.texts.filter(Boolean) }))
    .filter(({ texts }) => texts.length);
}
