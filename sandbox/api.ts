import { pathParameters } from '#app/api/operation';
import { accountOf } from './areas/security.ts';
import { apiRoutes } from './areas/index.ts';
import { type ApiRequest, Refusal } from './routes.ts';
import { isAllowed } from './security/permissions.ts';
import type { Received } from './server.ts';
import type { Account, State } from './state.ts';

/** Fixed paths go before those with placeholders, which would match them too. */
const routes = apiRoutes
  .map((route) => ({
    ...route,
    pattern: new RegExp(`^${route.operation.path.replace(/\{(\w+)\}/g, '(?<$1>[^/]+)')}$`),
  }))
  .sort((a, b) => pathParameters(a.operation.path).length - pathParameters(b.operation.path).length);

export function answerApi(
  state: State,
  received: Received,
  setCookie: ApiRequest<unknown>['setCookie'],
): unknown {
  const userName = state.accessTokens[received.headers.authorization?.replace('Bearer ', '') ?? ''];
  const account = accountOf(state, userName);
  const route = routes.find(
    ({ operation, pattern }) => operation.method === received.method && pattern.test(received.path),
  );
  if (!route) throw new Refusal(501, { error: `Nobody answers ${received.method} ${received.path} yet` });
  if (!account && !route.isPublic) throw new Refusal(401, { error: 'invalid_token' });
  if (account && !isAllowed(state, route.operation, account.user)) throw new Refusal(403);

  const parameters = Object.entries(route.pattern.exec(received.path)?.groups ?? {});
  const request: ApiRequest<unknown> = {
    state,
    account: account as Account,
    path: Object.fromEntries(parameters.map(([name, value]) => [name, decodeURIComponent(value)])),
    query: received.query,
    body: received.body,
    cookies: received.cookies,
    headers: received.headers,
    setCookie,
  };
  const reply = route.answer(request as ApiRequest<never>);
  if (reply instanceof Blob) return reply;
  if (route.operation.reply !== 'json') return String(reply);
  return typeof reply === 'string' ? JSON.stringify(reply) : reply;
}
