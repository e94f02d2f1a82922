import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    /** What a customer must accept before he registers. Data: its markup. */
    [ModalId.disclaimer]: ModalType<{ content: string }, { isAccepted: boolean }>;
    [ModalId.failedOutletRegistration]: ModalType;
  }
}

export const registrationModals: ModalDefinitions = {
  [ModalId.disclaimer]: modal(() => import('./customer/disclaimer').then((m) => m.Disclaimer), {
    frame: { isFullscreen: true },
    inputs: ({ content }) => ({ content }),
  }),
  [ModalId.failedOutletRegistration]: modal(() =>
    import('./outlet/failed-registration').then((m) => m.FailedRegistration),
  ),
};
