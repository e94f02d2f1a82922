import { afterNextRender, DestroyRef, Directive, ElementRef, inject, output } from '@angular/core';

/** Stands where a list has more to show, and tells when it comes near the window. */
@Directive({ selector: '[kavEndWatch]', host: { 'aria-hidden': 'true' } })
export class EndWatch {
  readonly reached = output();

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      // A busy phone tells several moments at once, the latest last.
      const tell = (moments: IntersectionObserverEntry[]) =>
        moments.at(-1)?.isIntersecting && this.reached.emit();
      const observer = new IntersectionObserver(tell, { rootMargin: '600px', scrollMargin: '600px' });
      observer.observe(element);
      destroyRef.onDestroy(() => observer.disconnect());
    });
  }
}
