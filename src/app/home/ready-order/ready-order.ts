/*
 * Shows a short list of products that can be changed, thinned out and taken as a whole, and
 * reports to analytics how that ended. The products that come in are copied into rows, which the
 * user's changes replace; the displayed lines are derived from the rows, while the rows themselves
 * go out. The component neither fills the cart nor closes anything: its parent does so on the
 * outputs.
 */
import { Component, computed, inject, input, linkedSignal, OnDestroy, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { Product } from '#app/api/catalog/types';
import { ProductService } from '#app/catalog/index';
import { AnalyticRouteService, AnalyticService } from '#app/core/analytics/index';
import { selectCountsPackages } from '#app/core/features/feature-selector';
import { linesInPackages } from '#app/core/quantity/lines-in-packages';
import type { OfferingPage } from '#app/marketing/index';
import { ProductTile, QuantityInput } from '#app/products/index';
import { ButtonComponent } from '#app/ui/button/button';

const reportName = 'fast-order';

/**
 * A short order that is ready to go into the cart, at once and as the user has changed it. It shows packages, like
 * every list; what nobody changes goes back as the server has counted it.
 */
@Component({
  selector: 'kav-ready-order',
  imports: [ButtonComponent, ProductTile, QuantityInput, TranslatePipe],
  templateUrl: './ready-order.html',
})
export class ReadyOrder implements OnDestroy {
  private readonly analyticRouteService = inject(AnalyticRouteService);
  private readonly analyticService = inject(AnalyticService);
  private readonly countsPackages = inject(Store).selectSignal(selectCountsPackages);
  /**
   * Tells the two ends apart on destruction: only a list that was not taken is reported as closed.
   */
  private isTaken = false;

  readonly title = input('');
  readonly subTitle = input<string>();
  readonly text = input<string>();
  readonly products = input.required<readonly Product[]>();
  readonly location = input.required<OfferingPage>();

  readonly addProducts = output<Product[]>();
  readonly closed = output();
  /** The last product has been removed. */
  readonly lastRemoved = output();

  /**
   * Writable, but tied to the input: new products replace the rows and with them what the user has
   * changed.
   */
  private readonly rows = linkedSignal(() => [...this.products()]);
  /** A suggestion names the package, so there is no other unit to choose. */
  protected readonly lines = computed(() =>
    linesInPackages(this.rows(), this.countsPackages()).map((line) => ({
      ...line,
      unitsOfMeasure: undefined,
    })),
  );

  constructor() {
    this.analyticRouteService.fastOrderModalEvents('fast_order_modal_view');
    this.analyticService.sendFastModalAnalyticData(reportName);
    // The product service may also emit an empty value, which must not reach remove.
    inject(ProductService)
      .removedProduct.pipe(takeUntilDestroyed())
      .subscribe((product) => product && this.remove(product.id));
  }

  ngOnDestroy(): void {
    if (!this.isTaken) this.analyticRouteService.fastOrderModalEvents('fast_order_modal_close');
  }

  /**
   * A quantity of 0 keeps its row, so the user can raise it again; addAll leaves it out.
   */
  protected change(id: string, quantity: number): void {
    this.rows.update((rows) => rows.map((row) => (row.id === id ? { ...row, quantity } : row)));
  }

  protected remove(id: string): void {
    this.rows.update((rows) => rows.filter((row) => row.id !== id));
    if (!this.rows().length) this.lastRemoved.emit();
  }

  /**
   * The flag comes first, because the parent closes the modal while it handles the output. With
   * rows of 2 and 0, only the first is reported and emitted; with nothing above 0 an empty list
   * goes out.
   */
  protected addAll(): void {
    this.isTaken = true;
    const wanted = this.rows().filter(({ quantity }) => quantity > 0);
    this.analyticService.sendAddAllProductsEventInfo(wanted, reportName, this.location());
    this.addProducts.emit(wanted);
  }
}
