/*
 * Ties two modal ids to the data they are opened with and to the components that show them, each
 * loaded through import() when it is needed.
 */
import type { ChildContact } from '#app/api/child-contacts/types';
import type { CustomerInvoice } from '#app/api/orders/requests';
import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    /** Data: whose account to remove; without it, the dialog creates one. */
    [ModalId.manageChildAccount]: ModalType<{ childContact: ChildContact } | null>;
    [ModalId.downloadInvoiceModal]: ModalType<{ invoice: CustomerInvoice }>;
  }
}

/**
 * The inputs functions turn a modal's data into component inputs. Null data gives childContact as
 * undefined, which stands for creating an account; an invoice arrives under the name order.
 */
export const accountModals: ModalDefinitions = {
  [ModalId.manageChildAccount]: modal(
    () => import('./child-accounts/manage-child-account-modal').then((m) => m.ManageChildAccountModal),
    { inputs: (data) => ({ childContact: data?.childContact }) },
  ),
  [ModalId.downloadInvoiceModal]: modal(
    () => import('./account-view/download-invoice').then((m) => m.DownloadInvoice),
    { inputs: ({ invoice }) => ({ order: invoice }) },
  ),
};
