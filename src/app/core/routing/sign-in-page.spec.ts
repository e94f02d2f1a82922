import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { pageAfterSignIn } from './sign-in-page';

it('leads nobody from a sign-in to another host, or to a page that signs somebody in', () => {
  const pages = ['/', '/orders?status=new#top', '/accounts', '/promotions/external-authentication'];
  const refused = [
    '/external-authentication?token=t',
    '/external-authentication;a=b?token=t',
    '/%65xternal-authentication?token=t',
    '/./external-authentication?token=t',
    '/orders/%2E./external-authentication?token=t',
    '/(external-authentication)?token=t',
    '/(primary:external-authentication)?token=t',
    '/signin-oidc',
    '/account/impersonate/u-2',
    '//evil.test/',
    '/\t/evil.test/',
    '/.//evil.test/',
    'https://evil.test/',
    undefined,
  ];
  const router = TestBed.inject(Router);
  expect([...pages, ...refused].filter((page) => pageAfterSignIn(router, page))).toEqual(pages);
});
