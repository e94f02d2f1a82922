import { provideRouter } from '@angular/router';
import {
  provideTranslateCompiler,
  provideTranslateParser,
  provideTranslateService,
} from '@ngx-translate/core';
import { TextCompiler } from '#app/core/language/text-compiler';
import { TextValues } from '#app/ui/pipes/text-values';

/** What every component may count on. Texts show as their keys; a test that goes somewhere adds its routes. */
export default [
  provideRouter([]),
  provideTranslateService({
    lang: 'en',
    compiler: provideTranslateCompiler(TextCompiler),
    parser: provideTranslateParser(TextValues),
  }),
];
