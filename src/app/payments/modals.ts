import type { Order } from '#app/api/orders/types';
import type { SavedCard } from '#app/api/payment-provider/types';
import type { PaymentMethod } from '#app/api/settings/types';
import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.paymentConfirmation]: ModalType<null, { isConfirmed: boolean }>;
    [ModalId.orderHasUnfinishedPayments]: ModalType<{ mayBeCharged: boolean }, { isConfirmed: boolean }>;
    /** In major units, as the customer reads and types it. */
    [ModalId.addAmount]: ModalType<{ order: Order }, { amount: number }>;
    /** The amount is a part of the total that the customer has chosen before. */
    [ModalId.payMethodModal]: ModalType<{ order: Order; amount?: number }, { method: PaymentMethod }>;
    [ModalId.paymentFailed]: ModalType<{ isBackInBasket: boolean }>;
    [ModalId.digitalPaymentMethod]: ModalType;
    [ModalId.savedCards]: ModalType<null, SavedCard | 'new card'>;
  }
}

export const paymentsModals: ModalDefinitions = {
  [ModalId.paymentConfirmation]: modal(() =>
    import('./pay-later/payment-confirmation').then((m) => m.PaymentConfirmation),
  ),
  [ModalId.orderHasUnfinishedPayments]: modal(
    () => import('./pay-later/unfinished-payments').then((m) => m.UnfinishedPayments),
    { inputs: ({ mayBeCharged }: { mayBeCharged: boolean }) => ({ mayBeCharged }) },
  ),
  [ModalId.addAmount]: modal(() => import('./pay-later/add-amount').then((m) => m.AddAmount), {
    inputs: (data: { order: Order }) => data,
  }),
  [ModalId.payMethodModal]: modal(() => import('./pay-later/pay-method').then((m) => m.PayMethod), {
    inputs: ({ order, amount }: { order: Order; amount?: number }) => ({ order, amount }),
  }),
  [ModalId.paymentFailed]: modal(() => import('./payment-failed').then((m) => m.PaymentFailed), {
    inputs: (data: { isBackInBasket: boolean }) => data,
  }),
  // A click beside it would lose a card half typed in.
  [ModalId.digitalPaymentMethod]: modal(() => import('./cards/card-entry').then((m) => m.CardEntry), {
    frame: { noBackgroundClose: true },
  }),
  [ModalId.savedCards]: modal(() => import('./cards/saved-cards-dialog').then((m) => m.SavedCardsDialog)),
};
