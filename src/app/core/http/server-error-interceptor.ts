/*
 * Watches the outcome of each request without changing it: replies and errors reach the caller as
 * they came. A complete response marks the server as reached and clears the failure flags of the
 * parts that its address belongs to. An error updates the contact as well, and from status 500 on
 * it reports those same parts as failed.
 */
import { HttpErrorResponse, HttpInterceptorFn, HttpResponse } from '@angular/common/http';
import { inject } from '@angular/core';
import { Action, Store } from '@ngrx/store';
import { tap } from 'rxjs';
import { isAnswer } from '#app/api/lost-answer';
import { watchedPaths } from '#app/api/paths';
import * as serverError from '#app/core/server-error/actions';
import { selectServerError } from '#app/core/server-error/selectors';
import { ServerErrorState } from '#app/core/server-error/state';
import { Session } from '#app/core/session/session';
import { ServerContact } from './server-contact';

interface ServerPart {
  flag: keyof ServerErrorState;
  answers: (url: string) => boolean;
  failed: () => Action;
}

/**
 * The first entry answers to every address, so the parts overlap: a 503 from the cart address
 * reports both `isApiFailed` and `isCartApiFailed`, and a later good reply from there clears both.
 */
const serverParts: ServerPart[] = [
  { flag: 'isApiFailed', answers: () => true, failed: serverError.serverErrorApi },
  {
    flag: 'isFfcApiFailed',
    answers: (url) => url.endsWith(watchedPaths.depots),
    failed: serverError.serverErrorFulfillmentApi,
  },
  {
    flag: 'isCartApiFailed',
    answers: (url) => url.endsWith(watchedPaths.cart),
    failed: serverError.serverErrorCartApi,
  },
  {
    flag: 'isPrApiFailed',
    answers: (url) => url.includes(watchedPaths.recommendations),
    failed: serverError.serverErrorPrApi,
  },
];

/** Notes which parts of the server fail, until they answer again. A 409 says that the password has expired. */
export const serverErrorInterceptor: HttpInterceptorFn = (request, next) => {
  const store = inject(Store);
  const session = inject(Session);
  const contact = inject(ServerContact);
  const flags = store.selectSignal(selectServerError);

  // An error without an answer may carry no address; the request's own stands in for it.
  const partsAt = (url: string | null) =>
    serverParts.filter((part) => part.answers(url ?? request.urlWithParams));

  return next(request).pipe(
    tap({
      next: (event) => {
        // The event that says a request was sent comes this way too, before there is any answer.
        if (!(event instanceof HttpResponse)) return;
        contact.isLost = false;
        for (const { flag } of partsAt(event.url)) {
          // Read when the reply arrives, so that ordinary replies dispatch nothing.
          if (flags()[flag]) store.dispatch(serverError.clearServerErrorApi(flag));
        }
      },
      error: (error: HttpErrorResponse) => {
        const { status, url } = error;
        contact.isLost = !isAnswer(error);
        if (status === 409) session.renewPassword();
        // A 404 neither sets a flag nor clears one.
        if (status >= 500) for (const { failed } of partsAt(url)) store.dispatch(failed());
      },
    }),
  );
};
