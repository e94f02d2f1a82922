import { HttpInterceptorFn, HttpRequest, HttpResponse } from '@angular/common/http';
import { catchError, filter, NEVER, race, switchMap, timer } from 'rxjs';
import { isAppOnline } from '#app/core/settings/app-mode';
import { readReply } from './early-reply-interceptor';

const patience = 3000;

/** The background worker may answer it, with a reply of hours ago. */
export const mayBeKept = ({ headers, method }: HttpRequest<unknown>): boolean =>
  method === 'GET' && !headers.has('ngsw-bypass');

/**
 * The background worker takes the reply that it has kept only once the network has failed, and with one bar of signal that
 * lasts for minutes. Whoever works offline gets it earlier.
 */
export const keptReplyInterceptor: HttpInterceptorFn = (request, next) => {
  if (isAppOnline() || !mayBeKept(request) || request.responseType !== 'json') return next(request);
  const kept = timer(patience).pipe(
    switchMap(() => caches.match(request.urlWithParams, { ignoreVary: true })),
    switchMap((reply) => (reply ? readReply(reply) : NEVER)),
    // Some browsers keep none.
    catchError(() => NEVER),
  );
  return race(next(request).pipe(filter((event) => event instanceof HttpResponse)), kept);
};
