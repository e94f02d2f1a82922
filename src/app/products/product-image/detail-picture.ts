/*
 * Shows a picture inside a button that works as a magnifying glass on wide screens and otherwise
 * asks its parent to open the picture. The offset joins the two: pointer moves set it, leaving
 * clears it, and both the enlarged style and the click handler go by whether it is there.
 */
import { Component, inject, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { trackingData } from '#app/ui/bem';
import { ThumbPipe } from '#app/ui/pipes/asset-paths';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { ProductImage } from './product-image';

/** A picture to look at closely: on wide screens the pointer enlarges it, anything else opens it. */
@Component({
  selector: 'kav-detail-picture',
  imports: [ProductImage, ThumbPipe, TranslatePipe],
  template: `
    <button
      class="detail-picture"
      type="button"
      [attr.aria-label]="'shared.product.enlarge' | translate"
      [attr.data-tracking]="tracking"
      (click)="open($event)"
      (pointerleave)="offset.set(null)"
      (pointermove)="enlarge($event)"
    >
      <kav-product-image
        [class.detail-picture__zoom]="offset()"
        [imgURL]="address() | thumb: '220x220'"
        [isImport]="isImport()"
        [srcSet]="address() | thumb: '440x440'"
        [style.left.px]="offset()?.left"
        [style.top.px]="offset()?.top"
      />
    </button>
  `,
  styles: `
    .detail-picture {
      position: relative;
      display: block;
      inline-size: 225px;
      max-inline-size: 100%;
      block-size: 201px;
      margin-inline: auto;
      overflow: hidden;
    }
    kav-product-image {
      inline-size: 100%;
      block-size: 100%;
    }
    .detail-picture__zoom {
      position: absolute;
      inline-size: 450px;
      block-size: 402px;
    }
  `,
})
export class DetailPicture {
  private readonly screen = inject(ScreenDimensionService);

  readonly address = input.required<string>();
  readonly isImport = input(false);
  readonly opened = output<void>();

  protected readonly tracking = trackingData('image_click', '', 'PDP');
  /** Where the enlarged picture lies under the pointer. */
  protected readonly offset = signal<{ left: number; top: number } | null>(null);

  protected enlarge({ clientX, clientY, currentTarget }: PointerEvent): void {
    // Below that width no offset is ever set, so the picture stays small and a click opens it.
    if (!this.screen.upLg()) return;
    const { left, top } = (currentTarget as HTMLElement).getBoundingClientRect();
    // The enlarged picture measures 450 by 402, twice the frame. With the pointer 100 from the
    // left and 50 from the top, it moves to -100 and -50, which puts its point (200, 100) under
    // the pointer: the same spot as in the small picture. The frame is measured, not the picture,
    // since the picture moves.
    this.offset.set({ left: -Math.round(clientX - left), top: -Math.round(clientY - top) });
  }

  /**
   * A click from the keyboard has a detail of 0 and opens the picture even while it is enlarged. A
   * click by pointer opens it only if nothing is enlarged.
   */
  protected open({ detail: isByPointer }: MouseEvent): void {
    if (!isByPointer || !this.offset()) this.opened.emit();
  }
}
