/*
 * Runs the product tile inside a small host component, against a real store and a mocked HTTP
 * backend. A test calls start, which fills the store with settings and the cart, creates the host,
 * applies the changes of the test and waits for the first rendering. After that it reads the DOM,
 * clicks, sets signals of the host or dispatches actions, and waits again. Because start
 * dispatches the shared cart, a test that needs another one has to replace it beforehand.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { Component, signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import type { Cart, CartValidationResult, LineItem } from '#app/api/carts/types';
import type { Product, UnitOfMeasure } from '#app/api/catalog/types';
import type { Promotion } from '#app/api/marketing/types';
import type { StoreSettings } from '#app/api/settings/types';
import { cartFetched, cartInProgress } from '#app/cart/index';
import type { ProductPageName } from '#app/catalog/index';
import { FeatureName } from '#app/core/config/feature-name';
import {
  type ConfigurationName,
  OPCO_CONFIGURATION,
  opcoConfiguration,
} from '#app/core/config/opco-configuration';
import { StorageKey } from '#app/core/config/storage-key';
import { StandingPage } from '#app/core/router-state/standing-page';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { orderSimulationSuccessfulResponse } from '#app/order-history/index';
import { ModalService } from '#app/ui/modals/modal-service';
import { promotionsFetched } from '#app/marketing/promotions/actions';
import { plainNumbers, settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { ProductTile } from './product-tile';
import type { TileRecord } from './tile';

/**
 * Prices are in minor units. The list price is above the sale price, so that there is one to
 * strike and one to pay.
 */
const lager = {
  id: 'p-1',
  sku: '100001',
  name: 'Lager',
  quantity: 0,
  listPrice: 48_000,
  salePrice: 42_000,
  isInStock: true,
} as Product;
/**
 * The id goes into catalogName, so that the title tells which unit is shown.
 */
const unit = (id: string, packageType: string, price: number) =>
  ({
    id,
    packageType,
    catalogName: `Lager, ${id}`,
    listPrice: price,
    salePrice: price,
    quantity: 0,
  }) as UnitOfMeasure;
/**
 * Neither unit costs what the product itself does (42000), so the price on the tile reveals where
 * it was taken from.
 */
const inUnits = {
  ...lager,
  packageType: 'Case',
  unitsOfMeasure: [unit('case', 'Case', 100), unit('pallet', 'Pallet', 4000)],
};

/**
 * The order matters: a test below drops ExternalCartValidation with slice(1) and keeps the other
 * two.
 */
const simulation = [
  FeatureName.ExternalCartValidation,
  FeatureName.ExternalPriceValidation,
  FeatureName.RefreshCartAfterExternalValidation,
];

/**
 * The projected element says "quantity", and tests look for that word to learn whether the product
 * can be ordered. What openModal emits is kept by its id in opened.
 */
@Component({
  imports: [ProductTile],
  template: `
    <kav-product
      [isCartSidebarItem]="isLine()"
      [isGridViewActive]="isGrid()"
      [pageName]="page()"
      [product]="product()"
      (openModal)="opened = $event.id"
    >
      <i quantity>quantity</i>
    </kav-product>
  `,
})
class Host {
  /**
   * Signals, so that a test can change an input of the tile after it has been drawn and watch it
   * follow.
   */
  readonly product = signal<TileRecord>(lager);
  readonly page = signal<ProductPageName>('Brand');
  readonly isLine = signal(false);
  readonly isGrid = signal(false);
  opened = '';
}

