/*
 * Tests how creating and removing an account end when the answer is lost, late or a refusal. Each
 * case gives the reply to the change itself and the list that the server shows when asked
 * afterwards. Fake timers let the waiting between those questions pass at once. The outcome and
 * the shown alert are checked together.
 */
import { TestBed } from '@angular/core/testing';
import { authUserGetChildContactsSuccess } from '#app/core/auth-state/actions';
import { startStore } from '../../../testing/store-test-bed';
import { shownAlert } from '../../../testing/shown-alert';
import { ChildAccounts } from './child-accounts';

const eva = { id: 'c-1', firstName: 'Eva', lastName: 'Novak', phones: ['+420777111222'] };
const ida = { firstName: 'Ida', lastName: '', phone: '+420777111333', email: '' };
/**
 * The phone has spaces here and none in `ida`, so the two match only if the stored number is
 * compacted first.
 */
const idasAccount = { id: 'c-2', firstName: 'Ida', lastName: '', phones: ['+420 777 111 333'] };
const taken = { status: 400, body: 'Phone number is already registered.' };

describe('a child account', () => {
  // Must be in place before an account is created or removed, or the waiting would run on the real
  // clock.
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  function start() {
    const { http, store } = startStore();
    store.dispatch(authUserGetChildContactsSuccess({ childContacts: [eva] }));
    const accounts = TestBed.inject(ChildAccounts);
    // Answers the change, then the questions for the list. A missing `list` makes those questions
    // fail as well, so that nothing can be found out.
    const answer = async (method: string, reply: { status: number; body?: string }, list?: object[]) => {
      const request = http.expectOne((one) => one.method === method);
      // Status 0 stands for a connection that broke without an answer, which has to be raised as
      // an error event.
      if (reply.status) request.flush(reply.body ?? null, { status: reply.status, statusText: '-' });
      else request.error(new ProgressEvent('error'));
      // Eight rounds of 18 seconds let 144 seconds pass. Questions may come at any point in
      // between, so each round answers those that are open, and finding none is fine.
      for (let look = 0; look < 8; look++) {
        await vi.advanceTimersByTimeAsync(18_000);
        for (const question of http.match(({ method }) => method === 'GET')) {
          if (list) question.flush({ childContacts: list });
          else question.error(new ProgressEvent('error'));
        }
      }
      await vi.advanceTimersByTimeAsync(0);
    };
    return { accounts, answer };
  }

  // Each row gives the reply, the list afterwards, the result of `create()` and the key of the
  // alert. A refused phone shows no alert, as the result names the field.
  it.each([
    ['whose answer was lost is there', { status: 0 }, [eva, idasAccount], 'created', undefined],
    [
      'that did not arrive can be tried again',
      { status: 504 },
      [eva],
      'failed',
      'shared.errors.request-failed',
    ],
    [
      'of which nobody knows may be there',
      { status: 0 },
      undefined,
      'failed',
      'account.login.errors-messages.undefined',
    ],
    ['that an earlier press has created is there', taken, [eva, idasAccount], 'created', undefined],
    ['of somebody else is refused', taken, [eva], 'phone', undefined],
  ])('%s', async (_, reply, list, end, message) => {
    const { accounts, answer } = start();
    const created = accounts.create(ida);
    // Awaiting `created` before this would hang, since nothing would have answered the request.
    await answer('POST', reply, list);
    expect([await created, shownAlert()?.key]).toEqual([end, message]);
  });

  it.each([
    ['gone, though nobody has said so', { status: 0 }, [], true],
    ['gone since an earlier press', { status: 404 }, [], true],
    ['still there', { status: 500 }, [eva], false],
  ])('that was to be removed is %s', async (_, reply, list, isGone) => {
    const { accounts, answer } = start();
    const removed = accounts.remove(eva);
    await answer('DELETE', reply, list);
    // An alert is expected exactly when the account is still there.
    expect([await removed, shownAlert() === null]).toEqual([isGone, isGone]);
  });
});
