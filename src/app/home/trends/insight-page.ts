/*
 * Finds one insight in the store by the code in the address and offers its products for ordering.
 * The list, the cart lines and the load states come from the store as signals, and the computed
 * fields follow them, so a refreshed list or a changed cart reaches the template without further
 * calls. The constructor keeps the list fresh and sends an offline user back to the overview.
 */
import { Component, computed, effect, inject, input, signal } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { Router, RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { cachedPaths } from '#app/api/paths';
import type { Product } from '#app/api/catalog/types';
import { selectChosenLines } from '#app/cart/index';
import { CartSidebar } from '#app/cart-pages/index';
import { FeaturesService } from '#app/core/features/features-service';
import { mergeCartLinesIntoProducts } from '#app/core/quantity/merge-cart-lines';
import { selectOnline } from '#app/core/settings/selectors';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import {
  insightsPending,
  keepMarketingFresh,
  selectInsights,
  selectInsightsFetched,
  selectInsightsHaveFailed,
} from '#app/marketing/index';
import { OrderingFromPage, ProductList, ProductModal } from '#app/products/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { EmptyState } from '#app/ui/empty-state/empty-state';
import { ModalComponent } from '#app/ui/modals/modal/modal';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { DocumentLinks } from './document-links';
import { InsightCover } from './insight-cover';
import { InsightDate } from './insight-date';

/** One article, with the products that it speaks of. */
@Component({
  selector: 'app-insight',
  imports: [
    BackButton,
    BasePage,
    CartSidebar,
    DocumentLinks,
    EmptyState,
    InsightCover,
    InsightDate,
    FailedLoad,
    ModalComponent,
    PageContent,
    PageSidebar,
    ProductList,
    ProductModal,
    RouterLink,
    TranslatePipe,
  ],
  templateUrl: './insight-page.html',
  styleUrl: './insight-page.css',
})
export class InsightPage {
  private readonly hasArticles = inject(FeaturesService).Insights;
  private readonly router = inject(Router);
  private readonly sanitizer = inject(DomSanitizer);
  private readonly store = inject(Store);
  private readonly insights = this.store.selectSignal(selectInsights);
  private readonly isFetched = this.store.selectSignal(selectInsightsFetched);
  private readonly lines = this.store.selectSignal(selectChosenLines);

  /** From the address. */
  readonly code = input.required<string>();

  protected readonly location = 'insights page';
  protected readonly detailsLocation = 'product detail modal';
  protected readonly ordering = inject(OrderingFromPage);
  /**
   * Undefined both before the list has come and when no insight has this code; isAwaited tells the
   * two apart.
   */
  protected readonly insight = computed(() => this.insights().find(({ code }) => code === this.code()));
  protected readonly hasFailed = this.store.selectSignal(selectInsightsHaveFailed);
  /**
   * Without the feature nothing is requested here, so waiting for isFetched alone could go on for
   * ever. With hasArticles false this is false at once.
   */
  protected readonly isAwaited = computed(() => this.hasArticles && !this.isFetched());
  /**
   * Computed again when the insight or the cart lines change. Without an insight it merges into an
   * empty list.
   */
  protected readonly products = computed(() =>
    mergeCartLinesIntoProducts(this.insight()?.products ?? [], this.lines()),
  );
  protected readonly product = signal<Product | null>(null);
  protected readonly document = signal<string | null>(null);
  /**
   * Angular takes the address of a frame only as a value marked by its sanitizer, and the mark
   * skips its own check. As a computed, it hands out the same object until the address changes;
   * null passes through as null.
   */
  protected readonly frame = computed(() => {
    const address = this.document();
    return address && this.sanitizer.bypassSecurityTrustResourceUrl(address);
  });

  constructor() {
    if (this.hasArticles) keepMarketingFresh(cachedPaths.insights, () => this.load());
    const isOnline = this.store.selectSignal(selectOnline);
    // The list says why there is no article.
    effect(() => void (isOnline() || this.router.navigateByUrl('/trends', { replaceUrl: true })));
  }

  protected load(): void {
    this.store.dispatch(insightsPending());
  }
}
