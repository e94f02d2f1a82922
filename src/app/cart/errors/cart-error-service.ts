/*
 * Reshapes the findings that the server sends with a cart into records keyed by a normalised code.
 * The transforms read parameters by position, whatever their names, and their results go on to
 * `prepareToolbarData` or `preparePopupData`. The methods for minimum quantities and product
 * limits take the server's findings directly instead. Nothing is kept between calls.
 */
import { Service } from '@angular/core';
import type { CartValidationError, CartValidationWarning, ValidationParameters } from '#app/api/carts/types';
import type {
  CartErrorMap,
  CartErrorPopupData,
  ParameterValues,
  ProductLimit,
  SingleCartError,
} from './cart-errors';
import { CartValidationErrorId as Id } from './cart-validation-error-id';
import { groupMinimumQuantities } from './minimum-quantities';
import { summarise } from './error-summary';

const valuesOf = (parameters?: ValidationParameters): unknown[] => Object.values(parameters ?? {});

/**
 * Missing parameters leave their fields undefined, and those after the sixth are dropped.
 */
const numbered = (parameters?: ValidationParameters): ParameterValues => {
  const [value, value_1, value_2, value_3, value_4, value_5] = valuesOf(parameters);
  return { value, value_1, value_2, value_3, value_4, value_5 };
};

/** Turns the server's coded findings about a cart into what screens can show. */
@Service()
export class CartErrorService {
  readonly prepareToolbarData = summarise;
  readonly processMoqError = groupMinimumQuantities;

  /**
   * Puts a hyphen between a small letter and a capital: "KavMinimumOrderTotalError" becomes
   * "kav-minimum-order-total-error". A run of capitals stays together. The ids in
   * `CartValidationErrorId` have to be spelled in just this way, or lookups find nothing.
   */
  normalizeErrorCode(code: string): string {
    return code.replace(/([a-z])(?=[A-Z])/g, '$1-').toLowerCase();
  }

  transformError({ errorCode, parameters }: CartValidationError): SingleCartError {
    return { [this.normalizeErrorCode(errorCode)]: numbered(parameters) };
  }

  transformErrorsArray(errors: readonly CartValidationError[]): CartErrorMap {
    return Object.fromEntries(
      errors.map(({ errorCode, parameters }) => {
        const id = this.normalizeErrorCode(errorCode);
        const values = valuesOf(parameters);
        const [first, second, third, fourth] = values;
        // A single parameter keeps its type in `value`, so a minimum of 10 stays a number. With
        // more, `value` is text, and missing ones leave empty places: 2 and "Lager" give
        // "2_Lager__". Whoever needs the separate parameters takes `values`.
        const entry = {
          header: `cart.modal-dialog.${id}-header`,
          content: `cart.modal-dialog.${id}`,
          buttonText: 'cart.modal-dialog.return-to-cart-btn',
          value: values.length > 1 ? [first, second, third, fourth].join('_') : first,
          values,
        };
        return [id, entry];
      }),
    );
  }

  transformWarningsArray(warnings: readonly CartValidationWarning[]): Record<string, ParameterValues> {
    return Object.fromEntries(
      warnings.map(({ warningCode, parameters }) => {
        // Warnings keep just the first three parameters, and get no keys for dialog texts.
        const { value, value_1, value_2 } = numbered(parameters);
        return [this.normalizeErrorCode(warningCode), { value, value_1, value_2 }];
      }),
    );
  }

  preparePopupData(errors: CartErrorMap): CartErrorPopupData {
    const quantity = errors[Id.MINIMUM_ORDER_QUANTITY];
    const total = errors[Id.MINIMUM_ORDER_TOTAL];
    // The missing money leads when both are there, and its button text is used. Other errors open
    // no dialog, and the result is then empty.
    const shown = total ?? quantity;
    if (!shown) return {};
    const both = quantity && total;
    return {
      header: both ? 'cart.modal-dialog.moq-and-mot-error-header' : shown.header,
      headerClasses: 'text-red',
      buttons: [{ label: shown.buttonText }],
      data: {
        content: both ? 'cart.modal-dialog.moq-and-mot-error-content' : shown.content,
        values: {
          ...(total && { minimumOrderTotal: total.value as string }),
          ...(quantity && { count: quantity.value as number }),
        },
      },
      closable: true,
      closeOnEscape: true,
    };
  }

  /** The limits that a line has reached, or is about to. */
  processProductLimitOrderQuantity(
    errors: readonly CartValidationError[] = [],
    warnings: readonly CartValidationWarning[] = [],
  ): ProductLimit[] {
    // Compares the server's own spelling of the code, as nothing has been normalised here, and
    // finds the limit by the parameter's name and not by position.
    const reached = errors
      .filter(({ errorCode }) => errorCode === 'KavProductLimitOrderQuantityError')
      .map(({ parameters }) => parameters?.['productLimitOrderQuantityError']);
    const near = warnings
      .filter(({ warningCode }) => warningCode === 'KavProductLimitOrderQuantityWarning')
      .map(({ parameters }) => parameters?.['productLimitOrderQuantityWarning']);
    // A parameter may be one limit, a list of them, or missing. `flatMap` flattens lists and drops
    // the missing ones, and reached limits stay ahead of near ones.
    return [...reached, ...near].flatMap((limit) => (limit ?? []) as ProductLimit | ProductLimit[]);
  }
}
