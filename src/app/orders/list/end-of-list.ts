import { afterNextRender, DestroyRef, Directive, ElementRef, inject, output } from '@angular/core';

/** Stands below a list that has more pages, and tells when it comes near the window. */
@Directive({ selector: '[kavEndOfList]', host: { 'aria-hidden': 'true' } })
export class EndOfList {
  readonly reached = output();

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      const observer = new IntersectionObserver(([entry]) => entry?.isIntersecting && this.reached.emit(), {
        rootMargin: '600px',
      });
      observer.observe(element);
      destroyRef.onDestroy(() => observer.disconnect());
    });
  }
}
