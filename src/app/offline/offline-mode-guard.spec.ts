/*
 * Runs OfflineModeGuard through real navigations and checks where the router ends up. A test
 * writes the mode into localStorage before it navigates, and open() returns the final address, so
 * a redirect shows as a different URL.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideRouterStore, routerReducer } from '@ngrx/router-store';
import { provideStore } from '@ngrx/store';
import { provideHttpClient } from '@angular/common/http';
import { RouterUrlSerializer } from '#app/core/router-state/router-state';
import { OfflineModeGuard } from './offline-mode-guard';

@Component({ template: '' })
class Page {}

describe('OfflineModeGuard', () => {
  const open = async (url: string) => {
    const router = TestBed.inject(Router);
    await router.navigateByUrl(url);
    return router.url;
  };

  beforeEach(() => {
    // Every page is the same empty component behind the guard, since only the address matters.
    const page = (path: string) => ({ path, component: Page, canActivate: [OfflineModeGuard] });
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideStore({ router: routerReducer }),
        provideRouterStore({ serializer: RouterUrlSerializer }),
        provideRouter([
          { path: '', pathMatch: 'full', redirectTo: 'home' },
          ...['home', 'ordering', 'cart', 'feedback'].map(page),
        ]),
      ],
    });
  });

  it('keeps an offline user on the pages that work offline, judged by where the user wants to go', async () => {
    localStorage.setItem('mode', '{"online":false}');
    expect(await open('/')).toBe('/home');
    expect(await open('/cart')).toBe('/cart');
    // The query must neither keep the user out nor get lost on the way.
    expect(await open('/ordering?from=menu')).toBe('/ordering?from=menu');
    // The guard answers with the tree for '/', which the empty path redirects to /home. That page
    // passes at once, so the redirect comes to an end.
    expect(await open('/feedback')).toBe('/home');
  });

  // With null nothing is written, and a user without a stored mode counts as online.
  it.each([null, '{"online":true}'])('lets everybody else through: %s', async (mode) => {
    if (mode) localStorage.setItem('mode', mode);
    expect(await open('/feedback')).toBe('/feedback');
  });
});
