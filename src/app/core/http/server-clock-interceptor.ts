import { HttpEvent, HttpInterceptorFn, HttpRequest, HttpResponseBase } from '@angular/common/http';
import { tap } from 'rxjs';
import { learnServerTime } from '#app/core/dates/server-clock';
import { mayBeKept } from './kept-reply-interceptor';

/** Browsers keep some replies by themselves, unless they are told not to. */
const mayBeOld = (request: HttpRequest<unknown>): boolean =>
  mayBeKept(request) || (request.method === 'GET' && !request.headers.has('Cache-Control'));

/** Learns from each answer what time it is for the server. One that was kept names an old time. */
export const serverClockInterceptor: HttpInterceptorFn = (request, next) => {
  if (mayBeOld(request)) return next(request);
  const askedAt = Date.now();
  const learn = (answer: unknown) => {
    if (answer instanceof HttpResponseBase) learnServerTime(answer.headers.get('Date') ?? '', askedAt);
  };
  return next(request).pipe(tap<HttpEvent<unknown>>({ next: learn, error: learn }));
};
