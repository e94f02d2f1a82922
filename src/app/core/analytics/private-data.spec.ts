import { hideCards } from './card-data';

it('tells the telemetry service which requests there were, not which cards were charged', () => {
  const record = {
    name: 'POST /storefrontapi/kav/orders/payments/process?token=dl_1&orderNumber=5',
    target: 'https://shop.test/storefrontapi/kav/pop/getcard?cardId=card_2',
    uri: 'https://shop.test/digital-payment?card_id=card_2 ',
    refUri: 'https://shop.test/brands?search=ale',
    data: 'DELETE https://shop.test/storefrontapi/kav/pop/customers/cust_1/tokens/tok_3',
    success: true,
  };
  hideCards(record);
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
  const record = { name: 'GET /storefrontapi/kav/child-contacts/2f0c-77', type: 'Fetch' };
  hideCards(record);
  expect(record).toEqual({ name: 'GET /storefrontapi/kav/child-contacts/id', type: 'Fetch' });
});
