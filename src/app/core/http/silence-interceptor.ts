import { HttpInterceptorFn } from '@angular/common/http';

/** Gateways give up after a minute. */
const longestWork = 60_000;

/**
 * Where an answer is lost without a sign, browsers wait for minutes, and so would a visitor: his form can't be sent
 * again before.
 */
export const silenceInterceptor: HttpInterceptorFn = (request, next) => {
  const isForm = request.method !== 'GET' && !request.headers.has('Authorization');
  return next(isForm ? request.clone({ timeout: longestWork }) : request);
};
