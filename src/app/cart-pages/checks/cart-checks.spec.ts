/*
 * Puts settings and a cart into a store and reads what CartChecks makes of them. A test describes
 * only what is unusual, as a Situation; judge fills in the rest, dispatches the settings and then
 * the cart, and hands back the CartChecks to be asked. Since its answers are signals over the
 * store, a test can dispatch something more and ask the same object again. The last tests look at
 * the sentences instead, read from the same state or made by errorSentences directly, which needs
 * no store.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import type { Cart, LineItem } from '#app/api/carts/types';
import type { StoreSettings } from '#app/api/settings/types';
import { cartAddPendingChanges, cartFetched } from '#app/cart/index';
import { initialCartState } from '#app/cart/store/state';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { depotInForce } from '../../../testing/depot-in-force';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { CART_VIEW, CartChecks } from './cart-checks';
import { errorSentences } from './error-sentences';
import { injectErrorSentences } from './inject-error-sentences';

type View = 'page' | 'sidebar' | 'overlay';

/**
 * What differs from a cart with one good line, seen on the page.
 */
interface Situation {
  lines?: Partial<LineItem>[];
  /**
   * Codes that concern the whole cart; those of a single line go into its own validationErrors.
   */
  errors?: string[];
  settings?: Partial<StoreSettings>;
  country?: string;
  features?: FeatureName[];
  view?: View;
  hidesPrices?: boolean;
  /**
   * Laid over a copy of the whole cart, so only the fields that differ are given.
   */
  checkoutCart?: Partial<Cart>;
}

/**
 * In stock and selected, so that nothing blocks the checkout but what a test changes.
 */
const good: Partial<LineItem> = { isInStock: true, isSelected: true };
const withError = (errorCode: string) => ({ ...good, validationErrors: [{ errorCode }] });

function judge({
  lines = [good],
  errors = [],
  settings = {},
  country,
  features = [],
  view = 'page',
  hidesPrices = false,
  checkoutCart,
}: Situation) {
  const { store } = startStore({ provide: CART_VIEW, useValue: view }, CartChecks);
  // The country must be in place before CartChecks is created at the end, since that takes the
  // country's rules in a field initializer and keeps them.
  if (country) {
    const configuration = TestBed.inject(ConfigurationService);
    vi.spyOn(configuration, 'getCurrentConfiguration').mockReturnValue(country as 'GR');
  }
  store.dispatch(settingsFetched({ ...settingsWith(...features), hidePriceChangeError: hidesPrices }));
  store.dispatch(settingsStoreFetched([{ id: '', settings: settings as StoreSettings }]));
  // The defaults stand before the spread, so a line can bring its own quantity or errors.
  const items = lines.map(
    (line, index) => ({ id: `${index}`, quantity: 1, validationErrors: [], ...line }) as unknown as LineItem,
  );
  const validationErrors = errors.map((errorCode) => ({ errorCode, parameters: { value: 5 } }));
  const cart: Cart = {
    ...initialCartState.data.cart,
    id: 'cart',
    items,
    itemsQuantity: items.length,
    validationErrors,
  };
  const part = checkoutCart && { ...cart, ...checkoutCart };
  // Only codes of the whole cart make it invalid. With an error on a line alone the cart stays
  // valid, so such a row tests faultyLines and not isRefusedByServer. A warning makes it invalid
  // too, yet blocks nothing, because warnings are filtered out before the errors are counted.
  store.dispatch(cartFetched({ ...cart, isValid: !errors.length, checkoutCart: part }));
  return TestBed.inject(CartChecks);
}

// The second value is the expected answer. Where a row names no view, features or settings, the
// defaults of judge hold: the page, with no extra features and no flags of the store.
it.each<[string, boolean, Situation]>([
  ['a good line', false, {}],
  ['no line', true, { lines: [] }],
  ['what the server refuses', true, { errors: ['KavMinimumOrderQuantityError'] }],
  ['a changed price', true, { lines: [withError('KavPriceError')] }],
  [
    'a changed price that only the checkout tells',
    false,
    { lines: [withError('KavPriceError')], hidesPrices: true },
  ],
  ['a code that nobody knows', true, { lines: [withError('Other')] }],
  ['a mere warning', false, { errors: ['KavProductLimitOrderQuantityWarning'] }],
  [
    'what the server refuses, whatever it says of the part that is ordered next',
    true,
    {
      errors: ['KavMinimumOrderQuantityError'],
      checkoutCart: { isValid: true, validationErrors: [] },
      features: [FeatureName.SplitOrdersBySuppliersWhenCheckout],
    },
  ],
  [
    'a changed price in Greece, whatever else',
    false,
    { country: 'GR', lines: [withError('KavPriceError'), withError('Other')] },
  ],
  ['nothing in stock', true, { lines: [{ ...good, isInStock: false }] }],
  ['one of two in stock', false, { lines: [{ ...good, isInStock: false }, good] }],
  [
    'nothing in stock where that can be ordered',
    false,
    {
      lines: [{ ...good, isInStock: false }],
      settings: { displayOutOfStockProductsInCustomersCatalog: true },
    },
  ],
  [
    'nothing selected',
    true,
    { lines: [{ ...good, isSelected: false }], features: [FeatureName.SplitOrdersBySuppliersWhenCheckout] },
  ],
  [
    'nothing selected but a free product',
    true,
    {
      lines: [
        { ...good, isSelected: false },
        { ...good, isGift: true },
      ],
      features: [FeatureName.SplitOrdersBySuppliersWhenCheckout],
    },
  ],
  [
    'nothing selected beside the catalogue',
    true,
    {
      lines: [{ ...good, isSelected: false }],
      features: [FeatureName.SplitOrdersBySuppliersWhenCheckout],
      view: 'sidebar',
    },
  ],
  ['empties alone', true, { lines: [{ ...good, isReturnableEmpty: true }] }],
  [
    'empties alone where they may be sent back so',
    false,
    { lines: [{ ...good, isReturnableEmpty: true }], features: [FeatureName.EmptiesExclusiveOrder] },
  ],
])('with %s, the checkout is blocked: %s', (_, isBlocked, situation) => {
  expect(judge(situation).isCheckoutBlocked()).toBe(isBlocked);
});

