import type { Order } from '#app/api/orders/types';
import type { SavedCard } from '#app/api/payment-provider/types';
import type { PaymentMethod } from '#app/api/settings/types';
import { modal, ModalDefinitions, question } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    /** The distributor checks the customer's credit before he takes the order or the payment. */
    [ModalId.paymentConfirmation]: QuestionType;
    /**
     * A new payment ends the ones that were begun before, where they can be ended. Data: whether one of them may take
     * the money all the same.
     */
    [ModalId.orderHasUnfinishedPayments]: QuestionType<{ mayBeCharged: boolean }>;
    /** In major units, as the customer reads and types it. */
    [ModalId.addAmount]: ModalType<{ order: Order }, { amount: number }>;
    /** The amount is a part of the total that the customer has chosen before. */
    [ModalId.payMethodModal]: ModalType<{ order: Order; amount?: number }, { method: PaymentMethod }>;
    [ModalId.paymentFailed]: ModalType<{ isBackInCart: boolean }>;
    [ModalId.digitalPaymentMethod]: ModalType;
    [ModalId.savedCards]: ModalType<null, SavedCard | 'new card'>;
  }
}

export const paymentsModals: ModalDefinitions = {
  [ModalId.paymentConfirmation]: question({
    title: 'shared.modals.order.payment-confirmation-title',
    content: 'shared.modals.order.payment-confirmation-text',
    cancel: 'shared.modals.order.buttons.no',
    confirm: 'shared.modals.order.buttons.yes',
    element: 'kav-payment-confirmation-modal',
  }),
  [ModalId.orderHasUnfinishedPayments]: question(({ mayBeCharged }: { mayBeCharged: boolean }) => ({
    title: 'shared.modals.order-has-unfinished-payments.title',
    content: mayBeCharged ? 'payments.may-be-charged' : 'shared.modals.order-has-unfinished-payments.body',
    cancel: 'shared.modals.order-has-unfinished-payments.buttons.cancel',
    confirm: 'shared.modals.order-has-unfinished-payments.buttons.pay-now',
    pageName: 'Orders',
    element: 'kav-order-has-unfinished-payments-modal',
  })),
  [ModalId.addAmount]: modal(() => import('./pay-later/add-amount').then((m) => m.AddAmount), {
    inputs: (data: { order: Order }) => data,
  }),
  [ModalId.payMethodModal]: modal(() => import('./pay-later/pay-method').then((m) => m.PayMethod), {
    inputs: ({ order, amount }: { order: Order; amount?: number }) => ({ order, amount }),
  }),
  [ModalId.paymentFailed]: modal(() => import('./payment-failed-modal').then((m) => m.PaymentFailedModal), {
    inputs: (data: { isBackInCart: boolean }) => data,
  }),
  // A click beside it would lose a card half typed in.
  [ModalId.digitalPaymentMethod]: modal(() => import('./cards/card-entry').then((m) => m.CardEntry), {
    frame: { noBackgroundClose: true },
  }),
  [ModalId.savedCards]: modal(() => import('./cards/saved-cards-modal').then((m) => m.SavedCardsModal)),
};
