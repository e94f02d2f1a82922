import { DOCUMENT, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';
import { StorageKey } from '#app/core/config/storage-key';
import { renewOnReturn } from '#app/core/routing/load-page';
import { isAskedBeforeUnload } from '#app/core/session/ask-before-unload';
import { isSignedIn } from '#app/core/session/signed-in';

/**
 * A page that comes back from the browser's memory has heard nothing since it was left. It loads anew, unless its user
 * would lose what he has begun there.
 */
export function renewReturnedPage(): void {
  const document = inject(DOCUMENT);
  let owner = '';
  fromEvent(window, 'pagehide')
    .pipe(takeUntilDestroyed())
    .subscribe(() => (owner = currentOwner()));
  renewOnReturn(document, () => {
    // Visitors may be in the middle of a registration.
    const mayStay = !isSignedIn() || hasUnsavedWork(document);
    if (owner !== currentOwner() || !mayStay) return true;
    keepTexts(document);
    return false;
  });
}

/** Who works in this browser, and where. */
const currentOwner = (): string =>
  JSON.stringify([
    isSignedIn(),
    ...[StorageKey.userId, StorageKey.outletChoice, StorageKey.subDistributorMode, StorageKey.appMode].map(
      (key) => localStorage.getItem(key),
    ),
  ]);

/** Forms and messages count from their first letter. */
const hasUnsavedWork = (document: Document): boolean =>
  isAskedBeforeUnload() ||
  document.querySelector('.ng-dirty') !== null ||
  [...document.querySelectorAll('textarea')].some(({ value }) => value);

/** Safari is about to give fields without autocompletion the text of their markup, which has none. */
function keepTexts(document: Document): void {
  for (const field of document.querySelectorAll<HTMLInputElement>('input[autocomplete=off]')) {
    field.defaultValue = field.value;
  }
}
