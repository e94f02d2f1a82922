import { Directive, ElementRef, inject, input } from '@angular/core';

/** Shows another picture when the first one can't be had: `<img [src]="logo" kavFallbackSrc="/card.svg">`. */
@Directive({ selector: 'img[kavFallbackSrc]', host: { '(error)': 'showFallback()' } })
export class FallbackSrcDirective {
  private readonly image = inject<ElementRef<HTMLImageElement>>(ElementRef).nativeElement;
  readonly imgSrc = input.required<string>({ alias: 'kavFallbackSrc' });

  protected showFallback(): void {
    if (this.image.getAttribute('src') !== this.imgSrc()) this.image.src = this.imgSrc();
  }
}
