import { modal, ModalDefinitions, question } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    /** What a customer must accept before he registers. Data: its markup. */
    [ModalId.disclaimer]: ModalType<{ content: string }, { isAccepted: boolean }>;
    /** The server has refused an outlet. The form, still filled in, says why. */
    [ModalId.failedOutletRegistration]: QuestionType;
  }
}

export const registrationModals: ModalDefinitions = {
  [ModalId.disclaimer]: modal(() => import('./customer/disclaimer').then((m) => m.Disclaimer), {
    frame: { isFullscreen: true },
    inputs: ({ content }) => ({ content }),
  }),
  [ModalId.failedOutletRegistration]: question({
    title: 'account.self-registration.failed-registration.title',
    content: 'account.self-registration.failed-registration.text',
    cancel: null,
    confirm: 'account.self-registration.failed-registration.buttons.ok',
    element: 'kav-theme-nx-outlet-failed-registration-modal',
  }),
};
