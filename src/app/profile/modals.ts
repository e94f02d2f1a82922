import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    /** Data: its texts. */
    [ModalId.profileUpdate]: ModalType<{ title: string; content: string }>;
  }
}

export const profileModals: ModalDefinitions = {
  [ModalId.profileUpdate]: modal(() => import('./profile-update').then((m) => m.ProfileUpdate), {
    inputs: ({ title, content }) => ({ title, content }),
  }),
};
