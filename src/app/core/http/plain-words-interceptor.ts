import { HttpInterceptorFn } from '@angular/common/http';

const wordJoiner = '\u2060';

/**
 * Burmese texts are built with an invisible sign between the words of a phrase, which keeps lines from ending there.
 * The server gets the words alone.
 */
export const plainWordsInterceptor: HttpInterceptorFn = (request, next) => {
  // Anything but an object or a text, such as a file, becomes an empty object here and stays as it is.
  const body = JSON.stringify(request.body) ?? '';
  return next(
    body.includes(wordJoiner)
      ? request.clone({ body: JSON.parse(body.replaceAll(wordJoiner, '')) as unknown })
      : request,
  );
};
