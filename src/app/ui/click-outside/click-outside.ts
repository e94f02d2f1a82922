import { DestroyRef, Directive, DOCUMENT, ElementRef, inject, output, Renderer2 } from '@angular/core';

/** Tells that a click landed anywhere but on this element: menus and lists close on it. */
@Directive({ selector: '[kavClickOutside]' })
export class ClickOutside {
  readonly kavClickOutside = output<MouseEvent>();

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Heard on the way down: a control may keep its clicks to itself.
    const stopListening = inject(Renderer2).listen(
      inject(DOCUMENT),
      'click',
      (event: MouseEvent) => {
        if (!element.contains(event.target as Node)) this.kavClickOutside.emit(event);
      },
      { capture: true },
    );
    inject(DestroyRef).onDestroy(stopListening);
  }
}
