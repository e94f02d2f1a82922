import { ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

const passwordExpired = () =>
  import('./password-expired/password-expired').then((m) => m.PasswordResetModalComponent);

export const authModals: ModalDefinitions = {
  [ModalId.passwordResetModal]: { load: passwordExpired },
  [ModalId.passwordExpired]: {
    load: passwordExpired,
    inputs: () => ({ modalId: ModalId.passwordExpired }),
  },
  [ModalId.otpTechnicalIssue]: {
    load: () => import('./otp-technical-issue/otp-technical-issue').then((m) => m.OtpTechnicalIssueModal),
    frame: { closable: false },
  },
  [ModalId.remindMeLaterModal]: {
    load: () => import('./remind-me-later/remind-me-later').then((m) => m.RemindMeLaterModalComponent),
  },
};
