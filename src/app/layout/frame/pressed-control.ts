import { DOCUMENT, effect, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { fromEvent } from 'rxjs';

/** What was pressed last shows that it works until the page that it leads to stands. */
export function markPressedControl(): void {
  const router = inject(Router);
  let pressed: Element | null | undefined;
  fromEvent<MouseEvent>(inject(DOCUMENT), 'click', { capture: true })
    .pipe(takeUntilDestroyed())
    .subscribe(({ target }) => (pressed = (target as Element | null)?.closest('a, button')));
  effect((onCleanup) => {
    if (!router.currentNavigation()) return;
    const control = pressed;
    control?.classList.add('is-leading-on');
    onCleanup(() => control?.classList.remove('is-leading-on'));
  });
}
