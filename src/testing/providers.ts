import { provideRouter } from '@angular/router';
import { provideTranslateCompiler, provideTranslateService } from '@ngx-translate/core';
import { TextCompiler } from '#app/core/language/text-compiler';

/** What every component may count on. Texts show as their keys; a test that goes somewhere adds its routes. */
export default [
  provideRouter([]),
  provideTranslateService({ lang: 'en', compiler: provideTranslateCompiler(TextCompiler) }),
];
