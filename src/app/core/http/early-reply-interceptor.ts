import { HttpErrorResponse, HttpInterceptorFn, HttpResponse } from '@angular/common/http';
import { from, map, Observable, switchMap } from 'rxjs';
import { takeEarlyReply } from '#app/api/cache/early-reply';

/** Takes the reply that the page has asked for itself, if there is one, in place of another request. */
export const earlyReplyInterceptor: HttpInterceptorFn = (request, next) => {
  const early = takeEarlyReply(request.urlWithParams, request.headers.get('Authorization'));
  return early
    ? from(early).pipe(switchMap((reply) => (reply ? readReply(reply) : next(request))))
    : next(request);
};

export function readReply(reply: Response): Observable<HttpResponse<unknown>> {
  const { ok, status, statusText, url } = reply;
  return from(reply.text()).pipe(
    map((text) => {
      const body = parse(text);
      if (!ok) throw new HttpErrorResponse({ error: body, status, statusText, url });
      return new HttpResponse({ body, status, statusText, url });
    }),
  );
}

/** A refusal may be plain text. */
function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}
