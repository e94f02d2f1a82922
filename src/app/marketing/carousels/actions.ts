/*
 * Names the steps of loading the carousel banners: the request, the reply with the list, and the
 * failure with its error.
 */
import { createAction } from '@ngrx/store';
import type { CarouselBanner } from '#app/api/marketing/types';
import { withPayload } from '#app/core/store/operators';

export const carouselsPending = createAction('CAROUSELS_PENDING');
export const carouselsFetched = createAction('CAROUSELS_FETCHED', withPayload<CarouselBanner[]>);
export const carouselsError = createAction('CAROUSELS_ERROR', withPayload<unknown>);
