/*
 * Describes the requests about payment as data; restClient turns each entry into a method of the
 * same name. An entry fixes the HTTP method and the address, and its options say which arguments
 * go into the query or the body and how kept replies are treated. The type arguments only shape
 * the calls at compile time.
 */
import { del, get, post, put } from '#app/api/operation';
import { currentUserPath } from '#app/api/security/operations';
import type { PaymentMethod } from '#app/api/settings/types';
import type {
  AuthorizationStatus,
  KnownCard,
  NewCustomerToken,
  ProviderCustomer,
  SavedCardTokens,
} from './types';

const pop = '/storefrontapi/kav/pop';

/**
 * A key is also the name of the client's method, so renaming one changes its callers. A single
 * plain argument is sent under the one name the entry has for it: getCard('7') asks for
 * /getcard?cardId=7, and getCustomerTokens() without an id leaves customerId out of the query.
 * Deleting a card and making it the default share one address and differ only in the HTTP method.
 */
export const paymentProviderOperations = {
  createPopCustomer: post<ProviderCustomer>(`${pop}/create-pop-customer`, { outdates: [currentUserPath] }),
  createInvoice: post<unknown, { orderId: string; body: unknown }>(`${pop}/create-pop-invoice`, {
    query: ['orderId'],
    body: true,
  }),
  capturePopCustomerInvoice: post<unknown, { invoiceId: string; body: unknown }>(
    `${pop}/capture-pop-customer-invoice`,
    { query: ['invoiceId'], body: true },
  ),
  /** Saves the card that the provider's own page has returned. */
  createCustomerToken: post<
    NewCustomerToken,
    { customerId: string; isDefault: boolean; body: { source: string } }
  >(`${pop}/create-customer-token`, { query: ['isDefault', 'customerId'], body: true }),
  getPaymentMethod: get<PaymentMethod[]>(`${pop}/get-payment-method`, { isLive: true }),
  /** Takes the id of the order. */
  updatePopCaptureStatus: post<unknown, { id: string; status: AuthorizationStatus }>(
    `${pop}/update-popauthorization-status`,
    { query: ['status', 'id'] },
  ),
  /** The provider's pages return to the two redirectors; the client only needs their addresses. */
  cardTokenRedirector: post<unknown>(`${pop}/card-token-redirector`),
  getCard: get<KnownCard, string>(`${pop}/getcard`, { query: ['cardId'], isLive: true }),
  apmRedirector: post<unknown, { order_id: string; invoice_id: string }>(`${pop}/apm-redirector`, {
    query: ['order_id', 'invoice_id'],
  }),
  getCustomerTokens: get<SavedCardTokens, string | undefined>(`${pop}/get-customer-tokens`, {
    query: ['customerId'],
    isLive: true,
  }),
  deletePopCardToken: del<{ success: boolean }, { customerId: string; tokenId: string }>(
    `${pop}/customers/{customerId}/tokens/{tokenId}`,
  ),
  /** Makes the card the outlet's default one. */
  assignCustomerToken: put<{ success: boolean }, { customerId: string; tokenId: string }>(
    `${pop}/customers/{customerId}/tokens/{tokenId}`,
  ),
};
