/*
 * Starts the carousels with an empty list, so readers need no null check.
 */
import type { CarouselBanner } from '#app/api/marketing/types';
import { DataSlice, initialSlice } from '#app/core/store/data-slice';

export type CarouselsState = DataSlice<CarouselBanner[]>;

export const initialCarouselsState: CarouselsState = initialSlice<CarouselBanner[]>([]);
