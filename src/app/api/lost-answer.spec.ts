/*
 * Checks what is concluded about a change whose answer failed or got lost. A fake change answers
 * or fails with a status, a fake thing plays the server's state at each look, and judge turns that
 * state into a finding. The waits between looks run on fake timers, so a test starts the work,
 * advances the clock and only then awaits the outcome.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { defer, firstValueFrom, type Observable, of, throwError } from 'rxjs';
import { type Finding, isAnswer, isRefused, isUndone, settle, settleOnce } from './lost-answer';

const failing = (status: number) => throwError(() => new HttpErrorResponse({ status }));

/** The server's state at each look, or how the look fails; the last one stays. */
const thing = (...looks: (string | number)[]): Observable<string> =>
  defer(() => {
    // Each subscription takes one look off the shared array until one is left: thing('old',
    // 'wanted') gives old first and wanted from then on.
    const look = (looks.length > 1 ? looks.shift() : looks[0]) ?? '';
    return typeof look === 'number' ? failing(look) : of(look);
  });

const judge = (state: string): Finding =>
  state === 'wanted' ? 'done' : state === 'old' ? 'unchanged' : 'changed';

// The booleans stand for isAnswer, isUndone and isRefused, each stricter than the one before. 409
// is an answer below 500, so nothing was done, but it is a passing state and no refusal.
it.each<[string, number[], boolean[]]>([
  ['has refused', [400, 403, 404, 410, 422], [true, true, true]],
  ['has judged nothing, and may be asked again', [401, 409, 429], [true, true, false]],
  ['has broken, perhaps after its work', [500, 501], [true, false, false]],
  ['may still be at work', [0, 408, 502, 503, 504], [false, false, false]],
])('tells by its status that the server %s', (_, statuses, expected) => {
  for (const status of statuses) {
    const error = new HttpErrorResponse({ status });
    expect([isAnswer(error), isUndone(error), isRefused(error)], String(status)).toEqual(expected);
  }
});

describe('a change', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  const end = async (change: Observable<string>, seen: Observable<string>) => {
    const settled = firstValueFrom(settle(change, seen, judge));
    // Keeps a rejection that comes while the clock advances from counting as unhandled. The caller
    // still gets the original promise and sees the failure.
    settled.catch(() => undefined);
    // Without patience the pauses add up to 6 seconds, so all four looks fit in.
    await vi.advanceTimersByTimeAsync(10_000);
    return settled;
  };

  // Looks happen at 0, 1.5, 3 and 6 seconds, so the row with three failing looks finds the wanted
  // state at the fourth. A 403 ends the looking at once, and its later 'wanted' is never read.
  it.each<[string, Observable<string>, Observable<string>, unknown]>([
    ['answered', of('yes'), failing(500), { is: 'answered', reply: 'yes' }],
    ['cut off and done', failing(0), thing('wanted'), { is: 'done', thing: 'wanted' }],
    ['given up by a gateway, done later', failing(504), thing('old', 'wanted'), { is: 'done' }],
    ['cut off, moved on by others', failing(0), thing('other'), { is: 'changed', thing: 'other' }],
    ['cut off before it arrived', failing(0), thing('old'), { is: 'unchanged' }],
    [
      'cut off, while nobody could look for 5 seconds',
      failing(0),
      thing(0, 504, 500, 'wanted'),
      { is: 'done' },
    ],
    ['cut off for good', failing(0), failing(0), { is: 'unknown' }],
    ['cut off from a user who may not look', failing(0), thing(403, 'wanted'), { is: 'unknown' }],
    ['broken off by the server, but done', failing(500), thing(0, 'wanted'), { is: 'done' }],
  ])('%s', async (_, change, seen, expected) => {
    expect(await end(change, seen)).toMatchObject(expected as object);
  });

  // With patience there are eight looks over 60 seconds. The message begins after the third look,
  // at 3 seconds, hence the checks at 2.5 and 3.5. The late change is found by the fifth look, at
  // 12 seconds.
  it.each([
    ['late', thing('old', 'old', 'old', 'old', 'wanted'), 'done'],
    ['never', thing('old'), 'unchanged'],
  ])('that arrives %s is looked for as long as it may, and whoever waits is told', async (_, seen, is) => {
    const patience = { begin: vi.fn(), end: vi.fn() };
    const settled = firstValueFrom(settle(failing(504), seen, judge, patience));
    await vi.advanceTimersByTimeAsync(2500);
    expect(patience.begin).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1000);
    expect([patience.begin.mock.calls.length, patience.end.mock.calls.length]).toEqual([1, 0]);
    await vi.advanceTimersByTimeAsync(60_000);
    expect(await settled).toMatchObject({ is });
    // Whoever has closed the message meanwhile does not get it back.
    expect([patience.begin.mock.calls.length, patience.end.mock.calls.length]).toEqual([1, 1]);
  });

  // In both rows a look too many would find 'wanted' and turn the expected failure into a success.
  it.each([
    ['was refused fails, and nobody looks', 409, thing('wanted')],
    ['broke the server fails after one look, since nothing can come', 500, thing('old', 'wanted')],
  ])('that %s', async (_, status, seen) => {
    await expect(end(failing(status), seen)).rejects.toMatchObject({ status });
  });

  it('that was made without a network has not left, and nobody looks', async () => {
    // Holds for one read only, which is enough: settle reads onLine once, before it starts the
    // change.
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValueOnce(false);
    expect(await end(failing(0), thing('wanted'))).toMatchObject({ is: 'unknown' });
  });
});

it.each([
  ['done', thing('wanted'), 'wanted'],
  ['done, as a network that comes back shows', thing(0, 0, 'wanted'), 'wanted'],
  ['as it was', thing('old'), 404],
  ['unknown', failing(500), 404],
])('believes a refusal less than the thing itself, which is %s', async (_, seen, expected) => {
  vi.useFakeTimers();
  const isDone = (state: string) => state === 'wanted';
  // Turns a failure into its status, so that one expectation covers both the state found and the
  // 404 that is passed on.
  const end = firstValueFrom(settleOnce(failing(404), seen, isDone)).catch(
    ({ status }: HttpErrorResponse) => status,
  );
  await vi.advanceTimersByTimeAsync(10_000);
  expect(await end).toBe(expected);
});
