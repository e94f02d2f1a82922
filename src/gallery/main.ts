import { provideHttpClient } from '@angular/common/http';
import { bootstrapApplication } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import { provideStore } from '@ngrx/store';
import { provideTranslateLoader, provideTranslateService } from '@ngx-translate/core';
import { rootReducers } from '#app/app.slices';
import { TranslationLoader } from '#app/core/language/translation-loader';
import { Gallery } from './gallery';

bootstrapApplication(Gallery, {
  providers: [
    provideHttpClient(),
    provideRouter([]),
    provideStore(rootReducers),
    provideTranslateService({ lang: 'en-US', loader: provideTranslateLoader(TranslationLoader) }),
  ],
})
  .then(() => document.getElementById('app-loader')?.remove())
  .catch((error: unknown) => console.error(error));
