/*
 * Registers the modals of the sign-in area under their ids. Each component is imported through a
 * function, so its code can stay out of the bundle that holds these definitions.
 */
import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.passwordResetModal]: ModalType;
    [ModalId.passwordExpired]: ModalType;
    [ModalId.otpTechnicalIssue]: ModalType;
    [ModalId.remindMeLaterModal]: ModalType;
  }
}

/**
 * Two ids share this component. The id is handed in as an input, because the dialog closes itself
 * by it and signs the user out under only one of the two.
 */
const passwordExpired = modal(
  () => import('./password-expired/password-expired').then((m) => m.PasswordExpiredModal),
  { inputs: (_: null, modalId) => ({ modalId }) },
);

export const authModals: ModalDefinitions = {
  [ModalId.passwordResetModal]: passwordExpired,
  [ModalId.passwordExpired]: passwordExpired,
  [ModalId.otpTechnicalIssue]: modal(
    () => import('./otp-technical-issue/otp-technical-issue').then((m) => m.OtpTechnicalIssueModal),
    { frame: { closable: false } },
  ),
  [ModalId.remindMeLaterModal]: modal(() =>
    import('./remind-me-later/remind-me-later').then((m) => m.RemindMeLaterModalComponent),
  ),
};
