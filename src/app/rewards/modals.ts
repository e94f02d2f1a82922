import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.rewardsTermsAndConditions]: ModalType;
  }
}

export const rewardsModals: ModalDefinitions = {
  [ModalId.rewardsTermsAndConditions]: modal(
    () => import('./terms/rewards-terms-modal').then((m) => m.RewardsTermsModal),
    { frame: { isFullscreen: true } },
  ),
};
