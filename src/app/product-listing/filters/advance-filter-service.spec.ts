/*
 * Drives AdvanceFilterService with the store of the test bed, a route that is only a snapshot, a
 * router that records its calls and a category tree that answers at once. Each test begins with
 * open, which sets the address and collects the criteria of every search asked for. After that,
 * find plays the part of a search result by putting it into the store, from where OfferedFilters
 * learns which options there are.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, Router } from '@angular/router';
import type { Store } from '@ngrx/store';
import { of } from 'rxjs';
import { CatalogService } from '#app/catalog/index';
import { catalogProductsSearchSuccess, offlineCatalogFetched } from '#app/catalog/index';
import { AnalyticService } from '#app/core/analytics/index';
import { startStore } from '../../../testing/store-test-bed';
import { advancedFilters, AdvanceFilterService } from './advance-filter-service';
import { OfferedFilters } from './offered-filters';

/**
 * The title falls back to the name. Lemonades has a different one, so that the tests can name it
 * in the address either way.
 */
const category = (id: string, name: string, title = name) => ({
  id,
  code: id,
  name,
  title,
  childCategories: [],
});
const beer = category('c1', 'Beer');
const lemonades = category('c2', 'Lemonades', 'Soft drinks');
const packageType = (value: string) => ({ groupLabel: 'Package type', label: value, value, count: 3 });
const [can, keg, crate] = ['Can', 'Keg', 'Crate'].map(packageType);
const brand = (name: string) => ({ name, imageUrl: '', type: [] });

