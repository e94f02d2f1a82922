import { HttpErrorResponse } from '@angular/common/http';
import { defer, firstValueFrom, type Observable, of, throwError } from 'rxjs';
import { type Finding, settle } from './lost-answer';

const failing = (status: number) => throwError(() => new HttpErrorResponse({ status }));

/** The server's state at each look; the last one stays. */
const thing = (...states: string[]): Observable<string> =>
  defer(() => of((states.length > 1 ? states.shift() : states[0]) ?? ''));

const judge = (state: string): Finding =>
  state === 'wanted' ? 'done' : state === 'old' ? 'unchanged' : 'changed';

describe('a change', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  const end = async (change: Observable<string>, seen: Observable<string>) => {
    const settled = firstValueFrom(settle(change, seen, judge));
    settled.catch(() => undefined);
    await vi.advanceTimersByTimeAsync(10_000);
    return settled;
  };

  it.each<[string, Observable<string>, Observable<string>, unknown]>([
    ['answered', of('yes'), failing(500), { is: 'answered', reply: 'yes' }],
    ['cut off and done', failing(0), thing('wanted'), { is: 'done', thing: 'wanted' }],
    ['given up by a gateway, done later', failing(504), thing('old', 'wanted'), { is: 'done' }],
    ['cut off, moved on by others', failing(0), thing('other'), { is: 'changed', thing: 'other' }],
    ['cut off before it arrived', failing(0), thing('old'), { is: 'unchanged' }],
    ['cut off for good', failing(0), failing(0), { is: 'unknown' }],
  ])('%s', async (_, change, seen, expected) => {
    expect(await end(change, seen)).toMatchObject(expected as object);
  });

  it.each([
    ['late', thing('old', 'old', 'old', 'old', 'wanted'), 'done'],
    ['never', thing('old'), 'unchanged'],
  ])('that arrives %s is looked for as long as it may, and whoever waits is told', async (_, seen, is) => {
    const patience = { begin: vi.fn(), end: vi.fn() };
    const settled = firstValueFrom(settle(failing(504), seen, judge, patience));
    await vi.advanceTimersByTimeAsync(2500);
    expect(patience.begin).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1000);
    expect([patience.begin.mock.calls.length > 0, patience.end.mock.calls.length]).toEqual([true, 0]);
    await vi.advanceTimersByTimeAsync(60_000);
    expect(await settled).toMatchObject({ is });
    expect(patience.end).toHaveBeenCalledOnce();
  });

  it('that was refused fails, and nobody looks', async () => {
    await expect(end(failing(409), thing('wanted'))).rejects.toMatchObject({ status: 409 });
  });
});
