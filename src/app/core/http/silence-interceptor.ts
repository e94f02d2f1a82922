import { HttpErrorResponse, HttpInterceptorFn } from '@angular/common/http';
import { throwError, timeout } from 'rxjs';

/** Gateways give up after a minute. */
const longestSilence = 65_000;

/**
 * Where an answer is lost without a sign, browsers wait for minutes, and so would the user: what he has sent can't be
 * sent again before, and a list can't be asked for again. An answer that takes long to arrive shows that it is coming; of
 * a file on its way to the server nothing is heard.
 */
export const silenceInterceptor: HttpInterceptorFn = (request, next) =>
  request.body instanceof FormData
    ? next(request)
    : next(request.clone({ reportDownloadProgress: true })).pipe(
        timeout({
          each: longestSilence,
          with: () => throwError(() => new HttpErrorResponse({ url: request.urlWithParams })),
        }),
      );
