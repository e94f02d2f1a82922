/*
 * Gives the cart disclaimer's text as a signal, undefined while it is loading, absent or switched
 * off by the store settings. It must be called in an injection context.
 */
import { inject, Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { createSelector, Store } from '@ngrx/store';
import { map, of, switchMap } from 'rxjs';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { LegalAgreementService } from './agreements/legal-agreement-service';

const selectIsShown = createSelector(selectStoreSettings, (settings) =>
  Boolean(settings?.showCartDisclaimer),
);

/** What customers agree to with their order, in the countries that say so beside it. */
export function cartDisclaimer(): Signal<string | undefined> {
  const { currentCartDisclaimer$ } = inject(LegalAgreementService);
  // The document is subscribed to only while the setting is on, so elsewhere it is not loaded for
  // this signal.
  const document = inject(Store)
    .select(selectIsShown)
    .pipe(switchMap((isShown) => (isShown ? currentCartDisclaimer$ : of(null))));
  return toSignal(document.pipe(map((shown) => shown?.content)));
}
