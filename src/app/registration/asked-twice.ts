import { HttpErrorResponse } from '@angular/common/http';
import { map, Observable, throwError, timeout } from 'rxjs';
import { settle } from '#app/api/lost-answer';

/** The first one may take a minute. Where that was without a sign, further ones would keep the form for minutes. */
const longestWait = 75_000;

/**
 * For changes that do no harm when they are asked for twice, and that no visitor can look up. Where no answer has
 * come, the second one tells what became of the first: `read` knows the refusal of what is done already.
 */
export const askedTwice = <Reply>(
  change: Observable<Reply>,
  read = (second: Reply): Reply => second,
): Observable<Reply> =>
  settle(change, change, () => 'changed').pipe(
    timeout({ first: longestWait, with: () => throwError(() => new HttpErrorResponse({})) }),
    map((settled) => {
      if (settled.is === 'unknown') throw settled.error;
      return settled.is === 'answered' ? settled.reply : read(settled.thing);
    }),
  );
