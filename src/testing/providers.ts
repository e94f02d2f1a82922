import { provideRouter } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';

/** What every component may count on. Texts show as their keys; a test that goes somewhere adds its routes. */
export default [provideRouter([]), provideTranslateService({ lang: 'en' })];
