import { DestroyRef, DOCUMENT, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { distinctUntilChanged, map } from 'rxjs';
import { doubleClick } from '#app/ui/double-click';
import { selectOpenModals } from '../store';

/**
 * Keeps the second click of a double click from what only the first one has brought under the pointer: a dialog that
 * has just opened, or the page behind one that has closed. Nor does it reach a closed dialog that is still to be seen.
 */
export function ignoreSecondClicks(): void {
  const document = inject(DOCUMENT);
  let open: readonly string[] = [];
  let changedAt = -Infinity;
  inject(Store)
    .select(selectOpenModals)
    .pipe(
      map((entries) => entries.map(({ id }): string => id)),
      distinctUntilChanged((before, now) => before.join() === now.join()),
      takeUntilDestroyed(),
    )
    .subscribe((ids) => {
      if (open.length || ids.length) changedAt = performance.now();
      open = ids;
    });

  const check = (event: MouseEvent): void => {
    const dialog = (event.target as Element).closest('kav-hosted-modal > kav-modal');
    const isSecond = event.detail > 1 && performance.now() - changedAt < doubleClick;
    if (!isSecond && (!dialog || open.includes(dialog.id))) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  document.addEventListener('click', check, true);
  inject(DestroyRef).onDestroy(() => document.removeEventListener('click', check, true));
}
