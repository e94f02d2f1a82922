/*
 * Registers the modals of the rewards twice under the same ids: as types, which fix the data that
 * each one takes, and as definitions, which say how it is loaded and framed. A new modal needs an
 * entry in both. Components come through dynamic imports, so their code is fetched only when a
 * loader runs.
 */
import type { EVoucher } from '#app/api/vouchers/types';
import { modal, ModalDefinitions, question } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import type { Reward } from './shop/redemption';
import type { RedemptionResult } from './shop/redemption-dialogs';

/**
 * Merges into the interface of the modal types and leaves nothing behind at run time. ModalType
 * and QuestionType need no import, as names in here are looked up in that module.
 */
declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.rewardConfirm]: ModalType;
    [ModalId.rewardOrderResult]: ModalType<RedemptionResult>;
    [ModalId.rewardProduct]: ModalType<Reward>;
    [ModalId.rewardMaintainance]: QuestionType;
    [ModalId.rewardsTermsAndConditions]: ModalType;
    [ModalId.rewardVoucherTC]: ModalType<{ product: EVoucher }>;
  }
}

/**
 * Each inputs function turns the data of a modal into the inputs of its component.
 */
export const rewardsModals: ModalDefinitions = {
  [ModalId.rewardConfirm]: modal(() => import('./shop/rewards-confirm').then((m) => m.RewardsConfirm)),
  [ModalId.rewardOrderResult]: modal(
    () => import('./shop/rewards-order-result').then((m) => m.RewardsOrderResult),
    { inputs: (resultContent: RedemptionResult) => ({ resultContent }) },
  ),
  [ModalId.rewardProduct]: modal(
    () => import('./shop/rewards-product-modal').then((m) => m.RewardsProductModal),
    { frame: { isFullscreen: true }, inputs: ({ depot, product }: Reward) => ({ depot, product }) },
  ),
  [ModalId.rewardMaintainance]: question({
    title: 'rewards.reward-maintainance.title',
    content: 'rewards.reward-maintainance.text',
    cancel: null,
    confirm: 'rewards.reward-maintainance.buttons.ok',
    element: 'kav-theme-nx-reward-maintainance-modal',
  }),
  [ModalId.rewardVoucherTC]: modal(
    () => import('./vouchers/rewards-voucher-tc-modal').then((m) => m.RewardsVoucherTcModal),
    { frame: { isFullscreen: true }, inputs: (data: { product: EVoucher }) => data },
  ),
  [ModalId.rewardsTermsAndConditions]: modal(
    () => import('./terms/rewards-terms-modal').then((m) => m.RewardsTermsModal),
    { frame: { isFullscreen: true } },
  ),
};
