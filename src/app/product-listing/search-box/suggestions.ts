/*
 * Turns typed text into a short list of names. `lookFor` feeds a subject, a pause in typing lets
 * the last text through, and `find` picks the source: the function of the page, the names on the
 * device or the server. The result lands in the `list` signal.
 */
import { inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { catchError, debounceTime, EMPTY, map, Observable, of, Subject, switchMap } from 'rxjs';
import { KavApiCatalogService } from '#app/api/catalog/client';
import { selectOfflineProductNames } from '#app/catalog/index';
import { selectOnline } from '#app/core/settings/selectors';
import { searchFor } from '#app/core/text/string-helpers';

const most = 5;
const fewestLetters = 3;
const pause = 200;

type Suggest = (text: string) => readonly string[];

/** Finds names of products while somebody types; offline in the catalogue on this device. */
@Injectable()
export class Suggestions {
  private readonly kavApiCatalogService = inject(KavApiCatalogService);
  private readonly store = inject(Store);
  private readonly isOnline = this.store.selectSignal(selectOnline);
  private readonly offlineNames = this.store.selectSignal(selectOfflineProductNames);
  private readonly typed = new Subject<{ text: string; suggest?: Suggest }>();

  /**
   * Letters typed 100 ms apart lead to one search, for the last text. `switchMap` drops an answer
   * that is overtaken by a newer text.
   */
  readonly list = toSignal(
    this.typed.pipe(
      debounceTime(pause),
      switchMap(({ text, suggest }) => this.find(text, suggest)),
    ),
    { initialValue: [] as readonly string[] },
  );

  lookFor(text: string, suggest?: Suggest): void {
    this.typed.next({ text, suggest });
  }

  private find(text: string, suggest?: Suggest): Observable<readonly string[]> {
    // Has to precede the check of the length, which would leave the old names standing for an
    // empty text.
    if (!text) return of([]);
    // Two letters find too much; what was found before may still help.
    if (text.length < fewestLetters) return EMPTY;
    if (suggest) return of(suggest(text).slice(0, most));
    if (!this.isOnline()) return of(this.offlineNames().filter(searchFor(text)).slice(0, most));
    // Errors are caught inside the inner stream. One that got out would end the outer stream, and
    // reading `list` would throw from then on. As it is, a failed request keeps the former names.
    return this.kavApiCatalogService.getSuggestions({ take: most, keyword: text }).pipe(
      map(({ suggestions }) => suggestions),
      catchError(() => EMPTY),
    );
  }
}
