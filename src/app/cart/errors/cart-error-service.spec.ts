/*
 * Checks how coded findings of the server become the record of the error block, the data of a
 * dialog, groups of minimum quantities and a list of limits. The service is made with plain `new`,
 * as it injects nothing. Most cases run in two steps, first a transform that keys the findings by
 * normalised code, then the method that picks what is shown.
 */
import type { CartValidationError, ValidationParameters } from '#app/api/carts/types';
import { CartErrorService } from './cart-error-service';

const service = new CartErrorService();
/**
 * Without parameters the finding has an empty list of values, which is enough where the code alone
 * is the message.
 */
const error = (errorCode: string, parameters?: ValidationParameters): CartValidationError => ({
  errorCode,
  parameters,
});
/**
 * For the transforms the names of parameters do not count, only their order: `minimum` here is
 * simply the first value.
 */
const fewest = error('KavMinimumOrderQuantityError', { minimum: 10 });
const least = error('KavMinimumOrderTotalError', { minimum: '$5.00' });
const most = error('KavMaximumOrderQuantityError', { maximum: 99 });
const cartMinimum = error('KavMinimumOrderQuantityCartError', { subCode: 'KegOnly' });
/**
 * The name has an underscore on purpose. The joined `value` becomes "2_Lager_0.5__", from which
 * the name could not be split again, so the summary has to read it from `values`.
 */
const inStock = error('KavInStockQuantityError', { quantity: 2, name: 'Lager_0.5' });
const limited = error('KavProductLimitOrderQuantityError', { limits: [{ sku: '1' }, { sku: '2' }] });
const nearLimit = error('KavProductLimitOrderQuantityWarning');
/**
 * Six parameters, in the order in which the summary reads them. The last two are beyond the four
 * that the joined `value` holds.
 */
const unitMinimum = error('KavMinimumOrderQuantityProductError', {
  subCode: 'IndividualSku',
  originalSku: '1',
  minimumOrderQuantity: 4,
  missingBaseMiniumOrderQuantity: '3',
  baseProductId: 'p',
  unitOfMeasure: 'Case',
});
const unitMinimumShown = {
  KavMinimumOrderQuantityProductError: 'kav-minimum-order-quantity-product-error',
  subCode: 'IndividualSku',
  originalSku: '1',
  minimumOrderQuantity: 4,
  missingBaseMiniumOrderQuantity: '3',
  baseProductId: 'p',
  unitOfMeasure: 'Case',
};

// The rows about precedence give the errors in an order that must not decide: `inStock` stands
// before `cartMinimum`, yet the minimum by package is shown. With all three order limits present,
// that minimum displaces them too.
it.each<[string, CartValidationError[], object]>([
  ['nothing', [], {}],
  ['an unknown code', [error('KavPriceError')], {}],
  ['too few items', [fewest], { message: 'cart.moq-error-toolbar', itemsCount: 10 }],
  ['too little money', [least], { message: 'cart.mot-error-toolbar', minimumOrderTotal: '$5.00' }],
  [
    'all limits of an order',
    [fewest, least, most],
    { message: 'cart.moq-mot-error-toolbar', itemsCount: 10, minimumOrderTotal: '$5.00', maxItemsCount: 99 },
  ],
  [
    'a minimum by package before all limits',
    [fewest, least, most, cartMinimum],
    { KavMinimumOrderQuantityCartError: 'kav-minimum-order-quantity-cart-error' },
  ],
  [
    'a minimum by package before a lack of stock',
    [inStock, cartMinimum],
    { KavMinimumOrderQuantityCartError: 'kav-minimum-order-quantity-cart-error' },
  ],
  ['the whole name of a scarce product', [inStock], { inStockQuantity: 2, productName: 'Lager_0.5' }],
  ['a minimum of one unit', [unitMinimum], unitMinimumShown],
  [
    'a product limit alone',
    [fewest, limited],
    {
      KavProductLimitOrderQuantityError: 'kav-product-limit-order-quantity-error',
      productLimitOrderQuantityErrorSku: ['1', '2'],
    },
  ],
  [
    'a warning before the limit itself',
    [limited, nearLimit],
    { KavProductLimitOrderQuantityWarning: 'kav-product-limit-order-quantity-warning' },
  ],
])('shows %s', (_, errors, shown) => {
  expect(service.prepareToolbarData(service.transformErrorsArray(errors))).toEqual(shown);
});

// `transformError` gives numbered fields and no `values` list, so this takes the other way through
// the summary, up to `value_5` for the unit of measure.
it('reads a single error of a line like one of the cart', () => {
  expect(service.prepareToolbarData(service.transformError(unitMinimum))).toEqual(unitMinimumShown);
});

it('names both missing things in one dialog', () => {
  // Matches in part: the button and the closing flags are left out of the comparison.
  expect(service.preparePopupData(service.transformErrorsArray([fewest, least]))).toMatchObject({
    header: 'cart.modal-dialog.moq-and-mot-error-header',
    data: { values: { minimumOrderTotal: '$5.00', count: 10 } },
  });
  expect(service.preparePopupData({})).toEqual({});
});

it('groups minimum quantities by what they are for', () => {
  // The package is named both as unit and as base, and the group for back orders is keyed by it.
  const parameters = { minimumOrderQuantity: 3, unitOfMeasure: 'Keg', basePackage: 'Keg' };
  // `basePackage` selects the keg or the pack slot, while `packageType` is the name that is shown:
  // "Kegs" with 5, "Cases" with 7.
  const items = [
    { minimumOrderQuantity: 5, packageType: 'Kegs', basePackage: 'Keg' },
    { minimumOrderQuantity: 7, packageType: 'Cases', basePackage: 'Pack' },
  ];
  const groups = service.processMoqError([
    error('KavMinimumOrderQuantityProductError', { subCode: 'BackOrder', ...parameters }),
    error('KavMinimumOrderQuantityCartError', { subCode: 'KegAndPack', minimumOrderQuantityItems: items }),
    error('KavMinimumOrderQuantityCartError', { subCode: 'TotalOrder', minimumOrderQuantityItems: [] }),
  ]);
  // Groups without a finding are still there as empty objects, and so is that of the total order,
  // whose list of items was empty.
  expect(groups).toEqual({
    moqProductErrorBackOrder: {
      backOrder: 'BackOrder',
      basePackageKeg: 'Keg',
      moqKeg: { count: 3, type: 'Keg' },
    },
    moqProductErrorIndividualSku: {},
    moqCartErrorTotalOrder: {},
    moqCartErrorKegOnly: {},
    moqCartErrorKegAndPack: { moqKeg: { count: 5, type: 'Kegs' }, moqPack: { count: 7, type: 'Cases' } },
  });
});

// Each parameter holds a single limit here, not a list, and the result is a flat list
// nevertheless.
it('lists the limits of a line, those reached first', () => {
  const limits = service.processProductLimitOrderQuantity(
    [error('KavProductLimitOrderQuantityError', { productLimitOrderQuantityError: { sku: '1' } })],
    [
      {
        warningCode: 'KavProductLimitOrderQuantityWarning',
        parameters: { productLimitOrderQuantityWarning: { sku: '2' } },
      },
    ],
  );
  expect(limits.map(({ sku }) => sku)).toEqual(['1', '2']);
});
