/** What this client knows better than the server when it leads from a payment to the page that confirms the order. */
export interface KnownPayment {
  isPaid?: boolean;
  /** The customer has not just ordered, and the page tells him how the payment stands. */
  isLater?: boolean;
}
