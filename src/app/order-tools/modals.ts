import { ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

/** Without data it keeps the cart as a template. The last three work on the selected template. */
export type OrderTemplateQuestion =
  { modalType: 'create'; orderId?: string } | { modalType: 'edit' | 'delete' | 'addToCart' } | null;

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.orderTemplates]: ModalType<OrderTemplateQuestion>;
  }
}

export const orderToolsModals: ModalDefinitions = {};
