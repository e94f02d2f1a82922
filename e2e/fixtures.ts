import { test as base, expect, type Locator, type Page } from '@playwright/test';
import axe from 'axe-core';
import type { TokenResponse } from '#app/api/security/types';
import type { ConfigurationName } from '#app/core/config/configuration-names';
import { startSandbox } from '../sandbox/server.ts';

export { expect };

/** Fills in the sign-in page, which is open, and sends it. */
export async function sendPassword(page: Page, userName: string, password = 'Passw0rd!'): Promise<void> {
  await page.getByLabel('Username').fill(userName);
  await page.getByLabel('Password', { exact: true }).fill(password);
  await page.getByRole('button', { name: 'Login', exact: true }).click();
}

/** Leaves no room for anything that a page wants to keep. */
export const fillBrowser = (page: Page): Promise<void> =>
  page.evaluate(() => {
    for (let size = 2 ** 23; size >= 1; size /= 2) {
      try {
        localStorage[`full-${size}`] = 'x'.repeat(size);
      } catch {
        // The next half may fit.
      }
    }
  });

/** Leaves the name and password of a user, whose session has run out, in the sign-in form. */
export async function leaveAccount(page: Page, sandbox: Sandbox, userName: string): Promise<void> {
  await page.route('**/deployment.json', (route) =>
    route.fulfill({ json: { encryptSecretKey: '00112233445566778899aabbccddeeff' } }),
  );
  await page.goto('/account/sign-in');
  await sendPassword(page, userName);
  await expect(page).toHaveURL('/home');
  await sandbox.control('POST tokens', { expire: 'all' });
  await page.goto('/orders');
  await expect(page.getByLabel('Password', { exact: true })).toHaveValue('Passw0rd!');
}

/** Says for which outlet the page orders, and offers the others. */
export const outletChooser = (page: Page): Locator => page.getByRole('button', { name: 'Ordering for' });

export async function chooseOutlet(page: Page, name: string): Promise<void> {
  await outletChooser(page).click();
  await page.getByRole('button', { name }).click();
}

/** The boxes take a code only from the moment when they have the focus. */
export async function typeCode(page: Page, code: string): Promise<void> {
  await expect(page.getByLabel('Digit 1 of 6')).toBeFocused();
  await page.keyboard.type(code);
}

/** What the boxes hold. */
export const typedCode = async (page: Page): Promise<string> => {
  const boxes = page.getByLabel(/^Digit \d of 6$/);
  return (await boxes.evaluateAll((all) => all.map((box) => (box as HTMLInputElement).value))).join('');
};

/**
 * Presses that go on in one place reach nothing new. People need longer than the driver to see what has come there. It
 * may be still to come, and the driver would scroll to it just before its press.
 */
export async function lookAround(place: Page | Locator): Promise<void> {
  if ('page' in place) await place.scrollIntoViewIfNeeded();
  await ('page' in place ? place.page() : place).waitForTimeout(1800);
}

/**
 * Presses "Place order" where it is seen. The driver's own press may scroll a foot that sticks, and so bring the button
 * only then to the place of the press before.
 */
export async function placeOrder(page: Page): Promise<void> {
  const button = page.getByRole('button', { name: 'Place order' });
  await expect(button).toBeEnabled();
  const { x, y, width, height } = (await button.boundingBox())!;
  await page.mouse.click(x + width / 2, y + height / 2);
}

/**
 * Steps back also where a dialog keeps the page; the driver's own step back waits for another one. It comes a moment
 * later, since it may end the page that still has to answer.
 */
export const stepBack = (page: Page, steps = 1): Promise<void> =>
  page.evaluate((count) => void setTimeout(() => window.history.go(-count)), steps);

/**
 * The network is away for scripts, while the API goes on answering. Gives the way back, which ends with what the script
 * shows. Some browsers ask for a failed script only on a new page. The client offers them one, where `press` leads on.
 */
export async function cutScripts(
  page: Page,
): Promise<(shown: Locator, press?: () => Promise<void>) => Promise<void>> {
  const parts = ['**/*.js', '**/?ngsw-bypass'];
  for (const part of parts) await page.route(part, (route) => route.abort());
  return async (shown, press) => {
    for (const part of parts) await page.unroute(part);
    const offer = page.getByRole('alert').filter({ hasText: 'Something is wrong on our side' });
    await expect(shown.or(offer).first()).toBeVisible();
    if (await offer.isVisible()) {
      await offer.getByRole('button', { name: 'Try again' }).click();
      await press?.();
    }
    await expect(shown).toBeVisible();
  };
}

async function startBackgroundWorker(page: Page): Promise<void> {
  await page.goto('/account/sign-in');
  await page.evaluate(async () => {
    const { serviceWorker } = navigator;
    await serviceWorker.ready;
    if (!serviceWorker.controller) {
      await new Promise((done) => serviceWorker.addEventListener('controllerchange', done));
    }
  });
  // Nothing of this visit counts for the test.
  await page.goto('about:blank');
}

interface LoggedRequest {
  method: string;
  path: string;
  query: Record<string, string>;
  headers: Record<string, string>;
  cookies: Record<string, string>;
  body: unknown;
}