describe('AdvanceFilterService', () => {
  let store: Store;
  const navigate = vi.fn();

  // The name stands for the part of the path and the query for its parameters; a brand in the
  // query wins over the one in the path.
  function open(name: string, query: Record<string, string> = {}) {
    const snapshot = { paramMap: convertToParamMap({ name }), queryParamMap: convertToParamMap(query) };
    ({ store } = startStore(
      advancedFilters,
      { provide: ActivatedRoute, useValue: { snapshot } },
      { provide: Router, useValue: { navigate } },
      { provide: CatalogService, useValue: { getCategoryTree: () => of([beer, lemonades]) } },
    ));
    // This id is the one that find gives as ffcId, so both speak of the same catalogue.
    store.dispatch(offlineCatalogFetched({ data: [{ id: 'ffc' }], withProducts: false }));
    const filters = TestBed.inject(AdvanceFilterService);
    const searches: object[] = [];
    // Subscribed before start, because a Subject keeps nothing for latecomers and the tree answers
    // synchronously: the first search is asked for within start itself. The criteria are read at
    // that moment, when the choice is already set.
    filters.searches$.subscribe(() => searches.push(filters.criteria()));
    filters.start();
    return { filters, searches };
  }
  const find = (...types: (typeof can)[]) => {
    // Items destructured from an array may be undefined to the type checker; flatMap drops those.
    const data = { packageTypes: types.flatMap((type) => type ?? []), brandGroups: [brand('Marren')] };
    store.dispatch(catalogProductsSearchSuccess({ data, ffcId: 'ffc' }));
  };

  it.each([
    ['all', {}, { brandGroup: null, categoryId: undefined, terms: [] }],
    ['Marren', {}, { brandGroup: 'Marren' }],
    ['all', { category: 'Lemonades', brand: 'Pomba' }, { brandGroup: 'Pomba', categoryId: 'c2' }],
    ['all', { category: 'Soft drinks', brand: 'all' }, { brandGroup: null, categoryId: 'c2' }],
    ['all', { terms: 'Package type:Keg' }, { terms: [{ name: 'Package type', value: 'Keg' }] }],
  ])('searches once for what the address names: %s %j', (name, query, criteria) => {
    // The array has exactly one entry, so a second search on opening would fail here too.
    expect(open(name, query).searches).toEqual([expect.objectContaining(criteria)]);
  });

  it.each([
    ['all', {}, 0],
    ['all', { brand: 'all' }, 0],
    ['Marren', {}, 1],
    ['all', { category: 'Beer' }, 1],
  ])('reports a filter only where the address names one: %s %j', (name, query, reports) => {
    const { filters } = open(name, query);
    // The spy may come after open, since opening only begins a report; it is the call of report
    // below that could send it.
    const report = vi.spyOn(TestBed.inject(AnalyticService), 'sendFilterInteractionEventInfo');
    filters.report({ pageNumber: 1, pageSize: 30 });
    expect(report).toHaveBeenCalledTimes(reports);
  });

  it('sends each filter under the name that the search knows it by, and forgets it with the category', () => {
    const { filters, searches } = open('all');
    filters.toggleStaticFilter({ name: 'in-stock', groupLabel: 'showOnlyInStock' });
    filters.toggleStaticFilter({ name: 'is-alcoholic', groupLabel: 'Is alcoholic' });
    filters.toggleStaticFilter({ name: 'is-favorite', groupLabel: 'is_favorite' });
    filters.toggleBrandOwner({ groupLabel: 'Sold by', label: 'Marren', value: 'Marren', count: 1 });
    filters.choosePriceRange({ label: '', lower: 10, groupType: 'pricerange' });
    // In stock becomes a field of its own, not a term. Is alcoholic is sent as false, because
    // choosing it asks for products without alcohol. The brand owner precedes the switches
    // although it was clicked after them: the order of terms is by kind, not by click.
    expect(searches.at(-1)).toMatchObject({
      showOnlyInStock: true,
      priceRange: { lower: 10, includeLower: true, includeUpper: false },
      terms: [
        { name: 'Brand group', value: 'Marren' },
        { name: 'Is alcoholic', value: false },
        { name: 'is_favorite', value: true },
      ],
    });

    // Choosing a category starts from an empty choice, which drops the filters set above.
    filters.chooseCategory(beer);
    expect(searches.at(-1)).toMatchObject({
      categoryId: 'c1',
      showOnlyInStock: null,
      priceRange: null,
      terms: [],
    });
    expect(navigate.mock.lastCall?.[1]).toMatchObject({ queryParams: { category: 'Beer' } });
  });

  it('names in the address that the brand of its path is taken back', () => {
    const { filters, searches } = open('Marren');
    filters.chooseBrand(null);
    expect(searches.at(-1)).toMatchObject({ brandGroup: null });
    // The path still says Marren, so leaving the parameter out would bring that brand back on the
    // next reading. The word all overrules it.
    expect(navigate.mock.lastCall?.[1]).toMatchObject({ queryParams: { brand: 'all' } });
  });

  it('keeps the other choices of a filter that is on, until another category brings its own', () => {
    const { filters } = open('all');
    find(can, keg, crate);
    if (keg) filters.togglePackageType(keg);
    // This result is narrowed by the chosen Keg and names nothing else. Taking it over would leave
    // no way to add Can or Crate.
    find(keg);
    expect(TestBed.inject(OfferedFilters).current().packageTypes).toEqual([can, keg, crate]);

    filters.chooseCategory(beer);
    find(can, keg);
    expect(TestBed.inject(OfferedFilters).current().packageTypes).toEqual([can, keg]);

    // A second click before the answer.
    filters.chooseCategory(lemonades);
    // This change renews nothing by itself and comes before the result for Lemonades. It must not
    // cancel the renewal that the category is still waiting for, so the next result replaces the
    // options.
    filters.toggleStaticFilter({ name: 'in-stock', groupLabel: 'showOnlyInStock' });
    find(crate, keg);
    expect(TestBed.inject(OfferedFilters).current().packageTypes).toEqual([crate, keg]);
  });

  it('shows what the address has chosen, and asks for what else there is, since results name only that', () => {
    open('Marren', { terms: 'Package type:Keg' });
    const offered = TestBed.inject(OfferedFilters);
    const names = () => [
      offered.current().packageTypes.map(({ value }) => value),
      offered.current().brands.map(({ name }) => name),
    ];
    // A result without package types: Keg is shown nonetheless, because it is chosen.
    find();
    expect(names()).toEqual([['Keg'], ['Marren']]);
    // Two requests of page size 0, made for their options: one keeps the brand and drops the
    // terms, the other drops both.
    const [ofBrand, ofAll] = TestBed.inject(HttpTestingController).match(({ url }) => url.includes('search'));
    expect([ofBrand?.request.body, ofAll?.request.body]).toMatchObject([
      { brandGroup: 'Marren', terms: [], pageSize: 0 },
      { brandGroup: null, terms: [], pageSize: 0 },
    ]);
    // Package types come from the answer for Marren, so Crate, which only the other one has, stays
    // out. The brands come from the answer for all, or Pomba would be missing.
    ofBrand?.flush({ packageTypes: [can, keg], brandGroups: [brand('Marren')] });
    ofAll?.flush({ packageTypes: [can, keg, crate], brandGroups: [brand('Marren'), brand('Pomba')] });
    expect(names()).toEqual([
      ['Can', 'Keg'],
      ['Marren', 'Pomba'],
    ]);
  });
});
