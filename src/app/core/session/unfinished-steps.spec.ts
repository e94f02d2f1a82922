import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, NEVER, type Observable, of, throwError } from 'rxjs';
import type { Cart } from '#app/api/carts/types';
import type { CurrentUser } from '#app/api/security/types';
import { authUserEdit } from '#app/core/auth-state/actions';
import { endLocks, startLocks } from '../../../testing/browser-locks';
import { startStore } from '../../../testing/store-test-bed';
import { stepKind, UnfinishedSteps } from './unfinished-steps';

const delivery = stepKind<string>('delivery');
const cart = { outletId: 'out-1', storeId: 'store-1' } as Cart;
const failure = (status: number) => throwError(() => new HttpErrorResponse({ status }));

describe('an unfinished step', () => {
  const goOn = vi.fn<(address: string, cart: Cart) => Observable<Cart>>(() => of(cart));

  const openPage = (id = 'u-1') => {
    TestBed.resetTestingModule();
    startStore().store.dispatch(authUserEdit({ id } as CurrentUser));
    const steps = TestBed.inject(UnfinishedSteps);
    steps.register(delivery, goOn);
    return steps;
  };
  const begin = (steps: UnfinishedSteps, work: Observable<unknown> = NEVER) =>
    steps.during(delivery, cart, 'Main 1', work).subscribe({ error: () => undefined });
  const visit = async (steps = openPage(), isOfCart = true) => {
    goOn.mockClear();
    await firstValueFrom(steps.goOn(cart, () => isOfCart)).catch(() => null);
    return goOn.mock.calls.length;
  };

  it.each([
    ['whose page was closed', NEVER, 1],
    ['that nobody has answered', failure(504), 1],
    ['that is done', of(null), 0],
    ['that was refused', failure(404), 0],
  ])('%s is gone on with: %s, %i times', async (_, work, times) => {
    begin(openPage(), work).unsubscribe();
    expect([await visit(), await visit()]).toEqual([times, 0]);
  });

  it('waits for its own user, its cart and an answer', async () => {
    begin(openPage()).unsubscribe();
    expect([await visit(openPage('u-2')), await visit(openPage(), false)]).toEqual([0, 0]);
    goOn.mockReturnValueOnce(failure(0));
    expect([await visit(), await visit(), await visit()]).toEqual([1, 1, 0]);
  });

  it('tells the next page what was noted of it, unless the user has changed his mind', async () => {
    const isMeant = (address: string) => address.startsWith('Main');
    const steps = openPage();
    begin(steps).unsubscribe();
    steps.note(delivery, isMeant, () => 'Main 2');
    await visit();
    expect(goOn).toHaveBeenCalledWith('Main 2', cart);
    begin(steps).unsubscribe();
    expect(await firstValueFrom(steps.withdraw(delivery, isMeant))).toBe(true);
    expect([steps.has(delivery, isMeant), await visit()]).toEqual([false, 0]);
  });

  it('is left to its page as long as that is open', async () => {
    startLocks();
    const steps = openPage();
    const work = begin(steps);
    expect(await visit()).toBe(0);
    expect(await firstValueFrom(steps.withdraw(delivery, () => true))).toBe(false);
    work.unsubscribe();
    await vi.waitFor(async () => expect(await visit()).toBe(1));
    endLocks();
  });
});
