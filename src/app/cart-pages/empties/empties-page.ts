/*
 * Lists the containers that belong to goods in the cart, or all known ones once the user asks for
 * them, and passes his changes on to `OrderingFromPage`. Catalogue, cart lines and depot are
 * signals of the store; the constructor requests the catalogue, and the list follows when it
 * arrives. If a flag in local storage says so, an effect also adds what is missing. Two sets of
 * SKUs keep that from repeating: those the user took out, kept by `ProductService`, and those this
 * page has added already.
 */
import { Component, computed, DestroyRef, effect, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { fromEvent } from 'rxjs';
import type { ProductRecord } from '#app/api/catalog/types';
import { selectCartItems, selectDepotLines } from '#app/cart/index';
import { emptiesCatalogPending, ProductService, selectEmptiesProducts } from '#app/catalog/index';
import { StorageKey } from '#app/core/config/storage-key';
import { FeaturesService } from '#app/core/features/features-service';
import { asServerCounts } from '#app/core/quantity/units';
import { depotName, selectDepot } from '#app/depots/index';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import { OrderingFromPage, ProductList } from '#app/products/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { ButtonComponent } from '#app/ui/button/button';
import { CartSidebar } from '../sidebar/cart-sidebar';
import { emptiesOfCart, missingEmpties } from './missing-empties';

const place = 'empties page';

/** The containers that can go back with the order. */
@Component({
  selector: 'kav-empties-page',
  imports: [
    BackButton,
    BasePage,
    ButtonComponent,
    CartSidebar,
    PageContent,
    PageSidebar,
    ProductList,
    TranslatePipe,
  ],
  template: `
    <kav-base-page>
      <kav-back-button backLink="/cart" fromHistory />
      <kav-content>
        <h1 class="title">{{ 'catalog.empties.title' | translate }}</h1>
        @if (depot() && shown().length) {
          <p class="title">{{ 'catalog.empties.to' | translate: { depot: depot() } }}</p>
        }
        <kav-product-list
          pageName="Empties"
          [isEmpties]="true"
          [products]="shown()"
          (addToCart)="bring($event)"
          (sendChangeQuantity)="bring($event)"
          (removeFromCart)="remove($event)"
        />
        @if (shown().length < empties().length) {
          @if (!shown().length) {
            <p>
              {{
                (depot() ? 'catalog.empties.none-from' : 'catalog.empties.none')
                  | translate: { depot: depot() }
              }}
            </p>
          }
          <kav-button
            class="all"
            buttonType="button"
            modifier="rounded bordered"
            pageName="Empties page"
            [caption]="'catalog.empties.see-all' | translate"
            (kavClick)="showsAll.set(true)"
          />
        }
      </kav-content>
      <ng-template kav-sidebar><kav-cart-sidebar /></ng-template>
    </kav-base-page>
  `,
  styles: `
    .title {
      margin-block-end: var(--space-4);
    }
    .all {
      display: block;
      margin-block-start: var(--space-4);
    }
  `,
})
export class EmptiesPage {
  private readonly ordering = inject(OrderingFromPage);
  private readonly productService = inject(ProductService);
  private readonly store = inject(Store);
  private readonly countsPackages = inject(FeaturesService).UsePackagesWithCartsAndOrders;
  private readonly lines = this.store.selectSignal(selectDepotLines);
  private readonly allLines = this.store.selectSignal(selectCartItems);
  private readonly depotInForce = this.store.selectSignal(selectDepot);
  private readonly nameOf = depotName();
  /** Each is added once: what the server refuses must not come again and again. */
  private readonly added = new Set<string>();

  protected readonly empties = this.store.selectSignal(selectEmptiesProducts);
  protected readonly showsAll = signal(false);
  /**
   * With E1 and E2 in the catalogue and goods only in E1, this holds E1 alone, and the button for
   * the rest appears because 1 is less than 2. Nothing here sets `showsAll` back, so the full list
   * stays until the page is left.
   */
  protected readonly shown = computed(() =>
    this.showsAll() ? this.empties() : emptiesOfCart(this.empties(), this.lines()),
  );
  /** To whom they go, where the cart also holds what others deliver. */
  protected readonly depot = computed(() => {
    // With 4 of 6 cart lines in the depot's part the name is shown; with 6 of 6 it is null, and
    // the texts name nobody.
    const depot = this.depotInForce();
    return depot && this.lines().length < this.allLines().length ? this.nameOf()(depot) : null;
  });

  constructor() {
    this.store.dispatch(emptiesCatalogPending());
    // Only the list of empties may start this again. `addMissing` reads the cart and also changes
    // it, so if it were tracked, each line it adds would run the effect once more.
    effect(() => {
      const empties = this.empties();
      // Local storage is no signal: the flag counts as it stands when the effect runs, and setting
      // it later starts nothing.
      const addsMissing =
        localStorage.getItem(StorageKey.autoAddEmpties) === 'true' && !untracked(this.showsAll);
      // An empty list may just mean that the catalogue has not arrived; the effect runs again when
      // it has.
      if (empties.length && addsMissing) untracked(() => this.addMissing());
    });
    // Flag and memory go together. If the flag outlived the memory, the next visit would add again
    // what the user had taken out.
    const forget = () => {
      this.productService.forgetUnwantedEmpties();
      localStorage.removeItem(StorageKey.autoAddEmpties);
    };
    // Covers leaving by the router; a reload or a closed tab does not destroy the component, which
    // is why `pagehide` calls the same function.
    inject(DestroyRef).onDestroy(forget);
    // After a reload nobody would know what the user has taken out.
    fromEvent(window, 'pagehide').pipe(takeUntilDestroyed()).subscribe(forget);
  }

  protected bring(empty: ProductRecord): void {
    this.ordering.bring(empty, place);
  }

  /**
   * The SKU is noted before the line goes, so that a later run of `addMissing` already finds it
   * among the unwanted ones.
   */
  protected remove(empty: ProductRecord): void {
    if (empty.isReturnableEmpty) {
      this.productService.addUnwantedEmpty(empty.sku);
    }
    this.ordering.remove(empty, place);
  }

  private addMissing(): void {
    const { unwantedEmpties: removed } = this.productService;
    for (const { empty, quantity } of missingEmpties(this.empties(), this.lines(), [
      ...removed,
      ...this.added,
    ])) {
      // Marked before the order is sent, so a refusal does not lead to a second try. The set
      // belongs to this instance, and a new visit starts with none.
      this.added.add(empty.sku);
      // The containers are counted from the cart lines and restated for the server with the
      // package size and the feature setting. The result goes on a copy, so the product in the
      // store keeps its own quantity.
      const ordered = asServerCounts(quantity, empty.packageSize, this.countsPackages);
      this.bring({ ...empty, quantity: ordered });
    }
  }
}
