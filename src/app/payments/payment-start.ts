/** What a page hands to the payment page with the navigation. It ends with it, so no later payment uses it again. */
export interface PaymentStart {
  selectedPaymentCode?: string;
  /** The provider's name for the card that was entered for this payment. */
  token?: string;
}
