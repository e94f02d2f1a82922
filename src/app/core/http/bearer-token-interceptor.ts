import { HttpInterceptorFn } from '@angular/common/http';
import { DOCUMENT, inject } from '@angular/core';
import { ApiConfiguration } from '#app/api/rest-client';
import { Session } from '#app/core/session/session';

/** Sends the access token along, but never to a foreign host. The header "skip" leaves it out. */
export const bearerTokenInterceptor: HttpInterceptorFn = (request, next) => {
  const { baseURI } = inject(DOCUMENT);
  const { rootUrl } = inject(ApiConfiguration);
  const token = inject(Session).getToken();
  const originOf = (url: string) => new URL(url, baseURI).origin;
  const isOwnHost = [originOf(''), originOf(rootUrl)].includes(originOf(request.url));
  if (!token || !isOwnHost || request.headers.has('skip')) return next(request);
  return next(request.clone({ setHeaders: { Authorization: `Bearer ${token.access_token}` } }));
};
