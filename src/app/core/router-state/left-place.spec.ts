import { Location } from '@angular/common';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { LeftPlace, wayBack } from './left-place';

let place: { top: number } | undefined;
beforeEach(() => (place = { top: 1 }));

class TestPlace extends LeftPlace<{ top: number }> {
  constructor() {
    super();
    this.comeBack();
  }
  get isAwaited(): boolean {
    return this.awaited() !== undefined;
  }
  protected current = () => place;
  protected isListed = () => false;
  protected topOf = () => undefined;
}

@Component({ selector: 'kav-test-list', template: '' })
class List {
  readonly place = new TestPlace();
}

@Component({ selector: 'kav-test-other', template: '' })
class Other {}

const pages = [
  { path: 'orders', component: List },
  { path: 'products', component: List },
  { path: 'other', component: Other },
];

it.each([
  ['/orders', true],
  // As after a reload, from when on the router counts anew.
  ['/products', false],
])('leads back to the orders by their number in the history: %s, %s', async (url, isLedBack) => {
  TestBed.configureTestingModule({ providers: [provideRouter(pages)] });
  const [location, router] = [TestBed.inject(Location), TestBed.inject(Router)];
  const harness = await RouterTestingHarness.create();
  router.setUpLocationChangeListener();
  await harness.navigateByUrl('/orders', List);
  const navigationId = router.lastSuccessfulNavigation()?.id;
  await harness.navigateByUrl('/other', Other);
  location.go(url, '', { navigationId });
  location.go('/other');
  location.back();
  await vi.waitFor(() => expect(router.url).toBe(url));
  const list = harness.routeDebugElement?.componentInstance as List;
  expect(list.place.isAwaited).toBe(isLedBack);
});

it('leads back to the top of a list that was left without a place, not to that of an earlier visit', async () => {
  TestBed.configureTestingModule({ providers: [provideRouter(pages)] });
  const router = TestBed.inject(Router);
  const harness = await RouterTestingHarness.create();
  const returnsToPlace = async () => {
    await harness.navigateByUrl('/other', Other);
    await router.navigateByUrl('/orders', { info: wayBack });
    return (harness.routeDebugElement?.componentInstance as List).place.isAwaited;
  };
  await harness.navigateByUrl('/orders', List);
  expect(await returnsToPlace()).toBe(true);
  await harness.navigateByUrl('/other', Other);
  await harness.navigateByUrl('/orders', List);
  place = undefined;
  expect(await returnsToPlace()).toBe(false);
});
