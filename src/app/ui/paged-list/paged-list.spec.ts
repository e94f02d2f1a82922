/*
 * Plays a server to PagedList and releases its answers by hand, so that rows can change, and
 * answers overtake each other, between question and answer. listOf() makes the list together with
 * its server, and start() goes on from there with the first page already listed. Most expectations
 * follow from three things: how many pages count as whole, the total, and which request is the
 * latest.
 */
import { of, Subject } from 'rxjs';
import { PagedList } from './paged-list';

interface Answer {
  rows: string[];
  totalCount: number;
}

/** A list over a server whose rows change. */
function listOf(pageSize: number, server: { rows: string[] }) {
  // In the order of asking. Where several pages are read anew, each has its own entry.
  const requests: { page: number; answer: Subject<Answer> }[] = [];
  const list = new PagedList<string>(
    pageSize,
    (page) => {
      const answer = new Subject<Answer>();
      requests.push({ page, answer });
      return answer;
    },
    String,
  );
  const answer = (request = requests.length - 1) => {
    const { page = 1, answer } = requests[request] ?? {};
    // Cut when the server answers, not when it is asked, so a test may change the rows in between.
    // Page 2 of size 2 is slice(2, 4).
    const rows = server.rows.slice((page - 1) * pageSize, page * pageSize);
    answer?.next({ rows, totalCount: server.rows.length });
  };
  const next = () => {
    list.next();
    answer();
  };
  return { list, answer, next, requests, pages: () => requests.map(({ page }) => page) };
}

it('lists the answers to its latest questions, and asks again for a page that did not arrive', () => {
  const { list, answer, next, requests, pages } = listOf(1, { rows: ['first', 'second'] });
  list.restart();
  list.restart();
  requests[0]?.answer.next({ rows: ['of the filter before'], totalCount: 9 });
  // No page has arrived yet, so this asks for the first one again and drops requests[1].
  list.renew();
  requests[1]?.answer.next({ rows: ['read before the renewal'], totalCount: 9 });
  answer();
  list.next();
  requests[3]?.answer.error(new Error('offline'));
  // After a failure hasMore() is false, or the end of the list would keep asking by itself.
  expect([list.hasFailed(), list.hasMore()]).toEqual([true, false]);
  next();
  expect(list.rows()).toEqual(['first', 'second']);
  expect(pages()).toEqual([1, 1, 1, 2, 2]);
  expect([list.hasFailed(), list.hasMore()]).toEqual([false, false]);
});

// The total is made up here. A full page of two gives 2 + 1 = 3, one more than was reached, so
// there is more. After "c" the total is the three rows listed, and the list is whole.
it.each([
  ['empty', [[]], [], [true, false]],
  ['full', [['a', 'b']], ['a', 'b'], [false, true]],
  ['not full', [['a', 'b'], ['c']], ['a', 'b', 'c'], [false, false]],
])('goes on until a page is %s where the server does not count', (_, answers, rows, state) => {
  const pages = [...answers];
  const list = new PagedList<string>(2, () => of({ rows: pages.shift() ?? [] }), String);
  list.restart();
  if (pages.length) list.next();
  expect([list.rows(), [list.isEmpty(), list.hasMore()]]).toEqual([rows, state]);
});

it('keeps its rows, as they were sorted, while it begins anew, and where that fails', () => {
  const server = { rows: ['a', 'b', 'c'] };
  const { list, answer, next, requests } = listOf(2, server);
  list.restart();
  answer();
  server.rows = ['new', 'a', 'c'];
  list.renew();
  requests.at(-1)?.answer.error(new Error('offline'));
  // A renewal that fails leaves no trace, unlike a failed next().
  expect([list.rows(), list.hasFailed(), list.hasMore()]).toEqual([['a', 'b'], false, true]);
  list.renew();
  expect(list.rows()).toEqual(['a', 'b']);
  answer();
  expect(list.rows()).toEqual(['new', 'a']);
  next();
  expect(list.rows()).toEqual(['new', 'a', 'c']);

  server.rows = ['newest', 'new', 'a', 'c'];
  list.renew();
  // Two pages are listed, so two are asked for. The first answer alone changes nothing, as the
  // rows are swapped once both are here.
  answer(requests.length - 2);
  expect(list.rows()).toEqual(['new', 'a', 'c']);
  answer();
  expect(list.rows()).toEqual(['newest', 'new', 'a', 'c']);

  list.sort((one, other) => one.localeCompare(other));
  // The order outlasts a renewal, until restart() drops it.
  list.renew();
  answer(requests.length - 2);
  answer();
  expect(list.rows()).toEqual(['a', 'c', 'new', 'newest']);
});

