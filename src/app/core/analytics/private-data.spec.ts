/*
 * Checks what `hidePrivateData` removes from a telemetry record and what it leaves readable. It
 * changes the record in place, nested objects included, so each test calls it and then compares
 * the same object. The untouched fields matter as much as the changed ones, since they show that
 * the patterns do not reach too far.
 */
import { hidePrivateData } from './private-data';

it('tells the telemetry service which requests there were, not which cards were charged', () => {
  // An address is cut up to the next blank, which is why the one at the end of `uri` survives.
  // `refUri` names no card and stays whole.
  const record = {
    name: 'POST /storefrontapi/kav/orders/payments/process?token=dl_1&orderNumber=5',
    target: 'https://shop.test/storefrontapi/kav/pop/getcard?cardId=card_2',
    uri: 'https://shop.test/digital-payment?card_id=card_2 ',
    refUri: 'https://shop.test/brands?search=ale',
    data: 'DELETE https://shop.test/storefrontapi/kav/pop/customers/cust_1/tokens/tok_3',
    success: true,
  };
  hidePrivateData(record);
  expect(record).toEqual({
    name: 'POST /storefrontapi/kav/orders/payments/process',
    target: 'https://shop.test/storefrontapi/kav/pop/getcard',
    uri: 'https://shop.test/digital-payment ',
    refUri: 'https://shop.test/brands?search=ale',
    data: 'DELETE https://shop.test/storefrontapi/kav/pop/customers',
    success: true,
  });
});

it('tells it of no invitation that somebody else could follow', () => {
  // The last segment becomes `id`, so requests can still be counted by their path.
  const record = { name: 'GET /storefrontapi/kav/child-contacts/2f0c-77', type: 'Fetch' };
  hidePrivateData(record);
  expect(record).toEqual({ name: 'GET /storefrontapi/kav/child-contacts/id', type: 'Fetch' });
});

it('names no person who was searched for, and no secret of a request in the error that tells of it', () => {
  const message = (path: string) =>
    `Http failure response for https://shop.test/storefrontapi/kav/${path}: 500`;
  // Covers values at several depths: a query, named properties, and the message inside a list of
  // exceptions.
  const record = {
    data: 'GET /storefrontapi/kav/child-contacts?take=50&keyword=Anna%20Miller',
    properties: { keyword: 'anna@example.test', number: '+420777123456', order: 'CO1100' },
    uri: 'https://shop.test/account/forgot-password/verify-identity?userName=012345678&pageName=profile',
    exceptions: [{ message: message('pop/customers/cust_1'), stack: 'load@https://shop.test/main.js:1:2' }],
  };
  hidePrivateData(record);
  // `userName` loses its value while `pageName` keeps its own, and an order number is not taken
  // for a phone number. In the message the colon after the address goes too, because the cut runs
  // to the next blank.
  expect(record).toEqual({
    data: 'GET /storefrontapi/kav/child-contacts',
    properties: { keyword: 'mail', number: 'phone', order: 'CO1100' },
    uri: 'https://shop.test/account/forgot-password/verify-identity?userName=name&pageName=profile',
    exceptions: [
      {
        message: 'Http failure response for https://shop.test/storefrontapi/kav/pop/customers 500',
        stack: 'load@https://shop.test/main.js:1:2',
      },
    ],
  });
});
