import { createAction } from '@ngrx/store';
import type { CarouselBanner } from '#app/api/marketing/types';

export const carouselsPending = createAction('CAROUSELS_PENDING');
export const carouselsFetched = createAction('CAROUSELS_FETCHED', (payload: CarouselBanner[]) => ({
  payload,
}));
export const carouselsError = createAction('CAROUSELS_ERROR', (payload: unknown) => ({ payload }));