it('takes no older state of a row that has changed while the list was read anew', () => {
  const answer = new Subject<{ rows: { id: number; status: string }[]; totalCount: number }>();
  const list = new PagedList(
    2,
    () => answer,
    ({ id }) => id,
  );
  const received = { id: 1, status: 'received' };
  const confirmed = { id: 1, status: 'confirmed' };
  list.restart();
  answer.next({ rows: [received], totalCount: 1 });
  list.renew();
  // Remembered by its id while the renewal runs. The answer then decides the places of the rows,
  // but not the state of this one.
  list.replace(confirmed);
  answer.next({ rows: [{ id: 2, status: 'received' }, received], totalCount: 2 });
  expect(list.rows()).toEqual([{ id: 2, status: 'received' }, confirmed]);
  // A new renewal forgets the remembered rows, so its answer counts even where it says "received"
  // again.
  list.renew();
  answer.next({ rows: [received], totalCount: 1 });
  expect(list.rows()).toEqual([received]);
});

describe('while rows leave and join it on the server', () => {
  function start(rows = ['a', 'b', 'c', 'd', 'e']) {
    const server = { rows };
    const started = listOf(2, server);
    // Takes a row off both sides. Rows that others take are left out of server.rows alone.
    const take = (row: string) => {
      server.rows = server.rows.filter((other) => other !== row);
      started.list.remove(row);
    };
    started.list.restart();
    started.answer();
    return { ...started, server, take };
  }

  it('misses none of those that move up', () => {
    const { list, next, take } = start();
    // One row is left, and floor(1 / 2) is 0 whole pages, so page 1 is asked for again. Of its "b"
    // and "c" only "c" is new.
    take('a');
    next();
    expect(list.rows()).toEqual(['b', 'c']);
    next();
    expect([list.rows(), list.hasMore()]).toEqual([['b', 'c', 'd', 'e'], false]);
  });

  it('lists those below that have moved up behind rows which others have taken, to the last page', () => {
    const { answer, list, next, pages, server } = start(['a', 'b', 'c', 'd', 'e', 'f', 'g']);
    server.rows = ['c', 'd', 'e', 'f', 'g'];
    list.next();
    // Page 2 now holds "e" and "f", and its total of 5 is below the 7 known. So pages 1 and 2 are
    // both read anew, or "c" and "d" would be missed.
    answer();
    for (const request of [2, 3]) answer(request);
    // Six rows are listed, but the server has only four of them: two count as taken. 6 - 2 = 4 is
    // below the total of 5, so "g" is still asked for.
    expect([list.rows(), list.hasMore()]).toEqual([['a', 'b', 'c', 'd', 'e', 'f'], true]);
    next();
    expect([list.rows(), list.hasMore(), pages()]).toEqual([
      ['a', 'b', 'c', 'd', 'e', 'f', 'g'],
      false,
      [1, 2, 1, 2, 3],
    ]);
  });

  it('begins anew once it is emptied', () => {
    const { list, next, take, pages } = start();
    take('a');
    take('b');
    // No row is listed, but the total is 3, so this is not yet an empty list.
    expect([list.isEmpty(), list.hasMore()]).toEqual([false, true]);
    next();
    expect([list.rows(), pages()]).toEqual([
      ['c', 'd'],
      [1, 1],
    ]);
  });

  it('asks anew for a page that was on its way when one left', () => {
    const { list, answer, take } = start();
    list.next();
    // Drops the request for page 2 and asks for page 1. Page 2 would now begin with "d", and "c"
    // would be missed.
    take('a');
    answer();
    expect(list.rows()).toEqual(['b', 'c']);
  });

  it('gets past new ones that push the others on', () => {
    const { list, next, server } = start();
    server.rows = ['new', 'newer', ...server.rows];
    next();
    // Page 2 brought "a" and "b" once more. It adds no row but counts as read, so the next request
    // is for page 3.
    expect([list.rows(), list.hasMore()]).toEqual([['a', 'b'], true]);
    next();
    next();
    expect([list.rows(), list.hasMore()]).toEqual([['a', 'b', 'c', 'd', 'e'], false]);
  });
});
