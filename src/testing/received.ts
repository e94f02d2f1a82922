import type { HttpRequest } from '@angular/common/http';
import type { Received } from '../../sandbox/server';

/** A request of the client as the stand-in backend gets it, from the user who holds the token "token". */
export function toReceived(request: HttpRequest<unknown>): Received {
  const [path = '', query] = request.urlWithParams.split('?');
  return {
    method: request.method,
    path,
    query: new URLSearchParams(query),
    headers: { authorization: 'Bearer token' },
    cookies: Object.fromEntries(
      document.cookie.split('; ').map((cookie) => cookie.split('=') as [string, string]),
    ),
    body: structuredClone(request.body),
  };
}
