/*
 * Describes two modals for ready orders: what each must be given, and how it is loaded and framed.
 * The types are merged into the shared `ModalTypes`, under the same ids that key the definitions
 * below. The components come by dynamic import, so their code is not part of this module.
 */
import type { Product } from '#app/api/catalog/types';
import type { OrderSuggestion } from '#app/api/marketing/types';
import type { OfferingPage } from '#app/marketing/index';
import { modal, ModalDefinitions } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';

interface SuggestedOrder {
  orderSuggestion: OrderSuggestion;
  location: OfferingPage;
}

interface RecommendedOrder {
  /** With the quantities that they are offered in. */
  products: readonly Product[];
  location: OfferingPage;
}

declare module '#app/ui/modals/modal-types' {
  interface ModalTypes {
    [ModalId.fastOrder]: ModalType<SuggestedOrder>;
    [ModalId.recommendedOrder]: ModalType<RecommendedOrder>;
  }
}

export const homeModals: ModalDefinitions = {
  [ModalId.fastOrder]: modal(() => import('./ready-order/fast-order-modal').then((m) => m.FastOrderModal), {
    frame: { modifier: 'wide' },
    // The order goes through unchanged, so its property names serve as the names of the inputs.
    inputs: (order: SuggestedOrder) => order,
  }),
  [ModalId.recommendedOrder]: modal(
    () => import('./ready-order/recommended-order-modal').then((m) => m.RecommendedOrderModal),
    { frame: { modifier: 'wide' }, inputs: (order: RecommendedOrder) => order },
  ),
};
