import type { CartValidationError, LineItem } from '#app/api/carts/types';

type Judged = Partial<Pick<LineItem, 'validationErrors'>>;

export const isPriceChange = ({ errorCode }: { errorCode?: string }): boolean =>
  errorCode === 'KavPriceError';
export const hasNewPrice = ({ validationErrors = [] }: Judged): boolean =>
  validationErrors.some(isPriceChange);

/** The server sends some among the errors. They stop nobody. */
export const isWarning = ({ errorCode }: CartValidationError): boolean => errorCode.endsWith('Warning');

interface Situation {
  isOnline: boolean;
  /** Nobody is told of a new price before the checkout, which takes it over. */
  hidesNewPrices?: boolean;
}

/**
 * What keeps a line from being ordered. Each of these has its words below the line: nothing else stops anybody.
 * Without the network nobody knows whether it still holds.
 */
export const lineErrors = (
  { validationErrors = [] }: Judged,
  { isOnline, hidesNewPrices = false }: Situation,
): CartValidationError[] =>
  validationErrors.filter((error) =>
    isPriceChange(error) ? !hidesNewPrices : isOnline && !isWarning(error),
  );

/** Gifts come and go with the lines that earn them. */
export const isUndeliverable = ({ isGift, isInStock, isUnavailableForCustomers }: LineItem): boolean =>
  !isGift && (!isInStock || isUnavailableForCustomers);

/** The catalogue has it no more. */
export const isInactive = ({ validationErrors }: LineItem): boolean =>
  validationErrors.some(({ errorCode }) => errorCode === 'UnavailableError');
