import { ModalDefinitions } from './modals/modal-definition';
import { ModalId } from './modals/modal-id';

export const uiModals: ModalDefinitions = {
  [ModalId.transitionConfirmation]: {
    load: () =>
      import('./modals/transition-confirmation/transition-confirmation').then(
        (m) => m.TransitionConfirmationModalComponent,
      ),
  },
};
