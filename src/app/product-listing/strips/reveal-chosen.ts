import { afterRenderEffect, ElementRef, inject } from '@angular/core';

/** Scrolls a strip to the tile that is chosen: when it is first there, and when another one is. */
export function revealChosen(chosen: () => unknown, tiles: () => readonly unknown[]): void {
  const strip = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  afterRenderEffect(() => {
    if (!chosen() || !tiles().length) return;
    strip.querySelector('[aria-pressed=true]')?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  });
}