// Empties that are still on their way to the server count as well, or people would be asked again
// for what they have just chosen.
it('does not ask for empties that were chosen a moment ago', () => {
  const checks = judge({
    features: [FeatureName.ReturnEmpties],
    lines: [{ ...good, product: { returnableEmptySku: '7' } } as unknown as Partial<LineItem>],
  });
  // First the other case: a product with a container, and no empties in the cart or pending.
  expect(checks.lacksEmpties()).toBe(true);
  const empties = { productId: 'crate', quantity: 1, packageSize: 1, isReturnableEmpty: true };
  const changes = { changedItems: [], processing: [], pending: [empties] };
  TestBed.inject(Store).dispatch(cartAddPendingChanges(changes));
  expect(checks.lacksEmpties()).toBe(false);
});

// The field itself decides, not its value: an empty number still asks for empties, an empties line
// in the cart settles it, and a product without the field asks for nothing.
it('asks for empties where a product names its container, even without a number', () => {
  const features = [FeatureName.ReturnEmpties];
  const beer = { ...good, product: { returnableEmptySku: '' } } as Partial<LineItem>;
  expect(judge({ features, lines: [beer] }).lacksEmpties()).toBe(true);
  // judge sets up the test module again, which TestBed refuses once something has been injected,
  // so each further call needs a reset.
  TestBed.resetTestingModule();
  expect(judge({ features, lines: [beer, { ...good, isReturnableEmpty: true }] }).lacksEmpties()).toBe(false);
  TestBed.resetTestingModule();
  expect(judge({ features, lines: [{ ...good, product: {} } as Partial<LineItem>] }).lacksEmpties()).toBe(
    false,
  );
});

// The line belongs to store-2, so only the depot of that store makes it count.
it('asks for the empties of the depot in force, which alone can be chosen', () => {
  const features = [FeatureName.ReturnEmpties, FeatureName.SplitOrdersBySuppliersWhenCheckout];
  const beer = { ...good, storeId: 'store-2', product: { returnableEmptySku: '7' } } as Partial<LineItem>;
  const checks = judge({ features, lines: [beer] });
  const store = TestBed.inject(Store);
  // With store-1 in force no line of the depot needs empties, although the cart as a whole still
  // holds one that does.
  store.dispatch(depotInForce('north', 'store-1'));
  expect(checks.lacksEmpties()).toBe(false);
  store.dispatch(depotInForce('south', 'store-2'));
  expect(checks.lacksEmpties()).toBe(true);
});

it('counts the missing crates, not their bottles, and no free ones', () => {
  const lines = [
    { ...good, quantity: 40, packageSize: 20 },
    { ...good, quantity: 20, packageSize: 20, isGift: true },
  ];
  expect(judge({ lines, errors: ['KavMinimumOrderQuantityError'] }).cartCrates()).toBe(3);
});

// An unknown error gets the general sentence, the code with Cart in it shares the text of the one
// without, and a warning says nothing.
it.each([
  ['KavSomethingNewError', ['cart-pages.obstacle.other']],
  ['KavMinimumOrderQuantityCartError', ['cart.errors.KavMinimumOrderQuantityError']],
  ['KavProductLimitOrderQuantityWarning', []],
])('names what is behind %s of the whole cart', (code, texts) => {
  // Called for what it puts into the store; the sentences are read from there.
  judge({ errors: [code] });
  // injectErrorSentences calls inject, which works only in an injection context.
  const lines = TestBed.runInInjectionContext(() => injectErrorSentences());
  expect(lines().map(({ text }) => text)).toEqual(texts);
});

// Two sentences come from one set of errors: one with the count for the whole cart, one with the
// minimum of a product.
it('says what Nigeria adds to a minimum', () => {
  const lines = errorSentences({
    errors: { itemsCount: 5, minQuantity: 6, productName: 'Ale' },
    groups: {},
    // Joins number and type plainly, so that 6 and crates give the "6 crates" expected below.
    amountOf: (count, type) => `${count} ${type}`,
    packageType: 'crates',
    crates: 2,
    missingTotal: null,
    checksLimits: false,
    isRefused: true,
  });
  // Fields that are not named here may differ, but there must be exactly these two sentences in
  // this order.
  expect(lines).toMatchObject([
    { text: 'cart.errors.moq-crates', params: { count: 5, crates: 2 } },
    { text: 'cart.errors.min-quantity', params: { minQty: '6 crates', productName: 'Ale' } },
  ]);
});
