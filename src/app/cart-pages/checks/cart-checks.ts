/*
 * Judges from the store whether the cart can be ordered, and why not. One selector gathers the
 * cart, its lines and the settings into a single value; the computed signals of CartChecks read
 * that value, the features and the country's rules, and build on one another up to
 * isCheckoutBlocked. Problems of the whole cart and those of single lines are found separately and
 * meet only there. Nothing is written back, so the order in which the signals are read does not
 * matter.
 */
import { computed, inject, Injectable, InjectionToken } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import type { Cart, CartValidationError, LineItem, ValidationParameters } from '#app/api/carts/types';
import { StockStatus } from '#app/api/catalog/types';
import {
  CartErrorService,
  type CartErrorToolbarData,
  isInactive,
  isMassOrder,
  type MoqErrorGroups,
  hasNewPrice,
  isWarning,
  lineErrors,
  selectBringsNewEmpties,
  selectCart,
  selectCartItems,
  selectDepotLines,
} from '#app/cart/index';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { Permissions } from '#app/core/session/permissions';
import { selectOnline, selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';

export type CartViewName = 'page' | 'sidebar' | 'overlay';

/** Which view of the cart asks. They differ in small rules. */
export const CART_VIEW = new InjectionToken<CartViewName>('cart view');

/** What keeps the cart from being ordered, for the whole cart. */
export interface CartProblems extends CartErrorToolbarData {
  /**
   * Set only where the store's settings want goods shown as out of stock instead of on back order.
   */
  itemOOS?: boolean;
  /**
   * Filled in for the sidebar alone; the other views learn it through cartHasErrors.
   */
  noSelectedItem?: boolean;
  /** What has to be ordered at least while it is on back order. */
  minimumBackOrder?: ValidationParameters;
}

/**
 * Warnings are dropped from the cart's errors here, so whatever reads errors further down counts
 * only what really refuses the cart. The errors of single lines stay with the lines.
 */
const selectChecked = createSelector(
  selectCart,
  selectCartItems,
  selectDepotLines,
  selectBringsNewEmpties,
  selectStoreSettings,
  selectSettingsData,
  selectOnline,
  (cart, lines, depotLines, bringsNewEmpties, settings, { hidePriceChangeError }, isOnline) => ({
    cart,
    errors: cart.validationErrors.filter((error) => !isWarning(error)),
    lines,
    depotLines,
    bringsNewEmpties,
    settings,
    hidesNewPrices: hidePriceChangeError,
    isOnline,
  }),
);

/** Says whether the cart can be ordered, and what is in the way. Each view of the cart has its own. */
@Injectable()
export class CartChecks {
  /**
   * Has no default, so whoever provides CartChecks must provide the view too.
   */
  private readonly view = inject(CART_VIEW);
  private readonly features = inject(FeaturesService);
  private readonly cartErrorService = inject(CartErrorService);
  private readonly rules = injectCountryRules();
  private readonly checked = inject(Store).selectSignal(selectChecked);

  readonly mayOrder = inject(Permissions).mayOrder;

  /**
   * Without the empties, so a cart that holds nothing else counts as having no goods.
   */
  readonly cartItems = computed(() => this.checked().lines.filter((line) => !line.isReturnableEmpty));
  readonly emptiesReturnItems = computed(() =>
    this.checked().lines.filter(({ isReturnableEmpty }) => isReturnableEmpty),
  );
  /** Uploaded from a file: each line belongs to a purchase order. */
  readonly isMassOrder = computed(() => isMassOrder(this.checked().lines));

  readonly cartErrors = computed<CartProblems | null>(() => {
    const { cart, errors, settings } = this.checked();
    // Null means that there is nothing to judge: no cart or no store settings yet or, except in
    // the sidebar, nothing in the cart.
    if (!cart.id || !settings || (this.view !== 'sidebar' && !cart.itemsQuantity)) return null;
    const found = this.cartErrorService.transformErrorsArray(errors);
    // Spreading false adds no field, so a problem that does not apply is absent rather than false.
    return {
      ...this.cartErrorService.prepareToolbarData(found),
      ...(settings.showOutOfStockInsteadOfBackOrders &&
        cart.items.some(({ stockStatus }) => stockStatus === StockStatus.NoStock) && { itemOOS: true }),
      ...(this.view === 'sidebar' && this.hasNothingSelected() && { noSelectedItem: true }),
      ...this.minimumBackOrder(errors),
    };
  });
  /**
   * Gifts do not count as a choice, so a selected gift beside an unselected product still leaves
   * nothing selected. A cart without items also counts as such while the feature is on.
   */
  readonly hasNothingSelected = computed(
    () =>
      this.features.SplitOrdersBySuppliersWhenCheckout &&
      this.checked().cart.items.every(({ isGift, isSelected }) => isGift || !isSelected),
  );

  /** Minimum quantities, as far as the country checks them. */
  readonly minimumQuantities = computed<Partial<MoqErrorGroups>>(() => {
    const {
      ShowStockLevelOnLineItems,
      ValidateMinimumBackOrderQuantity,
      ValidateMinimumNonBackOrderQuantity,
    } = this.features;
    const checksAny = ValidateMinimumBackOrderQuantity || ValidateMinimumNonBackOrderQuantity;
    // Needs the stock level on the lines and at least one of the two checks; otherwise there are
    // no groups at all.
    if (!ShowStockLevelOnLineItems || !checksAny) return {};
    const groups = this.cartErrorService.processMoqError(this.checked().errors);
    // With both checks on the groups pass unchanged. With just one, whichever it is, only the two
    // groups below are kept.
    if (ValidateMinimumBackOrderQuantity && ValidateMinimumNonBackOrderQuantity) return groups;
    const { moqProductErrorBackOrder, moqProductErrorIndividualSku } = groups;
    return { moqProductErrorBackOrder, moqProductErrorIndividualSku };
  });

  /** How many crates are missing, or too many. */
  readonly cartCrates = computed(() => {
    const { itemsCount = 0, maxItemsCount = Infinity } = this.cartErrors() ?? {};
    const crates = this.cartItems().reduce((sum, { isGift, quantity }) => sum + (isGift ? 0 : quantity), 0);
    return Math.ceil(Math.max(crates - maxItemsCount, itemsCount - crates, 0));
  });

  /** Lines that need a change before anything can be ordered. */
  readonly faultyLines = computed(() => {
    const { lines, hidesNewPrices, isOnline } = this.checked();
    // Where the country accepts new prices, a single line with one clears the whole list, also of
    // lines with other errors. What the server holds against the cart as a whole is not touched by
    // this.
    if (this.rules.acceptsNewPrices && lines.some(hasNewPrice)) return [];
    return lines.filter((line) => lineErrors(line, { isOnline, hidesNewPrices }).length > 0);
  });
  readonly isCheckoutDisabled = computed(() => this.faultyLines().length > 0);

  /**
   * Without the network the server's last verdict is ignored. An invalid cart that has only
   * warnings is not refused either, since errors is empty then.
   */
  readonly isRefusedByServer = computed(() => {
    const { cart, errors, isOnline } = this.checked();
    return isOnline && !cart.isValid && errors.length > 0;
  });

  /**
   * One line that can be delivered is enough: with one of two in stock this is true. Without any
   * lines it is false, which also blocks an empty cart.
   */
  readonly canDeliverAny = computed(() => {
    const { lines, settings } = this.checked();
    const allowsOutOfStock = settings?.displayOutOfStockProductsInCustomersCatalog;
    return lines.some((line) => !line.isUnavailableForCustomers && (line.isInStock || allowsOutOfStock));
  });

  /**
   * The sidebar is left out of the question of selection because its cartErrors carry
   * noSelectedItem, which isCheckoutBlocked reads as well.
   */
  readonly cartHasErrors = computed(() => {
    const { lines, settings } = this.checked();
    return (
      this.isRefusedByServer() ||
      !this.canDeliverAny() ||
      (this.view !== 'sidebar' && this.hasNothingSelected()) ||
      Boolean(settings?.hideInactiveProductsInCart && lines.some(isInactive))
    );
  });

  readonly isCheckoutBlocked = computed(() => {
    const { requireLineItemPriceGreaterThanZero, noSelectedItem } = this.cartErrors() ?? {};
    // On the page, empties alone count as goods only with EmptiesExclusiveOrder. The other views
    // skip this question, but an empty cart is still stopped there by canDeliverAny.
    const hasGoods =
      this.cartItems().length ||
      this.view !== 'page' ||
      (this.features.EmptiesExclusiveOrder && this.emptiesReturnItems().length);
    return Boolean(
      !this.mayOrder() ||
      !hasGoods ||
      this.cartHasErrors() ||
      requireLineItemPriceGreaterThanZero ||
      noSelectedItem ||
      this.isCheckoutDisabled(),
    );
  });

  /** The page of empties offers those of the depot in force. */
  readonly lacksEmpties = computed(() => {
    // Looks at the depot's lines for what needs empties, but at the whole cart and the pending
    // changes for empties that are already there.
    const { bringsNewEmpties, depotLines, isOnline } = this.checked();
    const hasEmpties = bringsNewEmpties || this.emptiesReturnItems().length > 0;
    return isOnline && this.features.ReturnEmpties && depotLines.some(needsEmpties) && !hasEmpties;
  });

  readonly cart = computed<Cart>(() => this.checked().cart);

  private minimumBackOrder([first]: CartValidationError[]): Pick<CartProblems, 'minimumBackOrder'> {
    // Only the first error is looked at, so a back order minimum further down the list is not
    // reported here. Missing parameters become an empty object, which keeps the problem itself
    // visible.
    const isShort = first?.errorCode === 'KavMinimumBackOrderQuantityError';
    return this.features.ShowStockLevelOnLineItems && isShort
      ? { minimumBackOrder: first.parameters ?? {} }
      : {};
  }
}

/** The presence of the field counts, whatever it holds. */
const needsEmpties = (line: LineItem): boolean =>
  line.product ? 'returnableEmptySku' in line.product : 'emptiesDeposit' in line;
