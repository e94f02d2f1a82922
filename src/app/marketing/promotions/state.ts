import type { OrderSuggestion, Promotion } from '#app/api/marketing/types';
import { DataSlice, initialSlice } from '#app/core/store/data-slice';

/** The promotions of one depot; the id is empty when they were read for the whole outlet. */
export interface PromotionSlot {
  id: string;
  promotions: Promotion[];
}

export interface PromotionsData {
  slots: PromotionSlot[];
  orderSuggestion: OrderSuggestion | null;
}

export type PromotionsState = DataSlice<PromotionsData>;

export const initialPromotionsState: PromotionsState = initialSlice<PromotionsData>({
  slots: [],
  orderSuggestion: null,
});
