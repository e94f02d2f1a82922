import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectCatalogBrandGroups } from '#app/catalog/index';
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
  protected readonly allBrands = allBrands;
  protected readonly brands = inject(Store).selectSignal(selectCatalogBrandGroups);
}
