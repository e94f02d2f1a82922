import { HttpErrorResponse, HttpInterceptorFn, HttpResponse } from '@angular/common/http';
import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { Action, Store } from '@ngrx/store';
import { tap } from 'rxjs';
import { watchedPaths } from '#app/api/paths';
import * as serverError from '#app/core/server-error/actions';
import { selectServerError } from '#app/core/server-error/selectors';
import { ServerErrorState } from '#app/core/server-error/state';
import { Session } from '#app/core/session/session';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

interface ServerPart {
  flag: keyof ServerErrorState;
  answers: (url: string) => boolean;
  failed: () => Action;
}

const serverParts: ServerPart[] = [
  { flag: 'isApiFailed', answers: () => true, failed: serverError.serverErrorApi },
  {
    flag: 'isFfcApiFailed',
    answers: (url) => url.includes(watchedPaths.centers),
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

/**
 * Notes which parts of the server fail, until they answer again. A 409 says that the password has expired:
 * the user gets to change it, or is signed out where no page stands yet to show the dialog on.
 */
export const serverErrorInterceptor: HttpInterceptorFn = (request, next) => {
  const store = inject(Store);
  const modalService = inject(ModalService);
  const router = inject(Router);
  const session = inject(Session);
  const flags = store.selectSignal(selectServerError);

  const partsAt = (url: string | null) =>
    serverParts.filter((part) => part.answers(url ?? request.urlWithParams));

  const onPasswordExpired = () => {
    const isPageShown = router.navigated && !router.currentNavigation();
    if (isPageShown) modalService.toggleModal(ModalId.passwordResetModal, true);
    else session.logout();
  };

  return next(request).pipe(
    tap({
      next: (event) => {
        if (!(event instanceof HttpResponse)) return;
        for (const { flag } of partsAt(event.url)) {
          if (flags()[flag]) store.dispatch(serverError.clearServerErrorApi(flag));
        }
      },
      error: ({ status, url }: HttpErrorResponse) => {
        if (status === 409) onPasswordExpired();
        if (status >= 500) for (const { failed } of partsAt(url)) store.dispatch(failed());
      },
    }),
  );
};
