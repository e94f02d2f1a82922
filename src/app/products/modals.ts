import type { ProductRecord } from '#app/api/catalog/types';
import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import type { RemovableLine } from './remove-line/line-removal';

/** A notice of any screen. Without a title and text of its own it speaks of products that are back in stock. */
interface Notice {
  isNotification: true;
  title?: string;
  content?: string;
  pageReload?: boolean;
  closeIconHidden?: boolean;
}

/** The keys of its texts, and the line that may go. */
interface LineQuestion {
  innerHtmlTitle: string;
  innerHtmlContent: string;
  line: RemovableLine;
}

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.clearCartConfirmationSingle]: ModalType<LineQuestion>;
    /** A product asks how much of it somebody waits for. */
    [ModalId.notifyMe]: ModalType<Notice | ProductRecord>;
    [ModalId.imageZoom]: ModalType<ProductRecord>;
  }
}

const isNotice = (data: Notice | ProductRecord): data is Notice => 'isNotification' in data;

export const productsModals: ModalDefinitions = {
  [ModalId.clearCartConfirmationSingle]: modal(
    () => import('./remove-line/remove-line-modal').then((m) => m.RemoveLineModal),
    { inputs: (question: LineQuestion) => question },
  ),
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
