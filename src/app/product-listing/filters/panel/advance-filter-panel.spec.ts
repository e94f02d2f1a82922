/*
 * Runs the panel against a stubbed AdvanceFilterService and OfferedFilters, clicks it by visible
 * text and looks at what reaches the apply mock. The panel starts from the applied choice, and
 * findOffers stands for the request that a new category sets off. Its default answer lacks package
 * types and brands, so the disappearance of "Crate" shows that an answer has arrived. Single tests
 * replace one answer with silence or an error.
 */
import { signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { NEVER, of, throwError } from 'rxjs';
import type { CurrentUser } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../../testing/settings-with';
import { startStore } from '../../../../testing/store-test-bed';
import { AdvanceFilterService } from '../advance-filter-service';
import { FilterReports } from '../filter-reports';
import { OfferedFilters } from '../offered-filters';
import { allProducts, FilterChoice, FilterOffers, noChoice } from '../types';
import { AdvanceFilterPanel } from './advance-filter-panel';

const item = (groupLabel: string, value: string, count = 3) => ({ groupLabel, label: value, value, count });
const price = (lower: number) => ({ label: `From ${lower}`, lower, groupType: 'pricerange' as const });

const beer = { id: 'c1', name: 'Beer', title: 'Beer' };
/**
 * Three package types are too many for the switches, while two price ranges still fit there.
 * "Crate" occurs in this list alone, which makes it the marker for the old offers.
 */
const offers: FilterOffers = {
  brands: [{ name: 'Marren', imageUrl: '', type: [] }],
  packageTypes: ['Can', 'Keg', 'Crate'].map((value) => item('Package type', value)),
  brandOwners: [],
  priceRanges: [price(10), price(20)],
  alcoholic: [item('Is alcoholic', 'True')],
  highProfit: [],
};
const applied: FilterChoice = {
  ...noChoice,
  brand: 'Marren',
  packageTypes: [item('Package type', 'Keg')],
  priceRange: price(10),
};

describe('AdvanceFilterPanel', () => {
  let fixture: ComponentFixture<AdvanceFilterPanel>;
  const apply = vi.fn<AdvanceFilterService['apply']>();
  const findOffers = vi.fn<OfferedFilters['find']>();

  const element = () => fixture.nativeElement as HTMLElement;
  // Finds a button or label by its exact trimmed text. A text that matches nothing is passed over
  // silently, so a missing control shows up only in the expectations that follow.
  const click = async (text: string) => {
    const controls = [...element().querySelectorAll<HTMLElement>('button, label')];
    controls.find((control) => control.textContent.trim() === text)?.click();
    await fixture.whenStable();
  };
  const chosen = () => apply.mock.lastCall?.[0];

  beforeEach(async () => {
    // The mock is shared by all tests here, so calls of an earlier test would otherwise count in
    // this one.
    apply.mockClear();
    findOffers.mockReturnValue(of({ ...offers, packageTypes: [], brands: [] }));
    const filters = {
      choice: signal(applied),
      categories: signal([allProducts, beer]),
      apply,
    };
    startStore(
      FilterReports,
      { provide: AdvanceFilterService, useValue: filters },
      { provide: OfferedFilters, useValue: { current: signal(offers), find: findOffers } },
    );
    const priceFrom = 'product-listing.filters.price-from';
    TestBed.inject(TranslateService).setTranslation('en', { [priceFrom]: 'From {{ price }}' });
    fixture = TestBed.createComponent(AdvanceFilterPanel);
    await fixture.whenStable();
  });

  it('begins with what is applied, and hands over what is chosen only on "Apply"', async () => {
    await click('Can');
    await click('From 20');
    await click('shared.advanced-filters.is-alcoholic');
    expect(apply).not.toHaveBeenCalled();

    await click('shared.filters.apply');
    // Keg was applied and Can is added behind it, while the price range holds one value, so 20
    // takes the place of 10.
    expect(chosen()).toMatchObject({
      brand: 'Marren',
      packageTypes: [{ value: 'Keg' }, { value: 'Can' }],
      priceRange: { lower: 20 },
      staticFilters: [{ name: 'is-alcoholic' }],
    });
  });

  it('offers no price ranges to who may not see prices', async () => {
    // Makes sure that the ranges are there at first, or their absence below would prove nothing.
    expect(element().textContent).toContain('From 20');
    const store = TestBed.inject(Store);
    store.dispatch(settingsFetched(settingsWith('CustomerPermissions')));
    store.dispatch(authUserLoginSuccess({ user: { id: 'u-1' } as CurrentUser, homePageUrl: '/' }));
    await fixture.whenStable();
    expect(element().textContent).not.toContain('From 20');
  });

  it('clears every filter that it shows', async () => {
    await click('shared.advanced-filters.clear-filter');
    await click('shared.filters.apply');
    // The applied choice differs from noChoice in brand, Keg and the price from 10, so nothing is
    // left for clear() to keep.
    expect(chosen()).toEqual(noChoice);
  });

  it('offers what another category has, and forgets what that may lack', async () => {
    await click('Beer');
    // The request already goes out without Marren, because the brand is dropped before the offers
    // are asked for.
    expect(findOffers.mock.lastCall?.[0]).toMatchObject({ category: beer, brand: null });
    expect(element().textContent).not.toContain('Crate');
    await click('shared.filters.apply');
    expect(chosen()).toEqual({ ...noChoice, category: beer });
  });

  it('leaves it to the next result what there is to choose from, when somebody is faster than the answer', async () => {
    // The request stays open, so the offers at hand still belong to the old category when "Apply"
    // is clicked, and null is handed over in their place.
    findOffers.mockReturnValueOnce(NEVER);
    await click('Beer');
    await click('shared.filters.apply');
    expect(apply.mock.lastCall?.[1]).toBeNull();
  });

  it('can ask again after a request has failed', async () => {
    findOffers.mockReturnValueOnce(throwError(() => new Error('offline')));
    await click('Beer');
    // A failed request leaves the old offers standing. The next click gets the default answer,
    // which shows that the stream of requests has survived the error.
    expect(element().textContent).toContain('Crate');
    await click('shared.advanced-filters.All Products');
    expect(element().textContent).not.toContain('Crate');
  });
});
