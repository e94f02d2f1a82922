/*
 * Builds a row of pills from the offered filters, the current choice, the settings and the
 * country's order. Each private method returns the pills of one kind, or none where a setting,
 * feature or permission forbids them, and pills() joins and sorts them. A click on a pill either
 * changes the choice through AdvanceFilterService or emits a list for the parent to open. As all
 * this runs inside one computed signal, a new choice or new offers rebuild the row.
 */
import { Component, computed, inject, output } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { selectOnline, selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { Permissions } from '#app/core/session/permissions';
import { Icon } from '#app/ui/icon/icon';
import { ScrollStrip } from '#app/ui/scroll-strip/scroll-strip';
import { AdvanceFilterService } from '../advance-filter-service';
import { OfferedFilters } from '../offered-filters';
import { filterListTitles, injectPriceLabels } from '../filter-label';
import { isChosen } from '../option-key';
import { Pill } from '../pill/pill';
import { iconOf, isStaticFilterOn, staticFiltersOf } from '../static-filters';
import type { FilterOptionList, SortOption } from '../types';
import { pillOrder } from './pill-order';

/**
 * One pill, ready for display. The place is just for sorting, and choose carries the whole effect
 * of a click.
 */
interface PillEntry {
  id: string;
  place: keyof ReturnType<typeof pillOrder>;
  /** A text or its key. */
  caption: string;
  /**
   * Values for the placeholders of a caption that is a key, such as the count of brand owners.
   */
  params?: object;
  isActive?: boolean;
  icon?: string;
  opensList?: boolean;
  choose: () => void;
}

const sortOptions: readonly SortOption[] = [
  { label: 'product-listing.filters.price-ascending', code: 'asc' },
  { label: 'product-listing.filters.price-descending', code: 'desc' },
];

/** Lists up to this length have a pill for each choice, longer ones a single pill that opens them. */
const mostPills = 2;

/** The filters that are used most, in one row. */
@Component({
  selector: 'kav-quick-filters',
  imports: [Icon, Pill, ScrollStrip, TranslatePipe],
  templateUrl: './quick-filters.html',
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--space-2);
    }
    kav-scroll-strip {
      flex: 0 1 auto;
    }
  `,
})
export class QuickFilters {
  private readonly rules = injectCountryRules();
  private readonly featuresService = inject(FeaturesService);
  private readonly filters = inject(AdvanceFilterService);
  private readonly offered = inject(OfferedFilters);
  private readonly store = inject(Store);
  private readonly priceLabel = injectPriceLabels();
  private readonly settings = this.store.selectSignal(selectSettingsData);
  private readonly storeSettings = this.store.selectSignal(selectStoreSettings);

  readonly openPillsModalEvent = output<FilterOptionList>();
  readonly openFiltePanel = output();

  protected readonly isOnline = this.store.selectSignal(selectOnline);
  protected readonly pills = computed(() => {
    const order = pillOrder(this.rules);
    // The order of these lines matters for equal ranks, since the sort is stable: package types
    // and price ranges may share a rank, and package types then come first.
    return [
      ...this.sorting(),
      ...this.switches(),
      ...this.packageTypes(),
      ...this.priceRanges(),
      ...this.brandOwners(),
    ].sort((a, b) => order[a.place] - order[b.place]);
  });

  /**
   * Stands below pills but is ready in time, because a computed signal runs when it is first read
   * and not when it is declared.
   */
  private readonly maySeePrices = inject(Permissions).maySeePrices;
  /**
   * Read once while the component is built, so the settings have to be loaded by then. Both
   * sorting and price ranges depend on it.
   */
  private readonly hasPrices = this.featuresService.EnableAdvancedPriceAndSortingFilter;

  private sorting(): PillEntry[] {
    const { sortOrder } = this.filters.choice();
    // The list takes its active entries as an array even where one choice is the limit, so a
    // single value becomes a list of one or none.
    const activeFilter = sortOrder ? [sortOrder] : [];
    return this.hasPrices
      ? [
          this.listPill('sort', {
            filterType: 'Sort by',
            filters: sortOptions,
            isMultiselect: false,
            activeFilter,
          }),
        ]
      : [];
  }

  private switches(): PillEntry[] {
    const settings = this.settings();
    const storeSettings = this.storeSettings();
    // Whether stock may be filtered is known only from the store settings, so no switch appears
    // before they are there.
    if (!storeSettings) return [];
    const { staticFilters } = this.filters.choice();
    // The flags say which filters are allowed here; the offers and the chosen filters go in as
    // well, so a permitted filter may still be missing from the result.
    const offered = staticFiltersOf(this.offered.current(), staticFilters, {
      'in-stock':
        settings.enableInStockQuickFilter && !storeSettings.excludeOutOfStockProductsFromCustomersCatalog,
      'is-favorite': settings.enableFavoriteQuickFilter && this.featuresService.ManageFavoriteProducts,
      'is-alcoholic': settings.enableIsNonAlcoholicQuickFilter,
      'is-high-profit': settings.enableHighProfitQuickFilter,
    });
    return offered.map((filter) => ({
      id: filter.name,
      place: filter.name,
      caption: `shared.advanced-filters.${filter.name}`,
      isActive: isStaticFilterOn(staticFilters, filter),
      icon: iconOf(filter, this.rules),
      choose: () => this.filters.toggleStaticFilter(filter),
    }));
  }

  private packageTypes(): PillEntry[] {
    const filters = this.offered.current().packageTypes;
    const activeFilter = this.filters.choice().packageTypes;
    if (!this.settings().enablePackageTypeQuickFilter) return [];
    // With Can and Keg there are two pills that switch directly; a third type would replace them
    // with one pill, which is active as soon as something is chosen.
    if (filters.length > mostPills) {
      const list = { filterType: 'Package type', filters, isMultiselect: true, activeFilter } as const;
      return [{ ...this.listPill('package-types', list), isActive: activeFilter.length > 0 }];
    }
    return filters.map((option) => ({
      id: option.label,
      place: 'package-type',
      caption: option.label,
      isActive: isChosen(activeFilter, option),
      choose: () => this.filters.togglePackageType(option),
    }));
  }

  private priceRanges(): PillEntry[] {
    const filters = this.offered.current().priceRanges;
    const chosen = this.filters.choice().priceRange;
    const isOffered = this.settings().enablePriceRangeQuickFilter && this.hasPrices;
    // Reading the permission as a signal makes the pills come and go with it, unlike the feature
    // above.
    if (!isOffered || !this.maySeePrices()) return [];
    const activeFilter = chosen ? [chosen] : [];
    if (filters.length > mostPills) {
      const list = { filterType: 'Price range', filters, isMultiselect: false, activeFilter } as const;
      const pill = this.listPill('price-ranges', list);
      // Shows the chosen range in place of the general title, so that it can be read without
      // opening the list.
      return [chosen ? { ...pill, caption: this.priceLabel(chosen), isActive: true } : pill];
    }
    return filters.map((range) => ({
      id: range.label,
      place: 'price-range',
      caption: this.priceLabel(range),
      isActive: isChosen(activeFilter, range),
      // A second click on the active range passes null and so lifts it; a click on another range
      // replaces it, as there is room for one.
      choose: () => this.filters.choosePriceRange(isChosen(activeFilter, range) ? null : range),
    }));
  }

  private brandOwners(): PillEntry[] {
    const filters = this.offered.current().brandOwners;
    const activeFilter = this.filters.choice().brandOwners;
    if (!this.settings().enableBrandOwnerQuickFilter) return [];
    if (filters.length > mostPills) {
      const list = { filterType: 'Brand owner', filters, isMultiselect: true, activeFilter } as const;
      const pill = this.listPill('brand-owners', list);
      const count = activeFilter.length;
      // The caption grows with the choice: none keeps the title, Marren and Pomba are written out
      // as "Marren, Pomba", and three or more give a text with their number, which keeps the pill
      // short.
      if (!count) return [pill];
      if (count > 2) return [{ ...pill, caption: 'product-listing.filters.brand-owners', params: { count } }];
      return [{ ...pill, caption: activeFilter.map(({ label }) => label).join(', ') }];
    }
    return filters.map((option) => ({
      id: option.label,
      place: 'brand-owner',
      caption: option.label,
      isActive: isChosen(activeFilter, option),
      choose: () => this.filters.toggleBrandOwner(option),
    }));
  }

  /**
   * Makes a pill that leaves the choice alone and hands its list to the parent. The list carries
   * the active entries as they were when the row was built, and is renewed with the row. Callers
   * add isActive or another caption to the result.
   */
  private listPill(place: PillEntry['place'], list: FilterOptionList): PillEntry {
    return {
      id: list.filterType,
      place,
      caption: filterListTitles[list.filterType],
      opensList: true,
      choose: () => this.openPillsModalEvent.emit(list),
    };
  }
}
