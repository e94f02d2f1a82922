import { booleanAttribute, Component, computed, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormArray, FormGroup } from '@angular/forms';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { filter } from 'rxjs';
import type { OrderDelivery } from '#app/api/orders/types';
import type {
  AddToCartEvent,
  ChangeQuantityEvent,
  ProductPageName,
  RemoveFromCartEvent,
} from '#app/catalog/index';
import { ProductService } from '#app/catalog/index';
import { AnalyticService, AppInsightsService, TelemetryEventName } from '#app/core/analytics/index';
import { selectUserType } from '#app/core/auth-state/selectors';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { PageName } from '#app/core/config/page-name';
import { StandingPage } from '#app/core/router-state/standing-page';
import { selectSettingsData } from '#app/core/settings/selectors';
import { Printing } from '#app/ui/long-list/printing';
import { EndWatch } from '#app/ui/paged-list/end-watch';
import { ProductTile } from '../product-tile/product-tile';
import { ProductUnits } from '../product-tile/units/product-units';
import { QuantityInput } from '../quantity-input/quantity-input';
import { type DrawnRow, drawnRows, type PagePlace } from './drawn-rows';
import { keepKeyboardPlace } from './keyboard-place';
import { LineSelection } from './line-selection';
import { injectOnlyLooks } from './only-looks';
import { changedItem, inOrder, isLocked, leastQuantity, ListedItem, quantityOf } from './line-quantity';
import { SelectionBar } from './selection-bar';
import { groupBySupplier, isTaken, SupplierGroup } from './supplier-groups';
import { SupplierSwitch } from './supplier-switch';
import { SupplierHeading } from './supplier-heading';
import { selectWarehouses } from '#app/depots/index';

const selectSurroundings = createSelector({
  userType: selectUserType,
  settings: selectSettingsData,
  warehouses: selectWarehouses,
});

interface Section {
  title?: string;
  supplier?: SupplierGroup;
  items: readonly ListedItem[];
}

const keyOf = ({ supplier, title = '' }: Section): string => supplier?.storeId ?? title;

/** The one list of products and lines that have a quantity. It tells its host what was changed. */
@Component({
  selector: 'kav-product-list',
  imports: [EndWatch, ProductTile, QuantityInput, SelectionBar, SupplierHeading, TranslatePipe],
  templateUrl: './product-list.html',
})
export class ProductList {
  private readonly analyticService = inject(AnalyticService);
  private readonly store = inject(Store);
  private readonly telemetry = inject(AppInsightsService);
  private readonly units = inject(ProductUnits);
  private readonly selection = inject(LineSelection);
  private readonly supplierSwitch = inject(SupplierSwitch);
  private readonly takesAll = inject(ConfigurationService).takesWholeCart();
  private readonly surroundings = this.store.selectSignal(selectSurroundings);
  private readonly url = inject(StandingPage).url;

  readonly products = input.required<readonly ListedItem[]>();
  readonly pageName = input<ProductPageName>('Brand');
  readonly readonly = input(false, { transform: booleanAttribute });
  /** Otherwise quantities end at one. */
  readonly canDelete = input(true);
  readonly groupingBySupplier = input(false);
  readonly isGridViewActive = input(false);
  /** Lists drinks with and without alcohol apart, on the checkout. */
  readonly useSeparateByAlcoType = input(false);
  /** For hundreds of products, of which the window shows a few. */
  readonly isLong = input(false, { transform: booleanAttribute });
  /** The place of this list among several, which may be many lines together. */
  readonly pagePlace = input<PagePlace>();
  readonly isCartSidebar = input(false);
  readonly isEmpties = input(false);
  readonly isDistributor = input(false);
  readonly isVanSalesMan = input(false);
  readonly showDeliveredColumn = input(false);
  readonly showConfirmedColumn = input(false);
  readonly orderStatus = input<string>();
  readonly orderHasInvoice = input(false);
  readonly isPointsCurrency = input(false);
  readonly isOfflineOrder = input(false);
  readonly isBasketOverlay = input(false);
  readonly isOrderTemplate = input(false);
  readonly isReportIssue = input(false);
  readonly orderDeliveries = input<OrderDelivery[]>([]);
  /** The n-th row takes the n-th form. */
  readonly issuesForm = input<FormArray>();
  readonly isUpdateQuantityBaseOnProduct = input(false);
  readonly estimatedDeliveryDate = input<{ formattedValue: string }>();
  readonly massOrderPageCall = input<string>();

  readonly addToCart = output<ListedItem>();
  readonly sendChangeQuantity = output<ListedItem>();
  readonly removeFromCart = output<ListedItem>();
  readonly openModal = output<ListedItem>();

