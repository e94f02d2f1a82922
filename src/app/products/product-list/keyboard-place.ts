import { afterEveryRender, DestroyRef, DOCUMENT, ElementRef, inject } from '@angular/core';
import { focusIfLost } from '#app/core/navigation/page-heading';

/** Where the keyboard goes on, in this order. The field itself would open the keyboard of a phone. */
const deleting = '.product__delete';
const counting = '.quantity-input__button';

/** Who takes a line out of the list by keyboard goes on at the one that follows. */
export function keepKeyboardPlace(): void {
  const document = inject(DOCUMENT);
  const list = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const lines = () => [...list.querySelectorAll('kav-product')];
  let place: { control: Element; index: number } | undefined;

  list.addEventListener('focusin', ({ target }) => {
    const control = target as Element;
    place = { control, index: lines().findIndex((line) => line.contains(control)) };
  });
  // With its last line the list goes too.
  inject(DestroyRef).onDestroy(() => place && setTimeout(() => focusIfLost(document)));
  afterEveryRender({
    read: () => {
      // A dialog keeps the focus until it has closed.
      if (!place || place.control.isConnected || document.activeElement !== document.body) return;
      const next = lines()[place.index] ?? lines().at(-1);
      const wanted = place.control.matches(deleting) ? [deleting, counting] : [counting, deleting];
      place = undefined;
      const found = wanted.map((selector) => next?.querySelector<HTMLElement>(selector)).find(Boolean);
      found?.focus();
    },
  });
}
