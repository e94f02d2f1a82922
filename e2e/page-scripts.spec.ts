/*
 * Checks the scripts that run beside the client: tag manager, telemetry and chat. Outside scripts
 * and receivers are replaced by routes, which must be in place before the script in question is
 * loaded. What the page hands to them is gathered in lists, some on the window of the page and
 * some in the test, and the checks read those lists. Events arrive some time after the step that
 * causes them, so the tests poll or first wait for something visible.
 */
import { expect, test } from './fixtures.ts';

/**
 * Plays the tag manager and keeps each event as a pair of name and data. The data is cloned, so
 * that a later change to the same object cannot alter what was noted.
 */
const tagManager = `
window.triggered = [];
window.Bootstrapper = { ensEvent: {
  trigger: (name, data) => window.triggered.push([name, structuredClone(data)]),
} };`;

test('the tag manager loads with its own scripts around it, and hears which page is open', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH features', { GoogleAnalytics: true, CookieWall: true });
  // The ampersand in the id is there to be encoded: GTM-1&2 has to arrive as GTM-1%262 in the list
  // of sources below. Left as it is, it would end the id and begin another parameter.
  await sandbox.control('PATCH settings', {
    environment: 'PROD',
    analytics: { googleAnalyticsEnvironment: 'prod', googleAnalyticsTagManagerId: 'GTM-1&2' },
  });
  // Of the two Bootstrap.js addresses only the one with a slash straight after "b2b" gets the
  // script above. In the other one "prod" follows directly, so it receives an empty script like
  // the rest.
  await page.route('https://scripts.example.test/**', (route) =>
    route.fulfill({
      contentType: 'text/javascript',
      body: route.request().url().includes('brevanto-b2b/') ? tagManager : '',
    }),
  );
  await page.goto('/account/sign-in');
  // Until the tag manager has run there is no list, and the optional chaining then yields
  // undefined instead of an error, so the poll goes on.
  const expectLast = () =>
    expect.poll(() =>
      page.evaluate(() => (window as unknown as { triggered?: unknown[] }).triggered?.at(-1)),
    );
  await expectLast().toMatchObject([
    'pageData',
    { page: { pageType: 'login' }, application: { source: 'web' } },
  ]);
  // Own scripts are cut down to their path while outside ones keep their host. The list follows
  // the order in the head, so the check covers the order as well. It does not wait by itself, and
  // relies on the event seen before.
  const sources = await page
    .locator('head script[src*="scripts"]')
    .evaluateAll((scripts) =>
      scripts.map((script) => (script as HTMLScriptElement).src.replace(location.origin, '')),
    );
  expect(sources).toEqual([
    '/scripts/googleAnalytics.js',
    'https://scripts.example.test/brevanto-b2b/prod/Bootstrap.js',
    'https://scripts.example.test/brevanto/brevanto-b2bprod/Bootstrap.js',
    '/scripts/ensighten.js',
    'https://scripts.example.test/optimize.js?id=GTM-1%262',
  ]);

  // The form is still empty, yet the attempt to send it has to be reported.
  await page.getByRole('button', { name: 'Login' }).click();
  await expectLast().toMatchObject(['eeFormSubmit', { forminformation: { form_name: 'login' } }]);
  await page.getByLabel('Username').fill('ann');
  await page.getByLabel('Password', { exact: true }).fill('wrong');
  await page.getByRole('button', { name: 'Login' }).click();
  await expectLast().toMatchObject([
    'error_message',
    { errormessage: { events: { action: 'login page', label: 'Unknown User' } } },
  ]);
});