export type Call = <Reply>(request: string, body?: unknown, store?: string) => Promise<Reply>;

/** The worker's own stand-in backend and its controls. */
export class Sandbox {
  readonly url: string;
  constructor(url: string) {
    this.url = url;
  }

  async control<Reply = unknown>(call: string, body?: unknown): Promise<Reply> {
    const [method, path] = call.split(' ');
    const response = await fetch(`${this.url}/_sandbox/${path}`, {
      method,
      body: body === undefined ? undefined : JSON.stringify(body),
      headers: { 'Content-Type': 'application/json' },
    });
    return (await response.json()) as Reply;
  }

  /** Calls the API as this user, without a browser. */
  async signIn(userName: string): Promise<(path: string, init?: RequestInit) => Promise<Response>> {
    const { access_token } = await this.tokensOf(userName);
    return (path, init) =>
      fetch(`${this.url}/storefrontapi/kav/${path}`, {
        ...init,
        headers: { Authorization: `Bearer ${access_token}`, 'X-Empty-Lists': 'kept', ...init?.headers },
      });
  }

  /** Calls the API as this user with JSON both ways: `call('PUT cart/items', lines)`. */
  async caller(userName: string): Promise<Call> {
    const send = await this.signIn(userName);
    return async (request, body, store = 'store-1') => {
      const [method, path = ''] = request.split(' ');
      const headers = { 'Content-Type': 'application/json', Cookie: `KAV-Current-Store=${store}` };
      return (await send(path, { method, headers, body: JSON.stringify(body) })).json();
    };
  }

  async tokensOf(userName: string): Promise<TokenResponse> {
    const body = new URLSearchParams({
      grant_type: 'password',
      username: userName,
      password: 'Passw0rd!',
    });
    const reply = await fetch(`${this.url}/storefrontapi/kav/security/tokens`, { method: 'POST', body });
    return (await reply.json()) as TokenResponse;
  }

  /** The requests that reached a path of the API, which may end in "*". */
  requests(path: string): Promise<LoggedRequest[]> {
    return this.control(`GET requests?path=/storefrontapi/kav/${path}`);
  }

  /** Forces the next answer of a path of the API. */
  answer(path: string, answer: Record<string, unknown>): Promise<unknown> {
    return this.control('POST answers', { path: `/storefrontapi/kav/${path}`, ...answer });
  }

  /** Keeps the next answer of a path of the API back, until `release`. A state between can be looked at in peace. */
  hold(path: string, answer: Record<string, unknown> = {}): Promise<unknown> {
    return this.answer(path, { isHeld: true, ...answer });
  }

  release(): Promise<unknown> {
    return this.control('POST release');
  }
}

interface Fixtures {
  /** The pages run under the background worker, as users have it from their second visit on.
   * Usually off: it answers from its cache, which would hide what a test changes on the server. */
  backgroundWorker: boolean;
  sandbox: Sandbox;
  /** Opens every page as this user, who has signed in earlier. */
  signIn: (userName: string) => Promise<void>;
  noSeriousViolations: () => Promise<void>;
}

interface WorkerFixtures {
  /** The folder of the client; "dist-all-pages" also has the pages that no country shows yet. */
  client: string;
  /** The country to play, in its own language; without one, the contents are in English. */
  country: ConfigurationName | undefined;
  server: Sandbox;
}

export const test = base.extend<Fixtures, WorkerFixtures>({
  client: ['dist', { option: true, scope: 'worker' }],
  country: [undefined, { option: true, scope: 'worker' }],
  server: [
    async ({ client, country }, use) => {
      const firstLanguage = country ? undefined : 'en-US';
      const { server, port } = await startSandbox(0, { client, country, firstLanguage });
      await use(new Sandbox(`http://localhost:${port}`));
      server.closeAllConnections();
      server.close();
    },
    { scope: 'worker' },
  ],
  sandbox: [
    async ({ server }, use) => {
      await server.control('POST reset');
      await use(server);
    },
    { auto: true },
  ],
  baseURL: ({ server }, use) => use(server.url),
  backgroundWorker: [false, { option: true }],
  serviceWorkers: ({ backgroundWorker }, use) => use(backgroundWorker ? 'allow' : 'block'),
  page: async ({ page, backgroundWorker }, use) => {
    if (backgroundWorker) await startBackgroundWorker(page);
    await use(page);
  },
  signIn: ({ page, server }, use) =>
    use(async (userName) => {
      const tokens = JSON.stringify(await server.tokensOf(userName));
      await page.addInitScript((value) => {
        if (!sessionStorage['isSignedIn']) localStorage['bearer_token'] = value;
        sessionStorage['isSignedIn'] = 'once';
      }, tokens);
    }),
  noSeriousViolations: ({ page }, use) =>
    use(async () => {
      await page.evaluate(axe.source);
      const serious = await page.evaluate(async () => {
        const { run } = (window as unknown as { axe: typeof axe }).axe;
        const { violations } = await run({ iframes: false, resultTypes: ['violations'], selectors: false });
        return violations
          .filter(({ impact }) => impact === 'serious' || impact === 'critical')
          .map(({ id, nodes }) => [id, nodes.map((node) => node.html)]);
      });
      expect(serious).toEqual([]);
    }),
});
