/*
 * Checks when FormRequest delivers an answer and when it stays silent, and how it works with
 * askedTwice after a failure. open builds the request inside an injector of its own, so a case can
 * end the form without leaving the route. The first table varies what the visitor does before the
 * answer, the second what the server answers.
 */
import { HttpErrorResponse } from '@angular/common/http';
import {
  Component,
  createEnvironmentInjector,
  EnvironmentInjector,
  runInInjectionContext,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { defer, NEVER, of, Subject, throwError } from 'rxjs';
import { shownAlert } from '../../testing/shown-alert';
import { askedTwice } from './asked-twice';
import { FormRequest } from './form-request';

@Component({ template: '' })
class Page {}

const failing = (status: number) => throwError(() => new HttpErrorResponse({ status }));

describe('FormRequest', () => {
  async function open() {
    TestBed.configureTestingModule({ providers: [provideRouter([{ path: '**', component: Page }])] });
    const router = TestBed.inject(Router);
    await router.navigateByUrl('/form');
    const form = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
    return { form, request: runInInjectionContext(form, () => new FormRequest()), router };
  }

  it.each<[string, (page: Awaited<ReturnType<typeof open>>) => unknown, boolean]>([
    ['stays', ({ router }) => router.navigateByUrl('/form?step=2'), true],
    ['goes to another page', ({ router }) => router.navigateByUrl('/account/sign-in'), false],
    ['is on the way there', ({ router }) => void router.navigateByUrl('/account/sign-in'), false],
    ['closes the form', ({ form }) => form.destroy(), false],
  ])('has an answer for whoever %s', async (_, move, isHeard) => {
    // Both endings run within one case, so the test bed is reset before open configures it again.
    for (const end of ['next', 'error'] as const) {
      TestBed.resetTestingModule();
      const page = await open();
      const answer = new Subject<string>();
      const reply = page.request.send(answer);
      await move(page);
      answer[end](end === 'next' ? 'done' : (new HttpErrorResponse({ status: 500 }) as never));
      expect(await reply).toBe(isHeard && end === 'next' ? 'done' : null);
      // An alert appears just for a failure that somebody is still there to read.
      expect(shownAlert() !== null).toBe(isHeard && end === 'error');
    }
  });

  it.each([
    ['answered', [of('done')], 'done', null],
    ['refused', [failing(400), of('done')], null, 'shared.errors.request-failed'],
    ['lost', [failing(504), of('token used')], 'done before', null],
    [
      'lost for good',
      Array.from({ length: 5 }, () => failing(0)),
      null,
      'account.login.errors-messages.undefined',
    ],
    ['never answered', [NEVER], null, 'account.login.errors-messages.undefined'],
  ])('tells what became of a change that was %s', async (_, answers, outcome, key) => {
    const { request } = await open();
    // defer takes the next answer at each subscription. After the refusal with status 400 the
    // spare `done` must stay unused, and where the list has run out a further request would bring
    // `asked too often`.
    const change = defer(() => answers.shift() ?? of('asked too often'));
    const read = (second: string) => (second === 'token used' ? 'done before' : second);
    // The fake clock must be in place before send, so that the timers started there use it. The 80
    // seconds then pass at once, enough for a request that is never answered to be given up.
    vi.useFakeTimers();
    const sent = request.send(askedTwice(change, read));
    await vi.advanceTimersByTimeAsync(80_000);
    vi.useRealTimers();
    expect(await sent).toBe(outcome);
    expect(shownAlert()?.key ?? null).toBe(key);
  });
});
