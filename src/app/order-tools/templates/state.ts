import type { OrderTemplate } from '#app/api/order-templates/types';
import { DataSlice, initialSlice } from '#app/core/store/data-slice';

export interface OrderTemplatesData {
  templates: OrderTemplate[];
  /** A template or a suggestion that is being viewed, with quantities as the server counts them. */
  selectedTemplate: OrderTemplate | null;
  /** What the user wants of its lines instead, by their keys. */
  changedQuantities: Readonly<Record<string, number>>;
}

export type OrderTemplatesState = DataSlice<OrderTemplatesData>;

export const initialOrderTemplatesState: OrderTemplatesState = initialSlice<OrderTemplatesData>({
  templates: [],
  selectedTemplate: null,
  changedQuantities: {},
});
