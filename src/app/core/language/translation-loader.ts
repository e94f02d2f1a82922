import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { TranslateLoader, TranslationObject } from '@ngx-translate/core';
import { catchError, forkJoin, map, Observable, throwError } from 'rxjs';
import { StorageKey } from '#app/core/config/storage-key';
import { retryWithPauses } from '#app/core/store/operators';
import { AreaTexts } from './area-texts';
import { writtenLanguage } from './written-languages';

/** A language is ready once the texts of all that has been shown are there. */
@Service()
export class TranslationLoader implements TranslateLoader {
  private readonly areaTexts = inject(AreaTexts);
  private readonly http = inject(HttpClient);

  getTranslation(code: string): Observable<TranslationObject> {
    const read = (language: string) =>
      this.http
        .get<TranslationObject>(`./assets/localizations/${language}.json`)
        .pipe(retryWithPauses(2, 500));
    // One that is only being picked has to be there; the one in use must not hold up the start.
    const isInUse = code === localStorage.getItem(StorageKey.currentLanguage);
    const texts = read(writtenLanguage(code)).pipe(
      catchError((error: unknown) => (isInUse ? read('en-US') : throwError(() => error))),
    );
    return forkJoin([texts, this.areaTexts.inLanguage(code)]).pipe(
      map(([first, others]) => ({ ...first, ...others })),
    );
  }
}
