/*
 * Holds the sandbox to the rules that the other tests build on, without opening a page. Most tests
 * call it over HTTP as one of its users and check that a change made in one place shows in
 * another: in the user record, the cart, a portal or the catalog. The country tests need no
 * server: they build the state with `seed`, and the last one also puts requests straight to
 * `answerApi`. Amounts are whole numbers in hundredths, so 310.5 in a price file becomes 31050.
 */
import type { Cart, CreateOrderResponse } from '#app/api/carts/types';
import type { DistributorOrderSearchResult } from '#app/api/distributor/types';
import type { Order } from '#app/api/orders/types';
import type { PriceJobResult } from '#app/api/prices/types';
import type { CurrentUserReply } from '#app/api/security/types';
import { type ConfigurationName, configurationNames } from '#app/core/config/configuration-names';
import { answerApi } from '../sandbox/api.ts';
import { apiRoutes } from '../sandbox/areas/index.ts';
import { workbook } from '../sandbox/files.ts';
import { Refusal } from '../sandbox/routes.ts';
import { seed } from '../sandbox/state.ts';
import { expect, test } from './fixtures.ts';

/**
 * The user record names the outlet in two places. Both are returned, so that a change reaching
 * only one of them is noticed.
 */
const currentOutlet = async (read: (path: string) => Promise<Response>) => {
  const { user } = (await (await read('security/user')).json()) as CurrentUserReply;
  return [user.outlet?.id, user.contact?.outlet?.id];
};

test('the user record follows the chosen outlet, and no other than the user’s own can be chosen', async ({
  sandbox,
}) => {
  const read = await sandbox.signIn('customer');
  const chosen = await read('outlets/current/out-2');
  expect(chosen.headers.get('Set-Cookie')).toContain('KAV-Current-Outlet=out-2');
  expect(await currentOutlet(read)).toEqual(['out-2', 'out-2']);

  const refused = await read('outlets/current/out-9');
  expect([refused.status, await refused.text()]).toEqual([400, 'Missing store mapping']);
  // A refused choice must leave the earlier one in force.
  expect(await currentOutlet(read)).toEqual(['out-2', 'out-2']);
});

test('a reset also takes back what a test changed inside a shared record', async ({ sandbox }) => {
  // The change sits two levels down. A reset that renewed only the outer record would keep the
  // altered outlet.
  await sandbox.control('PATCH users/customer', { contact: { outlet: { isLoyaltyDisabled: true } } });
  await sandbox.control('POST reset');
  const read = await sandbox.signIn('customer');
  const { user } = (await (await read('security/user')).json()) as CurrentUserReply;
  expect(user.contact?.outlet?.isLoyaltyDisabled).toBe(false);
});

test('an amount comes off one order, unless that is cancelled', async ({ sandbox }) => {
  const call = await sandbox.caller('customer-one');
  // Fills the cart in the same way each time, so the results differ only by whether the coupon
  // still holds. It gives 20000 at first, nothing once an order has used it, and 20000 again after
  // that order is cancelled.
  const redeem = async () => {
    await call('PUT cart/items', [{ productId: 'p-2', quantity: 40 }]);
    const { coupons, couponDiscountAmount } = await call<Cart>('PUT cart/coupons/WELCOME');
    return [coupons[0]?.appliedSuccessfully, couponDiscountAmount];
  };
  expect(await redeem()).toEqual([true, 20000]);
  const { order } = await call<CreateOrderResponse>('POST cart/order', {});
  expect((await call<Cart>('GET cart')).coupons).toEqual([]);
  expect(await redeem()).toEqual([false, 0]);
  await call(`PUT orders/${order?.id}/canceled`);
  expect(await redeem()).toEqual([true, 20000]);
});