  /** The last line for which the user would not change the supplier: its field shows again what the cart holds. */
  protected readonly kept = signal<{ id: string; quantity: 0 } | null>(null);
  private readonly onlyLooks = injectOnlyLooks();
  /** The colour of a counted quantity says nothing where each line has been ordered anyway. */
  protected readonly quantityModifier = computed(() =>
    this.isCartSidebar() || this.isDistributor() || this.pageName() === PageName.ORDERMODAL ? 'plain' : '',
  );
  protected readonly userType = computed(() => this.surroundings().userType ?? undefined);
  protected readonly rules = computed(() => {
    const { settings } = this.surroundings();
    return {
      isReadonly: this.readonly() || this.onlyLooks(),
      isDistributor: this.isDistributor(),
      showsDelivered: this.showDeliveredColumn(),
      canDelete: this.canDelete(),
      showsOrdered: Boolean(
        settings.showActualQuantityOrderedByTheCustomer &&
        this.orderStatus() === 'Delivered' &&
        this.showDeliveredColumn(),
      ),
    };
  });
  private readonly items = computed(() =>
    inOrder(this.products(), this.pageName()).map((item) => this.units.shown(item, this.isGridViewActive())),
  );
  /** The cart shows what the next order takes; where the build forbids a choice, it takes everything. */
  protected readonly canSelect = computed(
    () => this.groupingBySupplier() && this.pageName() === PageName.CARTSIDEBAR && !this.takesAll,
  );
  protected readonly sections = computed<Section[]>(() => {
    const items = this.items();
    if (this.groupingBySupplier() && !this.isGridViewActive()) return this.bySupplier(items);
    const isCheckout = this.url().includes('/checkout');
    const alcoholic = items.filter(({ isAlcoholic }) => isAlcoholic);
    const others = items.filter(({ isAlcoholic }) => !isAlcoholic);
    if (!isCheckout || !this.useSeparateByAlcoType() || !alcoholic.length || !others.length)
      return [{ items }];
    return [
      { title: 'cart.summary-page.alco-product-title', items: alcoholic },
      { title: 'cart.summary-page.non-alco-product-title', items: others },
    ];
  });

  private readonly isPrinting = inject(Printing).isRunning;
  /** Parts of a list of many lines that the user has come near. */
  private readonly seen = signal<ReadonlySet<string>>(new Set());
  protected readonly drawn = computed(() => {
    let { before, total } = this.pagePlace() ?? { before: 0, total: this.items().length };
    // The catalogue leads back to where it was left, which needs the true height of its rows.
    if (this.isLong() || this.isPrinting()) total = 0;
    return this.sections().map((section) => {
      const rows = drawnRows(section.items, this.seen(), keyOf(section), { before, total });
      before += section.items.length;
      return { ...section, key: keyOf(section), rows };
    });
  });

  protected readonly quantityOf = (item: ListedItem) => quantityOf(item, this.rules());
  protected readonly leastQuantity = (item: ListedItem) => leastQuantity(item, this.rules());
  protected readonly isLocked = (item: ListedItem) => isLocked(item, this.rules());

  constructor() {
    keepKeyboardPlace();
    const confirms: readonly string[] = [PageName.ORDERTEMPLATES, PageName.ORDERSUGGESTIONS];
    inject(ProductService)
      .removedProduct.pipe(filter(Boolean), takeUntilDestroyed())
      .subscribe((removed) => {
        if (confirms.includes(this.pageName())) this.removeFromCartHandler({ quantity: 0 }, removed);
      });
  }

  protected draw({ id }: DrawnRow): void {
    this.seen.update((seen) => new Set([...seen, id]));
  }

  protected issueForm(index: number): FormGroup | undefined {
    return this.issuesForm()?.at(index) as FormGroup | undefined;
  }

  protected selectLine({ status, product }: { status: boolean; product: ListedItem }): void {
    this.selection.select([product.id], status);
  }

  protected addToCartHandler(event: AddToCartEvent, item: ListedItem): void {
    const changed = changedItem(item, event);
    if (this.maySell(item, changed)) this.addToCart.emit(changed);
  }

  protected sendChangeQuantityHandler(event: Partial<ChangeQuantityEvent>, item: ListedItem): void {
    const changed = this.isVanSalesMan()
      ? { ...item, deliveredQuantity: event.quantity }
      : changedItem(item, event);
    if (this.maySell(item, changed)) this.sendChangeQuantity.emit(changed);
  }

  protected removeFromCartHandler(event: RemoveFromCartEvent, item: ListedItem): void {
    const { addMethod, id } = { id: undefined, ...event };
    this.removeFromCart.emit(changedItem(item, { addMethod, id }));
  }

  protected openModalHandler(item: ListedItem): void {
    this.analyticService.sendProductClick(item, 'select Product PLP');
    this.analyticService.sendProductDetailInfo(item);
    const { id, sku } = item;
    this.telemetry.trackEvent(TelemetryEventName.ProductItemClick, { productId: id, sku });
    this.openModal.emit(item);
  }

  /** What goes out of the cart may go whoever sells it. */
  private maySell(item: ListedItem, wanted: ListedItem): boolean {
    if (!wanted.quantity) return true;
    return this.supplierSwitch.maySell(item, wanted, () => this.kept.set({ id: item.id, quantity: 0 }));
  }

  private bySupplier(items: readonly ListedItem[]): Section[] {
    const shown = this.pageName() === PageName.SUMMARY && !this.takesAll ? items.filter(isTaken) : items;
    const { settings, warehouses } = this.surroundings();
    const nameOf = (storeId: string) =>
      settings.showDistributorNameOnMultiSupplierSections
        ? warehouses.find((depot) => depot.storeId === storeId)?.storeName
        : undefined;
    return groupBySupplier(shown, nameOf).map((supplier) => ({ supplier, items: supplier.products }));
  }
}
