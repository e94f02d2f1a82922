import type { ProductRecord } from '#app/api/catalog/types';
import { modal, ModalDefinitions, question } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

/** A notice of any screen. Without a title and text of its own it speaks of products that are back in stock. */
interface Notice {
  isNotification: true;
  title?: string;
  content?: string;
  pageReload?: boolean;
  closeIconHidden?: boolean;
}

/** A translation key, and the name of the product that may go. */
interface LineQuestion {
  content: string;
  name?: string;
}

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.clearCartConfirmationSingle]: QuestionType<LineQuestion>;
    /** A product asks how much of it somebody waits for. */
    [ModalId.notifyMe]: ModalType<Notice | ProductRecord>;
    [ModalId.imageZoom]: ModalType<ProductRecord>;
  }
}

const isNotice = (data: Notice | ProductRecord): data is Notice => 'isNotification' in data;

export const productsModals: ModalDefinitions = {
  [ModalId.clearCartConfirmationSingle]: question(({ content, name }: LineQuestion) => ({
    title: 'shared.cart-sidebar.clear-cart-confirmation-modal-single.title',
    content,
    cancel: 'shared.cart-sidebar.clear-cart-confirmation-modal-single.keep',
    confirm: 'shared.cart-sidebar.clear-cart-confirmation-modal-single.remove',
    values: { name },
    pageName: 'Cart Confirmation Modal',
    element: 'kav-clear-cart-confirmation-modal',
  })),
  [ModalId.imageZoom]: modal(
    () => import('./product-image/fullscreen-pictures').then((m) => m.FullscreenPictures),
    { frame: { isFullscreen: true }, inputs: (product: ProductRecord) => ({ product }) },
  ),
  [ModalId.notifyMe]: modal(() => import('./notify-me/notify-me-modal').then((m) => m.NotifyMeModal), {
    frame: (data: Notice | ProductRecord) => ({ closeIconHidden: isNotice(data) && data.closeIconHidden }),
    inputs: (data) =>
      isNotice(data)
        ? {
            title: data.title,
            content: data.content,
            pageReload: Boolean(data.pageReload),
            product: undefined,
          }
        : { title: undefined, content: undefined, pageReload: false, product: data },
  }),
};