test('what a customer orders stands in the portals of his distributor and his van sales man, at the same price', async ({
  sandbox,
}) => {
  const [customer, distributor, vanSales] = [
    await sandbox.caller('customer-one'),
    await sandbox.caller('distributor'),
    await sandbox.caller('van-sales'),
  ];
  // From four trays on, the fourth product costs less, and ten crates of the second earn an eleventh.
  await customer('PUT cart/items', [
    { productId: 'p-4', quantity: 96 },
    { productId: 'p-2', quantity: 200 },
    { productId: 'e-1', quantity: 3 },
  ]);
  // The cart meets both rules exactly: 96 pieces are four trays of 24, and 200 pieces are ten
  // crates of 20.
  const { order } = await customer<CreateOrderResponse>('POST cart/order', {});
  // One order per page with the newest first, so the search brings back the order just placed.
  const newest = { pageNumber: 1, pageSize: 1, sort: 'CreatedDate:desc' };
  const { orders } = await distributor<DistributorOrderSearchResult>(
    'POST distributor/orders/search/new',
    newest,
  );
  expect(orders).toMatchObject([{ number: order?.number, status: 'Sent to distributor' }]);
  // The lines go back as they came, except that the id is now called `lineItemId`. The gift mark
  // goes along, so that the free crate can be told from the paid ones.
  const items = orders[0]?.items.map(({ id, isGift, quantity, sku }) => ({
    isGift,
    lineItemId: id,
    quantity,
    sku,
  }));
  // Nothing about the lines has changed, so counting them again has to give the very total that
  // the customer saw.
  const counted = await distributor<Order>(`POST distributor/orders/${order?.id}/recalculate`, { items });
  expect(counted.total).toBe(order?.total);
  await distributor(`PUT distributor/orders/${order?.id}/confirm`, {});
  // The customer looks his order up by its number, while the portals above use its id.
  expect((await customer<Order>(`GET orders/${order?.number}`)).status).toBe('Confirmed');
  const handedOver = await vanSales<Order>(`POST vsm/orders/${order?.id}/recalculate`, { items });
  expect([handedOver.subTotal, handedOver.total]).toEqual([order?.subTotal, order?.total]);
});

test('an uploaded price is what outlets pay, and a file with a wrong line changes nothing', async ({
  sandbox,
}) => {
  // With no waits the job is done when its status is first asked for, so `upload` can ask once and
  // needn't poll.
  await sandbox.control('PATCH state', { priceJobWaits: 0 });
  const [send, customer] = [await sandbox.signIn('distributor'), await sandbox.caller('customer-one')];
  // Puts a heading row before the given rows, sends the workbook and returns the outcome of the
  // job that the server started for it.
  const upload = async (...rows: (string | number)[][]) => {
    const form = new FormData();
    form.append('file', workbook([['SKU', 'Product', 'Price'], ...rows]), 'prices.xlsx');
    const reply = await send('distributor/prices/import', { method: 'POST', body: form });
    const { jobId } = (await reply.json()) as PriceJobResult;
    return (await send(`distributor/prices/jobs/${jobId}/status`)).json();
  };
  const priceOf = async (id: string) => {
    const [product] = await customer<{ listPrice: number; salePrice: number }[]>(
      `GET catalog/products?ids=${id}`,
    );
    return [product?.listPrice, product?.salePrice];
  };
  // The first row is valid and the second isn't. The file counts as a whole, so p-1 keeps its
  // 30000 and 27000.
  expect(await upload(['SKU1', 'Lager', 310.5], ['SKU99999', '', 3])).toEqual({
    errors: [{ code: 'wrong-sku', label: 'SKU99999' }],
  });
  expect(await priceOf('p-1')).toEqual([30000, 27000]);
  // An empty price is no error, so the file goes through.
  expect(await upload(['SKU1', 'Lager', 310.5], ['SKU2', 'Pilsner', ''])).toEqual({ succeeded: true });
  // The discount stays the same amount: 3000 off 30000 before, and 3000 off 31050 now, which makes
  // 28050.
  expect(await priceOf('p-1')).toEqual([31050, 28050]);
  expect(await priceOf('p-2')).toEqual([38900, 38900]);
});

