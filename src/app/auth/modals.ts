import { ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

export const authModals: ModalDefinitions = {
  [ModalId.passwordResetModal]: {
    load: () => import('./password-expired/password-expired').then((m) => m.PasswordResetModalComponent),
    frame: { title: 'shared.modals.password-expired.title' },
  },
  [ModalId.remindMeLaterModal]: {
    load: () => import('./remind-me-later/remind-me-later').then((m) => m.RemindMeLaterModalComponent),
  },
};
