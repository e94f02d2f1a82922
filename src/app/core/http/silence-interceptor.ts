import { HttpInterceptorFn } from '@angular/common/http';

/** Gateways give up after a minute, and so do turns at the basket. */
const longestWork = 65_000;

/**
 * Where an answer is lost without a sign, browsers wait for minutes, and so would the user: what he has sent can't be
 * sent again before. Only files may be on their way for so long.
 */
export const silenceInterceptor: HttpInterceptorFn = (request, next) => {
  const isFile = request.responseType === 'blob' || request.body instanceof FormData;
  const isLimited = request.method !== 'GET' && !isFile;
  return next(isLimited ? request.clone({ timeout: longestWork }) : request);
};
