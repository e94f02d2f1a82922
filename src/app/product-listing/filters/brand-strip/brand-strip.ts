/*
 * Shows brands as a row of toggle buttons and reports clicks, without holding a choice of its own.
 * The parent passes the chosen name in through active and has to update it after onBrandClick, or
 * the marked button stays as it was. Names are compared exactly and also serve as keys of the
 * loop.
 */
import { Component, input, output } from '@angular/core';
import type { BrandGroup } from '#app/api/catalog/types';
import { ScrollStrip } from '#app/ui/scroll-strip/scroll-strip';
import { revealChosen } from '../../strips/reveal-chosen';

/** Brands to narrow a list by; a second click on the chosen one takes it back. */
@Component({
  selector: 'kav-advanced-brand-carousel',
  imports: [ScrollStrip],
  template: `
    <kav-scroll-strip>
      @for (brand of brands(); track brand.name) {
        @let isActive = brand.name === active();
        <button
          class="brand"
          type="button"
          [attr.aria-pressed]="isActive"
          [class.brand--active]="isActive"
          [title]="brand.name"
          (click)="onBrandClick.emit(isActive ? null : brand.name)"
        >
          @if (brand.imageUrl) {
            <img alt="" class="brand__picture" [src]="brand.imageUrl" />
          }
          {{ brand.name.slice(0, longestName()) }}
        </button>
      }
    </kav-scroll-strip>
  `,
  styleUrl: './brand-strip.css',
})
export class BrandStrip {
  readonly brands = input.required<readonly BrandGroup[]>();
  /**
   * Null marks no button.
   */
  readonly active = input.required<string | null>();
  /** Letters of a name that are shown. */
  readonly longestName = input(Infinity);
  /**
   * Carries the name of the clicked brand, or null when that brand was the active one.
   */
  readonly onBrandClick = output<string | null>();

  constructor() {
    // The inputs are handed over as signals, unread: a required input has no value yet in the
    // constructor, and reading it there would throw.
    revealChosen(this.active, this.brands);
  }
}
