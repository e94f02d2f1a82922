import type { Product } from '#app/api/catalog/types';
import type { Insight } from '#app/api/marketing/types';
import { DataSlice, initialSlice } from '#app/core/store/data-slice';

/** The insights of one depot; the id is empty when they were read for the whole outlet. */
export interface InsightSlot {
  id: string;
  insights: Insight[];
}

export interface InsightsData {
  slots: InsightSlot[];
  products: Product[];
}

export type InsightsState = DataSlice<InsightsData>;

export const initialInsightsState: InsightsState = initialSlice<InsightsData>({ slots: [], products: [] });
