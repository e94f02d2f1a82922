import { provideHttpClient } from '@angular/common/http';
import { inject, provideAppInitializer } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import { provideStore, Store } from '@ngrx/store';
import { provideTranslateLoader, provideTranslateService } from '@ngx-translate/core';
import { rootReducers } from '#app/app.slices';
import { cartFeatures } from '#app/cart/features';
import { TranslationLoader } from '#app/core/language/translation-loader';
import { settingsStoreFetched } from '#app/core/settings/actions';
import { slicesOf } from '#app/core/store/area-features';
import { Gallery } from './gallery';

/** Enough of a shop for quantities and prices. */
const shop = {
  currencyFormat: {
    format: '$n',
    currencySymbol: '€',
    decimalDigits: 2,
    showDecimalDigits: true,
    decimalSeparator: '.',
    groupSeparator: ',',
    groupSize: 3,
  },
  showPlusMinusButtonsForQuantityInput: true,
};

bootstrapApplication(Gallery, {
  providers: [
    provideHttpClient(),
    provideRouter([]),
    provideStore({ ...rootReducers, ...slicesOf(cartFeatures) }),
    provideAppInitializer(() =>
      inject(Store).dispatch(settingsStoreFetched([{ id: 'shop', settings: shop }])),
    ),
    provideTranslateService({ lang: 'en-US', loader: provideTranslateLoader(TranslationLoader) }),
  ],
})
  .then(() => document.getElementById('app-loader')?.remove())
  .catch((error: unknown) => console.error(error));
