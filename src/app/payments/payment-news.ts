/** What this client knows better than the server when it leads from a payment to the page that confirms the order. */
export interface PaymentNews {
  isPaid?: boolean;
  /** The customer was about to pay an order from his list. */
  isLater?: boolean;
}
