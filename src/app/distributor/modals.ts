/*
 * Ties the modal ids of the portal to their components, in types and at run time. The module
 * declaration says what data a caller passes with an id, and the map below says which component is
 * loaded for it and how that data becomes its inputs. Components are imported inside functions, so
 * their code is fetched when a modal needs it and not together with this map. An id has to be kept
 * in step in both places.
 */
import type { ProductAvailability } from '#app/api/distributor/types';
import type { Order } from '#app/api/orders/types';
import type { PricelistRow } from '#app/api/prices/types';
import { modal, ModalDefinitions, question } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import type { PortalOrder } from './order-dialog/portal-order';

interface OrderData {
  order: Order;
}

/**
 * Merges into the shared interface, so the types of these ids are known wherever modals are
 * opened. A second type argument describes what the modal hands back: the edit confirmation closes
 * with a `distributorAdjustmentReason`.
 */
declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.distributorOrder]: ModalType<PortalOrder>;
    [ModalId.distributorCatalogChangesSaved]: QuestionType;
    [ModalId.distributorOrderConfirmed]: ModalType;
    /**
     * The days are carried along for the notice; the two notices declared without data show none.
     */
    [ModalId.distributorOrdersConfirmedModal]: ModalType<{ days: readonly string[] }>;
    [ModalId.distributorOrdersDispatchedModal]: ModalType;
    [ModalId.distributorPricesTableModal]: ModalType<readonly PricelistRow[]>;
    [ModalId.productPrice]: ModalType<ProductAvailability>;
    // Parts of the first.
    [ModalId.distributorOrderConfirmEdit]: ModalType<OrderData, { distributorAdjustmentReason: string }>;
    [ModalId.distributorOrderConfirmReceivedCondition]: ModalType<OrderData>;
    [ModalId.distributorOrderReject]: ModalType<OrderData>;
    [ModalId.distributorOrderRejectList]: ModalType<OrderData>;
  }
}

/**
 * Names the single input that the dialogs about one order take, and leaves out whatever else the
 * data may hold.
 */
const onlyOrder = ({ order }: OrderData) => ({ order });

/**
 * One component serves three notices, which differ in their texts and in the page that they point
 * to. With `dispatched-orders` the address becomes `/distributor/dispatched-orders`.
 */
const movedNotice = (texts: string, page: string) =>
  modal(() => import('./order-dialog/orders-moved-notice').then((m) => m.OrdersMovedNotice), {
    // The data is null for a notice opened without any, and the days then become an empty list.
    // The id is passed on because the shared component cannot tell otherwise which modal it stands
    // in.
    inputs: (data: { days: readonly string[] } | null, id) => ({
      id,
      texts,
      address: `/distributor/${page}`,
      days: data?.days ?? [],
    }),
  });

export const distributorModals: ModalDefinitions = {
  [ModalId.distributorOrder]: modal(
    () => import('./order-dialog/distributor-order-modal').then((m) => m.DistributorOrderModal),
    {
      // The content asks first when there are changes that nobody has saved.
      frame: { modifier: 'wide tall', closable: false },
      // The data is itself the object to show, so it is wrapped under the name of the input. The
      // same goes for the price table and the price dialog below.
      inputs: (opened: PortalOrder) => ({ opened }),
    },
  ),
  [ModalId.distributorOrderConfirmEdit]: modal(
    () => import('./order-dialog/confirm-edit-modal').then((m) => m.ConfirmEditModal),
    { inputs: onlyOrder },
  ),
  [ModalId.distributorOrderConfirmReceivedCondition]: modal(
    () => import('./order-dialog/received-modal').then((m) => m.ReceivedModal),
    { frame: { isRisky: true, modifier: 'wide' }, inputs: onlyOrder },
  ),
  [ModalId.distributorOrderReject]: modal(
    () => import('./order-dialog/reject-modal').then((m) => m.RejectModal),
    { inputs: onlyOrder },
  ),
  [ModalId.distributorOrderRejectList]: modal(
    () => import('./order-dialog/cancel-modal').then((m) => m.CancelModal),
    { inputs: onlyOrder },
  ),
  [ModalId.distributorOrderConfirmed]: movedNotice(
    'distributor.distributor-order-confirmed-modal.',
    'confirmed-orders',
  ),
  [ModalId.distributorOrdersConfirmedModal]: movedNotice(
    'distributor.distributor-orders-confirmed-modal.',
    'confirmed-orders',
  ),
  [ModalId.distributorOrdersDispatchedModal]: movedNotice(
    'distributor.distributor-orders-dispatched-modal.',
    'dispatched-orders',
  ),
  [ModalId.distributorCatalogChangesSaved]: question({
    title: 'shared.modals.distributor-catalog-changes-saved.title',
    content: 'shared.modals.distributor-catalog-changes-saved.content',
    cancel: null,
    confirm: 'shared.modals.distributor-catalog-changes-saved.ok',
    element: 'kav-distributor-catalog-changes-saved-modal',
  }),
  [ModalId.distributorPricesTableModal]: modal(
    () => import('./prices/price-table').then((m) => m.PriceTable),
    {
      frame: { isFullscreen: true },
      inputs: (pricelistRows: readonly PricelistRow[]) => ({ pricelistRows }),
    },
  ),
  [ModalId.productPrice]: modal(() => import('./prices/price-modal').then((m) => m.PriceModal), {
    // The content asks first when there are prices that nobody has saved.
    frame: { closable: false, isFullscreen: true },
    inputs: (product: ProductAvailability) => ({ product }),
  }),
};
