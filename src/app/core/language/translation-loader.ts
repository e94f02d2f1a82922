import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { TranslateLoader, TranslationObject } from '@ngx-translate/core';
import { forkJoin, map, Observable } from 'rxjs';
import { retryWithPauses } from '#app/core/store/operators';
import { AreaTexts } from './area-texts';
import { writtenLanguage } from './written-languages';

/** A language is ready once the texts of all that has been shown are there. */
@Service()
export class TranslationLoader implements TranslateLoader {
  private readonly areaTexts = inject(AreaTexts);
  private readonly http = inject(HttpClient);

  getTranslation(code: string): Observable<TranslationObject> {
    const texts = this.http
      .get<TranslationObject>(`./assets/localizations/${writtenLanguage(code)}.json`)
      .pipe(retryWithPauses(2, 500));
    return forkJoin([texts, this.areaTexts.inLanguage(code)]).pipe(
      map(([first, others]) => ({ ...first, ...others })),
    );
  }
}
