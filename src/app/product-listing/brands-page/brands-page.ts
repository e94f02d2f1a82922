import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { CartSidebar } from '#app/cart-pages/index';
import { offlineCatalogPending, selectCurrentCatalogIsReady } from '#app/catalog/index';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { SearchBox } from '../search-box/search-box';
import { BrandList } from './brand-list';

/** Where the catalogue begins: its brands. */
@Component({
  selector: 'app-brands-page',
  imports: [BackButton, BasePage, BrandList, CartSidebar, PageContent, PageSidebar, SearchBox, TranslatePipe],
  template: `
    <kav-base-page>
      <kav-back-button />
      <kav-content>
        <h1>{{ 'catalog.brands-page.title' | translate }}</h1>
        <kav-search (setSearchValue)="setSearchValue($event)" />
        <kav-brand-list />
      </kav-content>
      <kav-sidebar><kav-cart-sidebar /></kav-sidebar>
    </kav-base-page>
  `,
})
export class BrandsPage {
  private readonly router = inject(Router);
  private readonly store = inject(Store);

  constructor() {
    if (!this.store.selectSignal(selectCurrentCatalogIsReady)()) this.store.dispatch(offlineCatalogPending());
  }

  protected setSearchValue(text: string): void {
    void this.router.navigate(['/brands/all'], { queryParams: text ? { search: text } : {} });
  }
}
