import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.tutorials]: ModalType;
    [ModalId.duplicatetabCheckoutWarning]: ModalType;
  }
}

export const layoutModals: ModalDefinitions = {
  [ModalId.tutorials]: modal(() =>
    import('./tutorials-modal/tutorials-modal').then((m) => m.TutorialsModalComponent),
  ),
  [ModalId.duplicatetabCheckoutWarning]: modal(() =>
    import('./duplicate-tabs/duplicate-tab-warning').then((m) => m.DuplicateTabWarning),
  ),
};
