/*
 * Shows a product's pictures in a carousel with a strip of small ones below, and opens them over
 * the whole screen on request. Both parts share one selected index: the carousel writes it, and
 * the strip's clicks reach it by way of goTo. A request to enlarge comes from a picture or, below
 * the large width, from a button in the corner; both end in the same method, which hands the
 * product to the modal service.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { ProductRecord } from '#app/api/catalog/types';
import { Carousel } from '#app/ui/carousel/carousel';
import { Icon } from '#app/ui/icon/icon';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { DetailPicture } from './detail-picture';
import { PictureStrip } from './picture-strip';
import { picturesOf } from './pictures';

/** The pictures of a product; on a small screen they open over the whole of it. */
@Component({
  selector: 'kav-image-carousel',
  imports: [Carousel, DetailPicture, Icon, PictureStrip, TranslatePipe],
  template: `
    @if (isPromo()) {
      <span class="tag">{{ 'shared.product.promo' | translate }}</span>
    }
    <kav-carousel
      #carousel
      [hasButtons]="true"
      [label]="'shared.product.pictures' | translate"
      [(selected)]="selected"
    >
      @for (picture of pictures(); track $index) {
        <kav-detail-picture [address]="picture" [isImport]="!!product().isForeign" (opened)="enlarge()" />
      }
    </kav-carousel>
    <kav-picture-strip
      [pictures]="pictures()"
      [selected]="selected()"
      (selectedChange)="carousel.goTo($event)"
    />
    @if (!screen.upLg()) {
      <button
        class="button button--icon-only enlarge"
        type="button"
        [attr.aria-label]="'shared.product.enlarge' | translate"
        (click)="enlarge()"
      >
        <kav-icon name="expand-full-screen" />
      </button>
    }
  `,
  styles: `
    :host {
      position: relative;
      display: block;
    }
    .tag,
    .enlarge {
      position: absolute;
      z-index: var(--layer-raised);
      inset-block-start: 0;
    }
    .enlarge {
      inset-inline-end: 0;
    }
  `,
})
export class ImageCarousel {
  private readonly modalService = inject(ModalService);
  /**
   * Read in the template, so the corner button comes and goes with the width of the screen.
   */
  protected readonly screen = inject(ScreenDimensionService);

  readonly product = input.required<ProductRecord>();
  /**
   * Set by the parent; the promo tag doesn't look at the product itself.
   */
  readonly isPromo = input(false);

  /**
   * Stays as it is when another product comes in, because nothing here resets it.
   */
  protected readonly selected = signal(0);
  protected readonly pictures = computed(() => picturesOf(this.product()));

  /**
   * Hands over the product but not the selected index, so the place in the carousel isn't carried
   * along. On wide screens it is still reached from the keyboard, since a picture reports such a
   * click as opened.
   */
  protected enlarge(): void {
    this.modalService.toggleModal(ModalId.imageZoom, true, this.product());
  }
}