test('telemetry leaves under the headers of the page, tells of the start, and names no card', async ({
  page,
  sandbox,
}) => {
  await sandbox.control('PATCH settings', { applicationInsightsInstrumentationKey: 'key-1' });
  const sent: string[] = [];
  // Address and body are joined to one text to search in. The telemetry goes to another origin, so
  // the answer needs the header that lets the page read it.
  await page.route(/visualstudio|monitor\.azure/, (route) => {
    sent.push(route.request().url() + route.request().postData());
    return route.fulfill({ headers: { 'Access-Control-Allow-Origin': '*' }, json: {} });
  });
  const refused: string[] = [];
  // Set up before the page opens, so that a refusal during the start is heard too. The && serves
  // as a condition: other messages are not kept.
  page.on(
    'console',
    (message) => message.text().includes('Content Security') && refused.push(message.text()),
  );
  // Runs at every navigation, before the page's own scripts. Thanks to ??= it fills in the old
  // version just once and leaves alone what the page stores later.
  await page.addInitScript(() => (localStorage['themeVersion'] ??= 'old'));
  await page.goto('/account/sign-in');
  await expect(page.getByLabel('Username')).toBeVisible();
  // Runs inside the page, so it can use nothing from the test around it. The error is thrown from
  // a timer to stay uncaught and not to reject the promise. The response is turned into true,
  // which lets the && below go on to the gathered text.
  const removeCard = () => {
    const card = '/storefrontapi/kav/pop/customers/cust_1/tokens/tok_3';
    // Errors name the request that has failed.
    setTimeout(() => {
      throw new Error(`Failure of ${card}`);
    });
    return fetch(card, { method: 'DELETE' }).then(() => true);
  };
  // Each round deletes the card again and then looks at what has been sent, with pauses that leave
  // the telemetry time to go out. The quote at the end of the expected text matters: the path has
  // to stop after "customers", without customer or card.
  await expect
    .poll(async () => (await page.evaluate(removeCard)) && sent.join(), {
      timeout: 40_000,
      intervals: [3000],
    })
    .toContain('/pop/customers"');
  expect(sent.join()).toMatch(/"ThemeVersionChanged"/);
  expect(sent.join()).toMatch(/"LoginPageLoadingTime"/);
  await expect.poll(() => sent.join(), { timeout: 20_000 }).toContain('Failure of');
  // Means something only now that the failure which named the card has arrived.
  expect(sent.join()).not.toContain('tok_3');
  expect(refused).toEqual([]);
});

test('the chat opens, tells the bot where it stands, and closes', async ({ page }) => {
  // Plays the chat library. Its store passes one "connected" action through the client's
  // middleware at once and notes whatever comes out, and its renderer shows token and language as
  // plain text.
  await page.route('**/scripts/webchat.js', (route) =>
    route.fulfill({
      contentType: 'text/javascript',
      body: `window.WebChat = {
        createDirectLine: (options) => options,
        createStore: (state, middleware) => {
          const sent = (window.sent = []);
          const dispatch = (action) => sent.push(action);
          middleware({ dispatch })(dispatch)({ type: 'DIRECT_LINE/CONNECT_FULFILLED' });
          return {};
        },
        renderWebChat: ({ directLine, locale }, element) =>
          (element.textContent = directLine.token + ' ' + locale),
      };`,
    }),
  );
  await page.goto('/account/sign-in');
  // The client finds its button and container by these ids, so they have to exist before it is
  // created.
  await page.evaluate(() => {
    const block = document.createElement('div');
    block.className = 'chatbot';
    block.innerHTML =
      '<button id="zolcb-launch">Chat</button><div id="zolcb-container" class="zolcb-hidden"></div>';
    document.body.append(block);
  });
  await page.addScriptTag({ url: '/scripts/zolcb-client.js' });
  await page.evaluate(() => {
    const { ZolCbClient } = window as unknown as { ZolCbClient: new (config: object) => unknown };
    // The title holds markup on purpose. If it were parsed, the text checked below would read
    // "Help" without the tags.
    new ZolCbClient({ botToken: 't-1', header: true, title: '<b>Help</b>', data: { storeId: 's-1' } });
  });
  const chat = page.locator('#zolcb-container');
  await expect(chat).toBeHidden();
  await page.getByRole('button', { name: 'Chat' }).click();
  await expect(chat).toContainText('t-1 en-us');
  await expect(chat.locator('#zolcb-title')).toHaveText('<b>Help</b>');
  // Both ways out of the middleware end in the same list, so the order shows: the client first
  // sends its own event with the data, then passes the connection on.
  expect(await page.evaluate(() => (window as unknown as { sent: unknown[] }).sent)).toEqual([
    { type: 'WEB_CHAT/SEND_EVENT', payload: { name: 'WebInit', value: { storeId: 's-1' } } },
    { type: 'DIRECT_LINE/CONNECT_FULFILLED' },
  ]);
  await chat.getByRole('button').click();
  await expect(page.getByRole('button', { name: 'Chat' })).toBeVisible();
  await expect(chat).toHaveClass(/zolcb-disappear/);
});
