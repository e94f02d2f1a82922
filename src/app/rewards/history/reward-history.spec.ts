/*
 * Runs the history page against faked requests and a fixed date, and checks what it asks for and
 * what it shows. `open` builds the page at a given screen width and returns helpers: `requests`
 * fetches the new calls for the statement, `press` clicks a filter, and `texts` reads the page
 * once it is stable. The width matters, as wide screens have two columns and narrow ones have one
 * list with filters.
 */
import { TestBed } from '@angular/core/testing';
import type { LoyaltyOperation } from '#app/api/loyalty/types';
import { settingsFetched } from '#app/core/settings/actions';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { RewardHistory } from './reward-history';

const earned: LoyaltyOperation = { orderDate: '2026-03-02', orderNumber: 'A1', description: '', amount: 50 };
const spent: LoyaltyOperation = { ...earned, orderNumber: 'B2', amount: -20 };
/**
 * Points without an order. The empty order number makes the page show the description, and the
 * amount of 0 puts the line among the earned ones.
 */
const given: LoyaltyOperation = { ...earned, orderNumber: '', description: 'A present', amount: 0 };

describe('RewardHistory', () => {
  // Only Date is faked. Timers stay real, as waiting for the page to become stable could otherwise
  // hang. Months count from 0, so this is 15 March.
  beforeEach(() => vi.useFakeTimers({ now: new Date(2026, 2, 15, 9), toFake: ['Date'] }));
  afterEach(() => vi.useRealTimers());

  function open(width: number) {
    // Has to come before anything that measures the screen is created.
    vi.stubGlobal('innerWidth', width);
    const { http, store } = startStore();
    store.dispatch(settingsFetched({ ...settingsWith(), dateFormat: 'dd/MM/yyyy' }));
    // Makes sure that the stubbed width has taken effect; otherwise a test could pass on the wrong
    // layout.
    expect(TestBed.inject(ScreenDimensionService).upLg()).toBe(width > 990);
    const fixture = TestBed.createComponent(RewardHistory);
    const element = fixture.nativeElement as HTMLElement;
    // `match` takes what it finds off the list of open requests, so each call returns only those
    // that have come since the last one.
    const requests = () => http.match(({ url }) => url.endsWith('/loyalty/statement'));
    const texts = async (selector: string) => {
      await fixture.whenStable();
      return [...element.querySelectorAll(selector)].map((one) => one.textContent?.trim());
    };
    // The number is the place of the button: 0 for all, 1 for earned, 2 for spent.
    const press = async (type: number) => {
      await fixture.whenStable();
      element.querySelectorAll<HTMLElement>('.filters button')[type]?.click();
    };
    return { press, requests, texts };
  }

  it('asks for the last month, and shows earned and spent points side by side', async () => {
    const { requests, texts } = open(1280);
    const [request] = requests();
    const query = Object.fromEntries(
      request?.request.params.keys().map((key) => [key, request.request.params.get(key)]) ?? [],
    );
    // One month back from 15 March is 15 February, from its first moment; the end is the last
    // millisecond of today, so that today's points are included.
    expect(query).toEqual({
      take: '10000',
      skip: '0',
      operationType: '',
      startDate: new Date(2026, 1, 15).toISOString(),
      endDate: new Date(2026, 2, 15, 23, 59, 59, 999).toISOString(),
    });
    request?.flush({ operations: [earned, spent, given] });
    expect(await texts('section:first-child b')).toEqual(['+50', '0']);
    expect(await texts('section:last-child b')).toEqual(['-20']);
    // Only orders that points were spent on can be looked at.
    expect(await texts('section:first-child button')).toEqual([]);
    // Of the three operations only B2 has both an order number and an amount below zero.
    expect(await texts('section:last-child button')).toHaveLength(1);
  });

  it('goes on with the days where it stays open over midnight', () => {
    vi.setSystemTime(new Date(2026, 11, 31, 23, 55));
    const { requests } = open(1280);
    requests()[0]?.flush({ operations: [earned] });
    vi.setSystemTime(new Date(2027, 0, 1, 0, 10));
    // Stands for the user coming back to the tab, upon which the page reads again. The period must
    // then be worked out from the new day: 1 December to 1 January.
    document.dispatchEvent(new Event('visibilitychange'));
    const [renewal] = requests();
    expect(['startDate', 'endDate'].map((name) => renewal?.request.params.get(name))).toEqual([
      new Date(2026, 11, 1).toISOString(),
      new Date(2027, 0, 1, 23, 59, 59, 999).toISOString(),
    ]);
  });

  it('shows what was asked for last, and nothing that is of the other type', async () => {
    const { press, requests, texts } = open(375);
    requests()[0]?.flush({ operations: [earned, spent] });
    await press(1);
    const [credits] = requests();
    // Pressed while the request for earned points is still open, which must be cancelled so that
    // its answer can't replace the later one.
    await press(2);
    const [debits] = requests();
    expect(credits?.cancelled).toBe(true);
    // The answer holds an earned operation on purpose; the page has to leave it out.
    debits?.flush({ operations: [spent, earned] });
    expect(await texts('b')).toEqual(['-20']);
  });

  it('does not pass a failure off as an empty history', async () => {
    const { press, requests, texts } = open(375);
    requests()[0]?.flush(null, { status: 500, statusText: 'Broken' });
    expect(await texts('kav-failed-load')).toHaveLength(1);
    // Pressing the filter that is already chosen loads again, which serves as the retry after the
    // failure.
    await press(0);
    // As the server writes some empty lists.
    requests()[0]?.flush({ operations: null });
    expect(await texts('kav-empty-state h2')).toEqual(['rewards.reward-history.empty.all']);
  });
});
