/*
 * Turns a saved language into new loads of carousels, insights and promotions, but only of those
 * that have been fetched before. It reads the fetched flag of each feature from the store and
 * dispatches the matching pending action; the request itself is left to whatever handles that
 * action.
 */
import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { mergeMap } from 'rxjs';
import { settingsLanguageSaved } from '#app/core/settings/actions';
import { carouselsPending } from './carousels/actions';
import { carouselsFeature } from './carousels/reducer';
import { insightsPending } from './insights/actions';
import { insightsFeature } from './insights/reducer';
import { promotionsPending } from './promotions/actions';
import { promotionsFeature } from './promotions/reducer';

/** What the server has worded, and what reads it anew. */
const worded = [
  { isRead: carouselsFeature.selectFetched, load: carouselsPending },
  { isRead: insightsFeature.selectFetched, load: insightsPending },
  { isRead: promotionsFeature.selectFetched, load: promotionsPending },
];

@Service()
export class LanguageEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);

  /**
   * The flags are read when the action arrives, not when the effect is created. mergeMap emits the
   * array of actions one by one, so an empty array dispatches nothing.
   */
  readonly languageSaved$ = createEffect(() =>
    this.actions$.pipe(
      ofType(settingsLanguageSaved),
      mergeMap(() =>
        worded.filter(({ isRead }) => this.store.selectSignal(isRead)()).map(({ load }) => load()),
      ),
    ),
  );
}
