/*
 * Runs loans against a plain object in place of the cookies and checks what it holds during the
 * request and after it. `lend` starts a loan by subscribing and hands back the open request
 * together with the object. The tests then end the loan in several ways, or change a cookie while
 * it lasts.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { CookiesService } from '#app/core/storage/cookies-service';
import { LentContext } from './lent-context';

const rewards = { id: 'rewards', name: 'Rewards', storeId: 'store-9' };
const [depot, store] = ['KAV-Current-Fulfillment-Center', 'KAV-Current-Store'];

describe('LentContext', () => {
  function lend(cookies: Record<string, string>) {
    const useValue = {
      getCookie: (name: string) => cookies[name],
      setCookie: (name: string, value: string) => (cookies[name] = value),
      deleteCookie: (name: string) => delete cookies[name],
    };
    TestBed.configureTestingModule({ providers: [{ provide: CookiesService, useValue }] });
    // Stays open until a test ends it, so the lent values can be looked at in between.
    const answer = new Subject<string>();
    TestBed.inject(LentContext)
      .during(rewards, answer)
      .subscribe({ error: () => undefined });
    return { answer, cookies };
  }

  it.each([[{}], [{ [depot]: 'north', [store]: 'store-1' }], [{ [store]: 'store-9' }]])(
    'puts %j back after an answer, a failure, and when the page goes away',
    (before) => {
      for (const end of [
        (answer: Subject<string>) => answer.complete(),
        (answer: Subject<string>) => answer.error('broken'),
        () => window.dispatchEvent(new Event('pagehide')),
      ]) {
        // A copy, for the loan writes into the object and `before` must stay as it was for the
        // comparison.
        const { answer, cookies } = lend({ ...before });
        expect(cookies).toEqual({ [depot]: 'rewards', [store]: 'store-9' });
        end(answer);
        expect(cookies).toEqual(before);
        // After 'pagehide' the request is still open. Completing it removes the listener, which
        // would otherwise hear the event of a later round.
        answer.complete();
        TestBed.resetTestingModule();
      }
    },
  );

  it('leaves a depot alone that was chosen meanwhile, and what a dead page has left to the next turn', () => {
    const { cookies } = lend({ [depot]: 'north', [store]: 'store-1' });
    // 'south' is no longer the lent 'rewards', so `giveBack` skips this cookie, while 'store-9' is
    // still the lent one and turns back into 'store-1'.
    cookies[depot] = 'south';
    TestBed.inject(LentContext).giveBack();
    expect(cookies).toEqual({ [depot]: 'south', [store]: 'store-1' });
    expect({ ...localStorage }).toEqual({});
  });
});
