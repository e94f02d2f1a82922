/*
 * Draws the tiles of a widget as a carousel of linked pictures, and serves two widget types with
 * one template. `isMulti` tells them apart: it decides on the caption, the tracking, the link to
 * the whole catalogue and whether following a link skips the choice of a warehouse. Without tiles
 * nothing is rendered, the heading included.
 */
import { Component, computed, inject, input } from '@angular/core';
import { type HomePageWidget, HomePageWidgetType } from '#app/api/cms/types';
import { WarehouseService } from '#app/depots/index';
import { trackingData } from '#app/ui/bem';
import { Carousel } from '#app/ui/carousel/carousel';
import { SafeStyleUrlPipe } from '#app/ui/pipes/safe-style-url';
import { TargetLink } from '../../target-link';

/** Kinds of products in pictures. Those of several catalogues lead past the choice of a depot. */
@Component({
  selector: 'kav-categories-carousel',
  imports: [Carousel, SafeStyleUrlPipe, TargetLink],
  template: `
    @if (tiles().length) {
      <div class="head">
        <h2>{{ widgetData().title }}</h2>
        @if (isMulti() && widgetData().catalogLinkUrl; as address) {
          <a class="reach" [kavTarget]="address" (followed)="skipChoice()">
            {{ widgetData().catalogLinkText }} ({{ tiles().length }})
          </a>
        }
      </div>
      <kav-carousel
        class="carousel--headed"
        hasButtons
        [hasPoints]="false"
        [label]="widgetData().title ?? ''"
      >
        @for (tile of tiles(); track $index) {
          <a
            class="category"
            [attr.data-tracking]="tile.tracking"
            [kavTarget]="tile.targetUrl ?? ''"
            (followed)="skipChoice()"
          >
            <span class="category__picture" [style.background-image]="tile.imageUrl | safeStyleUrl"></span>
            {{ isMulti() ? tile.categoryTitle : tile.title }}
          </a>
        }
      </kav-carousel>
    }
  `,
  styles: `
    :host {
      --carousel-slide: 50%;
    }
    .head {
      display: flex;
      flex-wrap: wrap;
      align-items: baseline;
      justify-content: space-between;
      gap: var(--space-2);
      margin-block-end: var(--space-3);
    }
    .category {
      display: grid;
      align-content: start;
      gap: var(--space-2);
      padding-inline-end: var(--space-3);
      font-weight: var(--weight-strong);
      text-decoration: none;
    }
    .category__picture {
      aspect-ratio: 4 / 3;
      border-radius: var(--radius-l);
      background: var(--color-sunken) center / contain no-repeat;
    }
    @media (min-width: 480px) {
      :host {
        --carousel-slide: 25%;
      }
    }
  `,
})
export class CategoriesCarousel {
  private readonly warehouseService = inject(WarehouseService);

  readonly widgetData = input.required<HomePageWidget>();

  /**
   * Read by the template, by `tiles` and by `skipChoice`, so the type of the widget is judged in
   * one place.
   */
  protected readonly isMulti = computed(() => this.widgetData().type === HomePageWidgetType.MultiCategory);
  /**
   * A missing list counts as empty. For the multi type `tracking` is null, which makes Angular
   * leave the `data-tracking` attribute out.
   */
  protected readonly tiles = computed(() =>
    (this.widgetData().tiles ?? []).map((tile) => ({
      ...tile,
      tracking: this.isMulti() ? null : trackingData('link_click', tile.title, 'Home'),
    })),
  );

  /**
   * Bound to the tiles of both types, hence the check here: links of plain product categories
   * leave the warehouse service untouched. The catalogue link calls it too, but is rendered for
   * the multi type alone.
   */
  protected skipChoice(): void {
    if (this.isMulti()) this.warehouseService.skipWarehouseSelectionPage();
  }
}
