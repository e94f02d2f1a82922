/*
 * Plays through a restart, a failed page and a second try, with answers that the test sends by
 * hand.
 */
import { Subject } from 'rxjs';
import { PagedList } from './paged-list';

it('lists the answers to its latest questions, and asks again for a page that did not arrive', () => {
  const requests: { page: number; answer: Subject<{ rows: string[]; totalCount: number }> }[] = [];
  const list = new PagedList<string>(1, (page) => {
    const answer = new Subject<{ rows: string[]; totalCount: number }>();
    requests.push({ page, answer });
    return answer;
  });
  // With one row a page and a total of 2, the list is complete after two pages.
  const answer = (request: number, row: string) =>
    requests[request]?.answer.next({ rows: [row], totalCount: 2 });

  list.restart();
  list.restart();
  // The second restart has unsubscribed from request 0, so this row must not show up.
  answer(0, 'of the filter before');
  answer(1, 'first');
  list.next();
  requests[2]?.answer.error(new Error('offline'));
  expect([list.hasFailed(), list.hasMore()]).toEqual([true, false]);
  // The failed request did not move the page on, so page 2 is asked for twice.
  list.next();
  answer(3, 'second');

  expect(list.rows()).toEqual(['first', 'second']);
  expect(requests.map(({ page }) => page)).toEqual([1, 1, 2, 2]);
  expect([list.hasFailed(), list.hasMore()]).toEqual([false, false]);
});
