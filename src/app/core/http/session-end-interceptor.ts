import { HttpInterceptorFn } from '@angular/common/http';
import { takeUntil } from 'rxjs';
import { exportedFiles, readsForEverybody, searches } from '#app/api/paths';
import { signedOut } from '#app/core/session/signed-in';

/** What was asked for one user ends with the session. A late reply would be shown to the next user. */
export const sessionEndInterceptor: HttpInterceptorFn = (request, next) => {
  const signedOut$ = signedOut();
  const isRead = request.method === 'GET' || [searches, exportedFiles].some((path) => path.test(request.url));
  const isOfUser = request.headers.has('Authorization') && !readsForEverybody.test(request.url);
  return isRead && isOfUser ? next(request).pipe(takeUntil(signedOut$)) : next(request);
};
