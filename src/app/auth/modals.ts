import { ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

export const authModals: ModalDefinitions = {
  [ModalId.passwordResetModal]: {
    load: () => import('./password-expired/password-expired').then((m) => m.PasswordResetModalComponent),
    frame: { title: 'shared.modals.password-expired.title' },
  },
};
