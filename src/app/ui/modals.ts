import { modal, ModalDefinitions } from './modals/modal-definition';
import { ModalId } from './modals/modal-id';
import type { CommonQuestionTexts } from './modals/modal-types';

export const uiModals: ModalDefinitions = {
  [ModalId.confirmationModal]: modal(() =>
    import('./modals/confirmation/confirmation').then((m) => m.ConfirmationModalComponent),
  ),
  [ModalId.confirmationModelCommon]: modal(
    () => import('./modals/question/common-question').then((m) => m.CommonQuestion),
    {
      frame: ({ isRisky }: CommonQuestionTexts) => ({ isRisky }),
      inputs: ({
        title,
        content,
        cancel = 'shared.modals.buttons.cancel',
        confirm = 'shared.modals.buttons.confirm',
        values,
      }) => ({ title, content, cancel, confirm, values }),
    },
  ),
  [ModalId.transitionConfirmation]: modal(() =>
    import('./modals/transition-confirmation/transition-confirmation').then(
      (m) => m.TransitionConfirmationModalComponent,
    ),
  ),
  [ModalId.updatePriceModal]: modal(() => import('./modals/notice/notice').then((m) => m.Notice), {
    inputs: () => ({ id: ModalId.updatePriceModal, texts: 'shared.modals.update-pice.' }),
  }),
};
