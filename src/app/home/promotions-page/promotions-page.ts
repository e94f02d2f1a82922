/*
 * Shows the promotions of the chosen depot and starts their loading where nobody else has. Data
 * comes back through the store: `load` dispatches a request for the depot, and the selectors give
 * the list and its state. The page also provides `SetOrders`, so that its cards share one instance
 * that lives as long as the page. The constructor sets up the refresh, the scroll to the top for
 * consignment, and the single scroll to the promotion named in the address.
 */
import { afterRenderEffect, Component, DOCUMENT, effect, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router, Scroll } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { filter } from 'rxjs';
import { cachedPaths } from '#app/api/paths';
import type { Product } from '#app/api/catalog/types';
import { selectHoldsConsignment } from '#app/cart/index';
import { CartSidebar } from '#app/cart-pages/index';
import { FeaturesService } from '#app/core/features/features-service';
import { selectOnline } from '#app/core/settings/selectors';
import { selectDepotId } from '#app/depots/index';
import { OfflineNotice } from '#app/offline/index';
import { BasePage, NewOrderLink, PageContent, PageSidebar } from '#app/layout/index';
import {
  keepMarketingFresh,
  promotionsPendingFromDepot,
  selectPromotionsFetched,
  selectPromotionsHaveFailed,
  selectPromotionsPending,
  selectStorefrontPromotions,
} from '#app/marketing/index';
import { AlertComponent } from '#app/ui/alert/alert';
import { OrderingFromPage, ProductModal } from '#app/products/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { EmptyState } from '#app/ui/empty-state/empty-state';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { PromotionCard } from './promotion-card';
import { PromotionNavigation } from './promotion-navigation';
import { SetOrders } from './set-orders';

/** What is on offer at the chosen depot. A code in the address leads to one of the offers. */
@Component({
  selector: 'kav-promotions',
  imports: [
    EmptyState,
    NewOrderLink,
    AlertComponent,
    BackButton,
    BasePage,
    CartSidebar,
    FailedLoad,
    OfflineNotice,
    PageContent,
    PageSidebar,
    ProductModal,
    PromotionCard,
    PromotionNavigation,
    TranslatePipe,
  ],
  providers: [SetOrders],
  templateUrl: './promotions-page.html',
  styleUrl: './promotions.css',
})
export class PromotionsPage {
  private readonly document = inject(DOCUMENT);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly depotId = this.store.selectSignal(selectDepotId);
  private readonly isLoaded = this.store.selectSignal(selectPromotionsFetched);

  /** From the address. */
  readonly code = input<string>();

  protected readonly hasHistory = inject(FeaturesService).ShowPromotionHistory;
  protected readonly isConsignment = this.store.selectSignal(selectHoldsConsignment);
  protected readonly isOnline = this.store.selectSignal(selectOnline);
  protected readonly promotions = this.store.selectSignal(selectStorefrontPromotions);
  protected readonly hasFailed = this.store.selectSignal(selectPromotionsHaveFailed);
  protected readonly isPending = this.store.selectSignal(selectPromotionsPending);
  protected readonly location = 'promotion page';
  protected readonly detailsLocation = 'product detail modal';
  protected readonly ordering = inject(OrderingFromPage);
  protected readonly product = signal<Product | null>(null);

  constructor() {
    // Where the client opens with this page, its start asks for them too.
    const isFirst = !this.router.currentNavigation()?.previousNavigation;
    // Coming from another page always loads, even if the store is filled. On the first page a load
    // that is running or done is enough, which avoids a second request. If there is neither, it
    // loads here too.
    if (!isFirst || !(this.isPending() || this.isLoaded())) this.load();
    keepMarketingFresh(cachedPaths.promotions, () => this.load());
    // Reruns when the consignment state changes, so the page also jumps up when the cart becomes
    // one while the page is open.
    effect(() => {
      // The reason why nothing can be ordered stands at the top.
      if (this.isConsignment()) this.document.defaultView?.scrollTo({ top: 0 });
    });
    // The router brings every new page to its top first.
    const hasSettled = toSignal(this.router.events.pipe(filter((event) => event instanceof Scroll)));
    // Needs both the promotion in the list and the router's scroll, in whichever order they come.
    // It runs after rendering, when the element with the code as its id can be found.
    const arriving = afterRenderEffect(() => {
      const isThere = this.promotions().some(({ code }) => code === this.code());
      if (!isThere || !hasSettled()) return;
      this.document.getElementById(this.code() ?? '')?.scrollIntoView();
      // Without this, each later refresh of the list could pull the reader back to the promotion.
      arriving.destroy();
    });
  }

  /**
   * The depot is read at the time of the call, so a later refresh asks for the depot chosen by
   * then.
   */
  protected load(): void {
    this.store.dispatch(promotionsPendingFromDepot(this.depotId()));
  }
}
