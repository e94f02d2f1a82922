/*
 * Starts the gallery as an application of its own, with providers that let shared controls run
 * without the shop's pages or its server settings. The store gets the root reducers together with
 * the slices of all listed areas at once, because the single empty route loads none later. An
 * initializer then puts the `shop` settings into it, before the first example is rendered. The
 * address is set before the start, so the router reads `/cart` as its first URL.
 */
import { provideHttpClient } from '@angular/common/http';
import { inject, provideAppInitializer } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import { provideStore, Store } from '@ngrx/store';
import {
  provideMissingTranslationHandler,
  provideTranslateCompiler,
  provideTranslateLoader,
  provideTranslateParser,
  provideTranslateService,
} from '@ngx-translate/core';
import { areaFeatures } from '#app/app.features';
import { rootReducers } from '#app/app.slices';
import { MissingTexts } from '#app/core/language/missing-texts';
import { TextCompiler } from '#app/core/language/text-compiler';
import { TranslationLoader } from '#app/core/language/translation-loader';
import { settingsStoreFetched } from '#app/core/settings/actions';
import { slicesOf } from '#app/core/store/area-features';
import { TextValues } from '#app/ui/pipes/text-values';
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
  checkProductsAvailability: true,
  distributorPortalStockNumber: true,
  showPlusMinusButtonsForQuantityInput: true,
};

// The breadcrumbs show the way to a page.
history.replaceState(null, '', '/cart');

// The route `**` accepts whatever address a link in an example leads to and shows nothing for it.
// The loader element goes once the start has succeeded; after a failure it stays and the error is
// logged.
bootstrapApplication(Gallery, {
  providers: [
    provideHttpClient(),
    provideRouter([{ path: '**', children: [] }]),
    provideStore({ ...rootReducers, ...slicesOf(...areaFeatures) }),
    provideAppInitializer(() =>
      inject(Store).dispatch(settingsStoreFetched([{ id: 'shop', settings: shop }])),
    ),
    provideTranslateService({
      lang: 'en-US',
      loader: provideTranslateLoader(TranslationLoader),
      compiler: provideTranslateCompiler(TextCompiler),
      parser: provideTranslateParser(TextValues),
      missingTranslationHandler: provideMissingTranslationHandler(MissingTexts),
    }),
  ],
})
  .then(() => document.getElementById('app-loader')?.remove())
  .catch((error: unknown) => console.error(error));
