import { afterRenderEffect, booleanAttribute, Directive, ElementRef, inject, input } from '@angular/core';

/** Covers the whole page, wherever it is written. What came last lies on top. */
@Directive({
  selector: '[kavTopLayer]',
  host: { '[attr.popover]': 'kavTopLayer() ? "manual" : null', '[class.top-layer]': 'kavTopLayer()' },
})
export class TopLayer {
  readonly kavTopLayer = input(true, { transform: booleanAttribute });

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Browsers without popovers leave it where the stylesheet puts it.
    afterRenderEffect(() => this.kavTopLayer() && 'togglePopover' in element && element.togglePopover(true));
  }
}
