import { HttpInterceptorFn, HttpRequest } from '@angular/common/http';
import { takeUntil } from 'rxjs';
import { exportedFiles, readsForEverybody, searches } from '#app/api/paths';
import { signedOut } from '#app/core/session/signed-in';

/** Whether it leaves everything as it is. Most lists come by POST. */
export const isRead = ({ method, url }: HttpRequest<unknown>): boolean =>
  method === 'GET' || [searches, exportedFiles].some((path) => path.test(url));

/** What was asked for one user ends with the session. A late reply would be shown to the next user. */
export const sessionEndInterceptor: HttpInterceptorFn = (request, next) => {
  const signedOut$ = signedOut();
  const isOfUser = request.headers.has('Authorization') && !readsForEverybody.test(request.url);
  return isRead(request) && isOfUser ? next(request).pipe(takeUntil(signedOut$)) : next(request);
};
