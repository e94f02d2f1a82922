/*
 * Draws a row of small pictures as buttons and marks the selected one. With a single picture the
 * loop gets an empty list, so no button appears. A click writes the index to the model, which
 * marks the button and tells the parent in one go.
 */
import { Component, input, model } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ThumbPipe } from '#app/ui/pipes/asset-paths';
import { ProductImage } from './product-image';

/** The small pictures below a large one; each leads to its own. A single one needs none. */
@Component({
  selector: 'kav-picture-strip',
  imports: [ProductImage, ThumbPipe, TranslatePipe],
  template: `
    @for (picture of pictures().length > 1 ? pictures() : []; track $index) {
      <button
        class="picture-strip__picture"
        type="button"
        [attr.aria-current]="$index === selected() ? 'true' : null"
        [attr.aria-label]="'ui.carousel.go-to' | translate: { number: $index + 1 }"
        (click)="selected.set($index)"
      >
        <kav-product-image [imgURL]="picture | thumb: '50x50'" [srcSet]="picture | thumb: '100x100'" />
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      justify-content: center;
      margin-block-start: var(--space-2);
      gap: var(--space-2);
    }
    .picture-strip__picture {
      inline-size: 3.125rem;
      border-radius: var(--radius-m);
    }
    .picture-strip__picture[aria-current] {
      outline: 2px solid var(--color-chosen);
    }
  `,
})
export class PictureStrip {
  readonly pictures = input.required<readonly string[]>();
  /**
   * Counts from 0, while the button's label adds 1: index 0 is read out as picture 1. The parent
   * must bind it, and may change it too.
   */
  readonly selected = model.required<number>();
}
