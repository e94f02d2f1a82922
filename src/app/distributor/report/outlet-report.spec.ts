/*
 * Checks how a report of outlet orders asks the server and what it keeps between questions. A
 * helper starts the store and the report, and its answer function plays the server: it takes the
 * one open request, replies with outlets and hands back the query parameters. The clock stands
 * still, so the dates in those parameters can be compared exactly.
 */
import { TestBed } from '@angular/core/testing';
import { startStore } from '../../../testing/store-test-bed';
import { OutletReport, shareOf } from './outlet-report';

function start() {
  const { http } = startStore(OutletReport);
  const report = TestBed.inject(OutletReport);
  /** Answers with outlets of these names, one letter each, and gives what was asked for. */
  const answer = (names: string, totalOutlets = names.length) => {
    // Exactly one matching request must be open here, so a missing or a doubled question fails the
    // test at this point.
    const sent = http.expectOne(({ url }) => url.endsWith('/distributor/order/statistics'));
    const outlets = [...names].map((name) => ({ externalOutletId: name, outletName: name }));
    sent.flush({ outletOrderStatistics: outlets, totalOutlets });
    const { params } = sent.request;
    return Object.fromEntries(params.keys().map((key) => [key, params.get(key)]));
  };
  const listed = () =>
    report
      .outlets()
      .rows()
      .map(({ outletName }) => outletName)
      .join('');
  return { answer, http, listed, report };
}

// 31 May has no counterpart three months earlier, so the first period must start on 28 February.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 4, 31, 9) }));
afterEach(() => void vi.useRealTimers());

it('shows the picked days, asks until after the last of them, and not twice for the same', () => {
  const { answer, http, report } = start();
  expect(answer('a')).toEqual({
    StartDate: new Date(2027, 1, 28).toISOString(),
    EndDate: new Date(2027, 4, 31, 23, 59, 59, 999).toISOString(),
    Page: '0',
  });
  const days = (from: number) => ({ fromDate: new Date(2027, 4, from), toDate: new Date(2027, 4, 10) });
  for (const from of [1, 2]) {
    report.choose(days(from));
    // The last picked day is 10 May, and the request ends at midnight of 11 May, so that the whole
    // of the 10th counts.
    expect(answer('a')).toMatchObject({ EndDate: new Date(2027, 4, 11).toISOString() });
    expect(report.range()).toEqual(days(from));
    expect(report.choose(days(from))).toBe(false);
  }
  // The refused second choice must not have left a request open.
  http.verify();
});

it('goes on with the whole list where a search has interrupted it', () => {
  const { answer, listed, report } = start();
  answer('ab', 5);
  report.outlets().next();
  answer('cd', 5);
  report.search('x');
  expect(answer('x', 2)).toMatchObject({ OutletKeyword: 'x', Page: '0' });
  report.outlets().next();
  expect(answer('y', 2)).toMatchObject({ OutletKeyword: 'x', Page: '1' });
  // The search counts 2 outlets, yet the figures still say 5, because only replies to the whole
  // list set them.
  expect([listed(), report.outlets().total(), report.figures()?.totalOutlets]).toEqual(['xy', 2, 5]);

  report.search('');
  expect(listed()).toBe('abcd');
  report.outlets().next();
  // Pages 0 and 1 were loaded before the search, so the whole list goes on with 2 and is complete
  // at five of five.
  expect(answer('e', 5)).toMatchObject({ Page: '2' });
  expect([listed(), report.outlets().hasMore()]).toEqual(['abcde', false]);
});

it('has no share of nothing', () =>
  expect([shareOf(0, 0), shareOf(0, 3), shareOf(undefined, 3), shareOf(4, 3)]).toEqual([0, 0, 0, 0.75]));
