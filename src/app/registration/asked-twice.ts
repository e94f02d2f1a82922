import { map, Observable } from 'rxjs';
import { settle } from '#app/api/lost-answer';

/**
 * For changes that do no harm when they are asked for twice, and that no visitor can look up. Where no answer has
 * come, the second one tells what became of the first: `read` knows the refusal of what is done already.
 */
export const askedTwice = <Reply>(
  change: Observable<Reply>,
  read = (second: Reply): Reply => second,
): Observable<Reply> =>
  settle(change, change, () => 'changed').pipe(
    map((settled) => {
      if (settled.is === 'unknown') throw settled.error;
      return settled.is === 'answered' ? settled.reply : read(settled.thing);
    }),
  );
