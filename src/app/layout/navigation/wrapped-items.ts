import { afterRenderEffect, DestroyRef, ElementRef, inject, Signal, signal } from '@angular/core';

const haveSameTexts = (some: readonly string[], others: readonly string[]): boolean =>
  some.join() === others.join();

/**
 * Names (`data-name`) of the entries that find no room in the first row of a wrapping list. They keep their
 * place in the list, so that measuring never changes what is measured.
 */
export function wrappedItems(list: Signal<ElementRef<HTMLElement>>, content: Signal<unknown>) {
  const wrapped = signal<readonly string[]>([], { equal: haveSameTexts });
  const measure = () => {
    const items = [...list().nativeElement.children] as HTMLElement[];
    const below = items.filter((item) => item.offsetTop > (items[0]?.offsetTop ?? 0));
    wrapped.set(below.map((item) => item.dataset['name'] ?? ''));
  };
  // Windows, fonts and languages change the widths.
  const observer = new ResizeObserver(measure);
  afterRenderEffect(() => {
    content();
    observer.disconnect();
    for (const element of [list().nativeElement, ...list().nativeElement.children]) observer.observe(element);
  });
  inject(DestroyRef).onDestroy(() => observer.disconnect());
  return wrapped.asReadonly();
}
