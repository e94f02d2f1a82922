/*
 * Draws a button for all brands and one for each brand, and reports the name of the one that is
 * clicked. The component never marks a brand itself: the parent gets the name through `elOnClick`
 * and sends the choice back through `active`. Without `isClickable` the row still shows the
 * choice, but emits nothing.
 */
import { Component, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { BrandGroup } from '#app/api/catalog/types';
import { TabActivity } from '#app/cart/index';
import { trackingData } from '#app/ui/bem';
import { ScrollStrip } from '#app/ui/scroll-strip/scroll-strip';
import { allBrands } from '../brands-page/all-brands';
import { revealChosen } from './reveal-chosen';

/** One row of brands above the list, with all of them in front. */
@Component({
  selector: 'kav-brand-carousel',
  imports: [ScrollStrip, TranslatePipe],
  template: `
    <button
      class="brand"
      data-brand-name="all"
      type="button"
      [attr.aria-disabled]="!isClickable() || null"
      [attr.aria-pressed]="active() === allBrands.id"
      [attr.data-tracking]="tracking('All Brands')"
      [class.brand--active]="active() === allBrands.id"
      (click)="choose(allBrands.id)"
    >
      {{ allBrands.name | translate }}
    </button>
    <kav-scroll-strip>
      @for (brand of carouselTileItems(); track brand.name) {
        <button
          class="brand"
          type="button"
          [attr.aria-disabled]="!isClickable() || null"
          [attr.aria-pressed]="active() === brand.name"
          [attr.data-brand-name]="brand.name"
          [attr.data-tracking]="tracking(brand.name)"
          [class.brand--active]="active() === brand.name"
          (click)="choose(brand.name)"
        >
          @if (brand.imageUrl) {
            <img alt="" class="brand__picture" [src]="brand.imageUrl" />
          }
          {{ brand.name }}
        </button>
      }
    </kav-scroll-strip>
  `,
  styleUrl: '../filters/brand-strip/brand-strip.css',
})
export class BrandCarousel {
  private readonly tabActivity = inject(TabActivity);

  /**
   * A name is the track key, the mark of the choice and the emitted value in one, so it has to be
   * unique in the row.
   */
  readonly carouselTileItems = input.required<readonly BrandGroup[]>();
  /**
   * A brand name, or `allBrands.id` while no single brand is chosen.
   */
  readonly active = input.required<string>();
  /** Some countries only show what there is. */
  readonly isClickable = input(false);
  readonly elOnClick = output<string>();

  protected readonly allBrands = allBrands;
  protected readonly tracking = (name: string) => trackingData('logo_click', name, 'PLP');

  constructor() {
    // Passes the signals themselves, not their values: a required input throws when it is read in
    // the constructor, before the parent has set it.
    revealChosen(this.active, this.carouselTileItems);
  }

  /**
   * The buttons carry `aria-disabled` and not `disabled`, so they keep the focus and still receive
   * clicks. That is why the check stands here; `catchUp` runs in either case.
   */
  protected choose(name: string): void {
    if (this.isClickable()) this.elOnClick.emit(name);
    this.tabActivity.catchUp();
  }
}
