/*
 * Lays out links in a grid: a fixed first tile that leads to all brands, then one tile for each
 * brand given, in the order given. The name of a brand serves as its key in the loop, its label
 * for screen readers and the last part of its route, so names need to be unique within the list.
 */
import { Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import type { BrandGroup } from '#app/api/catalog/types';
import { allBrands } from './all-brands';
import { BrandLogo } from './brand-logo';

/** A tile for each brand, which opens its products. */
@Component({
  selector: 'kav-brand-list',
  imports: [BrandLogo, RouterLink, TranslatePipe],
  template: `
    <a routerLink="/brands/all" [attr.aria-label]="allBrands.name | translate">
      <kav-brand-logo [brand]="allBrands" />
    </a>
    @for (brand of brands(); track brand.name) {
      <a [routerLink]="['/brands', brand.name]" [attr.aria-label]="brand.name">
        <kav-brand-logo [brand]="brand" />
      </a>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(9rem, 1fr));
      gap: var(--space-3);
      margin-block-start: var(--space-4);
    }
    a {
      color: inherit;
      text-decoration: none;
    }
  `,
})
export class BrandList {
  readonly brands = input.required<readonly BrandGroup[]>();

  /**
   * A template reaches only members of its class, so the imported constant is repeated as a field.
   */
  protected readonly allBrands = allBrands;
}
