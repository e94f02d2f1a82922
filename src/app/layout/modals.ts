import { ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

export const layoutModals: ModalDefinitions = {
  [ModalId.tutorials]: {
    load: () => import('./tutorials-modal/tutorials-modal').then((m) => m.TutorialsModalComponent),
  },
  [ModalId.duplicatetabCheckoutWarning]: {
    load: () => import('./duplicate-tabs/duplicate-tab-warning').then((m) => m.DuplicateTabWarning),
  },
};
