import { Component, computed, inject, input, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { ProductRecord } from '#app/api/catalog/types';
import { Carousel } from '#app/ui/carousel/carousel';
import { Icon } from '#app/ui/icon/icon';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { ModalComponent } from '#app/ui/modals/modal/modal';
import { selectModalEntry } from '#app/ui/modals/store/index';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { DetailPicture } from './detail-picture';
import { FullscreenPictures } from './fullscreen-pictures';
import { PictureStrip } from './picture-strip';
import { picturesOf } from './pictures';

/** The pictures of a product, and their view over the whole of a small screen. */
@Component({
  selector: 'kav-image-carousel',
  imports: [Carousel, DetailPicture, FullscreenPictures, Icon, ModalComponent, PictureStrip, TranslatePipe],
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
        <kav-detail-picture [address]="picture" [isImport]="!!product().isForeign" (opened)="toggle(true)" />
      }
    </kav-carousel>
    @if (pictures().length > 1) {
      <kav-picture-strip
        [pictures]="pictures()"
        [selected]="selected()"
        (selectedChange)="carousel.goTo($event)"
      />
    }
    @if (!screen.upLg()) {
      <button
        class="button button--icon"
        type="button"
        [attr.aria-label]="'shared.product.enlarge' | translate"
        (click)="toggle(true)"
      >
        <kav-icon name="expand-full-screen" />
      </button>
      <kav-modal [isFullscreen]="true" [showModal]="isOpen()" (toggleModal)="toggle(false)">
        @if (isOpen()) {
          <fullscreen-zoom-modal [product]="product()" />
        }
      </kav-modal>
    }
  `,
})
export class ImageCarousel {
  private readonly modalService = inject(ModalService);
  private readonly entry = inject(Store).selectSignal(selectModalEntry(ModalId.imageZoom));
  protected readonly screen = inject(ScreenDimensionService);

  readonly product = input.required<ProductRecord>();
  readonly isPromo = input(false);

  protected readonly selected = signal(0);
  protected readonly pictures = computed(() => picturesOf(this.product()));
  protected readonly isOpen = computed(() => Boolean(this.entry()?.isOpened));

  protected toggle(isOpen: boolean): void {
    if (isOpen) this.modalService.toggleModal(ModalId.imageZoom, true);
    else this.modalService.toggleModal(ModalId.imageZoom, false);
  }
}
