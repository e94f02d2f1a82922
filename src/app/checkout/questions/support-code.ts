/** Under these numbers the support knows what the sales-order system had against an order. */
const codes: Readonly<Record<string, string>> = {
  Invalid_sender_receiver_application_id: 'NZ001',
  shipToCustomer_id_IV_PARTN_NUMBER_has_no_value_: 'NZ002',
  productId_has_no_value_: 'NZ003',
  quantityOrdered_has_no_value: 'NZ004',
  salesUnit_has_no_value_: 'NZ005',
  Response_from_the_Sales_Order_API_has_unexpected_format_: 'NZ006',
  Unexpected_error_during_the_communication_with_Sales_Order_API_Operation_returned_an_invalid_status_code_InternalServerError_:
    'NZ007',
  Sales_Order_API_returned_unexpected_status_code_400_Bad_Request_: 'NZ008',
  Sales_Order_API_returned_unexpected_status_code_503_Service_Unavailable_: 'NZ009',
  HttpErrorResponse: 'NZ009',
};

const texts = 'shared.modals.cart-validation.external-validation.';

/** The text for the first reason; the others are not told. */
export function explainRefusal([reason = '']: readonly string[]): { text: string; errorCode: string } {
  const errorCode = codes[reason] ?? 'unknown';
  if (reason === 'ExternalPriceChange') return { text: `${texts}content`, errorCode };
  return { text: texts + (errorCode === 'NZ009' ? 'warning-retry' : 'warning'), errorCode };
}
