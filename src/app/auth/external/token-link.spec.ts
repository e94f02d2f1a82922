/*
 * Drives TokenLink against the real router, Location and browser storage. The cases open an
 * address as a fresh page load would, then check the address or what the tab still keeps.
 * sessionStorage is not emptied in between, which is what makes a reload testable.
 */
import { Location } from '@angular/common';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { TokenLink } from './token-link';

@Component({ template: '' })
class Page {}

describe('TokenLink', () => {
  // A new injector gives a new service while the tab's storage stays, so a second call in one test
  // acts as a reload. The address must be set before the inject, since the constructor reads it.
  function open(address: string): TokenLink {
    TestBed.resetTestingModule();
    TestBed.configureTestingModule({ providers: [provideRouter([{ path: '**', component: Page }])] });
    TestBed.inject(Location).replaceState(address);
    return TestBed.inject(TokenLink);
  }
  const address = () => TestBed.inject(Location).path();
  const page = '/account/reset-password';

  // Columns: link, bare page, kept query. %2B must come back as '+', and in the third row the
  // matrix parameter email joins the path segment 7, which becomes requestId.
  it.each([
    [`${page}?userId=u1&token=t%2B1`, page, { userId: 'u1', token: 't+1' }],
    ['/child-contact-registration/r-1', '/child-contact-registration', { requestId: 'r-1' }],
    [
      '/self-registration/7;email=anna@bar.example',
      '/self-registration/confirmation',
      { requestId: '7', email: 'anna@bar.example' },
    ],
  ])(
    'takes what %s says out of the address, and has it after a reload until it has served',
    (link, to, query) => {
      expect(open(link).queryOf(to)).toEqual(query);
      expect(address()).toBe(to);
      const reloaded = open(to);
      expect([reloaded.queryOf(to), reloaded.queryOf('/account/activate')]).toEqual([query, null]);
      reloaded.forget();
      expect(reloaded.queryOf(to)).toBeNull();
    },
  );

  it.each(['/account/sign-in?returnUrl=%2Fcart', '/self-registration'])('leaves %s alone', (other) => {
    open(other);
    expect(address()).toBe(other);
  });

  // A null old value means that nobody was signed in before; '{}' as the old value means a mere
  // renewal.
  it.each<[string, () => unknown, boolean]>([
    ['a look at the same page', () => TestBed.inject(Router).navigateByUrl(page), true],
    ['the way to another page', () => TestBed.inject(Router).navigateByUrl('/account/sign-in'), false],
    ['a sign-in in another tab', () => hearOfTokens(null), false],
    ['a renewal in another tab', () => hearOfTokens('{}'), true],
  ])('after %s the token is left: %s', async (_, event, isLeft) => {
    const link = open(`${page}?userId=u1&token=t1`);
    await event();
    expect(link.queryOf(page) !== null).toBe(isLeft);
  });

  it('serves nobody once somebody has signed in, also where the tab has heard nothing of it', () => {
    const link = open(`${page}?userId=u1&token=t1`);
    expect(link.mayServe()).toBe(true);
    // Writing to localStorage fires no storage event in the same tab, so the sign-in is noticed
    // only when mayServe looks for it.
    localStorage.setItem('bearer_token', '{}');
    expect([link.mayServe(), link.isOvertaken(), link.queryOf(page)]).toEqual([false, true, null]);
    localStorage.removeItem('bearer_token');
    // A newly taken link lifts the state of being overtaken.
    link.take(`${page}?userId=u1&token=t1`);
    expect(link.mayServe()).toBe(true);
  });
});

const hearOfTokens = (oldValue: string | null) =>
  dispatchEvent(new StorageEvent('storage', { key: 'bearer_token', oldValue, newValue: '{}' }));