describe('ProductTile', () => {
  let fixture: ComponentFixture<Host>;
  let http: HttpTestingController;
  let store: Store;
  let cart: Partial<Cart>;

  beforeEach(() => {
    // A new object for each test, since some put a cart of their own in its place.
    cart = { id: 'cart-1', items: [], validationErrors: [] };
    localStorage.setItem(StorageKey.userType, 'Customer');
  });

  // Merges the given product over lager and starts the tile with it. Without options that is a
  // Czech shop with no features switched on, on the page Brand, as a row outside of the cart.
  async function start(
    product: Partial<TileRecord>,
    {
      features = [],
      settings = {},
      country = 'CZ',
      change,
    }: {
      features?: FeatureName[];
      settings?: StoreSettings;
      country?: ConfigurationName;
      change?: (host: Host) => void;
    } = {},
  ) {
    // Just the name of the country is replaced; the rest of the configuration stays as it is.
    ({ http, store } = startStore({
      provide: OPCO_CONFIGURATION,
      useValue: { ...opcoConfiguration, currentConfigurationName: country },
    }));
    store.dispatch(settingsFetched(settingsWith(...features)));
    // The settings of a test are spread last, so they may override even the currency format.
    store.dispatch(
      settingsStoreFetched([{ id: 's-1', settings: { currencyFormat: plainNumbers, ...settings } }]),
    );
    store.dispatch(cartFetched(cart as Cart));
    // The one translation that is needed, because it carries a value. Other keys are left
    // untranslated and appear as they are, which is why the tests look for pieces of keys such as
    // "see-details".
    TestBed.inject(TranslateService).setTranslation('en', { 'ui.labelled': '{{ label }}: {{ value }}' });
    fixture = TestBed.createComponent(Host);
    fixture.componentInstance.product.set({ ...lager, ...product });
    // Runs before the first rendering, so the tile never appears with the default page or layout
    // first.
    change?.(fixture.componentInstance);
    await fixture.whenStable();
  }
  // Line breaks and indentation of the templates shrink to single spaces, so that a text can be
  // matched across elements.
  const text = (): string => fixture.nativeElement.textContent.replace(/\s+/g, ' ');
  const find = <T extends HTMLElement>(selector: string): T | null =>
    fixture.nativeElement.querySelector(selector);

  it('shows the price that is struck and the one to pay, and opens the details', async () => {
    await start({});
    expect(find('.price__old')?.textContent).toContain('48000');
    expect(find('.price__new')?.textContent).toContain('42000');
    find('button.product__title')?.click();
    expect(fixture.componentInstance.opened).toBe('p-1');
  });

  it('counts down the offer that a product belongs to, in the catalogue only', async () => {
    // Ninety minutes leave one full hour on the clock, hence the "01" below, and half an hour to
    // spare before that changes.
    const endDate = new Date(Date.now() + 90 * 60_000).toISOString();
    // The offer names its product by sku alone, the one that lager has.
    const offer = { showOnStorefront: true, showTimer: true, endDate, products: [{ sku: '100001' }] };
    await start({});
    expect(find('kav-countdown')).toBeNull();
    store.dispatch(promotionsFetched([{ id: '', promotions: [offer as Promotion] }]));
    await fixture.whenStable();
    expect(find('kav-countdown')?.textContent).toContain('01');
    fixture.componentInstance.page.set('Insight');
    await fixture.whenStable();
    expect(find('kav-countdown')).toBeNull();
  });

  it.each<[ProductPageName, string]>([
    ['Brand', 'import buyers-choice'],
    ['CartSidebar', 'import promo buyers-choice'],
    ['Summary', 'import promo'],
    ['FastOrderModal', 'promo buyers-choice'],
    ['OrderModal', 'promo'],
    ['DistributorNewOrderModal', 'promo'],
    ['ConfirmCustomerOrderModal', 'promo'],
  ])('marks a product on the page %s with: %s', async (page, marks) => {
    // The product is the same in each case, so the differences in the tags come from the page.
    const marked = { isForeign: true, isFeatured: true, isPromo: true, showPromoTimer: true };
    await start(marked, { change: (host) => host.page.set(page) });
    const tags = [...fixture.nativeElement.querySelectorAll('.tag')];
    // An untranslated tag reads as its key, of which the last part is kept. Joining them checks
    // the order as well as the choice.
    expect(tags.map(({ textContent }) => textContent.trim().split('.').at(-1)).join(' ')).toBe(marks);
  });

  it.each<[ProductPageName, FeatureName[], boolean]>([
    ['Brand', [FeatureName.ShowStockLevelOnLineItems], false],
    ['Summary', [FeatureName.ShowStockLevelOnLineItems], true],
    ['Summary', [], false],
    ['FastOrderModal', [FeatureName.ShowStockLevelOnLineItems], true],
    ['FastOrderModal', [], false],
  ])(
    'tells on the page %s with %j what is in stock, where stores decide for their catalogue: %s',
    async (page, features, isTold) => {
      // The feature that lets stores decide is on in each case; the page and the other feature
      // make the difference.
      await start(
        { stockStatus: 'HighStock' },
        {
          features: [FeatureName.AllowDistributorsToControlStoreSettings, ...features],
          change: (host) => host.page.set(page),
        },
      );
      expect(text().includes('stock-status.high-stock')).toBe(isTold);
      // An empty that can be returned has no stock status, not even where the product showed one a
      // moment ago.
      fixture.componentInstance.product.update((product) => ({ ...product, isReturnableEmpty: true }));
      await fixture.whenStable();
      expect(text()).not.toContain('stock-status');
    },
  );

  it.each<[ConfigurationName, string, boolean]>([
    ['CZ', '/promotions', true],
    ['KH', '/promotions', false],
    ['KH', '/cart', false],
  ])('leads in %s on %s to the details: %s', async (country, url, isLink) => {
    // Has to come before start: a testing module takes no more providers once something was
    // injected from it.
    TestBed.configureTestingModule({
      providers: [{ provide: StandingPage, useValue: { url: signal(url) } }],
    });
    await start({}, { country, change: (host) => host.isLine.set(url === '/cart') });
    expect(text().includes('see-details')).toBe(isLink);
  });

  it('asks for the volume prices of a product that comes in no other unit', async () => {
    const change = (host: Host) => host.page.set('ProductDetailModal');
    await start({ unitsOfMeasure: [] }, { features: [FeatureName.ApplyTierPriceModel], change });
    // expectOne fails for no request as well as for two, so this also proves that the prices are
    // asked for once.
    expect(http.expectOne(({ url }) => url.endsWith('pricing/prices')).request.body).toEqual(['p-1']);
  });

  it('shows a line of the cart at the price of the order simulation, which comes in major units', async () => {
    // 126000 is the extended price of the record, three times the sale price of 42000.
    await start(
      { quantity: 3, extendedPrice: 126_000 },
      {
        country: 'RE',
        features: [FeatureName.OrderSimulationPricesAndTaxes],
        change: (host) => host.page.set('CartSidebar'),
      },
    );
    expect(find('.price__new')?.textContent).toContain('126000');
    // 480 less 80 is 400 in major units, 40000 in minor ones, and three of them cost 120000. The
    // discount counts per piece: taken once for the line it would give 136000.
    const items = [{ sku: '100001', listPrice: 480, discountAmount: 80 }];
    store.dispatch(orderSimulationSuccessfulResponse({ succeeded: true, items } as CartValidationResult));
    await fixture.whenStable();
    expect(find('.price__new')?.textContent).toContain('120000');
    // The simulation belongs to the cart, so a line in the modal of an order goes back to the
    // price of its record.
    fixture.componentInstance.page.set('OrderModal');
    await fixture.whenStable();
    expect(find('.price__new')?.textContent).toContain('126000');
  });

  // The two flags are for the row and for the card. They differ in the last case, where the limit
  // stands on the nested product and not on the record: the row heeds it, the card does not.
  it.each<[string, Partial<TileRecord>, boolean, boolean]>([
    ['a product in stock', {}, true, true],
    ['one out of stock', { isInStock: false }, false, false],
    ['a gift, whatever its stock', { isInStock: false, isGift: true }, true, true],
    ['one whose limit is reached', { hasReachedLimitedQuantity: true }, false, false],
    [
      'a line whose product is at its limit',
      { product: { ...lager, hasReachedLimitedQuantity: true } },
      false,
      true,
    ],
  ])('lets %s be ordered: in a row %s, on a card %s', async (_, product, inRow, onCard) => {
    await start(product);
    expect(text().includes('quantity')).toBe(inRow);
    fixture.componentInstance.isGrid.set(true);
    await fixture.whenStable();
    expect(text().includes('quantity')).toBe(onCard);
  });

  it('takes name and price of the unit that is chosen, and sends nothing', async () => {
    await start(inUnits);
    expect(find('.price__new')?.textContent).toContain('100');
    // Spied on after start, whose own actions would otherwise be counted.
    const dispatch = vi.spyOn(store, 'dispatch');
    find('.select__selected')?.click();
    await fixture.whenStable();
    // The options are looked up after the select was opened and drawn; the second is the pallet.
    fixture.nativeElement.querySelectorAll('[role=option]')[1].click();
    await fixture.whenStable();
    expect(find('.product__title')?.textContent).toContain('Lager, pallet');
    expect(find('.price__new')?.textContent).toContain('4000');
    // The units here have a quantity of 0, with which the choice ends before a quantity is set.
    expect(dispatch).not.toHaveBeenCalled();
  });

  // The same 40 packages per pallet are spelled out in the Italian catalogue, but neither in the
  // Czech one nor in a template. A pallet with a packageName of its own goes by that name.
  it.each<[ConfigurationName, Partial<TileRecord>, ProductPageName, string]>([
    ['CZ', { packagesPerPallet: 40 }, 'Brand', 'Crate of 20'],
    ['IT', { packagesPerPallet: 40 }, 'Brand', 'Pallet: 40 × Crate of 20'],
    ['IT', { packagesPerPallet: 40 }, 'OrderTemplates', 'Crate of 20'],
    [
      'IT',
      { unitsOfMeasure: [{ ...unit('pal', 'Pallet', 1), packageName: 'Two layers' }] },
      'Brand',
      'Two layers',
    ],
  ])('names in %s with %j on the page %s what its quantity counts: %s', async (country, more, page, name) => {
    const change = (host: Host) => {
      host.page.set(page);
      host.isGrid.set(true);
    };
    await start({ packageName: 'Crate of 20', ...more }, { country, change });
    expect(find('.product__measures')?.textContent?.trim()).toBe(name);
  });

  it('tells of two pallets as such before they are ordered', async () => {
    // The quantity counts packages although the type says Pallet: 80 at 40 to a pallet make 2.
    const ordered = { quantity: 80, packageTypeQel: 'Pallet', packagesPerPallet: 40 };
    await start(ordered, { country: 'IT', change: (host) => host.page.set('Summary') });
    expect(find('.product__count')?.textContent).toBe('2 ×');
  });

  // Greece stays silent with all three features together; without the first of them it tells of
  // the price as the Czech shop does.
  it.each<[ConfigurationName, FeatureName[], boolean]>([
    ['CZ', simulation, true],
    ['GR', simulation, false],
    ['GR', simulation.slice(1), true],
  ])('tells in %s with %j of a changed price: %s', async (country, features, isTold) => {
    const change = (host: Host) => {
      host.page.set('CartSidebar');
      host.isLine.set(true);
    };
    // The error hangs on the line itself, not on the cart, whose list of errors stays empty.
    const validationErrors = [{ errorCode: 'KavPriceError', parameters: {} }];
    await start({ quantity: 1, validationErrors }, { country, features, change });
    expect(find('kav-line-alert') !== null).toBe(isTold);
  });

  it.each<[ProductPageName, boolean]>([
    ['CartSidebar', true],
    ['OrderTemplates', false],
    ['OrderSuggestions', false],
  ])('offers on the page %s to take what is out of stock from the cart: %s', async (page, isOffered) => {
    const change = (host: Host) => {
      host.page.set(page);
      host.isLine.set(true);
    };
    await start({ isInStock: false }, { change });
    expect(find('kav-line-alert')?.textContent).toContain('out-of-stock');
    // The alert appears on all three pages and just its button depends on the page. The usual way
    // to delete the line remains on each.
    expect(find('kav-line-alert button') !== null).toBe(isOffered);
    expect(find('kav-product-delete')).not.toBeNull();
  });

  it('turns the star back when the server refuses or fails', async () => {
    await start({}, { features: [FeatureName.ManageFavoriteProducts] });
    const star = () => find('.product__favourite')?.getAttribute('aria-pressed');
    // Both ways to fail must end alike. The first round leaves the star off and no request open,
    // so the second click starts from the same state and sends anew.
    for (const isFailure of [false, true]) {
      find('.product__favourite')?.click();
      await fixture.whenStable();
      // The star has turned although nothing was answered yet.
      expect(star()).toBe('true');
      const request = http.expectOne(({ url }) => url.includes('favorite/add-or-delete'));
      if (isFailure) request.flush(null, { status: 500, statusText: 'Error' });
      else request.flush({ succeeded: false });
      // Polled, because the DOM follows the reply with a later rendering.
      await expect.poll(star).toBe('false');
    }
  });

  it('offers an email when out of stock, and says it will come only once that is sure', async () => {
    // Set on the prototype, since the service may not be instantiated until the tile is started.
    const toggleModal = vi.spyOn(ModalService.prototype, 'toggleModal');
    await start({ isInStock: false }, { features: [FeatureName.BackInStockSubscription] });
    // Looked up anew at each call, so that the button is read as it stands after the latest
    // rendering.
    const ask = () => find<HTMLButtonElement>('kav-product-email-me button');
    const subscription = () => http.expectOne(({ url }) => url.endsWith('back-in-stock-subscriptions'));
    ask()?.click();
    subscription().flush(null, { status: 500, statusText: 'Error' });
    await fixture.whenStable();
    // After a failure the button stays enabled, so that the user can ask again.
    expect([ask()?.disabled, text().includes('notificationSet')]).toEqual([false, false]);
    ask()?.click();
    const request = subscription();
    expect(request.request.body).toEqual({ productId: 'p-1', quantity: 0 });
    request.flush({});
    await fixture.whenStable();
    expect([ask()?.disabled, text().includes('notificationSet')]).toEqual([true, true]);
    expect(toggleModal).toHaveBeenCalledWith('notify-me-modal', true, { isNotification: true });
  });

  it('says nothing of an email where the store sends none', async () => {
    // The same product without the feature, as a counterpart to the test above.
    await start({ isInStock: false });
    expect(find('kav-product-email-me button')).toBeNull();
  });

  it('names the missing minimum, and adds it to what the cart holds', async () => {
    const parameters = {
      subCode: 'IndividualSku',
      originalSku: 'o-1',
      minimumOrderQuantity: 4,
      missingBaseMiniumOrderQuantity: '3',
      baseProductId: 'base',
      unitOfMeasure: 'Keg',
    };
    // The sku has to match that of the product on the tile, or the finding of the cart is ignored.
    // The id matches baseProductId, by which the line to amend is found.
    const line = { originalSku: 'o-1', baseQuantity: 2, product: { id: 'base' } } as LineItem;
    const errorCode = 'KavMinimumOrderQuantityProductError';
    cart = { ...cart, items: [line], validationErrors: [{ errorCode, parameters }] };
    await start(
      { originalSku: 'o-1' },
      {
        features: [FeatureName.ShowStockLevelOnLineItems, FeatureName.ValidateMinimumNonBackOrderQuantity],
      },
    );
    expect(text()).toContain('min-non-back-order-qty-short');
    const dispatch = vi.spyOn(store, 'dispatch');
    find('kav-product-minimum-note kav-button button')?.click();
    // The cart holds 2 and 3 are missing, so the new total of 5 is sent. The missing number
    // arrives as text and must be added, not appended.
    expect(dispatch).toHaveBeenCalledWith(cartInProgress({ productId: 'base', quantity: 5 }));
  });

  it.each<[string, ProductPageName, boolean]>([
    ['of that cart', 'CartSidebar', true],
    ['of an order that is being changed', 'OrderModal', false],
  ])('a cart that was agreed on keeps the lines %s', async (_, page, isKept) => {
    cart = { ...cart, orderType: 'BCS' };
    await start(
      {},
      {
        change: (host) => {
          host.page.set(page);
          host.isLine.set(true);
        },
      },
    );
    // The cart is the same in both cases and the page decides. A missing button would give
    // undefined and fail either way, so it has to be there even when disabled.
    expect(find<HTMLButtonElement>('.product__delete')?.disabled).toBe(isKept);
  });

  it('never runs what a supplier writes', async () => {
    await start({ unitType: 'Bottle', unitName: '<img src=x onerror=alert(1)>', packageName: 'Crate' });
    const measures = find('.product__measures')?.textContent?.replace(/\s+/g, ' ').trim();
    expect(measures).toBe('Bottle | <img src=x onerror=alert(1)> \u2010 Crate');
  });
});
