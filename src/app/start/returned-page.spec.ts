import { DOCUMENT, Injector, runInInjectionContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { renewReturnedPage } from './returned-page';

const [nothing, form, message] = ['', '<form class="ng-dirty"></form>', '<textarea>Broken crate</textarea>'];

afterEach(() => document.body.replaceChildren());

it.each([
  ['loads anew', nothing, 'u-1', 'u-1', 1],
  ['stays for a form that was begun', form, 'u-1', 'u-1', 0],
  ['stays for a message that was begun', message, 'u-1', 'u-1', 0],
  ['hides the work of a user who has signed out since', message, 'u-1', null, 1],
  ['hides the work of a user whom another one follows', message, 'u-1', 'u-2', 1],
  ['stays for a visitor', nothing, null, null, 0],
])('%s when it comes back from memory', (_, work, user, next, reloads) => {
  const signIn = (userId: string | null) => {
    localStorage.clear();
    if (userId) Object.assign(localStorage, { bearer_token: '{}', userId });
  };
  document.body.innerHTML = work;
  const [view, reload] = [new EventTarget(), vi.fn()];
  const page = {
    defaultView: view,
    location: { reload },
    querySelector: (selector: string) => document.querySelector(selector),
    querySelectorAll: (selector: string) => document.querySelectorAll(selector),
  };
  const providers = [{ provide: DOCUMENT, useValue: page }];
  const injector = Injector.create({ providers, parent: TestBed.inject(Injector) });
  runInInjectionContext(injector, renewReturnedPage);

  signIn(user);
  window.dispatchEvent(new Event('pagehide'));
  signIn(next);
  view.dispatchEvent(Object.assign(new Event('pageshow'), { persisted: true }));
  expect(reload).toHaveBeenCalledTimes(reloads);
});