test('a new e-mail address holds at once, where no code is asked for', async ({ sandbox }) => {
  const call = await sandbox.caller('customer');
  // Returns the address that holds after the request, whether or not the change was accepted. An
  // undefined token is left out of the JSON.
  const change = async (newEmail: string, token?: string) => {
    await call('POST account/email', { newEmail, token });
    return (await call<CurrentUserReply>('GET security/user')).user.email;
  };
  expect(await change('bar@one.example')).toBe('bar@one.example');
  await sandbox.control('PATCH features', { ChangeEmailAddressVerificationEmail: true });
  // Without a code the request changes nothing, so the address from before the switch still holds.
  expect(await change('bar@two.example')).toBe('bar@one.example');
  expect(await change('bar@two.example', '123456')).toBe('bar@two.example');
});

test('each country has its own language, phones and prices, and English besides', () => {
  for (const country of configurationNames) {
    const { accounts, products, settings } = seed({ country });
    const languages = settings.availableLanguages.map(({ code }) => code.slice(0, 2));
    expect(languages, country).toContain('en');
    // The first language listed is the country's own. The product may bear its English name
    // exactly where that language is English.
    const isEnglish = languages[0] === 'en';
    expect(products['p-14']?.name === 'Halden Wheat, keg', country).toBe(isEnglish);
    // A format is a prefix and a number of digits with a bar between them: '+12|8' would mean 3 +
    // 8 = 11 characters. Without the number the sum is NaN, which matches no length.
    const [prefix = '', digits] = settings.phoneNumberFormats[0]?.split('|') ?? [];
    const phones = new Set(accounts.flatMap(({ user }) => user.phones ?? []));
    for (const phone of phones) expect(phone.length, phone).toBe(prefix.length + Number(digits));
    // The set drops repeats, so two accounts with the same number would make the count too small.
    expect(phones.size, country).toBe(accounts.length - 2);
    expect(Object.values(products).every(({ listPrice }) => Number.isInteger(listPrice))).toBe(true);
  }
});

/** Four words in a row that the country's server says in its first language. */
function sentencesOf(country: ConfigurationName): Set<string> {
  // Walks through the answers to the GET routes, once as a customer and once as a distributor, and
  // collects pieces of text from them. The state is built afresh for each call, so two countries
  // don't mix.
  const state = seed({ country });
  const [{ code } = { code: '' }] = state.settings.availableLanguages;
  const found = new Set<string>();
  const collect = (value: unknown): void => {
    if (typeof value === 'string') {
      // Matches don't overlap, and a remainder of fewer than four words is dropped: 'Your order is
      // on its way' yields 'Your order is on'.
      for (const [sentence] of value.matchAll(/(\p{L}+,? ){3}\p{L}+/gu)) found.add(sentence);
    } else if (value && typeof value === 'object' && (!('language' in value) || value.language === code)) {
      // Arrays are walked like objects. A record marked with a language other than the first is
      // passed over with all that it holds, so translations kept beside the text don't count.
      Object.values(value).forEach(collect);
    }
  };
  // One query serves the different routes, so it carries the parameters of more than one of them.
  const request = {
    method: 'GET',
    query: new URLSearchParams('ProgramId=g1&promotionId=r2'),
    cookies: {},
    body: {},
  };
  for (const userName of ['customer', 'distributor']) {
    // Registering the user's name as his token lets the header below work without signing in
    // first.
    state.accessTokens[userName] = userName;
    for (const { operation } of apiRoutes.filter((route) => route.operation.method === 'GET')) {
      const path = operation.path.replace('{language}', code);
      try {
        collect(
          answerApi(
            state,
            { ...request, path, headers: { authorization: `Bearer ${userName}` } },
            () => undefined,
          ),
        );
      } catch (error) {
        // Not everybody may read everything.
        if (!(error instanceof Refusal)) throw error;
      }
    }
  }
  return found;
}

test('a country’s server says nothing in English that it could say in its own language', () => {
  const english = sentencesOf('NG');
  const codes = ['Is high profit margin'];
  // Shows that the collecting worked. With an empty set, the comparison below would find nothing
  // in English whatever the server said.
  expect(english.size).toBeGreaterThan(60);
  // The match is exact in both directions: a new English sentence breaks it, and so does the
  // listed one if it is no longer found.
  expect([...sentencesOf('VN')].filter((sentence) => english.has(sentence))).toEqual(codes);
});
