/*
 * Checks which parts of a catalog product appear for a given set of features, inputs and screen
 * width, then how prices are worded and how a choice is reported. Each test goes through show,
 * which fills the store with settings before it creates the component, and reads the finished DOM.
 * The parts found are reduced to a list of names, so one table can cover all the combinations.
 */
import { TestBed } from '@angular/core/testing';
import type { ProductAvailability } from '#app/api/distributor/types';
import type { StoreSettings } from '#app/api/settings/types';
import type { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { plainNumbers, settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { AvailabilityChoice, DistributorCatalogProduct } from './catalog-product';

const lager = {
  productId: 'p-1',
  productName: 'Lager',
  sku: '101',
  isAvailable: true,
  allowPreorder: true,
  isActive: false,
  inStockQuantity: 7,
} as ProductAvailability;

/**
 * The order matters: names are collected in this order and compared as arrays, so each expected
 * list has to follow it.
 */
const parts = {
  image: 'kav-product-image',
  details: 'button.product__title',
  availability: 'kav-select',
  preorder: ':scope > .switched',
  stock: '.stock > span',
  activation: '.stock kav-switch',
  prices: '.prices',
  inactive: ':scope.product--not-activate',
};

describe('DistributorCatalogProduct', () => {
  async function show(features: FeatureName[], inputs: object = {}, isWide = true) {
    const { store } = startStore({ provide: ScreenDimensionService, useValue: { upLg: () => isWide } });
    const settings = { distributorPortalStockNumber: true, checkProductsAvailability: true } as StoreSettings;
    store.dispatch(settingsFetched(settingsWith(...features)));
    store.dispatch(
      settingsStoreFetched([{ id: 'shop', settings: { currencyFormat: plainNumbers, ...settings } }]),
    );
    const fixture = TestBed.createComponent(DistributorCatalogProduct);
    // Inputs of a case come last and replace these defaults, so a card still has showPrices set
    // unless it says otherwise.
    const all = { product: lager, showPrices: true, ...inputs };
    for (const [name, value] of Object.entries(all)) fixture.componentRef.setInput(name, value);
    await fixture.whenStable();
    const row = fixture.nativeElement as HTMLElement;
    // querySelector looks only at descendants and would never find the host itself. For the
    // inactive selector the six characters of :scope are therefore cut off, and the host is
    // matched against .product--not-activate. The preorder selector has a space after :scope and
    // goes the usual way.
    const has = (selector: string) =>
      selector.startsWith(':scope.') ? row.matches(selector.slice(6)) : row.querySelector(selector) !== null;
    const shown = Object.entries(parts).flatMap(([name, selector]) => (has(selector) ? [name] : []));
    return { fixture, row, shown };
  }

  const inList = ['image', 'details'];
  const details = { pageName: 'ProductDetailModal' };
  const card = { isGridViewActive: true };

  // The whole list is compared, so a part too many fails as well as a missing one. Stock control
  // alone brings the availability choice and preorders alone bring their switch, but with both
  // features a row has neither. The activation switch needs a wide row or the details, whereas the
  // inactive mark also appears on cards and narrow rows. A card leaves out prices even though
  // showPrices is true.
  it.each<[string, FeatureName[], object, boolean, string[]]>([
    ['a row', ['StockControl'], {}, true, [...inList, 'availability', 'stock']],
    ['a row with both', ['StockControl', 'AllowPreorder'], {}, true, [...inList, 'stock']],
    ['a row with preorders', ['AllowPreorder'], {}, true, [...inList, 'preorder', 'stock']],
    [
      'the details',
      ['StockControl', 'ProductActivationFlow'],
      details,
      false,
      ['availability', 'activation', 'inactive'],
    ],
    ['the details with preorders', ['AllowPreorder'], details, true, []],
    [
      'a row by category',
      ['UseCategoriesAsPrimaryCatalogFilter'],
      {},
      true,
      [...inList, 'stock', 'activation', 'inactive'],
    ],
    [
      'a narrow row by category',
      ['UseCategoriesAsPrimaryCatalogFilter'],
      {},
      false,
      [...inList, 'stock', 'inactive'],
    ],
    [
      'a card by category',
      ['UseCategoriesAsPrimaryCatalogFilter'],
      card,
      true,
      [...inList, 'stock', 'inactive'],
    ],
    ['a card with prices', ['AllowPriceManagementOnDistributorPortal'], card, true, [...inList, 'stock']],
    [
      'a row with prices',
      ['AllowPriceManagementOnDistributorPortal'],
      {},
      true,
      [...inList, 'stock', 'prices'],
    ],
  ])('shows in %s what belongs there', async (_, features, inputs, isWide, expected) => {
    expect((await show(features, inputs, isWide)).shown).toEqual(expected);
  });

  it('says who pays what', async () => {
    const userGroupPrices = [{ userGroup: 'gold', price: 120 }];
    const product = { ...lager, priceForAllCustomers: 125, userGroupPrices };
    const { row } = await show(['AllowPriceManagementOnDistributorPortal'], { product });
    // The price for all customers has to come before those of the groups, as the order of the
    // lines is compared too.
    const lines = [...row.querySelectorAll('.prices > div')].map((line) => line.textContent.trim());
    expect(lines).toEqual(['125 (all-customers)', '120 (gold)']);
  });

  it('reports a choice and leaves the record as it is', async () => {
    const { fixture, row } = await show(['StockControl']);
    const choices: AvailabilityChoice[] = [];
    fixture.componentInstance.selectStatus.subscribe((choice) => choices.push(choice));
    row.querySelector<HTMLElement>('[role=combobox]')?.click();
    await fixture.whenStable();
    // The second option stands for not available. Were it missing, nothing would be clicked and
    // the empty list of choices would fail below.
    row.querySelectorAll<HTMLElement>('[role=option]')[1]?.click();
    expect(choices).toEqual([{ product: lager, status: false }]);
    // The record is shared by all tests here, so a component that wrote to it would also upset the
    // others.
    expect(lager.isAvailable).toBe(true);
  });
});
