/*
 * Registers the fullscreen detail of an incentive group, whose component is loaded on demand; the
 * augmented `ModalTypes` entry types the `groupData` that the definition passes on as an input.
 */
import type { SdipStatisticsByGroup } from '#app/api/sales-incentive/types';
import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.sdipGroupDetail]: ModalType<{ groupData: SdipStatisticsByGroup }>;
  }
}

export const performanceModals: ModalDefinitions = {
  [ModalId.sdipGroupDetail]: modal(
    () => import('./sdip/group-detail-modal').then((m) => m.GroupDetailModal),
    {
      frame: { isFullscreen: true },
      inputs: ({ groupData }) => ({ groupData }),
    },
  ),
};
