/*
 * Lets somebody edit a draft of the applied filter choice and hands it to AdvanceFilterService in
 * one go. Handlers pass their part to change(), which merges it into the draft and reports the
 * click to the analytics. A new category or brand, and clearing, also go through renewOffers(),
 * which drops package types and price and sends the draft into the renewal stream. The answer
 * replaces the found offers, and computed signals derive the switches and lists from both.
 */
import { Component, computed, inject, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { catchError, EMPTY, Subject, switchMap } from 'rxjs';
import type { FilterItem, PriceRange } from '#app/api/catalog/types';
import { AnalyticService } from '#app/core/analytics/index';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { Permissions } from '#app/core/session/permissions';
import { selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { AdvanceFilterService } from '../advance-filter-service';
import { FilterReports } from '../filter-reports';
import { OfferedFilters } from '../offered-filters';
import { BrandStrip } from '../brand-strip/brand-strip';
import { criteriaOf } from '../choice-criteria';
import { filterAttributes } from '../filter-attributes';
import { FilterLabelPipe } from '../filter-label';
import { withChosen } from '../filter-offers';
import { isChosen, toggleOption } from '../option-key';
import { OptionList } from '../option-list';
import { Pill } from '../pill/pill';
import { FilterSection } from './filter-section';
import { iconOf, isStaticFilterOn, staticFiltersOf, toggleStaticFilter } from '../static-filters';
import { allProducts, CategoryChoice, FilterChoice, noChoice, StaticFilter } from '../types';
import { FilterActions } from '../filter-actions';

/** All filters at once. Nothing counts before "Apply". */
@Component({
  selector: 'kav-advance-filter-panel',
  imports: [BrandStrip, FilterActions, FilterLabelPipe, FilterSection, OptionList, Pill, TranslatePipe],
  templateUrl: './advance-filter-panel.html',
  styleUrl: './advance-filter-panel.css',
})
export class AdvanceFilterPanel {
  private readonly analyticService = inject(AnalyticService);
  private readonly filters = inject(AdvanceFilterService);
  private readonly offered = inject(OfferedFilters);
  private readonly reports = inject(FilterReports);
  private readonly settings = inject(Store).selectSignal(selectSettingsData);
  private readonly storeSettings = inject(Store).selectSignal(selectStoreSettings);
  private readonly translateService = inject(TranslateService);
  private readonly renewal = new Subject<FilterChoice>();
  /** What was pressed here, for the analytics. */
  private pressed: Partial<FilterChoice> = {};
  /** What there is to choose from belongs to the category and the brand. */
  private areOffersNew = true;

  readonly closed = output();

  /**
   * A signal of its own that starts with the applied choice, so edits stay in the panel until
   * apply(). It reads an injected field, which therefore has to be initialised above it.
   */
  protected readonly choice = signal(this.filters.choice());
  /**
   * Holds the offers as they were received. apply() hands over these, not the version that
   * offers() adapts to the draft and to the permission for prices.
   */
  private readonly found = signal(this.offered.current());
  private readonly maySeePrices = inject(Permissions).maySeePrices;
  protected readonly offers = computed(() => {
    const offers = withChosen(this.found(), this.choice());
    return this.maySeePrices() ? offers : { ...offers, priceRanges: [] };
  });
  protected readonly categories = this.filters.categories;
  /**
   * The choice stores null for all products, while the list of categories has an entry for them.
   * This maps null to that entry, and chooseCategory() maps it back.
   */
  protected readonly category = computed(() => this.choice().category ?? allProducts);
  protected readonly priceRanges = computed(() => {
    const { priceRange } = this.choice();
    return priceRange ? [priceRange] : [];
  });
  protected readonly rules = injectCountryRules();
  protected readonly iconOf = iconOf;
  protected readonly isChosen = isChosen;
  protected readonly isStaticFilterOn = isStaticFilterOn;
  protected readonly isCategoryOpen = signal(true);

  /** Two package types or price ranges are switches beside the others, not a section of their own. */
  protected readonly switches = computed(() => {
    const { packageTypes, priceRanges } = this.offers();
    const statics = staticFiltersOf(this.offers(), this.choice().staticFilters, {
      'in-stock':
        !this.rules.hidesStockFilter && !this.storeSettings()?.excludeOutOfStockProductsFromCustomersCatalog,
      'is-favorite': false,
      'is-alcoholic': true,
      'is-high-profit': this.settings().enableHighProfitQuickFilter,
    });
    // Longer lists come back empty: with three package types and two price ranges, packageTypes is
    // [] and priceRanges keeps both.
    return {
      statics,
      packageTypes: packageTypes.length <= 2 ? packageTypes : [],
      priceRanges: priceRanges.length <= 2 ? priceRanges : [],
    };
  });
  protected readonly hasSwitches = computed(
    () => !this.rules.hidesFilterSwitches && Object.values(this.switches()).some(({ length }) => length > 0),
  );

  constructor() {
    const alertService = inject(AlertService);
    // switchMap drops a pending request when a newer one starts, so a late answer for an earlier
    // category cannot overwrite the current offers. The error is caught inside the inner stream,
    // after tellFailure has seen it; caught outside, one failure would end the renewal for good.
    this.renewal
      .pipe(
        switchMap((choice) =>
          this.offered.find(choice).pipe(
            tellFailure(alertService),
            catchError(() => EMPTY),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((offers) => {
        this.found.set(offers);
        this.areOffersNew = true;
      });
  }

  /**
   * Without a category the draft and the offers stay as they are, but the click is still reported.
   */
  protected chooseCategory(category: CategoryChoice | undefined): void {
    // A click on the chosen one.
    if (!category) return this.change({});
    this.isCategoryOpen.set(false);
    // The brand goes too, as it was picked under the former category. From Marren under all
    // products, a click on Beer leaves category Beer and brand null.
    this.change({ category: category.id === allProducts.id ? null : category, brand: null });
    this.renewOffers();
  }

  protected chooseBrand(brand: string | null): void {
    this.change({ brand });
    this.renewOffers();
  }

  protected choosePackageTypes(packageTypes: readonly FilterItem[]): void {
    this.change({ packageTypes });
  }

  protected togglePackageType(option: FilterItem): void {
    this.change({ packageTypes: toggleOption(this.choice().packageTypes, option) });
  }

  protected choosePriceRange(priceRange: PriceRange | undefined): void {
    this.change({ priceRange: priceRange ?? null });
  }

  protected toggleStatic(filter: StaticFilter): void {
    this.change({ staticFilters: toggleStaticFilter(this.choice().staticFilters, filter) });
  }

  protected clear(): void {
    // Reports the choice that is applied, not the draft, so this has to do with what was in force
    // before the panel was edited.
    this.reports.reset(this.filters.choice());
    const { brandOwners, sortOrder, staticFilters } = this.choice();
    // Static filters without a switch in this panel stay on, as do brand owners and sort order.
    // They are worked out before the draft is reset, because switches() depends on the draft.
    const hidden = staticFilters.filter((filter) => !isStaticFilterOn(this.switches().statics, filter));
    this.choice.set({ ...noChoice, brandOwners, sortOrder, staticFilters: hidden });
    this.renewOffers();
  }

  protected apply(): void {
    // While a request is pending or has failed, the found offers belong to another category or
    // brand, so null goes out instead.
    this.filters.apply(this.choice(), this.areOffersNew ? this.found() : null);
    this.closed.emit();
  }

  private change(change: Partial<FilterChoice>): void {
    this.choice.update((choice) => ({ ...choice, ...change }));
    // Collects the presses since the panel was built, apart from filters that were applied before.
    // The price range comes last in the spread and is thus left out of the report.
    this.pressed = { ...this.pressed, ...change, priceRange: null };
    const { category } = this.pressed;
    // Null means that all products were pressed and gets their translated title; undefined means
    // that no category was pressed, and no name is sent.
    const name = category === null ? this.translateService.instant(allProducts.title) : category?.name;
    const criteria = criteriaOf({ ...noChoice, ...this.pressed });
    const attributes = filterAttributes(criteria, name && [name], true);
    this.analyticService.sendFilterInteractionClickEventInfo(attributes);
  }

  /** What was chosen among the old package types and prices may not exist among the new ones. */
  private renewOffers(): void {
    this.choice.update((choice) => ({ ...choice, packageTypes: [], priceRange: null }));
    // Has to come before next(): an answer that arrives synchronously sets the flag to true within
    // that call, and a later false would undo it.
    this.areOffersNew = false;
    this.renewal.next(this.choice());
  }
}
