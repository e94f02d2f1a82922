import { afterEveryRender, DestroyRef, DOCUMENT, ElementRef, inject } from '@angular/core';
import { focusIfLost } from '#app/core/navigation/page-heading';

/**
 * Who takes a line out of the list by keyboard goes on at the one that follows: at the line itself, since another press
 * on one of its buttons would take that out too.
 */
export function keepKeyboardPlace(): void {
  const document = inject(DOCUMENT);
  const list = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const lines = () => [...list.querySelectorAll<HTMLElement>('.product')];
  let place: { control: Element; index: number } | undefined;

  list.addEventListener('focusin', ({ target }) => {
    const control = target as Element;
    place = { control, index: lines().findIndex((line) => line.contains(control)) };
  });
  // With its last line the list goes too.
  inject(DestroyRef).onDestroy(() => place && setTimeout(() => focusIfLost(document)));
  afterEveryRender({
    // Before a dialog around the list finds the focus lost.
    write: () => {
      // A dialog keeps the focus until it has closed.
      if (!place || place.control.isConnected || document.activeElement !== document.body) return;
      const next = lines()[place.index] ?? lines().at(-1);
      place = undefined;
      if (!next) return;
      next.tabIndex = -1;
      next.focus({ preventScroll: true });
      // Under a finger the list stays where it is.
      if (next.matches(':focus-visible')) next.scrollIntoView({ block: 'nearest' });
    },
  });
}
