/*
 * Registers the two legal dialogs, both fullscreen. Their components are imported only when the
 * loader function runs, which keeps them out of the initial bundle.
 */
import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import type { InformationType } from './information/information-modal';

declare module '#app/ui/modals/modal-types' {
  // Merges into the shared interface, so that the information dialog is typed with a document type
  // as its input.
  interface ModalTypes {
    [ModalId.faq]: ModalType;
    [ModalId.informationModal]: ModalType<{ type: InformationType }>;
  }
}

export const legalModals: ModalDefinitions = {
  [ModalId.faq]: modal(() => import('./faq/faq-modal').then((m) => m.FaqModal), {
    frame: { isFullscreen: true },
  }),
  [ModalId.informationModal]: modal(
    () => import('./information/information-modal').then((m) => m.InformationModal),
    { frame: { isFullscreen: true }, inputs: ({ type }) => ({ type }) },
  ),
};
