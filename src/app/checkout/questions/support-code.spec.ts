import { explainRefusal } from './support-code';

describe('explainRefusal', () => {
  it.each([
    [['HttpErrorResponse'], 'warning-retry', 'NZ009'],
    [['Sales_Order_API_returned_unexpected_status_code_400_Bad_Request_'], 'warning', 'NZ008'],
    [['productId_has_no_value'], 'warning', 'unknown'],
    [['ExternalPriceChange', 'Invalid_sender_receiver_application_id'], 'content', 'unknown'],
    [[], 'warning', 'unknown'],
  ])('tells %j with "%s" and the code %s', (reasons, text, errorCode) => {
    expect(explainRefusal(reasons)).toEqual({
      text: `shared.modals.cart-validation.external-validation.${text}`,
      errorCode,
    });
  });
});
