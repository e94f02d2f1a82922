import { HttpEvent, HttpInterceptorFn, HttpResponseBase } from '@angular/common/http';
import { tap } from 'rxjs';
import { learnServerTime } from '#app/core/dates/server-clock';
import { mayBeKept } from './kept-reply-interceptor';

/** Learns from each answer what time it is for the server. One that was kept names an old time. */
export const serverClockInterceptor: HttpInterceptorFn = (request, next) => {
  if (mayBeKept(request)) return next(request);
  const askedAt = Date.now();
  const learn = (answer: unknown) => {
    if (answer instanceof HttpResponseBase) learnServerTime(answer.headers.get('Date') ?? '', askedAt);
  };
  return next(request).pipe(tap<HttpEvent<unknown>>({ next: learn, error: learn }));
};
