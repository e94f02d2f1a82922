/*
 * Loads pictures from the CMS into a store slice, from which selectors hand out the list and the
 * header's logo. A pending action names the wanted types; the reducer marks the slice as loading
 * while an effect asks the server, and the reply comes back as a second action that fills the
 * slice. If only some types were asked for, another effect waits for the sign-out and then asks
 * for all of them.
 */
import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { createAction, createFeature, createReducer, createSelector, on } from '@ngrx/store';
import { catchError, EMPTY, filter, map, switchMap, take } from 'rxjs';
import { ApiCmsService } from '#app/api/cms/client';
import { type CmsImage, CmsImageType } from '#app/api/cms/types';
import { AssetPath } from '#app/core/config/asset-path';
import { signedOut } from '#app/core/session/signed-in';
import { DataSlice, initialSlice, loaded, loading } from '#app/core/store/data-slice';
import { withPayload } from '#app/core/store/operators';

/**
 * The full request. A payload with fewer entries counts as partial; only the number is compared,
 * not the types.
 */
const allTypes = Object.values(CmsImageType);

export const cmsImagesPending = createAction('CMS_IMAGES_PENDING', withPayload<CmsImageType[]>);
const cmsImagesFetched = createAction('CMS_IMAGES_FETCHED', withPayload<CmsImage[]>);

export type CmsImagesState = DataSlice<CmsImage[]>;

export const cmsImagesReducer = createReducer(
  initialSlice<CmsImage[]>([]) as CmsImagesState,
  on(cmsImagesPending, (state): CmsImagesState => loading(state)),
  on(cmsImagesFetched, (state, { payload }): CmsImagesState => loaded(state, payload)),
);

export const cmsImagesFeature = createFeature({ name: 'cmsImages', reducer: cmsImagesReducer });

/** Pictures of the sign-in page and the header's logo; a sign-out keeps them. */
export const cmsImagesSelector = cmsImagesFeature.selectData;

/** The brewer's own, or that of the country. */
export const selectHeaderLogo = createSelector(
  cmsImagesSelector,
  (images) =>
    images.find(({ type }) => type === CmsImageType.PageHeaderLogo)?.url ??
    `${AssetPath.IMAGES}/brevanto-wordmark-on-dark.svg`,
);

@Service()
export class CmsImagesEffects {
  private readonly actions$ = inject(Actions);
  private readonly apiCmsService = inject(ApiCmsService);
  /**
   * Taken here because `othersAtSignOut$` subscribes to it anew for each partial request.
   */
  private readonly signedOut$ = signedOut();

  /** Who was signed in from the start has only the logo of the header until he signs out. */
  readonly othersAtSignOut$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cmsImagesPending),
      filter(({ payload }) => payload.length < allTypes.length),
      switchMap(() => this.signedOut$.pipe(take(1))),
      map(() => cmsImagesPending(allTypes)),
    ),
  );

  /**
   * A newer request takes the place of one still running, whose reply is then dropped. Errors are
   * caught inside the inner stream, so a failed request ends alone and later ones are still
   * served.
   */
  readonly CmsImagesGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cmsImagesPending),
      switchMap(({ payload }) =>
        this.apiCmsService.getImagesByTypes(payload).pipe(
          map((images) => cmsImagesFetched(images)),
          // The pages do without pictures.
          catchError(() => EMPTY),
        ),
      ),
    ),
  );
}
