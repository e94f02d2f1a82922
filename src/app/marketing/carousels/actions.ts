import { createAction } from '@ngrx/store';
import type { CarouselBanner } from '#app/api/marketing/types';

export const CarouselsActionType = {
  CAROUSELS_PENDING: 'CAROUSELS_PENDING',
  CAROUSELS_FETCHED: 'CAROUSELS_FETCHED',
  CAROUSELS_ERROR: 'CAROUSELS_ERROR',
} as const;

const Type = CarouselsActionType;

export const carouselsPending = createAction(Type.CAROUSELS_PENDING);
export const carouselsFetched = createAction(Type.CAROUSELS_FETCHED, (payload: CarouselBanner[]) => ({
  payload,
}));
export const carouselsError = createAction(Type.CAROUSELS_ERROR, (payload: unknown) => ({ payload }));
