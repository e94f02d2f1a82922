import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import type { ContactMethod } from './personal/contact-method';

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    /** Data: the new phone number or e-mail address, which waits for its code. It answers once the change is made. */
    [ModalId.phoneEdit]: ModalType<
      { verificationModalType: ContactMethod; stringToVerify: string },
      { condition: 'success'; type: ContactMethod }
    >;
    /** Data: its texts. */
    [ModalId.profileUpdate]: ModalType<{ title: string; content: string }>;
  }
}

export const profileModals: ModalDefinitions = {
  [ModalId.phoneEdit]: modal(
    () => import('./personal/verification-code-modal').then((m) => m.VerificationCodeModal),
    { inputs: ({ verificationModalType: type, stringToVerify }) => ({ type, stringToVerify }) },
  ),
  [ModalId.profileUpdate]: modal(() => import('./profile-update').then((m) => m.ProfileUpdate), {
    inputs: ({ title, content }) => ({ title, content }),
  }),
};
